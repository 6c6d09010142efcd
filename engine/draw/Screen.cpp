/*
 * Keeps the one play area, converts pointer positions from window units to its pixels, and takes
 * simulated borders off it.
 */
#include "engine/draw/Screen.h"

#include <algorithm>
#include <cmath>

Screen& Screen::Get() {
  static Screen screen;
  return screen;
}

void Screen::SetWindow(Vec2 pixels, Vec2 points, float newDpi) {
  pixels = {std::max(pixels.x, 1.f), std::max(pixels.y, 1.f)};
  // A window of 1000 by 1000 gives a width of 750, and the area starts at x = 125.
  float width = std::min(pixels.x, std::round(pixels.y * 0.75f));
  area = {std::floor((pixels.x - width) / 2), 0, width, pixels.y};
  pixelsPerPoint = points.x > 0 ? pixels.x / points.x : 1;
  dpi = newDpi;
}

Vec2 Screen::FromWindow(Vec2 pointer) const {
  Vec2 pixel = pointer * pixelsPerPoint;
  return {pixel.x - area.x, area.height - pixel.y};
}

Rect Screen::SafeArea() const {
  const Borders& n = simulatedNotch;
  return {n.left, n.bottom, std::max(area.width - n.left - n.right, 0.f),
          std::max(area.height - n.top - n.bottom, 0.f)};
}
