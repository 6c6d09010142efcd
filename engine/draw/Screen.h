#pragma once

#include "engine/base/Math.h"

// The play area, in pixels, with the origin at the bottom left and y pointing up. It is the whole window or, if that is
// wider than 3:4, its middle part.
class Screen {
 public:
  static Screen& Get();

  Vec2 Size() const { return area.Size(); }
  float Aspect() const { return area.width / area.height; }
  // The part that is not covered by a notch, a round corner or a system bar.
  Rect SafeArea() const;
  float Dpi() const { return dpi; }
  // Pixels to treat as covered on each side, to see how the app looks on a phone.
  Borders simulatedNotch;

  // ---- For Window, and for code that reads the system's events ----

  // `points` is the window's size in the units in which the system reports the pointer.
  void SetWindow(Vec2 pixels, Vec2 points, float dpi);
  Vec2 FromWindow(Vec2 pointer) const;
  // The play area in the window's pixels, from the top left.
  const Rect& AreaInWindow() const { return area; }

 private:
  Rect area{0, 0, 750, 1334};
  float pixelsPerPoint = 1;
  float dpi = 160;
};
