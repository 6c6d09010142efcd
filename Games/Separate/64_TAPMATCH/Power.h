#pragma once

#include <span>
#include <string_view>
#include <vector>

#include "Games/Separate/64_TAPMATCH/Level.h"
#include "engine/base/Random.h"
#include "foundation/Difficulty.h"
#include "foundation/ModelBase.h"

namespace TapMatch {

// The levels on which something is taught. A power is locked before its own, and free on it.
enum class TutorialLevel { SolveTriple = 1, BackPower = 5, CompletePower = 9, ReshufflePower = 12 };

// How many uses of one kind of help the player holds.
class Power : public ModelBase {
 public:
  enum class Type { Back, Complete, Reshuffle };
  enum class Cost { OneUse, Free };

  static std::span<Power> FindAll();
  static Power& FindByType(Type type) { return FindAll()[int(type)]; }
  // By the name under which it is stored.
  static Power& FindByShortType(std::string_view shortType);
  // Before each level: one at least of each power that the difficulty grants, none of the others.
  static void GrantFor(Difficulty difficulty);

  int Amount() const { return increasedCount - usedCount; }
  bool IsLocked() const;
  void Increase();
  // Throws when it has to be paid for and there is none left.
  void Use(Cost cost);

  void Load() override;
  void Save() override;

  const int unlockLevelNumber;
  int increasedCount = 0, usedCount = 0;

 private:
  Power(std::string shortType, TutorialLevel unlockLevel);
};

// What the power "complete" pulls into the tray, from left to right: the tiles that one of the largest groups there
// lacks, or a whole triple. Free tiles go first, then the highest of the covered ones.
std::vector<Tile*> TilesToComplete(const Level& level, Random& random = Random::Get());

}  // namespace TapMatch
