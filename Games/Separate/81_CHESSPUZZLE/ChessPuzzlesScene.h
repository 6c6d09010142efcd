#pragma once

#include "Games/Separate/66_CHESS2/View/ChessBoardScene.h"

namespace ChessPuzzles {

// The puzzles speak of White and Black, so these are the colours of the pieces, on a board where both stand out.
constexpr Chess::ChessColors COLORS{.white = Look::CARD,
                                    .black = Hex(0x3D486E),
                                    .squares = {.light = Hex(0xD0C3F0), .dark = Hex(0xAB97E8)},
                                    .lastMove = Hex(0xFFE03D),
                                    .check = Hex(0xFF99C0)};

}  // namespace ChessPuzzles
