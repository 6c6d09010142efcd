#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Random.h"
#include "toolkit/Grid2D.h"

namespace Dama {

// The content of a square. The men of player 1 move up (+y), those of player -1 down; 0 means that the square is empty.
struct Piece {
  int player = 0;
  bool isQueen = false;

  bool operator==(const Piece&) const = default;
};

// A position, and the search for the computer's moves. The search considers each move with its whole chain of captures,
// and the opponent's best answer, but nothing after that.
class CheckersEngine {
 public:
  struct Move {
    Vec2Int from, to;

    bool operator==(const Move&) const = default;
    bool IsCapture() const { return (to.x - from.x) % 2 == 0; }
    Vec2Int Middle() const { return {(from.x + to.x) / 2, (from.y + to.y) / 2}; }
  };
  struct MoveWithScore {
    Move move;
    int score = 0;
  };
  enum class Response { Ignored, FactoredIn };

  CheckersEngine() = default;
  // Reads what ToString writes; spaces around the lines don't matter.
  explicit CheckersEngine(std::string_view dumpedBoard);
  // The row y = 7 comes first. "w" is player 1, "b" player -1, a capital a king and "." an empty square.
  std::string ToString() const;

  // One of the best moves; none when the player can't move. In the middle of a chain, `mustContinueFrom` is where the
  // capturing piece stands.
  std::optional<Move> GetGoodMoveForPlayer(int player, std::optional<Vec2Int> mustContinueFrom, Random& random) const;
  // All moves with the highest score. Only captures if there are any.
  std::vector<MoveWithScore> GetBestMovesForPlayer(int player, Response response,
                                                   std::optional<Vec2Int> mustContinueFrom = {}) const;
  int GetMoveScore(const Move& move, Response response) const;
  enum class MustBeJump { No, Yes };
  void AddMovesForSquare(Vec2Int square, std::vector<Move>& list, MustBeJump mustBeJump = MustBeJump::No) const;
  bool IsPromotion(const Move& move) const;
  void DoMove(const Move& move);

  Grid2D<Piece> board{8, 8};

 private:
  int BestAnswerScore(int player) const;
};

}  // namespace Dama
