#pragma once

#include <string>

#include "engine/base/Math.h"

namespace Mancala {

// In units of the board's picture, from its middle.
Vec2 PlaceOfHole(int hole);
// The stones take turns with their colours.
std::string StonePicture(int number);

}  // namespace Mancala
