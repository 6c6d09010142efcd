#pragma once

#include "engine/core/Component.h"

// Marks a game's own button that is the only way to leave, such as "Finish" after a match. While the button is visible,
// the Escape key presses it. The game must hide the frame's close button in the meantime.
class WayOut : public Component {};
