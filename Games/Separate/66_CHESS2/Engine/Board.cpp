/*
 * Carries out moves and keeps three views of a position in step: a bitboard for each piece, the
 * piece on each square, and the hash. MakeMove first checks the move without changing anything,
 * then moves the pieces through Place and Remove, which update all three views, and finally passes
 * the turn. Castling rights and the en passant square are part of the hash too, so code that
 * changes them has to change the hash as well. ComputeHash builds the same value from scratch.
 */
#include "Games/Separate/66_CHESS2/Engine/Board.h"

#include <cstdlib>

#include "Games/Separate/66_CHESS2/Engine/ZobristKeys.h"

namespace Chess {

using Rights = CastlingAndEnPassantRights;

namespace {

constexpr Square A1 = 0, E1 = 4, H1 = 7;
constexpr Square A8 = 56, E8 = 60, H8 = 63;

}  // namespace

Board::Board() : Board("rnbqkbnr/pppppppp/8/8/8/8/PPPPPPPP/RNBQKBNR w KQkq - 0 1") {}

std::uint64_t Board::ComputeHash() const {
  std::uint64_t hash = 0;
  for (Square square = 0; square < 64; ++square)
    if (!IsEmpty(square)) hash ^= Zobrist::KeyOf(squareToPiece[square], square);
  if (sideToMove == BLACK) hash ^= Zobrist::KEYS[Zobrist::BLACK_TO_MOVE];
  // The keys follow the bits of Castlings(): WHITE_KING_SIDE is bit 2 and uses CASTLING + 2, just
  // as in DropCastlingRight.
  for (int right = 0; right < 4; ++right)
    if (castlingAndEnPassant.Castlings() >> right & 1) hash ^= Zobrist::KEYS[Zobrist::CASTLING + right];
  if (castlingAndEnPassant.HasEnPassantSquare())
    hash ^= Zobrist::KEYS[Zobrist::EN_PASSANT + FileOf(castlingAndEnPassant.EnPassantSquare())];
  return hash;
}

MoveCode Board::EncodeMove(Square from, Square to) const {
  Piece piece = squareToPiece[from];
  int flags = !IsEmpty(to) ? CAPTURE : 0;
  if (piece.Kind() == Piece::WhitePawn) {
    if (RankOf(to) == (piece == Piece::WhitePawn ? 7 : 0)) flags |= PROMOTION;
    // Without an en passant square this compares with -1, which no target equals.
    if (to == castlingAndEnPassant.EnPassantSquare()) flags |= EN_PASSANT;
  } else if ((piece == Piece::WhiteKing && from == E1) || (piece == Piece::BlackKing && from == E8)) {
    if (to == from + 2) flags |= KING_SIDE_CASTLE;
    if (to == from - 2) flags |= QUEEN_SIDE_CASTLE;
  }
  return ComposeMove(from, to, flags);
}

Square Board::CapturedSquare(MoveCode move) const {
  // A pawn taken en passant stands one rank behind the target: for white's e5d6 it is on 43 - 8 =
  // 35, d5. This depends on whose turn it is, so it must be worked out before PassTurn.
  return IsEnPassant(move) ? GetToSquare(move) - 8 * sideToMove : GetToSquare(move);
}

bool Board::MakeMove(MoveCode move) {
  Square from = GetFromSquare(move), to = GetToSquare(move), captured = CapturedSquare(move);
  Side mover = sideToMove;
  Piece piece = squareToPiece[from];
  if (move == NO_MOVE || piece == Piece::None) return false;
  if (IsCapture(move) && (captured < 0 || captured > 63 || IsEmpty(captured))) return false;
  // A damaged position may have a castling right without its rook.
  Piece rook = Piece::WhiteRook.Of(mover);
  if (IsKingSideCastle(move) && squareToPiece[to + 1] != rook) return false;
  if (IsQueenSideCastle(move) && squareToPiece[to - 2] != rook) return false;
  // This is the last check. After it the move is carried out in full, so nothing has to be undone.
  if (!LeavesKingSafe(move)) return false;

  // The target must be emptied first, as Place would leave the taken piece in its bitboard and in
  // the hash.
  if (IsCapture(move)) Capture(captured);
  JustMoveThePiece(piece, from, to);
  // With the king on g1 (6), the rook goes from h1 (7) to f1 (5); with the king on c1 (2), it goes
  // from a1 (0) to d1 (3).
  if (IsKingSideCastle(move)) JustMoveThePiece(rook, to + 1, to - 1);
  if (IsQueenSideCastle(move)) JustMoveThePiece(rook, to - 2, to + 1);
  DropCastlingRightsOfMover(piece, from);
  if (IsPromo(move)) ReplacePawnWithPromotedPiece(Piece::WhiteQueen.Of(mover), to);
  PassTurn();
  // Has to follow PassTurn, which clears the en passant square. For e2e4 the square is (12 + 28) /
  // 2 = 20, e3, whether or not an enemy pawn could take there.
  if (piece.Kind() == Piece::WhitePawn && std::abs(to - from) == 16) {
    castlingAndEnPassant.SetEnPassantSquare((from + to) / 2);
    zobristHash ^= Zobrist::KEYS[Zobrist::EN_PASSANT + FileOf(to)];
  }
  return true;
}

void Board::PassTurn() {
  // A second XOR with the same key takes it out of the hash, so this must happen while the old
  // square is still known.
  if (castlingAndEnPassant.HasEnPassantSquare())
    zobristHash ^= Zobrist::KEYS[Zobrist::EN_PASSANT + FileOf(castlingAndEnPassant.EnPassantSquare())];
  castlingAndEnPassant.ResetEnPassantSquare();
  sideToMove = std::int8_t(-sideToMove);
  zobristHash ^= Zobrist::KEYS[Zobrist::BLACK_TO_MOVE];
}

void Board::Place(Piece piece, Square square) {
  pieceToBitboard[piece.Index()] |= BitOf(square);
  squareToPiece[square] = piece;
  zobristHash ^= Zobrist::KeyOf(piece, square);
}

void Board::Remove(Square square) {
  Piece piece = squareToPiece[square];
  pieceToBitboard[piece.Index()] &= ~BitOf(square);
  squareToPiece[square] = Piece::None;
  zobristHash ^= Zobrist::KeyOf(piece, square);
}

void Board::Capture(Square square) {
  // Comes before Remove, as it needs the piece. Without it a side would keep the right to castle
  // with a rook that has been taken.
  DropCastlingRightOfRook(squareToPiece[square], square);
  Remove(square);
  if (fireEvents && eventHandler) eventHandler->OnCapturedPiece(square);
}

void Board::JustMoveThePiece(Piece piece, Square from, Square to) {
  Remove(from);
  Place(piece, to);
  if (fireEvents && eventHandler) eventHandler->OnMovePiece(from, to);
}

void Board::ReplacePawnWithPromotedPiece(Piece promotedPiece, Square square) {
  Remove(square);
  Place(promotedPiece, square);
  if (fireEvents && eventHandler) eventHandler->OnPromotion(square);
}

void Board::DropCastlingRight(Rights::Castling right) {
  // Leaving early protects the hash: another XOR would bring the key back.
  if (!castlingAndEnPassant.CanCastle(right)) return;
  castlingAndEnPassant.DisableCastlingRights(right);
  zobristHash ^= Zobrist::KEYS[Zobrist::CASTLING + std::countr_zero(unsigned(right))];
}

void Board::DropCastlingRightOfRook(Piece rook, Square corner) {
  if (rook == Piece::WhiteRook && corner == H1) DropCastlingRight(Rights::WHITE_KING_SIDE);
  if (rook == Piece::WhiteRook && corner == A1) DropCastlingRight(Rights::WHITE_QUEEN_SIDE);
  if (rook == Piece::BlackRook && corner == H8) DropCastlingRight(Rights::BLACK_KING_SIDE);
  if (rook == Piece::BlackRook && corner == A8) DropCastlingRight(Rights::BLACK_QUEEN_SIDE);
}

void Board::DropCastlingRightsOfMover(Piece piece, Square from) {
  DropCastlingRightOfRook(piece, from);
  if (piece == Piece::WhiteKing && from == E1) {
    DropCastlingRight(Rights::WHITE_QUEEN_SIDE);
    DropCastlingRight(Rights::WHITE_KING_SIDE);
  }
  if (piece == Piece::BlackKing && from == E8) {
    DropCastlingRight(Rights::BLACK_QUEEN_SIDE);
    DropCastlingRight(Rights::BLACK_KING_SIDE);
  }
}

}  // namespace Chess
