#include "foundation/GameUser.h"

#include <map>

#include "engine/base/Math.h"
#include "foundation/Container.h"

namespace {
constexpr std::string_view LEVEL_NUMBER_PREF = "levelNumber";
}

GameUser::GameUser(std::string gameId) : ModelBase("GameUser", std::move(gameId)) { GameUser::Load(); }

GameUser& GameUser::FindOrInitialize(const std::string& gameId) {
  auto& users = Container::instance().GetOrMake<std::map<std::string, GameUser>>();
  return users.try_emplace(gameId, gameId).first->second;
}

void GameUser::IncreaseLevelNumber() {
  CountUp(levelNumber);
  Save();
}

void GameUser::Load() { levelNumber = GetPrefInt(LEVEL_NUMBER_PREF, 0); }

void GameUser::Save() {
  SetPrefInt(LEVEL_NUMBER_PREF, levelNumber);
  ModelBase::Save();
  OnSaved.Raise();
}
