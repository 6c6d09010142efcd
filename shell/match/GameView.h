#pragma once

#include <array>
#include <functional>
#include <span>
#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "shell/match/Player.h"
#include "shell/match/Scores.h"

class GameJoystickView;
class GameTurnView;
class JoystickMobile;

// Through this a game talks to what is around it: players, scores, turns, the end of a match. There is one while a game
// runs.
//
// Here every operation has a harmless default that says in the log that it does nothing, so that a game also runs in a
// scene of its own. Where the game waits for an answer, it gets one at once.
class GameView : public Component {
 public:
  using Action = std::function<void()>;
  // Whether the reward was earned, and what the ad network says of the ad that was shown.
  using RewardedAdCallback = std::function<void(bool success, const std::string& adInfo)>;

  // To be read anew at every use, as views come and go.
  static inline Ref<GameView> instance;
  // For code that makes no sense without one: throws when there is none.
  static GameView& Present();

  static constexpr std::array DEFAULT_PLAYERS_ORDER = {Player::GREEN, Player::RED,  Player::YELLOW,
                                                       Player::BLUE,  Player::RED2, Player::BLUE2};

  // Set in the scene.
  Color blueColor, blueBackgroundColor;
  Color redColor, redBackgroundColor;
  Color greenColor, greenBackgroundColor;
  Color yellowColor, yellowBackgroundColor;

  Scores scores;
  Difficulty difficulty = Difficulty::Medium;
  bool playingTeamMatch = false;
  bool playingAgainstBot = false;
  // The match is over.
  bool finished = false;
  // The player is being asked whether to leave, or is leaving.
  bool closingAlready = false;
  // The player is being asked something else.
  virtual bool IsAsking() const { return false; }
  int playersCount = 0;

  // Part of the names under which the running game's numbers are stored.
  virtual std::string gameId() const;

  // ---- Players and turns ----

  virtual void InitTurnView(GameTurnView& turnView);
  virtual Player GetNextPlayerInTurnCycle(Player player) const;
  // Throws when nobody of the order plays.
  Player GetNextPlayerInTurnCycle(std::span<const Player> playersOrder, Player player) const;
  virtual bool IsPlayerBot(Player player) const;
  virtual bool IsPlayerPlaying(Player player) const;
  std::vector<Player> GetPlayersPlaying() const;
  virtual Player GetNextStartingPlayer() const;
  virtual void ShowPlayerStartSelection(const std::function<void(Player)>& callback);
  virtual void ChangeTurn(Player player);
  // It is nobody's turn any more. The end of a match does this by itself.
  virtual void EndTurns() {}
  virtual void StartTurnTimer(Player player, float duration, Action onCompleted);
  virtual void StopTurnTimer();
  virtual void PrepareTurnTimer();

  // ---- Ads ----

  virtual void ShowBannerAd();
  virtual bool IsRewardedAdReady() const;
  virtual void ShowRewardedAd(RewardedAdCallback callback);
  virtual void ShowHouseAd(int countdownSeconds, Action callback);

  // ---- Start and end ----

  // Calls `initialize` once, now or later: then the game may begin.
  virtual void ShowCountdown(float gameRotation, Action initialize);
  virtual void StopCountdown();
  virtual void ShowVictoryScreen();
  virtual void ShowVictoryScreenSinglePlayer(GameFinishedState gameFinishedState);
  // The game is decided, though its end is still to be celebrated. From here on the result counts, whatever comes.
  virtual void BookResult([[maybe_unused]] GameFinishedState gameFinishedState) {}
  virtual void Exit();

  // ---- Scores ----

  // Second players score for their team.
  virtual void UpdateScore(Player player, double score);
  virtual void UpdateScoreSingle(double score);

  // ---- What stands around the game ----

  virtual void ShowCloseButton(bool show);
  virtual void PlaceUIExitAtTop();
  virtual void PlaceUIExitAtBottom();
  virtual void PlaceUIExitAtBottomCenter();
  virtual void PlaceUIScoreAtTop();
  virtual void PlaceUIScoreAtTopCenter();
  virtual void PlaceUIScoreAtBottom();
  virtual void ShowUIScore(bool show);

  virtual void SetJoystickActive(Player player, bool active);
  virtual void InitGameJoystickView(GameJoystickView& joystickView);
  virtual JoystickMobile* GetJoystickMobile(Player player) const;

  void OnCreate() override { instance = this; }
};
