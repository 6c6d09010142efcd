#include "Games/Separate/BlockPuzzle/PieceInfo.h"

#include <algorithm>

#include "foundation/ForDifficulty.h"

namespace BlockPuzzle {
namespace {

constexpr const char* EASY[] = {
    "#",               // the single cell
    "##",    "#/#",    // short lines
    "###",   "#/#/#",  // longer ones
    "#./##",           // the small corner
    "##/##",           // the square
};
constexpr const char* MEDIUM[] = {
    "####",        "#/#/#/#",      // lines
    "#../###",     "##/#./#.",     // L
    ".#./###",     "#./##/#.",     // T
    ".##/##.",     "#./##/.#",     // S
    "#../#../###",                 // the large corner
    "#./.#",       "#../.#./..#",  // diagonals
};
constexpr const char* HARD[] = {
    "#####",       "#/#/#/#/#",    // lines
    ".#./###/.#.",                 // the plus
    "#.#/###",     "##/#./##",     // U
    "###/.#./.#.", "#../###/#..",  // the long T
    "#../##./.##",                 // the stairs
    "##./.#./.##", "..#/###/#..",  // Z
    "###/###",     "##/##/##",     // the box
};

// The pivot is the first cell of the bottom row.
Shape Parse(std::string_view format) {
  Shape shape;
  int x = 0, y = int(std::ranges::count(format, '/'));
  for (char c : format) {
    if (c == '#') shape.push_back({x, y});
    ++x;
    if (c == '/') x = 0, --y;
  }
  Vec2Int pivot = *std::ranges::find(shape, 0, &Vec2Int::y);
  for (Vec2Int& cell : shape) cell = cell - pivot;
  return shape;
}

template <std::size_t Count>
std::vector<PieceInfo> ParseAll(const char* const (&formats)[Count], Difficulty difficulty) {
  std::vector<PieceInfo> pieces;
  for (std::string_view format : formats) pieces.push_back({format, difficulty, Parse(format)});
  return pieces;
}

}  // namespace

const std::vector<PieceInfo>& Catalogue(Difficulty difficulty) {
  static const std::vector<PieceInfo> easy = ParseAll(EASY, Difficulty::Easy);
  static const std::vector<PieceInfo> medium = ParseAll(MEDIUM, Difficulty::Medium);
  static const std::vector<PieceInfo> hard = ParseAll(HARD, Difficulty::Hard);
  return ForDifficulty(difficulty, easy, medium, hard);
}

Shape Mirrored(Shape shape, Vec2Int mirror) {
  for (Vec2Int& cell : shape) cell = {cell.x * mirror.x, cell.y * mirror.y};
  return shape;
}

Vec2Int RandomMirror(Random& random) {
  int x = random.Value() < 0.5f ? 1 : -1;
  int y = random.Value() < 0.5f ? 1 : -1;
  return {x, y};
}

}  // namespace BlockPuzzle
