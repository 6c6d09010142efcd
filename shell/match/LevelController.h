#pragma once

#include <functional>
#include <optional>

#include "engine/core/SceneObject.h"
#include "shell/match/GameView.h"

// What may happen when a score changes.
struct ScoreUpdate {
  // Whether the match ends when the player reaches the score to win, or falls to 0 in DecreasePlayerScore. By default,
  // only the score to win ends it.
  std::optional<bool> callVictoryCallbackAutomatically{};
  std::function<void(Player)> victoryCallback{};
  float victoryScreenDelay = 0;
  DifficultyCalculationType difficultyCalculationType = DifficultyCalculationType::Variable;
};

// The pitch of the sounds for the computer's moves.
constexpr float COMPUTER_PITCH = 1.2f;

// The base class of all games' controllers. It manages when the game may start and react to taps, its scores and its
// end.
//
// The app has no matches between two people. The code for these, online or on one device, is currently not used.
class LevelController : public Component {
 public:
  // ---- Set in the scene ----

  // The score that ends a match. If it is 0, UpdatePlayerScore and IncreasePlayerScore end the match at once, unless
  // their ScoreUpdate prevents that.
  int scoreToWin = 0;
  float gameRotationSinglePlayer = 0;
  float gameRotationMultiplayerPlayer = 0;
  // The controls for a second person on the same device.
  Ref<SceneObject> playerControlsOpponent;
  float turnDuration = 0;

  // The range of the computer's strength for each difficulty, from 0 to 1. The further the player leads, the stronger
  // it plays.
  Vec2 difficultyInvervalEasy{0.1f, 0.4f};
  Vec2 difficultyInvervalMedium{0.5f, 0.75f};
  Vec2 difficultyInvervalHard{0.75f, 1};
  Vec2 difficultyInvervalOnline{0, 0};
  // The lead or deficit at which an end of the range is reached.
  int differenceOfScoreForExtremeDifficulty = 5;
  float difficultyRandomVariationPercentage = 0.2f;

  // ---- The state of the match ----

  // Set on the first frame, according to the view.
  bool isVsComputer = false;
  Difficulty difficultySetting = Difficulty::Easy;
  float gameRotation = 0;
  // Whether the game has been started.
  bool inited = false;

  // Whether the player may touch the board now. Not before the game has started, nor while a question is on the screen.
  bool canTap() const { return inited && _canTap && !isInterrupted(); }
  virtual void SetCanTap(bool on) { _canTap = on; }
  // The match is over.
  bool gameWon() const;
  // Call this with false for the next game. It also cancels the end screen of the last one, if that is still to come.
  void SetGameWon(bool won);
  // Whether the frame is asking the player something, or the player is leaving. The computer's move must then wait, and
  // so must everything that would cover the question, such as an end screen or a popup of the game.
  static bool isInterrupted() {
    return GameView::instance && (GameView::instance->closingAlready || GameView::instance->IsAsking());
  }
  // Waits for this time, and then as long as the player is being asked something. Use it before each move of the
  // computer, and before using a reward for watching an ad, so that the player can follow.
  static Routine LetThePlayerFollow(float seconds);
  static Scores& scores() { return GameView::Present().scores; }
  bool playingOnlineMode() const { return difficultySetting == Difficulty::Online; }

  // Whether the player would lose anything by leaving or restarting. Not on an untouched board.
  virtual bool GameHasDoneSomething() { return true; }
  // Called once, when the game may start. Overrides must call this first.
  virtual void Initialize();
  virtual void TurnTimerCompleted();

  // ---- The computer's strength ----

  float difficultyCalculated() const { return playingOnlineMode() ? difficultyRandom : difficultyValue; }
  float difficultyCalculatedInverse() const { return 1 - difficultyCalculated(); }
  Vec2 GetDifficultyInterval() const;
  void CalculateDifficulty(DifficultyCalculationType type = DifficultyCalculationType::Variable);
  void SetDifficulty(float value) { difficultyValue = value; }
  // The user's lead.
  static std::int64_t GetDifferenceInScores();

  // ---- Scores ----

  // These return whether the player has reached the score to win, or the match is over already. When it is over, the
  // scores no longer change.
  bool UpdatePlayerScore(Player player, double newScore, const ScoreUpdate& update = {});
  bool IncreasePlayerScore(Player player, double pointsToAdd = 1, const ScoreUpdate& update = {});
  // For matches that are lost at 0. Returns whether the player has reached 0, or the match is over already. `report`
  // selects whether the callback for reaching 0 gets this player or the opponent.
  enum class Report { Player, Opponent };
  bool DecreasePlayerScore(Player player, double pointsToRemove = 1, const ScoreUpdate& update = {},
                           Report report = Report::Player);
  static std::int64_t GetPlayerScore(Player player) { return scores().Get(player); }
  static double GetPlayerScoreAsDouble(Player player) { return scores().GetAsDouble(player); }
  static Player GetPlayerWithHighestScore();

  // ---- The end. Only the first call counts; the view shows it after a delay in real seconds. ----

  void GameFinished(float victoryScreenDelay = 0);
  void GameFinished(Player winner, float victoryScreenDelay = 0);
  void GameFinishedSingle(GameFinishedState state, float victoryScreenDelay = 0);

  // Shows the controls for a second person if there is one.
  void SetControlliCPU() { SetControlliCPU(!isVsComputer); }
  void SetControlliCPU(bool show);

  void OnFirstFrame() override;

 protected:
  // Called before the game ends. Returning false prevents that.
  virtual bool PrepareToFinish([[maybe_unused]] const char* operation) { return true; }

 private:
  bool TestScore(Player player, double score, const ScoreUpdate& update);
  void Finish(float delay, std::function<void(GameView&)> showEnd);

  bool _canTap = false;
  // Waits to show the end.
  RoutineHandle ending;
  float difficultyValue = 0;
  float difficultyRandom = 0;
  float difficultyRandomSelectedAtStart = 0;
};
