/*
 * Finds moves with bitboards, where a set bit stands for a square, and tests whether squares are
 * attacked. Generate collects the targets from GetValidMovesForPiece, but these moves are
 * pseudo-legal: they may leave the mover's own king attacked. LeavesKingSafe sorts such moves out
 * without changing the board, by asking IsReached about the occupancy after the move. HaveAnyMoves
 * joins both steps.
 */
#include <algorithm>
#include <stdexcept>

#include "Games/Separate/66_CHESS2/Engine/Attacks.h"
#include "Games/Separate/66_CHESS2/Engine/Board.h"

namespace Chess {

using Rights = CastlingAndEnPassantRights;

// The storage must have room for both lists. The copy needs the old end, so the count grows after
// it.
void MoveList::Append(const MoveList& other) {
  std::copy(other.begin(), other.end(), end());
  count += other.count;
}

// Relies on the six bitboards of a side lying next to each other, White's starting with the king
// and Black's with the pawn.
Bitboard Board::GetBoardForSide(Side side) const {
  const Bitboard* first = &pieceToBitboard[side == WHITE ? Piece::WhiteKing.Index() : Piece::BlackPawn.Index()];
  return first[0] | first[1] | first[2] | first[3] | first[4] | first[5];
}

// The double step continues from the single one, so both squares must be empty. From e2 the single
// step reaches e3, which is on RankMask(2), and a second shift gives e4. A pawn that has already
// left its first square doesn't land on that rank with a single step.
Bitboard Board::GetValidMovesForPawn(Side side, Square square) const {
  Bitboard pawn = BitOf(square);
  Bitboard empty = ~GetOccupied();
  Bitboard takeable = GetBoardForSide(-side) | castlingAndEnPassant.EnPassantTarget();
  if (side == WHITE) {
    Bitboard single = pawn << 8 & empty;
    return single | ((single & RankMask(2)) << 8 & empty) | (GetAttacksForWhitePawn(pawn) & takeable);
  }
  Bitboard single = pawn >> 8 & empty;
  return single | ((single & RankMask(5)) >> 8 & empty) | (GetAttacksForBlackPawn(pawn) & takeable);
}

// Sliding pieces stop at the first occupied square but include it, so removing the own pieces
// leaves captures and empty squares. Pawns need no such mask, as their pushes need empty squares
// and their captures enemy ones.
Bitboard Board::GetValidMovesForPiece(Piece piece, Square square, Bitboard ownBoard) const {
  Bitboard occupied = GetOccupied();
  switch (piece.number) {
    case 1:
    case -1:
      return (GetKingAttacks(square) | GetCastlingSpots(square)) & ~ownBoard;
    case 2:
    case -2:
      return GetQueenAttacks(occupied, square) & ~ownBoard;
    case 3:
    case -3:
      return GetRookAttacks(occupied, square) & ~ownBoard;
    case 4:
    case -4:
      return GetBishopAttacks(occupied, square) & ~ownBoard;
    case 5:
    case -5:
      return GetKnightAttacks(square) & ~ownBoard;
    case 6:
      return GetValidMovesForPawn(WHITE, square);
    case -6:
      return GetValidMovesForPawn(BLACK, square);
  }
  throw std::invalid_argument("Invalid piece: " + piece.ToString());
}

// Doesn't look for the rook: the castling right implies that it is there, and MakeMove checks it.
Bitboard Board::GetCastlingSpots(Square kingSquare) const {
  constexpr Square E1 = 4, E8 = 60;
  if (kingSquare != E1 && kingSquare != E8) return 0;
  Side side = kingSquare == E1 ? WHITE : BLACK;
  bool kingSide = castlingAndEnPassant.CanCastle(side == WHITE ? Rights::WHITE_KING_SIDE : Rights::BLACK_KING_SIDE);
  bool queenSide = castlingAndEnPassant.CanCastle(side == WHITE ? Rights::WHITE_QUEEN_SIDE : Rights::BLACK_QUEEN_SIDE);
  // Moves the king's rank down to the lowest eight bits, so that the same masks serve both sides:
  // 0x60 is f and g, 0x0E is b, c and d.
  Bitboard occupied = GetOccupied() >> (kingSquare - E1);
  kingSide &= (occupied & 0x60) == 0;
  queenSide &= (occupied & 0x0E) == 0;
  if ((!kingSide && !queenSide) || IsAttacked(kingSquare, -side)) return 0;

  Bitboard spots = 0;
  if (kingSide && !IsAttacked(kingSquare + 1, -side) && !IsAttacked(kingSquare + 2, -side))
    spots |= BitOf(kingSquare + 2);
  // The king crosses d and lands on c. The b square must be empty, but it may be attacked, since
  // only the rook passes it.
  if (queenSide && !IsAttacked(kingSquare - 1, -side) && !IsAttacked(kingSquare - 2, -side))
    spots |= BitOf(kingSquare - 2);
  return spots;
}

Bitboard Board::GetAllAttacks(Piece piece) const {
  Bitboard pieces = PiecesOf(piece);
  // Pawn attacks keep the squares of own pieces, unlike those of the other kinds below. IsAttacked
  // needs this to see which pieces a pawn protects.
  if (piece == Piece::WhitePawn) return GetAttacksForWhitePawn(pieces);
  if (piece == Piece::BlackPawn) return GetAttacksForBlackPawn(pieces);
  Bitboard own = GetBoardForSide(piece.IsSameSide(WHITE) ? WHITE : BLACK), attacks = 0;
  for (Square from : SquaresOf(pieces)) {
    // Excludes castling, which attacks nothing.
    attacks |= piece.Kind() == Piece::WhiteKing ? GetKingAttacks(from) & ~own : GetValidMovesForPiece(piece, from, own);
  }
  return attacks;
}

// Captures come first in the result, whatever the order of the pieces. A promotion without a
// capture counts as quiet, so it is missing when CAPTURES_ONLY is set.
template <bool CAPTURES_ONLY>
MoveList Board::Generate() const {
  MoveList captures, quiet;
  Bitboard own = GetBoardForSide(sideToMove);
  Bitboard enemies = GetBoardForSide(-sideToMove);
  for (Piece kind : PIECE_KINDS) {
    Piece piece = kind.Of(sideToMove);
    // Only a pawn can take en passant. For another piece the target square is just an empty
    // square, so moving there is quiet.
    Bitboard takeable = kind == Piece::WhitePawn ? enemies | castlingAndEnPassant.EnPassantTarget() : enemies;
    for (Square from : SquaresOf(PiecesOf(piece))) {
      Bitboard targets = GetValidMovesForPiece(piece, from, own);
      for (Square to : SquaresOf(targets & takeable)) captures.Add(EncodeMove(from, to));
      if constexpr (!CAPTURES_ONLY)
        for (Square to : SquaresOf(targets & ~takeable)) quiet.Add(EncodeMove(from, to));
    }
  }
  captures.Append(quiet);
  return captures;
}

MoveList Board::GenerateMoves() const { return Generate<false>(); }
MoveList Board::GenerateCaptureMoves() const { return Generate<true>(); }

// Compares the squares but not the flags, and doesn't test whether the king stays safe.
bool Board::IsPseudoLegalMove(MoveCode move) const {
  Square from = GetFromSquare(move);
  Piece piece = squareToPiece[from];
  return piece.IsSameSide(sideToMove) &&
         GetValidMovesForPiece(piece, from, GetBoardForSide(sideToMove)) & BitOf(GetToSquare(move));
}

// Searches from the square outwards: if a knight on it could reach an enemy knight, that one can reach the square.
// Pieces on the squares `gone` don't count.
bool Board::IsReached(Square square, Side attacker, Bitboard occupied, Bitboard gone) const {
  auto attackers = [&](Piece kind) { return PiecesOf(kind.Of(attacker)) & ~gone; };
  Bitboard here = BitOf(square);
  // Uses the pawn of the other colour to look backwards: a white pawn on d4 attacks e5, just as a
  // black pawn on e5 attacks d4.
  Bitboard pawnSources = attacker == WHITE ? GetAttacksForBlackPawn(here) : GetAttacksForWhitePawn(here);
  if (pawnSources & attackers(Piece::WhitePawn)) return true;
  if (GetKnightAttacks(square) & attackers(Piece::WhiteKnight)) return true;
  if (GetKingAttacks(square) & attackers(Piece::WhiteKing)) return true;
  Bitboard queens = attackers(Piece::WhiteQueen);
  return GetRookAttacks(occupied, square) & (attackers(Piece::WhiteRook) | queens) ||
         GetBishopAttacks(occupied, square) & (attackers(Piece::WhiteBishop) | queens);
}

// A piece counts as attacked by its own side only if a pawn protects it.
bool Board::IsAttacked(Square square, Side attacker) const {
  if (!squareToPiece[square].IsSameSide(attacker)) return IsReached(square, attacker, GetOccupied(), 0);
  return GetAllAttacks(Piece::WhitePawn.Of(attacker)) & BitOf(square);
}

bool Board::LeavesKingSafe(MoveCode move) const {
  Square from = GetFromSquare(move), to = GetToSquare(move);
  Bitboard king = PiecesOf(Piece::WhiteKing.Of(sideToMove));
  if (!king) return true;
  // The captured piece must not give check any more. En passant takes it from another square than
  // the target, so e5xd6 empties both e5 and d5 and can open the whole rank to a rook.
  Bitboard gone = IsCapture(move) ? BitOf(CapturedSquare(move)) : 0;
  // The target is set last, because in an ordinary capture it is also the square just cleared.
  Bitboard occupied = (GetOccupied() & ~gone & ~BitOf(from)) | BitOf(to);
  // A moving king is tested on its new square. Its old one is already empty, so it can't hide from
  // a rook by stepping back along the same line.
  return !IsReached(king == BitOf(from) ? to : LowestSquare(king), -sideToMove, occupied, gone);
}

bool Board::IsInCheck(Side side) const {
  Bitboard king = PiecesOf(Piece::WhiteKing.Of(side));
  return king && IsAttacked(LowestSquare(king), -side);
}

// If this is false, IsInCheck tells checkmate from stalemate.
bool Board::HaveAnyMoves() const {
  return std::ranges::any_of(GenerateMoves(), [&](MoveCode move) { return LeavesKingSafe(move); });
}

}  // namespace Chess
