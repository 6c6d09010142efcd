#pragma once

#include <future>

#include "Games/Separate/Mancala/Hole.h"
#include "engine/sound/AudioClip.h"
#include "shell/match/LevelController.h"

namespace Mancala {

// Plays mancala: manages the turns, sows and captures stones, and makes the computer's moves.
class MancalaController : public LevelController {
 public:
  // ---- Set in the scene ----

  std::array<Ref<Hole>, HOLE_COUNT> holes;
  // The stones of the chosen pit slide sideways to the middle of the board, and are sown from there.
  AnimationCurve moveToCenterCurve;
  float moveToCenterDuration = 0.3f;
  float delayBetweenBalls = 0.2f;

  // See Bot::ChoosePit.
  AnimationCurve easyCurve, mediumCurve, hardCurve;
  int maxDepth = 1;
  float timeToPlay = 2;

  Clip clickOnHoleSound, ballDropOnHoleSound, ballDropOnMancalaSound, lastBallDropOnMancalaSound, captureSound;
  float delayBetweenCatchSounds = 0.05f;

  Player currentPlayer = Player::RED;

  Bot::Board GetBoard() const;
  const AnimationCurve& CurveOf(Difficulty difficulty) const;
  // Whether a person can choose this hole now.
  bool CanSelect(const Hole& hole) const;
  void SelectHole(Hole& pit);
  // The sound is skipped if another one has only just been played, as many stones may arrive together.
  void PlayCatchSound(const Hole& hole);

  bool GameHasDoneSomething() override { return hasBegun; }
  void OnFirstFrame() override;
  void Initialize() override;

 private:
  Hole& GetMancala(Player player) const { return *holes[StoreOf(player)]; }
  // The holes for the stones that the player has taken from this pit.
  std::vector<Ref<Hole>> GetNextHoles(int pit, std::size_t count, Player player) const;
  bool AllBallsArrived() const;
  void Play(const Clip& sound) const;

  void ChangeTurn(Player player);
  void BotMove();
  Routine BotRoutine();
  std::future<std::vector<Bot::RatedMove>> StartSearch() const;
  Routine TransferBalls(int pit);
  Routine Lift(std::vector<Ref<Ball>> hand, float fromX);
  Routine ApplyRuleAfterMove(int lastHole);
  Routine CaptureOppositeHoleRoutine(int pit);
  bool CheckGameOver() const { return Bot::IsGameOver(GetBoard()); }
  Routine GameOver();

  bool hasBegun = false;
  double lastTimeSoundPlayed = 0;
};

}  // namespace Mancala
