#pragma once

#include <string>

#include "engine/base/Math.h"

namespace Mancala {

// In units of the board's picture, from its centre.
Vec2 PlaceOfHole(int hole);
// The colours of the stones alternate.
std::string StonePicture(int number);

}  // namespace Mancala
