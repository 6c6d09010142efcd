/*
 * Makes line puzzles whose dots can be connected in just one way. A random board full of lines is
 * changed bit by bit until a single solution is left; if that fails, or too many lines are
 * straight or short, the search starts over with a new board. The result is turned at random,
 * measured with Reasoner, and carried through the pool's text files by ToText and FromText.
 */
#include "tools/FlowLevels/PuzzleSearch.h"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <optional>
#include <sstream>

#include "tools/FlowLevels/JoinCounter.h"
#include "tools/FlowLevels/LineBoard.h"
#include "tools/FlowLevels/Reasoner.h"

namespace {

constexpr std::uint32_t MOST_JOINS = 1u << 30;
// A stored count that has reached this value may come from a search that was cut off.
constexpr std::uint32_t MOST_NODES = 100'000;

// The search for a better board: after how many failures it stops, and how readily it accepts a worse one.
constexpr int PATIENCE = 200;
constexpr double TEMPERATURE = 0.3;

bool HasWantedLines(const LineBoard& board, int colours) { return int(board.Lines().size()) == colours; }

// Mixes the board with 50 tries per cell, then goes on until the number of lines is right, for at
// most 150 more per cell: 1250 and 3750 on a 5 x 5 board.
std::optional<LineBoard> RandomBoard(PuzzleKind kind, Random& random) {
  int cells = kind.size * kind.size;
  LineBoard board(kind.size, kind.size);
  for (int i = 0; i < 50 * cells; i++) board.TryChange(random, kind.colours);
  for (int i = 0; i < 150 * cells && !HasWantedLines(board, kind.colours); i++) board.TryChange(random, kind.colours);
  if (!HasWantedLines(board, kind.colours)) return std::nullopt;
  return board;
}

// Works on its own copy, so the caller still has the old board if it rejects the new one. Only
// successful changes count towards the one to three that are wanted.
LineBoard Changed(LineBoard board, int colours, Random& random) {
  int wanted = 1 + random.Below(3);
  for (int tries = 0; wanted > 0 && tries < 1000; tries++) wanted -= board.TryChange(random, colours);
  return board;
}

// Changes the board until its lines are the only way to connect the dots.
std::optional<LineBoard> Tightened(LineBoard board, int colours, Random& random) {
  thread_local JoinCounter counter;
  // The logarithm is 0 for a single solution, which ends the loop below, and halving the count is
  // worth the same whether it is large or small.
  auto openness = [](const LineBoard& board) { return std::log(counter.Count(board.Dots(), MOST_JOINS)); };
  double present = openness(board);
  double best = present;
  for (int tries = 0; present > 0; tries++) {
    if (tries == PATIENCE) return std::nullopt;
    LineBoard next = Changed(board, colours, random);
    if (!HasWantedLines(next, colours)) continue;
    double changed = openness(next);
    // A board with twice as many solutions is still accepted about one time in ten, as exp(-0.69 /
    // 0.3) is 0.1.
    if (changed > present && random.NextDouble() > std::exp((present - changed) / TEMPERATURE)) continue;
    board = std::move(next);
    present = changed;
    // Only a new best resets the patience; moves to equal or worse boards use it up.
    if (present >= best) continue;
    best = present;
    tries = 0;
  }
  return board;
}

// A board with many straight or very short lines is no fun.
bool IsPleasant(const LineBoard& board) {
  int straight = 0, tiny = 0;
  for (const LineBoard::Line& line : board.Lines()) {
    int distance = std::abs(line.back() - line.front()), length = int(line.size());
    straight += distance == length - 1 || distance == (length - 1) * board.Width();
    tiny += length == LineBoard::SHORTEST;
  }
  int lines = int(board.Lines().size());
  // With 7 lines, one may be straight and two may be tiny.
  return straight * 4 <= lines && tiny * 3 <= lines;
}

// The board, rotated or reflected at random, and with its colours in random order.
std::string CellsOf(const LineBoard& board, Random& random) {
  int size = board.Width();
  bool mirrored = random.Below(2), upsideDown = random.Below(2), transposed = random.Below(2);
  std::vector<int> colours(board.Lines().size());
  std::iota(colours.begin(), colours.end(), 0);
  random.Shuffle(colours);
  std::string cells(size * size, ' ');
  for (std::size_t i = 0; i < colours.size(); i++) {
    for (int cell : board.Lines()[i]) {
      int x = cell % size, y = cell / size;
      if (mirrored) x = size - 1 - x;
      if (upsideDown) y = size - 1 - y;
      // Swapping the axes needs a square board.
      if (transposed) std::swap(x, y);
      bool isDot = cell == board.Lines()[i].front() || cell == board.Lines()[i].back();
      cells[y * size + x] = char((isDot ? 'A' : 'a') + colours[i]);
    }
  }
  return cells;
}

}  // namespace

Puzzle FindPuzzle(PuzzleKind kind, Random& random) {
  for (;;) {
    auto board = RandomBoard(kind, random);
    if (board) board = Tightened(std::move(*board), kind.colours, random);
    if (!board || !IsPleasant(*board)) continue;
    Puzzle puzzle{kind, CellsOf(*board, random), Reasoner::Effort(*board), {}, {}};
    // The index doubles as the Pruning value, so nodes[0] belongs to RuleOnly and nodes[2] to
    // LookAhead.
    for (int i = 0; i < 3; i++) {
      auto nodes = Reasoner::CountNodes(board->Dots(), Reasoner::Pruning(i), MOST_NODES);
      puzzle.nodes[i] = nodes.toSolution;
      puzzle.totalNodes[i] = nodes.inAll;
    }
    return puzzle;
  }
}

// FromText reads the fields in this order, so both must change together. The kind isn't written,
// and the effort keeps six significant digits.
std::string Puzzle::ToText() const {
  std::ostringstream text;
  text << cells << ' ' << effort;
  for (std::uint32_t count : nodes) text << ' ' << count;
  for (std::uint32_t count : totalNodes) text << ' ' << count;
  return text.str();
}

Puzzle Puzzle::FromText(PuzzleKind kind, const std::string& text) {
  Puzzle puzzle{kind, {}, 0, {}, {}};
  std::istringstream in(text);
  in >> puzzle.cells >> puzzle.effort;
  for (std::uint32_t& count : puzzle.nodes) in >> count;
  for (std::uint32_t& count : puzzle.totalNodes) in >> count;
  return puzzle;
}
