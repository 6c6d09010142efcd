#include "Games/Separate/81_CHESSPUZZLE/PuzzleTexts.h"

#include <fmt/format.h>

#include "BrenvikFramework/StringaTradotta.h"
#include "Games/Separate/81_CHESSPUZZLE/ChessPuzzlesTexts.h"

namespace ChessPuzzles::Texts {
namespace {

struct BySide {
  StringaTradotta white, black;

  std::string Of(Chess::Side side) const { return (side == Chess::WHITE ? white : black).GetStringaTradotta(); }
};

constexpr BySide SIDE{{"White", "Weiß", "Blancs", "il Bianco", "las blancas", "as brancas"},
                      {"Black", "Schwarz", "Noirs", "il Nero", "las negras", "as pretas"}};
// Of a piece.
constexpr BySide COLOR{{"white", "weiße", "blanche", "bianco", "blanca", "branca"},
                       {"black", "schwarze", "noire", "nero", "negra", "preta"}};

std::string Fill(const StringaTradotta& text, Chess::Side side, const std::string& more) {
  return fmt::format(fmt::runtime(text.GetStringaTradotta()), SIDE.Of(side), more);
}

}  // namespace

std::string ToMove(Chess::Side side) { return ChessPuzzlesTexts::TO_MOVE.Format(SIDE.Of(side)); }
std::string FindMate(int moves, Chess::Side side) {
  return Fill(ChessPuzzlesTexts::FIND_MATE, side, std::to_string(moves));
}
std::string YouPlayAs(Chess::Side side) { return Fill(ChessPuzzlesTexts::YOU_PLAY_AS, side, COLOR.Of(side)); }
std::string TurnOf(Chess::Side side) { return Fill(ChessPuzzlesTexts::TURN_OF, side, COLOR.Of(side)); }

}  // namespace ChessPuzzles::Texts
