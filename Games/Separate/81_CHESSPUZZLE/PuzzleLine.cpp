/*
 * Follows a puzzle move by move and compares the moves made with the solution. `positions` holds
 * the start and one board per move made, so it is always one longer than `made`, and Play and
 * TakeBack have to change both.
 */
#include "Games/Separate/81_CHESSPUZZLE/PuzzleLine.h"

#include <algorithm>
#include <stdexcept>

namespace ChessPuzzles {

std::optional<PuzzleLine> PuzzleLine::Begin(const PuzzleCompact& puzzle) {
  PuzzleLine line;
  try {
    line.positions.emplace_back(puzzle.Fen());
  } catch (const std::out_of_range&) {
    return std::nullopt;
  }
  // The solution is tried on a copy, so that the line itself still stands at the start.
  Chess::Board trial = line.Position();
  for (auto [from, to] : puzzle.Moves()) {
    if (from > 63 || to > 63 || !trial.MakeUserMove(from, to)) return std::nullopt;
    line.solution.push_back({from, to});
  }
  if (line.solution.empty() || line.solution.size() % 2 != 0) return std::nullopt;
  return line;
}

std::optional<PuzzleLine::Move> PuzzleLine::NextMove() const {
  if (made.size() >= solution.size() || !std::equal(made.begin(), made.end(), solution.begin())) return std::nullopt;
  return solution[made.size()];
}

bool PuzzleLine::IsCorrect(Move move) const {
  Chess::Board after = Position();
  // After a deviation NextMove is empty and equals no move, so only a mate counts.
  return move == NextMove() || (after.MakeUserMove(move.from, move.to) && after.IsCheckmated());
}

void PuzzleLine::Play(Move move) {
  Chess::Board after = Position();
  after.MakeUserMove(move.from, move.to);
  positions.push_back(after);
  made.push_back(move);
}

void PuzzleLine::TakeBack() {
  positions.pop_back();
  made.pop_back();
}

}  // namespace ChessPuzzles
