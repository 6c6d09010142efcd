#pragma once

#include "shell/match/LevelController.h"

// Table tennis, seen from above. x runs across the table, y up, z along it: RED plays in the south, where z is below 0,
// and BLUE in the north. The table's top lies at the height 0.
namespace PingPong {

class Racchetta;

// Hands the blue paddle to the computer, and tells ball and paddles when the match runs.
class ControllerPingPong : public LevelController {
 public:
  // ---- Set in the scene ----

  Ref<Racchetta> racchettaBlu;
  // The computer's paddle stays between these two x.
  float vincoloDX = 0, vincoloSX = 0;
  // The time that the player gets to take up the paddle again after a question, or when the app comes back.
  float secondsToResume = 1;

  // ---- The match ----

  // The first ball has been served.
  bool hasBegun = false;

  // Otherwise the ball and the computer stand still.
  bool IsRunning() const { return canTap() && secondsToWait <= 0; }

  bool GameHasDoneSomething() override { return hasBegun; }
  void OnFirstFrame() override;
  void OnFrame() override;
  void OnPause(bool) override { secondsToWait = secondsToResume; }

 private:
  float secondsToWait = 0;
};

}  // namespace PingPong
