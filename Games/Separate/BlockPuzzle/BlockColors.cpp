/*
 * Derives a colour from the position of a piece in the catalogues, counted through all
 * difficulties, so reordering them changes colours. Mirrored pieces match their originals, and an
 * unknown shape gets colour 0.
 */
#include "Games/Separate/BlockPuzzle/BlockColors.h"

#include <algorithm>
#include <cstdlib>

namespace BlockPuzzle {

int ColorOf(const Shape& shape) {
  auto unmirrored = [](Vec2Int cell) { return Vec2Int{std::abs(cell.x), std::abs(cell.y)}; };
  int number = 0;
  for (Difficulty difficulty : {Difficulty::Easy, Difficulty::Medium, Difficulty::Hard}) {
    for (const PieceInfo& piece : Catalogue(difficulty)) {
      // With nine colours, piece number 11 gets 11 % 9 = 2.
      if (std::ranges::equal(piece.shape, shape, {}, unmirrored, unmirrored)) return number % int(BLOCK_COLORS.size());
      ++number;
    }
  }
  return 0;
}

}  // namespace BlockPuzzle
