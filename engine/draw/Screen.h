#pragma once

#include "engine/base/Math.h"

// What the app sees of its window: the play area, in pixels, with the origin at the bottom left and y up. It is the
// whole window, or the middle part of one that is wider than 3:4.
class Screen {
 public:
  static Screen& Get();

  Vec2 Size() const { return area.Size(); }
  float Aspect() const { return area.width / area.height; }
  // The part that no notch, round corner or system bar covers.
  Rect SafeArea() const;
  float Dpi() const { return dpi; }
  // Pixels that count as covered on each side, to try out how the app looks on a phone.
  Borders simulatedNotch;

  // ---- For the window, and for those who read the system's events ----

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
