/*
 * Supplies the fallback behaviour of a game view, for whatever a derived class doesn't override.
 * Most operations just log an error; those with a result return a fixed value, and those with a
 * callback call it before they return, so a waiting game goes on. The turn order, the list of
 * players and the scores do real work, and the first two depend on the virtual IsPlayerPlaying.
 */
#include "shell/match/GameView.h"

#include <algorithm>
#include <stdexcept>

#include "foundation/EnumUtil.h"
#include "foundation/Log.h"

namespace {

void NotImplemented(const char* operation) { Log::Error("GameView." + std::string(operation) + " is not implemented"); }

}  // namespace

// The pointer must be checked on each call, since a view can disappear between two calls.
GameView& GameView::Present() {
  if (!instance) throw std::logic_error("There is no game view");
  return *instance;
}

std::string GameView::gameId() const {
  NotImplemented("gameId");
  return "";
}

void GameView::InitTurnView(GameTurnView&) { NotImplemented("InitTurnView"); }

// Uses the default order; a derived class can override this to supply another one.
Player GameView::GetNextPlayerInTurnCycle(Player player) const {
  return GetNextPlayerInTurnCycle(DEFAULT_PLAYERS_ORDER, player);
}

Player GameView::GetNextPlayerInTurnCycle(std::span<const Player> playersOrder, Player player) const {
  std::size_t count = playersOrder.size();
  // After a player who is not in the list, the first one is next.
  auto found = std::ranges::find(playersOrder, player);
  // This may equal count, after the last player in the list; the remainder below then wraps it to
  // 0. In the default order, BLUE is at 3, so the search starts at RED2 and tries BLUE itself
  // last. A sole player is thus followed by himself. With an empty list the loop never runs, and
  // the exception follows.
  std::size_t next = found == playersOrder.end() ? 0 : found - playersOrder.begin() + 1;
  for (std::size_t i = 0; i < count; ++i) {
    Player candidate = playersOrder[(next + i) % count];
    if (IsPlayerPlaying(candidate)) return candidate;
  }
  throw std::logic_error("Cannot find {player} in playersOrder!");
}

bool GameView::IsPlayerBot(Player) const {
  NotImplemented("IsPlayerBot");
  return false;
}

// Since the default is true, GetPlayersPlaying returns every Player value and the turn cycle skips
// nobody, unless a derived class overrides this.
bool GameView::IsPlayerPlaying(Player) const {
  NotImplemented("IsPlayerPlaying");
  return true;
}

std::vector<Player> GameView::GetPlayersPlaying() const {
  std::vector<Player> players = EnumUtil::GetValues<Player>();
  std::erase_if(players, [this](Player player) { return !IsPlayerPlaying(player); });
  return players;
}

Player GameView::GetNextStartingPlayer() const {
  NotImplemented("GetNextStartingPlayer");
  return Player::RED;
}

// Without a selection screen, the callback runs before this returns, with the player that
// GetNextStartingPlayer names.
void GameView::ShowPlayerStartSelection(const std::function<void(Player)>& callback) {
  callback(GetNextStartingPlayer());
}

void GameView::ChangeTurn(Player) { NotImplemented("ChangeTurn"); }
void GameView::StartTurnTimer(Player, float, Action) { NotImplemented("StartTurnTimer"); }
void GameView::StopTurnTimer() { NotImplemented("StopTurnTimer"); }
void GameView::PrepareTurnTimer() { NotImplemented("PrepareTurnTimer"); }

void GameView::ShowBannerAd() { NotImplemented("ShowBannerAd"); }

bool GameView::IsRewardedAdReady() const {
  NotImplemented("IsRewardedAdReady");
  return false;
}

void GameView::ShowRewardedAd(RewardedAdCallback callback) {
  NotImplemented("ShowRewardedAd");
  // Reports that no reward was earned, so the game can go on without granting one.
  callback(false, "");
}

void GameView::ShowHouseAd(int, Action callback) {
  NotImplemented("ShowHouseAd");
  callback();
}

void GameView::ShowCountdown(float, Action initialize) {
  NotImplemented("ShowCountdown");
  // The game starts inside this call, so whatever initialize needs must be ready before
  // ShowCountdown is called.
  initialize();
}

void GameView::StopCountdown() { NotImplemented("StopCountdown"); }
void GameView::ShowVictoryScreen() { NotImplemented("ShowVictoryScreen"); }
void GameView::ShowVictoryScreenSinglePlayer(GameFinishedState) { NotImplemented("ShowVictoryScreenSinglePlayer"); }
void GameView::Exit() { NotImplemented("Exit"); }

// Normalize maps a team's second player to the one whose entry holds the team's score, so both
// write to the same place.
void GameView::UpdateScore(Player player, double score) { scores.Set(PlayerMethods::Normalize(player), score); }
// A single player's score is kept under RED, so read it from there.
void GameView::UpdateScoreSingle(double score) { scores.Set(Player::RED, score); }

void GameView::ShowCloseButton(bool) { NotImplemented("ShowCloseButton"); }
void GameView::PlaceUIExitAtTop() { NotImplemented("PlaceUIExitAtTop"); }
void GameView::PlaceUIExitAtBottom() { NotImplemented("PlaceUIExitAtBottom"); }
void GameView::PlaceUIExitAtBottomCenter() { NotImplemented("PlaceUIExitAtBottomCenter"); }
void GameView::PlaceUIScoreAtTop() { NotImplemented("PlaceUIScoreAtTop"); }
void GameView::PlaceUIScoreAtTopCenter() { NotImplemented("PlaceUIScoreAtTopCenter"); }
void GameView::PlaceUIScoreAtBottom() { NotImplemented("PlaceUIScoreAtBottom"); }
void GameView::ShowUIScore(bool) { NotImplemented("ShowUIScore"); }

void GameView::SetJoystickActive(Player, bool) { NotImplemented("SetJoystickActive"); }
void GameView::InitGameJoystickView(GameJoystickView&) { NotImplemented("InitGameJoystickView"); }

// Callers must be ready for null, which is what they get without an override.
JoystickMobile* GameView::GetJoystickMobile(Player) const {
  NotImplemented("GetJoystickMobile");
  return nullptr;
}
