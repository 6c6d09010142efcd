#pragma once

#include <optional>
#include <span>
#include <vector>

#include "Games/Separate/92_FLOW/FlowLevel.h"
#include "engine/base/Random.h"

namespace Flow {

// The line of one colour, complete or not, which the player has drawn or a hint has added.
struct Line {
  std::vector<Vec2Int> tiles;  // begins on a dot
  bool cameFromHint = false;   // the player can't change the line of a hint

  bool operator==(const Line&) const = default;
};

// The effects of a possible hint for a colour.
struct PossibleHintInf {
  int color = 0;
  int nTiles = 0;      // the length of the line in the solution, without its two dots
  int nReplacing = 0;  // how many of these tiles are covered by a line now
};

// The rules of the line puzzle: where a finger may draw, and what happens to the lines that it meets. The puzzle is
// solved when all dots are joined in pairs; cells may stay empty.
//
// The tiles that a finger has drawn so far are called the drag. They become a line when the finger is lifted:
//
//   Board::Step step = board.StepTo(drag, tile);
//   if (step.refusal == Board::Refusal::None) {
//     drag.insert(drag.end(), step.between.begin(), step.between.end());
//     drag.push_back(tile);
//     drag = board.AfterJoining(drag);
//   }
//   ...
//   bool isJoined = board.Finish(drag);
class Board {
 public:
  using Drag = std::vector<Vec2Int>;

  Board() = default;
  explicit Board(FlowLevel level) : level(std::move(level)) {}
  // Restores a saved board. Throws if the lines don't fit the level.
  Board(FlowLevel level, std::vector<Line> lines);

  const FlowLevel& Level() const { return level; }
  const std::vector<Line>& Lines() const { return lines; }
  bool IsDot(Vec2Int tile) const { return FlowLevel::IsDot(level.grid.Get(tile)); }
  std::vector<Vec2Int> AllDots() const;
  // The colour that the tile has in the solution.
  int ColourOf(Vec2Int tile) const { return FlowLevel::ColourOf(level.grid.Get(tile)); }
  // The line on a tile; null when it is free.
  const Line* GetLineForTile(Vec2Int tile) const;
  // Whether the tiles join two dots.
  bool IsJoined(std::span<const Vec2Int> tiles) const;
  bool IsSolved() const;
  // Readable forms for debugging.
  std::string ToString(Vec2Int tile) const;
  std::string ToString(const Line& line) const;

  // ---- Drawing ----

  enum class Refusal { None, NotThere, WrongColour };
  struct Step {
    Refusal refusal = Refusal::None;
    std::vector<Vec2Int> between;  // free tiles that a fast finger has passed over and that join the drag first
  };
  // Whether the finger may take this tile next; with an empty drag, whether it may begin there.
  Step StepTo(const Drag& drag, Vec2Int tile) const;
  // Call this when a tile has joined the drag. A line of another colour is cut off there. A drag that begins on a dot
  // removes the old line of that colour. One that begins elsewhere on a line continues the line, so the returned drag
  // may be longer.
  Drag AfterJoining(Drag drag);
  // The dot beside the end of the drag that would complete it.
  std::optional<Vec2Int> ClosingDot(const Drag& drag) const;
  // Turns the drag into a line, together with the closing dot if there is one. Returns whether the line joins two dots.
  bool Finish(Drag drag);

  // ---- Hints ----

  // A line of the solution for two dots that are not joined yet, preferably a long one. Nothing if all dots are joined.
  std::optional<Line> FindHint(Random& random = Random::Get()) const;
  // Adds the hint, and cuts off other lines where they are in its way.
  void PlaceHint(Line hint);

 private:
  std::vector<Vec2Int> Between(Vec2Int from, Vec2Int to) const;
  PossibleHintInf PossibleHint(int colour) const;
  std::optional<Line> TraceSolution(int colour) const;
  void RemoveLine(int colour);

  FlowLevel level;
  std::vector<Line> lines;  // one for each colour at most
};

}  // namespace Flow
