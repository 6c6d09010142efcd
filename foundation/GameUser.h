#pragma once

#include <string>

#include "engine/base/Multicast.h"
#include "foundation/ModelBase.h"

// How far the player has come in one game.
class GameUser : public ModelBase {
 public:
  explicit GameUser(std::string gameId);
  // The one record of that game, kept for the whole run.
  static GameUser& FindOrInitialize(const std::string& gameId);

  const std::string& gameId() const { return *storageId; }
  int levelNumber = 0;
  void IncreaseLevelNumber();

  void Load() override;
  void Save() override;
  Multicast<> OnSaved;
};
