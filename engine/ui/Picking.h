#pragma once

#include <vector>

#include "engine/ui/Graphic.h"

// Whether a is drawn over b, as far as orders and hierarchy decide.
bool IsDrawnOver(const Drawable& a, const Drawable& b);

// The graphics that catch touches at a pixel of the screen, the topmost first.
std::vector<Graphic*> PickGraphics(Vec2 pixel);
