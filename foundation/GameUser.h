#pragma once

#include <string>

#include "engine/base/Multicast.h"
#include "foundation/ModelBase.h"

// The player's progress in a game.
class GameUser : public ModelBase {
 public:
  explicit GameUser(std::string gameId);
  // There is one record for each game, which is kept for the whole run.
  static GameUser& FindOrInitialize(const std::string& gameId);

  const std::string& gameId() const { return *storageId; }
  int levelNumber = 0;
  void IncreaseLevelNumber();

  void Load() override;
  void Save() override;
  Multicast<> OnSaved;
};
