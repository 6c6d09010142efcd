#pragma once

#include <optional>

#include "Games/Separate/66_CHESS2/Engine/Board.h"
#include "Games/Separate/81_CHESSPUZZLE/PuzzleCompact.h"

namespace ChessPuzzles {

// The moves that were made in a puzzle, which may deviate from its solution.
class PuzzleLine {
 public:
  struct Move {
    Chess::Square from = 0, to = 0;

    bool operator==(const Move&) const = default;
  };

  // Starts before the opponent's first move. Returns nothing if the position can't be read, or if the solution contains
  // an illegal move or doesn't end with a move of the player.
  static std::optional<PuzzleLine> Begin(const PuzzleCompact& puzzle);

  const Chess::Board& Position() const { return positions.back(); }
  Chess::Side PlayersSide() const { return -positions.front().sideToMove; }
  int MoveN() const { return int(made.size()); }
  Move LastMove() const { return made.back(); }

  // The next move of the solution; nothing at its end, or after a move that deviates from it.
  std::optional<Move> NextMove() const;
  // Whether it is the move of the solution, or any other that mates.
  bool IsCorrect(Move move) const;
  // The move must be legal.
  void Play(Move move);

  // The opponent's first move can't be taken back.
  bool CanTakeBack() const { return MoveN() > 1; }
  void TakeBack();

 private:
  std::vector<Move> solution, made;
  std::vector<Chess::Board> positions;
};

}  // namespace ChessPuzzles
