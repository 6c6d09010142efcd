/*
 * Builds the sentences about a side by putting its name into translated patterns. All but ToMove
 * go through Fill, which passes a second value too: the number of moves or the colour of the
 * pieces.
 */
#include "Games/Separate/81_CHESSPUZZLE/PuzzleTexts.h"

#include <fmt/format.h>

#include "Games/Separate/81_CHESSPUZZLE/ChessPuzzlesTexts.h"

namespace ChessPuzzles::Texts {
namespace {

std::string SideName(Chess::Side side) {
  return (side == Chess::WHITE ? ChessPuzzlesTexts::WHITE : ChessPuzzlesTexts::BLACK).GetStringaTradotta();
}

std::string PieceColor(Chess::Side side) {
  return (side == Chess::WHITE ? ChessPuzzlesTexts::WHITE_PIECE : ChessPuzzlesTexts::BLACK_PIECE).GetStringaTradotta();
}

// The pattern can use {0} for the side and {1} for the other value, in either order. As a
// translation is known only at run time, fmt::runtime is needed to skip the check at compile time.
std::string Fill(const StringaTradotta& text, Chess::Side side, const std::string& more) {
  return fmt::format(fmt::runtime(text.GetStringaTradotta()), SideName(side), more);
}

}  // namespace

std::string ToMove(Chess::Side side) { return ChessPuzzlesTexts::TO_MOVE.Format(SideName(side)); }
std::string FindMate(int moves, Chess::Side side) {
  return Fill(ChessPuzzlesTexts::FIND_MATE, side, std::to_string(moves));
}
std::string YouPlayAs(Chess::Side side) { return Fill(ChessPuzzlesTexts::YOU_PLAY_AS, side, PieceColor(side)); }
std::string TurnOf(Chess::Side side) { return Fill(ChessPuzzlesTexts::TURN_OF, side, PieceColor(side)); }

}  // namespace ChessPuzzles::Texts
