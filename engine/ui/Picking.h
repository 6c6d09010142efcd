#pragma once

#include <vector>

#include "engine/ui/Graphic.h"

// Whether a is drawn over b, according to their drawing order and hierarchy.
bool IsDrawnOver(const Drawable& a, const Drawable& b);

// The graphics at a pixel of the screen that catch touches, topmost first.
std::vector<Graphic*> PickGraphics(Vec2 pixel);
