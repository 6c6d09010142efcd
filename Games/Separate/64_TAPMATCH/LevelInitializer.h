#pragma once

#include <set>
#include <vector>

#include "Games/Separate/64_TAPMATCH/Level.h"
#include "engine/base/Random.h"

namespace TapMatch {

// The icons that a level may use, by numbers from 1 up.
struct TileSet {
  // These are chosen first.
  std::vector<int> mandatoryIconNumbers;
  std::vector<int> otherIconNumbers;

  int TotalIconsCount() const { return int(mandatoryIconNumbers.size() + otherIconNumbers.size()); }
};

// Deals icons so that the level can be won. It plays the game backwards: icons are drawn in triples into a stack that
// stands for the tray, and one tile after another takes an icon from it. A tile only gets its turn when all tiles below
// it have their icons. Tapping the tiles in the reverse order of dealing clears the level, and never needs more room
// than the tray has.
class LevelInitializer {
 public:
  explicit LevelInitializer(TileSet tileSet, Random& random = Random::Get())
      : tileSet(std::move(tileSet)), random(random) {}
  virtual ~LevelInitializer() = default;

  // Deals icons to the tiles that have none yet. Throws if that is impossible.
  void Initialize(Level& level);
  // Deals all tiles on the board anew, so that they fit what lies in the tray.
  void Reshuffle();

  // The tiles in the order in which the last dealing gave them their icons.
  const std::vector<Tile*>& DealingOrder() const { return dealingOrder; }

 protected:
  // How many icons the stack may hold, given what the level file says.
  virtual int GetAdjustedMaxStackSize(int maxStackSize) const = 0;

 private:
  struct UndealtTile {
    Tile* tile;
    std::vector<Tile*> below;
  };
  enum class StackLimit { Tray, None };

  void ResetState();
  void InitializeIconNumbersToUse();
  void InitializeIconNumbersPlaceOrder(int triples);
  void AddIconsToPlaceOrder(const std::vector<Tile*>& tiles);
  int RemoveAlreadyInitializedTiles(int iconsCount, std::vector<int>& candidates) const;
  void SetTilesToDeal(std::vector<Tile*> tiles);
  void DrawIcons(StackLimit limit);
  // A possible next step: the index of an icon in the stack, and the index in `tiles` of the tile that would get it.
  struct TilePlacement {
    int stackIndex;
    int tileIndex;
  };
  std::vector<int> GetCandidates() const;
  std::vector<TilePlacement> GetBestPlacements() const;
  void InitializeNextTile(StackLimit limit);
  int GetScore(const UndealtTile& tile, int icon) const;
  int CountInStack(int icon) const;
  bool HasIconsToDraw() const { return iconNumbersPlaceOrderIndex < int(iconNumbersPlaceOrder.size()); }

  TileSet tileSet;
  Random& random;
  Level* level = nullptr;
  std::vector<UndealtTile> tiles;
  std::vector<Tile*> dealingOrder;

  std::vector<int> iconNumbersToUse;
  // Icons that come as one triple only.
  std::set<int> singleIconNumbers;
  // One entry for each triple.
  std::vector<int> iconNumbersPlaceOrder;
  int iconNumbersPlaceOrderIndex = 0;
  std::vector<int> stackIconNumbers;
  // How many icons at the front of the stack belong to tiles that already lie in the tray.
  int blockedStackCount = 0;
  int cappedIconsCount = 0;
  int maxStackSize = 0;
};

class GameLevelInitializer : public LevelInitializer {
 public:
  using LevelInitializer::LevelInitializer;
  int GetAdjustedMaxStackSize(int) const override { return LevelStack::SIZE; }
};

}  // namespace TapMatch
