#pragma once

#include <string_view>
#include <utility>

#include "Games/Separate/66_CHESS2/Engine/BoardState.h"
#include "Games/Separate/66_CHESS2/Engine/MoveCode.h"
#include "engine/base/Math.h"

namespace Chess {

// Is told what a move does to the pieces, in the order capture, move, rook's move, promotion.
class EventHandler {
 public:
  virtual ~EventHandler() = default;
  virtual void OnMovePiece(Square from, Square to) = 0;
  virtual void OnCapturedPiece(Square square) = 0;
  virtual void OnPromotion(Square square) = 0;
};

// The moves of a position. The array is deliberately left uninitialised, as the search creates a list at every node.
class MoveList {
 public:
  MoveList() {}
  void Add(MoveCode move) { moves[count++] = move; }
  void Append(const MoveList& other);

  int size() const { return count; }
  bool empty() const { return count == 0; }
  MoveCode* begin() { return moves; }
  MoveCode* end() { return moves + count; }
  const MoveCode* begin() const { return moves; }
  const MoveCode* end() const { return moves + count; }
  MoveCode& operator[](int i) { return moves[i]; }
  MoveCode operator[](int i) const { return moves[i]; }

 private:
  int count = 0;
  MoveCode moves[400];
};

// A chess position that knows the rules. "Pseudo-legal" moves follow all rules but one: they may leave the mover's own
// king in check, which MakeMove refuses. A pawn on the last rank always becomes a queen.
class Board : public BoardState {
 public:
  // The start of a game.
  Board();
  // Reads Forsyth-Edwards notation, and ignores its move counters. Bad fields are logged and replaced by a default; a
  // text that is too short, or has a piece beyond the h file, throws std::out_of_range.
  explicit Board(std::string_view fenString);
  explicit Board(const BoardState& state) : BoardState(state) {}

  // Is told about moves that are made while `fireEvents` is set.
  EventHandler* eventHandler = nullptr;
  bool fireEvents = false;

  BoardState GetBoardState() const { return *this; }
  void RestoreState(const BoardState& state) { BoardState::operator=(state); }

  // The code for a move of this position, whether possible or not. A text consists of two squares, like "e2e4"; letters
  // after the fourth are ignored. An unknown square throws std::out_of_range.
  MoveCode EncodeMove(Square from, Square to) const;
  MoveCode EncodeMove(std::string_view longAlgebraicNotation) const;
  // Also understands castling written as the king taking its own rook ("e1h1").
  MoveCode GetMoveLenient(std::string_view longAlgebraicNotation) const;

  // Returns false and changes nothing if the move would leave the mover's king in check, or if a piece that it needs is
  // missing.
  bool MakeMove(MoveCode move);
  // Like MakeMove, for moves that may not even be pseudo-legal.
  bool MakeUserMove(MoveCode move) { return IsPseudoLegalMove(move) && MakeMove(move); }
  bool MakeUserMove(Square from, Square to) { return MakeUserMove(EncodeMove(from, to)); }
  bool MakeUserMove(std::string_view longAlgebraicNotation);
  // Like MakeMove, for a text that GetMoveLenient understands.
  bool MakeUserMoveLenient(std::string_view longAlgebraicNotation) {
    return MakeMove(GetMoveLenient(longAlgebraicNotation));
  }

  // Gives the turn to the other side without a move.
  void PassTurn();

  Piece GetPieceAt(int x, int y) const { return squareToPiece[SquareAt(x, y)]; }
  Piece GetPieceAt(Vec2Int coordinate) const { return GetPieceAt(coordinate.x, coordinate.y); }
  bool IsEmpty(Square square) const { return squareToPiece[square] == Piece::None; }
  Bitboard GetBoardForSide(Side side) const;
  Bitboard GetOccupied() const { return GetBoardForSide(WHITE) | GetBoardForSide(BLACK); }
  Bitboard PiecesOf(Piece piece) const { return pieceToBitboard[piece.Index()]; }

  // The squares to which the piece could move from `square`. `ownBoard` contains the pieces that it may not take.
  // Throws std::invalid_argument for Piece::None.
  Bitboard GetValidMovesForPiece(Piece piece, Square square, Bitboard ownBoard) const;
  Bitboard GetCastlingSpots(Square kingSquare) const;
  // All squares that the pieces of one kind and side attack. Squares with pieces of the same side are only included for
  // pawns.
  Bitboard GetAllAttacks(Piece piece) const;

  // Pseudo-legal moves, captures first.
  MoveList GenerateMoves() const;
  MoveList GenerateCaptureMoves() const;
  bool IsPseudoLegalMove(MoveCode move) const;
  // Whether the mover's king is not in check after the move.
  bool LeavesKingSafe(MoveCode move) const;

  bool IsAttacked(Square square, Side attacker) const;
  bool IsInCheck(Side side) const;
  bool HaveAnyMoves() const;
  bool IsCheckmated() const { return IsInCheck(sideToMove) && !HaveAnyMoves(); }
  bool IsStalemated() const { return !IsInCheck(sideToMove) && !HaveAnyMoves(); }

  std::string ToString() const { return ToFenString(); }

 private:
  bool IsReached(Square square, Side attacker, Bitboard occupied, Bitboard gone) const;
  Square CapturedSquare(MoveCode move) const;
  std::uint64_t ComputeHash() const;
  void Place(Piece piece, Square square);
  void Remove(Square square);
  void Capture(Square square);
  void JustMoveThePiece(Piece piece, Square from, Square to);
  void ReplacePawnWithPromotedPiece(Piece promotedPiece, Square square);
  void DropCastlingRight(CastlingAndEnPassantRights::Castling right);
  void DropCastlingRightOfRook(Piece rook, Square corner);
  void DropCastlingRightsOfMover(Piece piece, Square from);

  Bitboard GetValidMovesForPawn(Side side, Square square) const;
  template <bool CAPTURES_ONLY>
  MoveList Generate() const;
};

// Coordinates are a file and a rank, each from 0.
constexpr Square ConvertXYToSquare(Vec2Int coordinate) { return SquareAt(coordinate.x, coordinate.y); }
constexpr Vec2Int ConvertSquareToXY(Square square) { return {FileOf(square), RankOf(square)}; }

std::string ConvertSquareToAlgebraic(Square square);
inline std::string ConvertSquareToAlgebraic(Vec2Int coordinate) {
  return ConvertSquareToAlgebraic(ConvertXYToSquare(coordinate));
}
Square ConvertAlgebraicToSquare(std::string_view name);
std::pair<Square, Square> ConvertAlgebraicNotationToFromAndToSquares(std::string_view text);
std::string ConvertMoveToAlgebraicNotation(Square from, Square to);
inline std::string ConvertMoveToAlgebraicNotation(Vec2Int from, Vec2Int to) {
  return ConvertMoveToAlgebraicNotation(ConvertXYToSquare(from), ConvertXYToSquare(to));
}
// With a "q" when the move promotes.
std::string ConvertMoveToAlgebraicNotation(MoveCode move);

}  // namespace Chess
