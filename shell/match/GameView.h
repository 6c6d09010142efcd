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

// The interface between a game and its surroundings: players, scores, turns and the end of a match. There is one while
// a game runs.
//
// In this class, every operation has a harmless default, so that a game can also run in a scene of its own. Most of
// them only log that they do nothing. If the game expects an answer, it gets one at once.
class GameView : public Component {
 public:
  using Action = std::function<void()>;
  // Gets whether the reward was earned, and the ad network's information about the ad.
  using RewardedAdCallback = std::function<void(bool success, const std::string& adInfo)>;

  // Views come and go, so read this each time instead of keeping it.
  static inline Ref<GameView> instance;
  // For code that requires a view. Throws if there is none.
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
  // Whether something on the screen waits for the player's answer: a question, a list or an end screen.
  virtual bool IsAsking() const { return false; }
  int playersCount = 0;

  // Part of the keys under which the values of the current game are stored.
  virtual std::string gameId() const;

  // ---- Players and turns ----

  virtual void InitTurnView(GameTurnView& turnView);
  virtual Player GetNextPlayerInTurnCycle(Player player) const;
  // Throws if none of these players takes part.
  Player GetNextPlayerInTurnCycle(std::span<const Player> playersOrder, Player player) const;
  virtual bool IsPlayerBot(Player player) const;
  virtual bool IsPlayerPlaying(Player player) const;
  std::vector<Player> GetPlayersPlaying() const;
  virtual Player GetNextStartingPlayer() const;
  virtual void ShowPlayerStartSelection(const std::function<void(Player)>& callback);
  virtual void ChangeTurn(Player player);
  // From now on it is nobody's turn. This happens automatically at the end of a match.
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

  // Calls `initialize` once, now or later, when the game may start.
  virtual void ShowCountdown(float gameRotation, Action initialize);
  virtual void StopCountdown();
  virtual void ShowVictoryScreen();
  virtual void ShowVictoryScreenSinglePlayer(GameFinishedState gameFinishedState);
  // The game is decided, even if it still has to be celebrated. From now on the result counts, whatever happens.
  virtual void BookResult([[maybe_unused]] GameFinishedState gameFinishedState) {}
  virtual void Exit();

  // ---- Scores ----

  // Points of a team's second player count for the team.
  virtual void UpdateScore(Player player, double score);
  virtual void UpdateScoreSingle(double score);

  // ---- The surroundings of the game ----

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
