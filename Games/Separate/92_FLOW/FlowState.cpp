/*
 * Keeps the progress of a difficulty and turns it into JSON and back. The board is packed into two
 * Base64 texts, one for the level and one for the lines, whose fields have fixed widths in bits
 * and no marks between them. Each Pack function therefore has a reader that must take the same
 * fields in the same order. Reading builds a complete Board first and only then touches the state,
 * so damaged text leaves the old progress intact.
 */
#include "Games/Separate/92_FLOW/FlowState.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "engine/base/Json.h"
#include "foundation/Base64Reader.h"
#include "foundation/Base64Writer.h"
#include "foundation/Log.h"
#include "toolkit/HintGifts.h"

namespace Flow {
namespace {

// The widths of the packed fields, in bits.
constexpr int ID = 32, DIFFICULTY = 30, COLOURS = 6, SIDE = 4, CELL = 8, LINES = 6, TILES = 8, PLACE = 4;
// These sizes fit the widths above: the largest coordinate is 10, below the 16 values of PLACE,
// and a line through all 121 cells fits into TILES.
constexpr int SMALLEST_SIDE = 4, LARGEST_SIDE = 11;

// The state as it is stored. The names must never change.
struct StoredState {
  int level = 0, numHintsRemaining = 0;
  std::int64_t timeSoFarOnThisPuzzleMs = 0;
  int hintsUsed = 0, numSolvedSinceLastHintGift = 0, currentExtraHintEvery = 0;
  std::string lines_base64, currentLevel_base64;

  JSON_MEMBERS(level, numHintsRemaining, timeSoFarOnThisPuzzleMs, hintsUsed, numSolvedSinceLastHintGift,
               currentExtraHintEvery, lines_base64, currentLevel_base64)
};

// The counts of the solvers and isAlt aren't stored, so they have their defaults after reading.
std::string Pack(const FlowLevel& level) {
  Base64Writer writer;
  writer.Add(level.id, ID);
  writer.Add(level.difficulty, DIFFICULTY);
  writer.Add(level.nPieces, COLOURS);
  writer.Add(level.grid.Width(), SIDE);
  writer.Add(level.grid.Height(), SIDE);
  for (auto [cell, x, y] : level.grid) writer.Add(cell, CELL);
  return writer.OutputToString();
}

std::string Pack(const std::vector<Line>& lines) {
  Base64Writer writer;
  writer.Add(lines.size(), LINES);
  for (const Line& line : lines) {
    // This takes a single bit. A line of two tiles thus needs 1 + 8 + 2 * 8 = 25 bits.
    writer.Add(line.cameFromHint);
    writer.Add(line.tiles.size(), TILES);
    for (Vec2Int tile : line.tiles) {
      writer.Add(tile.x, PLACE);
      writer.Add(tile.y, PLACE);
    }
  }
  return writer.OutputToString();
}

FlowLevel UnpackLevel(const std::string& text) {
  Base64Reader reader(text);
  FlowLevel level;
  level.id = reader.ReadUInt(ID);
  level.difficulty = reader.ReadUInt(DIFFICULTY);
  level.nPieces = reader.ReadInt(COLOURS);
  int width = reader.ReadInt(SIDE), height = reader.ReadInt(SIDE);
  // Four bits can hold sides up to 15, so the size is checked before the grid is made and filled.
  if (std::min(width, height) < SMALLEST_SIDE || std::max(width, height) > LARGEST_SIDE) {
    throw std::out_of_range("The saved level has a wrong size");
  }
  level.grid = Grid2D<int>(width, height);
  std::map<int, int> dots;
  for (auto [old, x, y] : level.grid) {
    int cell = reader.ReadInt(CELL);
    // With three colours, the cells 0 to 2 and 64 to 66 are valid, and 67 is refused.
    if (FlowLevel::ColourOf(cell) >= level.nPieces) throw std::out_of_range("The saved level has too many colours");
    level.grid.Set(x, y, cell);
    if (FlowLevel::IsDot(cell)) ++dots[cell];
  }
  // The map has an entry for each colour with a dot. One dot alone is refused, and so are three.
  if (!std::ranges::all_of(dots, [](const auto& colour) { return colour.second == 2; })) {
    throw std::invalid_argument("The saved level has a dot without another one");
  }
  return level;
}

std::vector<Line> UnpackLines(const std::string& text) {
  Base64Reader reader(text);
  // Only the form is read here. Whether the tiles lie on the board and suit its dots is for the
  // constructor of Board to decide.
  std::vector<Line> lines(reader.ReadInt(LINES));
  for (Line& line : lines) {
    line.cameFromHint = reader.ReadBool();
    line.tiles.resize(reader.ReadInt(TILES));
    for (Vec2Int& tile : line.tiles) {
      tile.x = reader.ReadInt(PLACE);
      tile.y = reader.ReadInt(PLACE);
    }
  }
  return lines;
}

}  // namespace

void StateForDiff::BeginLevel(FlowLevel newLevel) {
  // The new board has no lines. The hints left and the progress towards the next one carry over
  // from level to level.
  board = Board(std::move(newLevel));
  timeSoFarOnThisPuzzleMs = 0;
  hintsUsed = 0;
}

float StateForDiff::StucknessFactor() const {
  int right = 0, wrong = 0;
  for (const Line& line : board.Lines()) {
    int colour = board.ColourOf(line.tiles[0]);
    // A line is wrong as soon as one tile has another colour in the solution. An unfinished line
    // on the right way counts neither as wrong nor as right.
    bool strays = std::ranges::any_of(line.tiles, [&](Vec2Int tile) { return board.ColourOf(tile) != colour; });
    wrong += strays;
    right += !strays && board.IsJoined(line.tiles);
  }
  // Each further line counts half as much as the one before: 0, 0.5, 0.75, 0.875.
  auto weight = [](int lines) { return 1 - std::ldexp(1.f, -lines); };
  // Two wrong lines and a right one give 0.75 - 0.25 + 0.25 = 0.75, or -4.25 after a hint. Three
  // wrong ones alone would give 1.125, which is cut to 1.
  return std::min(1.f, weight(wrong) - 0.5f * weight(right) + 0.25f - (hintsUsed > 0 ? 5.f : 0.f));
}

bool StateForDiff::CountSolvedLevel(const Settings& settings) {
  level++;
  return CountTowardsHint(*this, settings);
}

std::string StateForDiff::SerializeState() const {
  // The values are matched by position, and many are plain integers, so a swapped pair would still
  // compile.
  return ToJson(StoredState{level, numHintsRemaining, timeSoFarOnThisPuzzleMs, hintsUsed, numSolvedSinceLastHintGift,
                            currentExtraHintEvery, Pack(board.Lines()), Pack(board.Level())});
}

bool StateForDiff::DeserializeState(const std::string& text) {
  auto stored = FromJson<StoredState>(text);
  Board storedBoard;
  try {
    // The exceptions of the unpacking functions are logic errors and end up below. FromJson stands
    // outside the try block, so what it throws reaches the caller.
    storedBoard = Board(UnpackLevel(stored.currentLevel_base64), UnpackLines(stored.lines_base64));
  } catch (const std::logic_error& error) {
    Log::Warning(error.what());
    return false;
  }
  // From here on the board is known to be valid. A negative level number becomes 0.
  level = std::max(0, stored.level);
  numHintsRemaining = stored.numHintsRemaining;
  timeSoFarOnThisPuzzleMs = stored.timeSoFarOnThisPuzzleMs;
  hintsUsed = stored.hintsUsed;
  numSolvedSinceLastHintGift = stored.numSolvedSinceLastHintGift;
  currentExtraHintEvery = stored.currentExtraHintEvery;
  board = std::move(storedBoard);
  return true;
}

}  // namespace Flow
