#include "Games/Separate/81_CHESSPUZZLE/PuzzleTexts.h"

#include <fmt/format.h>

#include "BrenvikFramework/StringaTradotta.h"

namespace ChessPuzzles::Texts {
namespace {

struct BySide {
  StringaTradotta white, black;

  std::string Of(Chess::Side side) const { return (side == Chess::WHITE ? white : black).GetStringaTradotta(); }
};

constexpr BySide SIDE{{"White", "Weiß", "les Blancs", "il Bianco", "las blancas", "as brancas"},
                      {"Black", "Schwarz", "les Noirs", "il Nero", "las negras", "as pretas"}};
// Of a piece.
constexpr BySide COLOR{{"white", "weiße", "blanche", "bianco", "blanca", "branca"},
                       {"black", "schwarze", "noire", "nero", "negra", "preta"}};

// In these, {0} is the side.
constexpr StringaTradotta TO_MOVE{.english = "{0} to move",
                                  .german = "{0} am Zug",
                                  .french = "À toi, avec {0}",
                                  .italian = "Muove {0}",
                                  .spanish = "Juegan {0}",
                                  .portuguese = "Jogam {0}"};
constexpr StringaTradotta FIND_MATE{.english = "Find the mate in {1} as {0}",
                                    .german = "Finde das Matt in {1} für {0}",
                                    .french = "Trouve le mat en {1} avec {0}",
                                    .italian = "Trova il matto in {1} con {0}",
                                    .spanish = "Encuentra el mate en {1} con {0}",
                                    .portuguese = "Encontra o mate em {1} com {0}"};
// And {1} is the colour of its pieces.
constexpr StringaTradotta YOU_PLAY_AS{
    .english = "In this puzzle, you are playing as {1}, so you need to move a {1} piece!",
    .german = "In diesem Rätsel spielst du {0}, also ziehe eine {1} Figur!",
    .french = "Dans ce problème, tu as {0} : joue une pièce {1} !",
    .italian = "In questo problema hai {0}: muovi un pezzo {1}!",
    .spanish = "En este problema llevas {0}: ¡mueve una pieza {1}!",
    .portuguese = "Neste problema jogas com {0}: move uma peça {1}!"};
constexpr StringaTradotta TURN_OF{.english = "It's {1}'s turn to move!",
                                  .german = "Jetzt ist {0} am Zug!",
                                  .french = "Ce sont {0} qui jouent !",
                                  .italian = "Ora muove {0}!",
                                  .spanish = "¡Ahora juegan {0}!",
                                  .portuguese = "Agora jogam {0}!"};

std::string Fill(const StringaTradotta& text, Chess::Side side, const std::string& more) {
  return fmt::format(fmt::runtime(text.GetStringaTradotta()), SIDE.Of(side), more);
}

}  // namespace

std::string ToMove(Chess::Side side) { return TO_MOVE.Format(SIDE.Of(side)); }
std::string FindMate(int moves, Chess::Side side) { return Fill(FIND_MATE, side, std::to_string(moves)); }
std::string YouPlayAs(Chess::Side side) { return Fill(YOU_PLAY_AS, side, COLOR.Of(side)); }
std::string TurnOf(Chess::Side side) { return Fill(TURN_OF, side, COLOR.Of(side)); }

}  // namespace ChessPuzzles::Texts
