/*
 * Translates between text and the engine's data: FEN strings to boards and back, and moves like
 * "e2e4" to squares and move codes. The Board constructor consumes its text from the front, field
 * by field, with TakeLetter and TakeField. Square names go through FindSquare, which reports
 * failure by an empty result, so that callers can choose between logging and throwing. The move
 * functions build on ConvertAlgebraicNotationToFromAndToSquares, which throws when the text is too
 * short or names no square.
 */
#include <fmt/format.h>

#include <optional>
#include <stdexcept>
#include <tuple>

#include "Games/Separate/66_CHESS2/Engine/Move.h"
#include "foundation/Log.h"

namespace Chess {

using Rights = CastlingAndEnPassantRights;

namespace {

// The letters of the pieces by Piece::Index.
constexpr std::string_view PIECE_LETTERS = "pnbrqk.KQRBNP";

bool IsLetter(char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); }

// Removes the text up to the next space, and the space, and returns the text. Returns nothing if there is no space.
std::optional<std::string_view> TakeField(std::string_view& text) {
  // On failure the text stays as it was.
  std::size_t end = text.find(' ');
  if (end == std::string_view::npos) return {};
  std::string_view field = text.substr(0, end);
  text.remove_prefix(end + 1);
  return field;
}

// Throwing on an empty text is also what stops the constructor's loop when a FEN has no space.
char TakeLetter(std::string_view& text) {
  char letter = text.empty() ? throw std::out_of_range("FEN text ends too early") : text.front();
  text.remove_prefix(1);
  return letter;
}

std::string_view Trimmed(std::string_view text) {
  // If there are only spaces, the first search finds nothing and the minimum limits the cut to the
  // whole text. The second search then gives npos, and npos + 1 wraps to 0, so nothing more is
  // removed.
  text.remove_prefix(std::min(text.find_first_not_of(' '), text.size()));
  text.remove_suffix(text.size() - (text.find_last_not_of(' ') + 1));
  return text;
}

std::optional<Square> FindSquare(std::string_view name) {
  if (name.size() != 2 || name[0] < 'a' || name[0] > 'h' || name[1] < '1' || name[1] > '8') return {};
  return SquareAt(name[0] - 'a', name[1] - '1');
}

}  // namespace

Board::Board(std::string_view fenString) {
  std::string_view rest = fenString;
  // FEN starts with a8 and goes down rank by rank.
  int file = 0, rank = 7;
  for (char c = TakeLetter(rest); c != ' '; c = TakeLetter(rest)) {
    std::size_t index = PIECE_LETTERS.find(c);
    if (c == '/') {
      file = 0;
      if (--rank < 0) break;
    } else if (c >= '0' && c <= '9') {
      file += c - '0';
    } else if (!IsLetter(c)) {
      Log::Error(fmt::format("Unexpected char:{0}, when reading FEN:'{1}'", c, fenString));
    } else {
      // A digit may bring the file to 8, which is fine at the end of a rank. It is an error once
      // another piece follows.
      if (file > 7) throw std::out_of_range(fmt::format("more than eight squares in a rank of FEN '{}'", fenString));
      // The index less 6 is the piece's number: 'p' gives -6, 'K' gives 1 and 'P' gives 6. A
      // letter that is no piece leaves its square empty but still takes up a file.
      if (index != std::string_view::npos) Place({std::int8_t(int(index) - 6)}, SquareAt(file, rank));
      ++file;
    }
  }

  char side = TakeLetter(rest);
  // With an invalid letter the side to move keeps its initial value.
  if (side == 'b') sideToMove = BLACK;
  if (side != 'b' && side != 'w')
    Log::Error(fmt::format("Invalid sideToMove '{0}' in FEN string?: {1}", side, fenString));
  TakeLetter(rest);

  if (auto castling = TakeField(rest)) {
    // Switched off first, so that the letters add just the rights they name and "-" adds none.
    castlingAndEnPassant.DisableCastlingRights(15);
    for (char c : *castling) {
      if (c == 'K') castlingAndEnPassant.EnableCastlingRights(Rights::WHITE_KING_SIDE);
      if (c == 'Q') castlingAndEnPassant.EnableCastlingRights(Rights::WHITE_QUEEN_SIDE);
      if (c == 'k') castlingAndEnPassant.EnableCastlingRights(Rights::BLACK_KING_SIDE);
      if (c == 'q') castlingAndEnPassant.EnableCastlingRights(Rights::BLACK_QUEEN_SIDE);
    }
  } else {
    Log::Error(fmt::format("Invalid FEN string (2)?: '{}' - no castling status - will continue without...", fenString));
  }

  // The field needs a space after it, so another field must follow.
  if (auto enPassant = TakeField(rest)) {
    std::optional<Square> square = FindSquare(*enPassant);
    if (square) castlingAndEnPassant.SetEnPassantSquare(*square);
    if (!square && *enPassant != "-")
      Log::Error(fmt::format("Unexpected en-passant string '{}' when parsing FEN string '{}'", *enPassant, fenString));
  } else {
    Log::Error(fmt::format("Invalid FEN string (3)?: '{}' - no en-passant info - will continue without...", fenString));
  }
  // Must come last, so that the hash belongs to the finished board.
  zobristHash = ComputeHash();
}

std::string BoardState::ToFenString() const {
  std::string placement;
  for (int rank = 7; rank >= 0; --rank) {
    int empty = 0;
    // Ends a run of empty squares, before a piece and at the end of a rank. A rank with a lone
    // white pawn on the e file becomes "4P3".
    auto writeEmpty = [&] {
      if (empty) placement += char('0' + empty);
      empty = 0;
    };
    for (int file = 0; file < 8; ++file) {
      Piece piece = squareToPiece[SquareAt(file, rank)];
      if (piece == Piece::None) {
        ++empty;
        continue;
      }
      writeEmpty();
      placement += PIECE_LETTERS[piece.Index()];
    }
    writeEmpty();
    if (rank > 0) placement += '/';
  }

  std::string castling;
  if (castlingAndEnPassant.CanCastle(Rights::WHITE_KING_SIDE)) castling += 'K';
  if (castlingAndEnPassant.CanCastle(Rights::WHITE_QUEEN_SIDE)) castling += 'Q';
  if (castlingAndEnPassant.CanCastle(Rights::BLACK_KING_SIDE)) castling += 'k';
  if (castlingAndEnPassant.CanCastle(Rights::BLACK_QUEEN_SIDE)) castling += 'q';
  if (castling.empty()) castling = "-";

  std::string enPassant = castlingAndEnPassant.HasEnPassantSquare()
                              ? ConvertSquareToAlgebraic(castlingAndEnPassant.EnPassantSquare())
                              : "-";
  // The two counters are constants. They also put a space after the en passant field, which the
  // constructor needs to read it back.
  return fmt::format("{0} {1} {2} {3} 0 1", placement, sideToMove > 0 ? 'w' : 'b', castling, enPassant);
}

// A fifth letter is ignored, so "e7e8n" gives the same code as "e7e8".
MoveCode Board::EncodeMove(std::string_view longAlgebraicNotation) const {
  auto [from, to] = ConvertAlgebraicNotationToFromAndToSquares(longAlgebraicNotation);
  return EncodeMove(from, to);
}

bool Board::MakeUserMove(std::string_view longAlgebraicNotation) {
  return MakeUserMove(EncodeMove(Trimmed(longAlgebraicNotation)));
}

// Also accepts castling written as the king moving onto its own rook. The piece is checked because
// a rook or queen may move from e1 to h1 as well. The result can still be an illegal move, so the
// caller has to test it.
MoveCode Board::GetMoveLenient(std::string_view longAlgebraicNotation) const {
  std::string_view text = Trimmed(longAlgebraicNotation);
  MoveCode move = EncodeMove(text);
  if (IsPseudoLegalMove(move)) return move;
  Piece piece = squareToPiece[GetFromSquare(move)];
  if (piece == Piece::WhiteKing && text == "e1h1") return EncodeMove("e1g1");
  if (piece == Piece::WhiteKing && text == "e1a1") return EncodeMove("e1c1");
  if (piece == Piece::BlackKing && text == "e8h8") return EncodeMove("e8g8");
  if (piece == Piece::BlackKing && text == "e8a8") return EncodeMove("e8c8");
  return move;
}

// The squares start as 0 and are replaced at once. Without a fifth letter PromotedPiece stays
// None.
Move::Move(Side side, std::string_view longAlgebraicNotation) : Move(side, 0, 0) {
  std::tie(StartPosition, EndPosition) = ConvertAlgebraicNotationToFromAndToSquares(longAlgebraicNotation);
  if (longAlgebraicNotation.size() < 5) return;
  // The letters of the pieces by Piece::number.
  std::size_t kind = std::string_view(" .qrbnp").find(longAlgebraicNotation[4]);
  // The first two characters of the list just fill the places of numbers 0 and 1, so a match there
  // is no valid piece either.
  if (kind == std::string_view::npos || kind < 2) throw std::invalid_argument("Invalid promoted piece.");
  PromotedPiece = Piece{std::int8_t(kind)}.Of(side);
}

std::string ConvertSquareToAlgebraic(Square square) { return {char('a' + FileOf(square)), char('1' + RankOf(square))}; }

Square ConvertAlgebraicToSquare(std::string_view name) {
  if (auto square = FindSquare(name)) return *square;
  throw std::out_of_range(fmt::format("'{}' is no square", name));
}

// Reads the first four characters and ignores what follows, such as a promotion letter.
std::pair<Square, Square> ConvertAlgebraicNotationToFromAndToSquares(std::string_view text) {
  if (text.size() < 4) throw std::out_of_range(fmt::format("'{}' is too short for a move", text));
  return {ConvertAlgebraicToSquare(text.substr(0, 2)), ConvertAlgebraicToSquare(text.substr(2, 2))};
}

std::string ConvertMoveToAlgebraicNotation(Square from, Square to) {
  return ConvertSquareToAlgebraic(from) + ConvertSquareToAlgebraic(to);
}

// The "q" suffices because a move code has no other promotion. The overload for two squares can't
// know of one and adds nothing.
std::string ConvertMoveToAlgebraicNotation(MoveCode move) {
  return ConvertMoveToAlgebraicNotation(GetFromSquare(move), GetToSquare(move)) + (IsPromo(move) ? "q" : "");
}

}  // namespace Chess
