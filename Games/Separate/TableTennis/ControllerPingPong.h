#pragma once

#include "shell/match/LevelController.h"

// Table tennis, seen from above. The x axis runs across the table, y upwards, and z along the table: RED plays in the
// south, where z is below 0, and BLUE in the north. The surface of the table is at height 0.
namespace PingPong {

class Racchetta;

// Lets the computer control the blue paddle if no second person plays, and tells the ball and the paddles whether the
// match is running.
class ControllerPingPong : public LevelController {
 public:
  // ---- Set in the scene ----

  Ref<Racchetta> racchettaBlu;
  // The computer's paddle stays between these two x coordinates.
  float vincoloDX = 0, vincoloSX = 0;
  // The seconds that the player gets to take the paddle again after a question or a pause of the app.
  float secondsToResume = 1;

  // ---- The match ----

  // Whether the first ball has been served.
  bool hasBegun = false;

  // While the match isn't running, the ball and the computer's paddle stand still.
  bool IsRunning() const { return canTap() && secondsToWait <= 0; }

  bool GameHasDoneSomething() override { return hasBegun; }
  void OnFirstFrame() override;
  void OnFrame() override;
  void OnPause(bool) override { secondsToWait = secondsToResume; }

 private:
  float secondsToWait = 0;
};

}  // namespace PingPong
