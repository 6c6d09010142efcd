#pragma once

#include <string>

#include "Games/Separate/66_CHESS2/Engine/Piece.h"

// Texts that name a side. Each language has its own forms for this.
namespace ChessPuzzles::Texts {

std::string ToMove(Chess::Side side);
std::string FindMate(int moves, Chess::Side side);
std::string YouPlayAs(Chess::Side side);
std::string TurnOf(Chess::Side side);

}  // namespace ChessPuzzles::Texts
