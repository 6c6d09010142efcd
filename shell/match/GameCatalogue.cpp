/*
 * Holds the app's games in one static list and passes their icons to the ads and their builders to
 * the templates.
 */
#include "shell/match/GameCatalogue.h"

#include <algorithm>

#include "services/ads/AdNetwork.h"

namespace {

std::vector<GameInfo>& Games() {
  static std::vector<GameInfo> games;
  return games;
}

}  // namespace

void RegisterGames(std::vector<GameInfo> games) {
  AdNetwork::ownGames.clear();
  for (const GameInfo& game : games) {
    if (!game.picture.empty()) AdNetwork::ownGames.push_back({"icons/" + game.picture, game.gameColor});
    Templates::Register(game.id, game.build);
    if (game.buildTutorial) Templates::Register(game.TutorialName(), game.buildTutorial);
  }
  // Moved only now, as the loop still reads the games. Spans and pointers obtained earlier from
  // GameCatalogue or FindGame become invalid here.
  Games() = std::move(games);
}

std::span<const GameInfo> GameCatalogue() { return Games(); }

const GameInfo* FindGame(std::string_view id) {
  auto found = std::ranges::find(Games(), id, &GameInfo::id);
  return found == Games().end() ? nullptr : &*found;
}
