#pragma once

#include <functional>
#include <optional>

#include "engine/core/SceneObject.h"
#include "shell/match/GameView.h"

// What a change of a score may set off.
struct ScoreUpdate {
  // Ends the match when the score is reached. Where nobody says it, a rising score does, and a falling one does not.
  std::optional<bool> callVictoryCallbackAutomatically{};
  std::function<void(Player)> victoryCallback{};
  float victoryScreenDelay = 0;
  DifficultyCalculationType difficultyCalculationType = DifficultyCalculationType::Variable;
};

// The computer's moves sound higher than the player's.
constexpr float COMPUTER_PITCH = 1.2f;

// The base of every game's controller: when the game may begin and take taps, its scores and its end.
//
// The app has no match of two people. What is here for one, online or at one device, does not run today.
class LevelController : public Component {
 public:
  // ---- Set in the scene ----

  // The score that ends a match. At 0 the first point does.
  int scoreToWin = 0;
  float gameRotationSinglePlayer = 0;
  float gameRotationMultiplayerPlayer = 0;
  // Controls of a second person at the same device.
  Ref<SceneObject> playerControlsOpponent;
  float turnDuration = 0;

  // How strong the computer plays, from 0 to 1: between these ends for each difficulty, the stronger the further the
  // player leads.
  Vec2 difficultyInvervalEasy{0.1f, 0.4f};
  Vec2 difficultyInvervalMedium{0.5f, 0.75f};
  Vec2 difficultyInvervalHard{0.75f, 1};
  Vec2 difficultyInvervalOnline{0, 0};
  // The lead, or the lag, at which an end is reached.
  int differenceOfScoreForExtremeDifficulty = 5;
  float difficultyRandomVariationPercentage = 0.2f;

  // ---- The state of the match ----

  // Taken over from the view on the first frame.
  bool isVsComputer = false;
  Difficulty difficultySetting = Difficulty::Easy;
  float gameRotation = 0;
  // The game has been told that it may begin.
  bool inited = false;

  // Whether the player may touch the board now: never before the game has begun, nor behind the question whether to
  // leave.
  bool canTap() const { return inited && _canTap && !isInterrupted(); }
  virtual void SetCanTap(bool on) { _canTap = on; }
  // The match is over.
  bool gameWon() const;
  // With false the next game begins, and the end of the last one is not shown any more.
  void SetGameWon(bool won);
  // The player is being asked something by the frame, or is leaving: the computer waits with its move, and so does all
  // that would cover the question, such as an end screen or a popup of the game's own.
  static bool isInterrupted() {
    return GameView::instance && (GameView::instance->closingAlready || GameView::instance->IsAsking());
  }
  // What a computer does before each of its moves, and help that an ad has earned, so that the player can follow: it
  // waits so long, and for as long as the player is being asked something.
  static Routine LetThePlayerFollow(float seconds);
  static Scores& scores() { return GameView::Present().scores; }
  bool playingOnlineMode() const { return difficultySetting == Difficulty::Online; }

  // Whether leaving or beginning anew would cost the player anything. An untouched board does not.
  virtual bool GameHasDoneSomething() { return true; }
  // Called once, when the game may begin. Who overrides it calls this.
  virtual void Initialize();
  virtual void TurnTimerCompleted();

  // ---- The computer's strength ----

  float difficultyCalculated() const { return playingOnlineMode() ? difficultyRandom : difficultyValue; }
  float difficultyCalculatedInverse() const { return 1 - difficultyCalculated(); }
  Vec2 GetDifficultyInterval() const;
  void CalculateDifficulty(DifficultyCalculationType type = DifficultyCalculationType::Variable);
  void SetDifficulty(float value) { difficultyValue = value; }
  // How far the user leads.
  static std::int64_t GetDifferenceInScores();

  // ---- Scores ----

  // These tell whether the match is won. Once it is, scores stay as they are.
  bool UpdatePlayerScore(Player player, double newScore, const ScoreUpdate& update = {});
  bool IncreasePlayerScore(Player player, double pointsToAdd = 1, const ScoreUpdate& update = {});
  // For matches that are lost at 0: tells whether the player has come to that. The callback gets the other one.
  enum class Report { Player, Opponent };
  bool DecreasePlayerScore(Player player, double pointsToRemove = 1, const ScoreUpdate& update = {},
                           Report report = Report::Player);
  static std::int64_t GetPlayerScore(Player player) { return scores().Get(player); }
  static double GetPlayerScoreAsDouble(Player player) { return scores().GetAsDouble(player); }
  static Player GetPlayerWithHighestScore();

  // ---- The end. Only the first one counts; the view shows it after so many real seconds. ----

  void GameFinished(float victoryScreenDelay = 0);
  void GameFinished(Player winner, float victoryScreenDelay = 0);
  void GameFinishedSingle(GameFinishedState state, float victoryScreenDelay = 0);

  // Shows the second person's controls when there is one.
  void SetControlliCPU() { SetControlliCPU(!isVsComputer); }
  void SetControlliCPU(bool show);

  void OnFirstFrame() override;

 protected:
  // Before anything is done for an end; false refuses it.
  virtual bool PrepareToFinish([[maybe_unused]] const char* operation) { return true; }

 private:
  bool TestScore(Player player, double score, const ScoreUpdate& update);
  void Finish(float delay, std::function<void(GameView&)> showEnd);

  bool _canTap = false;
  // The end that is still to be shown.
  RoutineHandle ending;
  float difficultyValue = 0;
  float difficultyRandom = 0;
  float difficultyRandomSelectedAtStart = 0;
};
