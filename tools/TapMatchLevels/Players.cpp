/*
 * Plays a level to its end with a simple strategy, one tap at a time. Before each tap, Play lets
 * Look count the icons that a person could see, rates every free tile with the function for the
 * skill, and moves the best one to the tray. Nothing is planned beyond the next tap, and the level
 * passed in is used up by the game.
 */
#include "tools/TapMatchLevels/Players.h"

#include <algorithm>

using namespace TapMatch;

namespace {

// The icon number is the index, so it must be below 64.
struct View {
  // By icon: in the tray, free on the board, partly covered.
  std::array<int, 64> tray{}, free{}, seen{};
  int traySize = 0;
};

View Look(const Level& level) {
  View view;
  for (const Tile* tile : level.stack.Tiles()) ++view.tray[tile->iconNumber], ++view.traySize;
  // Fully covered tiles are left out of all counts, which keeps the players from using hidden
  // knowledge.
  for (const Tile* tile : level.remainingTiles) {
    if (tile->IsAccessible()) {
      ++view.free[tile->iconNumber];
    } else if (!tile->IsFullyCovered()) {
      ++view.seen[tile->iconNumber];
    }
  }
  return view;
}

// Whether `cover` is the only tile on top of `tile`.
bool IsOnlyUnder(const Tile& tile, const Tile& cover) {
  // A cover can lie several layers higher, so all layers above are searched, at each of the four
  // cells of the tile. The same cover may turn up in more than one cell.
  for (const Layer* above = tile.GetLayer()->GetNext(); above; above = above->GetNext()) {
    for (auto [dx, dy] : {std::pair{0, 0}, {0, 1}, {1, 0}, {1, 1}}) {
      const Tile* other = above->GetTileAtPosition(tile.X() + dx, tile.Y() + dy);
      if (other && other != &cover) return false;
    }
  }
  return true;
}

// One matching tile in the tray outweighs many free ones: 1 in the tray and 3 free give 13, none
// and 5 free give 5. The room in the tray is ignored.
float NoviceWorth(const Tile& tile, const View& view) {
  int icon = tile.iconNumber;
  if (view.tray[icon] == 2) return 100;
  return float(view.tray[icon] * 10 + view.free[icon]);
}

float CarefulWorth(const Tile& tile, const View& view) {
  int icon = tile.iconNumber, missing = 3 - view.tray[icon];
  int room = LevelStack::SIZE - view.traySize;
  float worth;
  if (missing == 1) {
    worth = 100;
  } else if (view.free[icon] >= missing && room >= missing) {
    // A triple that can be finished at once is worth 46 with two tiles missing, and 34 with three.
    worth = 70 - 12 * float(missing);
  } else {
    // The tile will stay in the tray for a while.
    worth = (missing == 2 ? 6 : -14) + 2 * float(std::min(view.seen[icon], 3));
    // With two places left, a tile without a quick triple could soon fill the tray, so almost any
    // other tap is better.
    if (room <= 2) worth -= 60;
  }
  for (const Tile* below : tile.GetTilesBelow()) {
    if (!IsOnlyUnder(*below, tile)) continue;
    worth += 5;
    // The player can't plan with a tile that was completely hidden.
    if (below->IsFullyCovered()) continue;
    // Counts the tray as it will be after this tap: if both tiles have the same icon and one is in
    // the tray already, the lower tile would complete the triple.
    int inTray = view.tray[below->iconNumber] + int(below->iconNumber == icon);
    worth += inTray == 2 ? 16 : inTray == 1 ? 6 : 0;
    if (view.free[below->iconNumber] == 2) worth += 5;
  }
  return worth;
}

}  // namespace

Game Play(Level& level, Skill skill, Random& random) {
  int fewestChoices = Level::WIDTH * Level::HEIGHT;
  while (!level.remainingTiles.empty() && !level.stack.IsFull()) {
    // Near the end there are few free tiles in any level, so the last taps don't count. A level
    // that starts with fewer than 12 tiles returns the initial value.
    if (level.remainingTiles.size() >= 12) fewestChoices = std::min(fewestChoices, int(level.accessibleTiles.size()));
    View view = Look(level);
    Tile* best = nullptr;
    float bestWorth = 0;
    for (Tile* tile : level.accessibleTiles) {
      float worth = skill == Skill::Novice ? NoviceWorth(*tile, view) : CarefulWorth(*tile, view);
      worth += random.Value() * 3;
      // The first tile is taken whatever its worth, as all of them can be negative.
      if (best && worth <= bestWorth) continue;
      best = tile;
      bestWorth = worth;
    }
    // Solved tiles must leave the tray before the loop checks again whether it is full.
    for (Tile* solved : level.MoveToStack(*best, LevelStack::WhenFull::Refuse)) level.stack.Remove(*solved);
  }
  return {level.remainingTiles.empty(), fewestChoices};
}
