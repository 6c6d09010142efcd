#pragma once

#include <span>
#include <string_view>
#include <vector>

#include "Games/Separate/64_TAPMATCH/Level.h"
#include "engine/base/Random.h"
#include "foundation/Difficulty.h"
#include "foundation/ModelBase.h"

namespace TapMatch {

// The levels with a tutorial. A power is locked before its own level, and free in that level.
enum class TutorialLevel { SolveTriple = 1, BackPower = 5, CompletePower = 9, ReshufflePower = 12 };

// One kind of help, with the number of uses that the player has.
class Power : public ModelBase {
 public:
  enum class Type { Back, Complete, Reshuffle };
  enum class Cost { OneUse, Free };

  static std::span<Power> FindAll();
  static Power& FindByType(Type type) { return FindAll()[int(type)]; }
  // By the name under which it is stored.
  static Power& FindByShortType(std::string_view shortType);
  // Called before each level: leaves the player at least one use of each power that the difficulty grants, and none of
  // the others.
  static void GrantFor(Difficulty difficulty);

  int Amount() const { return increasedCount - usedCount; }
  bool IsLocked() const;
  void Increase();
  // Throws if it costs a use and there is none left.
  void Use(Cost cost);

  void Load() override;
  void Save() override;

  const int unlockLevelNumber;
  int increasedCount = 0, usedCount = 0;

 private:
  Power(std::string shortType, TutorialLevel unlockLevel);
};

// The tiles that the power "complete" pulls into the tray, from left to right: those missing from one of the largest
// groups there or, if the tray is empty, a whole triple. Free tiles are preferred, then the highest of the covered
// ones.
std::vector<Tile*> TilesToComplete(const Level& level, Random& random = Random::Get());

}  // namespace TapMatch
