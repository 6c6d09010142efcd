/*
 * Holds the lines on a Flow board and the rules for drawing them. A drag is kept by the caller:
 * StepTo judges the next tile without changing anything, AfterJoining settles what happens to a
 * line that the drag meets, and Finish makes the drag a line of the board. FindHint picks a line
 * of the solution, and PlaceHint puts it on the board. Throughout, a line begins on a dot, which
 * gives it its colour, and a tile belongs to one line at most.
 */
#include "Games/Separate/92_FLOW/FlowBoard.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <cstdlib>
#include <stdexcept>

#include "foundation/TextForm.h"

namespace Flow {
namespace {

constexpr std::array<Vec2Int, 4> NEIGHBOURS{{{0, -1}, {-1, 0}, {1, 0}, {0, 1}}};
// The order in which TraceSolution tries the directions.
constexpr std::array<Vec2Int, 4> ALL_DIRECTIONS{{{0, 1}, {1, 0}, {0, -1}, {-1, 0}}};
// Beyond this number of tiles, longer lines are no better as hints.
constexpr int LONG_HINT = 4;

bool Has(const std::vector<Vec2Int>& tiles, Vec2Int tile) { return std::ranges::count(tiles, tile) > 0; }

// Removes the tiles from `end` on.
void CutOff(Line& line, std::vector<Vec2Int>::iterator end) { line.tiles.erase(end, line.tiles.end()); }

int Sign(int value) { return (value > 0) - (value < 0); }

}  // namespace

// Throws if the saved lines don't fit the level. Each line is compared with those accepted before
// it.
Board::Board(FlowLevel level, std::vector<Line> saved) : level(std::move(level)) {
  for (Line& line : saved) {
    if (line.tiles.empty() || !IsDot(line.tiles[0])) throw std::invalid_argument("A line must begin on a dot");
    for (Vec2Int tile : line.tiles) {
      if (!this->level.grid.IsValid(tile)) throw std::out_of_range("A line leaves the board");
      if (GetLineForTile(tile)) throw std::invalid_argument("Two lines cross");
    }
    lines.push_back(std::move(line));
  }
}

// The pointer leads into `lines`, so it is valid only until lines are added or removed.
const Line* Board::GetLineForTile(Vec2Int tile) const {
  auto line = std::ranges::find_if(lines, [tile](const Line& line) { return Has(line.tiles, tile); });
  return line == lines.end() ? nullptr : &*line;
}

bool Board::IsJoined(std::span<const Vec2Int> tiles) const {
  return std::ranges::count_if(tiles, [this](Vec2Int tile) { return IsDot(tile); }) == 2;
}

std::vector<Vec2Int> Board::AllDots() const {
  std::vector<Vec2Int> dots;
  for (auto [cell, x, y] : level.grid) {
    if (FlowLevel::IsDot(cell)) dots.push_back({x, y});
  }
  return dots;
}

// It is enough that each dot lies on a joined line; tiles may stay empty.
bool Board::IsSolved() const {
  return std::ranges::all_of(AllDots(), [this](Vec2Int dot) {
    const Line* line = GetLineForTile(dot);
    return line && IsJoined(line->tiles);
  });
}

std::string Board::ToString(Vec2Int tile) const {
  return fmt::format("{{col:{},empty:{},pos:{},{}}}", ColourOf(tile), IsDot(tile) ? "False" : "True", tile.x, tile.y);
}

std::string Board::ToString(const Line& line) const {
  std::vector<std::string> tiles;
  for (Vec2Int tile : line.tiles) tiles.push_back(ToString(tile));
  return ListForm(tiles);
}

Board::Step Board::StepTo(const Drag& drag, Vec2Int tile) const {
  const Line* line = GetLineForTile(tile);
  // Lines that came from a hint are fixed: a drag can neither start on them nor cross them.
  if (line && line->cameFromHint) return {Refusal::NotThere, {}};
  if (drag.empty()) return {line || IsDot(tile) ? Refusal::None : Refusal::NotThere, {}};
  // A tile that is already in the drag gets the same answer as a free step, even if the drag is
  // joined.
  if (Has(drag, tile)) return {};
  if (IsJoined(drag)) return {Refusal::NotThere, {}};

  Step step;
  Vec2Int way = tile - drag.back();
  // A sum above 1 means that the tile isn't a direct neighbour. From (1,1) to (4,1), the tiles
  // (2,1) and (3,1) must be filled in, and they must be free of dots, lines and the drag itself.
  if (std::abs(way.x) + std::abs(way.y) > 1) {
    step.between = Between(drag.back(), tile);
    bool isFree = std::ranges::none_of(
        step.between, [&](Vec2Int passed) { return IsDot(passed) || GetLineForTile(passed) || Has(drag, passed); });
    if (step.between.empty() || !isFree) return {Refusal::NotThere, {}};
  }
  // A line of another colour on the tile is no reason to refuse, as AfterJoining cuts it off.
  if (IsDot(tile) && ColourOf(tile) != ColourOf(drag[0])) return {Refusal::WrongColour, {}};
  return step;
}

// The tiles that a fast finger has skipped between these two. In a row or column, they are all tiles in between.
// Between diagonal neighbours, it is the corner without a dot, if the other corner has one. Otherwise the way isn't
// clear, and the result is empty.
std::vector<Vec2Int> Board::Between(Vec2Int from, Vec2Int to) const {
  Vec2Int way = to - from;
  std::vector<Vec2Int> tiles;
  if (way.x == 0 || way.y == 0) {
    Vec2Int step{Sign(way.x), Sign(way.y)};
    for (Vec2Int tile = from + step; tile != to; tile += step) tiles.push_back(tile);
  } else if (std::abs(way.x) == 1 && std::abs(way.y) == 1) {
    Vec2Int sideways{to.x, from.y}, upright{from.x, to.y};
    // If both corners or neither have a dot, there is no telling which way was meant.
    if (IsDot(sideways) != IsDot(upright)) tiles.push_back(IsDot(sideways) ? upright : sideways);
  }
  return tiles;
}

// Expects the newest tile at the end of the drag, which must not be empty. The result is the drag
// to go on with, which may be longer than the one passed in.
Board::Drag Board::AfterJoining(Drag drag) {
  Vec2Int tile = drag.back();
  bool isBeginning = drag.size() == 1;
  if (isBeginning && IsDot(tile)) {
    // Starting on a dot draws this colour afresh, from whichever of its ends was touched.
    RemoveLine(ColourOf(tile));
    return drag;
  }
  auto line = std::ranges::find_if(lines, [tile](const Line& line) { return Has(line.tiles, tile); });
  if (line == lines.end()) return drag;
  auto met = std::ranges::find(line->tiles, tile);
  if (!isBeginning) {
    // The other line loses the met tile and all after it, so that the tile belongs to the drag
    // alone.
    CutOff(*line, met);
    return drag;
  }
  // Starting in the middle of a line picks it up: if the third of five tiles is touched, the drag
  // goes on with the first three. The line leaves the board until Finish puts it back.
  CutOff(*line, met + 1);
  drag = std::move(line->tiles);
  lines.erase(line);
  return drag;
}

// Lets a drag that ends beside its second dot count as joined. The dot it started from is passed
// over because it is in the drag.
std::optional<Vec2Int> Board::ClosingDot(const Drag& drag) const {
  if (drag.empty()) return std::nullopt;
  for (Vec2Int step : NEIGHBOURS) {
    Vec2Int tile = drag.back() + step;
    if (!level.grid.IsValid(tile) || !IsDot(tile) || Has(drag, tile)) continue;
    if (ColourOf(tile) == ColourOf(drag[0])) return tile;
  }
  return std::nullopt;
}

bool Board::Finish(Drag drag) {
  if (drag.empty()) return false;
  if (auto dot = ClosingDot(drag)) drag.push_back(*dot);
  // The old line of this colour must go before the new one is added, or both would be removed.
  RemoveLine(ColourOf(drag[0]));
  lines.push_back({std::move(drag)});
  return IsJoined(lines.back().tiles);
}

void Board::RemoveLine(int colour) {
  std::erase_if(lines, [&](const Line& line) { return ColourOf(line.tiles[0]) == colour; });
}

std::optional<Line> Board::FindHint(Random& random) const {
  std::vector<PossibleHintInf> candidates;
  for (int colour = 0; colour < level.nPieces; colour++) {
    bool isJoined = std::ranges::any_of(
        lines, [&](const Line& line) { return ColourOf(line.tiles[0]) == colour && IsJoined(line.tiles); });
    if (!isJoined) candidates.push_back(PossibleHint(colour));
  }
  if (candidates.empty()) return std::nullopt;
  auto worth = [](const PossibleHintInf& hint) {
    return 2 * std::min(hint.nTiles, LONG_HINT) - std::min(hint.nReplacing, 1);
  };
  // max_element returns the first of several equal candidates, so shuffling makes the choice
  // between them random.
  random.Shuffle(candidates);
  return TraceSolution(std::ranges::max_element(candidates, {}, worth)->color);
}

PossibleHintInf Board::PossibleHint(int colour) const {
  PossibleHintInf hint{colour};
  for (auto [cell, x, y] : level.grid) {
    // Only path cells count towards the length, not the dots.
    if (cell != colour + FlowLevel::PATH) continue;
    hint.nTiles++;
    hint.nReplacing += GetLineForTile({x, y}) != nullptr;
  }
  return hint;
}

// If the line of the solution touches itself, this may take a short cut, which joins the dots as well.
std::optional<Line> Board::TraceSolution(int colour) const {
  std::vector<Vec2Int> dots = AllDots();
  auto start = std::ranges::find(dots, colour, [this](Vec2Int dot) { return ColourOf(dot); });
  // A colour without a dot has no line to trace.
  if (start == dots.end()) return std::nullopt;
  Line line{{*start}, true};
  while (!IsJoined(line.tiles)) {
    // Takes the first direction that leads to an unused tile of this colour. It never goes back to
    // try another way, so a dead end gives no hint. As no tile is used twice, the loop must end.
    auto next = std::ranges::find_if(ALL_DIRECTIONS, [&](Vec2Int step) {
      Vec2Int tile = line.tiles.back() + step;
      return level.grid.IsValid(tile) && ColourOf(tile) == colour && !Has(line.tiles, tile);
    });
    if (next == ALL_DIRECTIONS.end()) return std::nullopt;
    line.tiles.push_back(line.tiles.back() + *next);
  }
  return line;
}

void Board::PlaceHint(Line hint) {
  // Has to come before the loop. The hint covers its colour's dots, so an old line of that colour
  // would be cut down to nothing, and a line without tiles has no colour.
  RemoveLine(ColourOf(hint.tiles[0]));
  for (Line& line : lines) {
    auto met = std::ranges::find_if(line.tiles, [&hint](Vec2Int tile) { return Has(hint.tiles, tile); });
    // For a line that the hint doesn't touch, `met` is the end and nothing is removed. Other lines
    // keep at least their first dot, because a traced hint holds only tiles of its own colour.
    CutOff(line, met);
  }
  lines.push_back(std::move(hint));
}

}  // namespace Flow
