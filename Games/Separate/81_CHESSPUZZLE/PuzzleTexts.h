#pragma once

#include <string>

#include "Games/Separate/66_CHESS2/Engine/Piece.h"

// What the game says of a side, which other languages bend in their own ways.
namespace ChessPuzzles::Texts {

std::string ToMove(Chess::Side side);
std::string FindMate(int moves, Chess::Side side);
std::string YouPlayAs(Chess::Side side);
std::string TurnOf(Chess::Side side);

}  // namespace ChessPuzzles::Texts
