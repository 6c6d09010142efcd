/*
 * Scores a position by adding up, kind by kind, the fixed value of a side's pieces and the worth
 * of the squares they stand on, less the fixed value of the opponent's pieces of that kind.
 * EvaluateFromPerspectiveOf first asks GetGameStage which king table applies, then hands a Kind
 * for each of the six kinds to CalculateScore, which leaves the table lookups to
 * CalculateScoreOld_. Nothing is kept between calls, so the result depends on the board and the
 * side alone.
 */
#include "Games/Separate/66_CHESS2/Engine/Evaluation2.h"

namespace Chess {

namespace {

// The value of each square for a piece that stands on it, as White sees the board: rank 8 on top, file a on the left.
using SquareTable = std::array<std::int16_t, 64>;

// clang-format off
constexpr SquareTable PAWN{
      0,   0,   0,   0,   0,   0,   0,   0,
     50,  50,  50,  50,  50,  50,  50,  50,
     10,  10,  20,  30,  30,  20,  10,  10,
      5,   5,  10,  25,  25,  10,   5,   5,
      0,   0,   0,  20,  20,   0,   0,   0,
      5,  -5, -10,   0,   0, -10,  -5,   5,
      5,  10,  10, -20, -20,  10,  10,   5,
      0,   0,   0,   0,   0,   0,   0,   0,
};
// A corner costs a knight 50 and e4 earns it 20, so with its base value of 320 it is worth 270 or
// 340.
constexpr SquareTable KNIGHT{
    -50, -40, -30, -30, -30, -30, -40, -50,
    -40, -20,   0,   0,   0,   0, -20, -40,
    -30,   0,  10,  15,  15,  10,   0, -30,
    -30,   5,  15,  20,  20,  15,   5, -30,
    -30,   0,  15,  20,  20,  15,   0, -30,
    -30,   5,  10,  15,  15,  10,   5, -30,
    -40, -20,   0,   5,   5,   0, -20, -40,
    -50, -40, -30, -30, -30, -30, -40, -50,
};
constexpr SquareTable BISHOP{
    -20, -10, -10, -10, -10, -10, -10, -20,
    -10,   0,   0,   0,   0,   0,   0, -10,
    -10,   0,   5,  10,  10,   5,   0, -10,
    -10,   5,   5,  10,  10,   5,   5, -10,
    -10,   0,  10,  10,  10,  10,   0, -10,
    -10,  10,  10,  10,  10,  10,  10, -10,
    -10,   5,   0,   0,   0,   0,   5, -10,
    -20, -10, -10, -10, -10, -10, -10, -20,
};
constexpr SquareTable ROOK{
      0,   0,   0,   0,   0,   0,   0,   0,
      5,  10,  10,  10,  10,  10,  10,   5,
     -5,   0,   0,   0,   0,   0,   0,  -5,
     -5,   0,   0,   0,   0,   0,   0,  -5,
     -5,   0,   0,   0,   0,   0,   0,  -5,
     -5,   0,   0,   0,   0,   0,   0,  -5,
     -5,   0,   0,   0,   0,   0,   0,  -5,
      0,   0,   0,   5,   5,   0,   0,   0,
};
constexpr SquareTable QUEEN{
    -20, -10, -10,  -5,  -5, -10, -10, -20,
    -10,   0,   0,   0,   0,   0,   0, -10,
    -10,   0,   5,   5,   5,   5,   0, -10,
     -5,   0,   5,   5,   5,   5,   0,  -5,
      0,   0,   5,   5,   5,   5,   0,  -5,
    -10,   5,   5,   5,   5,   5,   0, -10,
    -10,   0,   5,   0,   0,   0,   0, -10,
    -20, -10, -10,  -5,  -5, -10, -10, -20,
};
// Rewards shelter: a king on g1 earns 30 and one on e4 loses 40. KING_END_GAME turns this round,
// with -30 on g1 and 40 on e4.
constexpr SquareTable KING_MIDDLE_GAME{
    -30, -40, -40, -50, -50, -40, -40, -30,
    -30, -40, -40, -50, -50, -40, -40, -30,
    -30, -40, -40, -50, -50, -40, -40, -30,
    -30, -40, -40, -50, -50, -40, -40, -30,
    -20, -30, -30, -40, -40, -30, -30, -20,
    -10, -20, -20, -20, -20, -20, -20, -10,
     20,  20,   0,   0,   0,   0,  20,  20,
     20,  30,  10,   0,   0,  10,  30,  20,
};
constexpr SquareTable KING_END_GAME{
    -50, -40, -30, -20, -20, -30, -40, -50,
    -30, -20, -10,   0,   0, -10, -20, -30,
    -30, -10,  20,  30,  30,  20, -10, -30,
    -30, -10,  30,  40,  40,  30, -10, -30,
    -30, -10,  30,  40,  40,  30, -10, -30,
    -30, -10,  20,  30,  30,  20, -10, -30,
    -30, -30,   0,   0,   0,   0, -30, -30,
    -50, -30, -30, -30, -30, -30, -30, -50,
};
// clang-format on

struct Kind {
  // Named by White's piece. The functions below turn it into the piece of the side they need.
  Piece piece;
  int value;
  // A reference, so the table must outlive the Kind. The constexpr tables above last as long as
  // the program.
  const SquareTable& table;
};

// The value of the side's own pieces of a kind, whatever the other side has.
int CalculateScoreOld_(const Board& board, Side side, const Kind& kind) {
  // A white pawn on e2 is on square 12, and 12 ^ 56 = 52 finds -20. On e4 it is on square 28,
  // which finds 20 at index 36, so the double step gains 40. A black pawn on e7 is on square 52
  // and reads the same -20 directly.
  Bitboard pieces = board.PiecesOf(kind.piece.Of(side));
  int score = kind.value * std::popcount(pieces);
  // The tables start with rank 8, so White's squares are flipped. Black's fit as they are.
  for (Square square : SquaresOf(pieces)) score += kind.table[side == WHITE ? square ^ 56 : square];
  return score;
}

int CalculateScore(const Board& board, Side side, const Kind& kind) {
  // If both sides have one knight and White's is on f3, White gets 320 + 10 - 320 = 10.
  int opponentPiecesCount = std::popcount(board.PiecesOf(kind.piece.Of(-side)));
  return CalculateScoreOld_(board, side, kind) - kind.value * opponentPiecesCount;
}

}  // namespace

GameStage GetGameStage(const Board& board) {
  // Either side can keep the middle game going, so both kings are judged by the same table.
  for (Side side : {WHITE, BLACK}) {
    Bitboard minors = board.PiecesOf(Piece::WhiteKnight.Of(side)) | board.PiecesOf(Piece::WhiteBishop.Of(side));
    if (board.PiecesOf(Piece::WhiteQueen.Of(side)) && std::popcount(minors) >= 2) return GameStage::Middle;
  }
  return GameStage::End;
}

int EvaluateFromPerspectiveOf(const Board& board, Side side) {
  bool middle = GetGameStage(board) == GameStage::Middle;
  return CalculateScore(board, side, {Piece::WhitePawn, 100, PAWN}) +
         CalculateScore(board, side, {Piece::WhiteRook, 500, ROOK}) +
         CalculateScore(board, side, {Piece::WhiteKnight, 320, KNIGHT}) +
         CalculateScore(board, side, {Piece::WhiteBishop, 330, BISHOP}) +
         CalculateScore(board, side, {Piece::WhiteQueen, 900, QUEEN}) +
         CalculateScore(board, side, {Piece::WhiteKing, 20000, middle ? KING_MIDDLE_GAME : KING_END_GAME});
}

}  // namespace Chess
