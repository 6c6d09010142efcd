#pragma once

#include <optional>

#include "Games/Separate/66_CHESS2/Engine/Board.h"
#include "Games/Separate/81_CHESSPUZZLE/PuzzleCompact.h"

namespace ChessPuzzles {

// The moves that were made in a puzzle: those of its solution, and in the review perhaps others.
class PuzzleLine {
 public:
  struct Move {
    Chess::Square from = 0, to = 0;

    bool operator==(const Move&) const = default;
  };

  // Before the opponent's first move. None when the solution can't be played to a last move of the player.
  static std::optional<PuzzleLine> Begin(const PuzzleCompact& puzzle);

  const Chess::Board& Position() const { return positions.back(); }
  Chess::Side PlayersSide() const { return -positions.front().sideToMove; }
  int MoveN() const { return int(made.size()); }
  Move LastMove() const { return made.back(); }

  // None at the end of the solution, and beside it.
  std::optional<Move> NextMove() const;
  // The move of the solution, or any that mates.
  bool IsCorrect(Move move) const;
  // The move must be allowed.
  void Play(Move move);

  // The opponent's first move stays.
  bool CanTakeBack() const { return MoveN() > 1; }
  void TakeBack();

 private:
  std::vector<Move> solution, made;
  std::vector<Chess::Board> positions;
};

}  // namespace ChessPuzzles
