#pragma once

#include "engine/core/Component.h"

// On a button of a game's own that is the only way out of it, such as "Finish" after a match. While it is there, the
// key that leads back presses it. The game hides the frame's close button meanwhile.
class WayOut : public Component {};
