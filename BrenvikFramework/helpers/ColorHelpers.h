/*
 * Sets, converts and compares colours, whose channels are either fractions or bytes.
 */
#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

#include "engine/draw/Drawable.h"

// A colour in four bytes.
struct Color32 {
  std::uint8_t r = 0, g = 0, b = 0, a = 0;

  bool operator==(const Color32&) const = default;
};

namespace BrenvikFramework {

constexpr Color SetAlpha(Color colore, float alfa) { return colore.WithAlpha(alfa); }
inline void SetColore(Drawable& drawable, Color colore) { drawable.color = colore; }
inline void SetAlpha(Drawable& drawable, float alfa) { drawable.color.a = alfa; }
inline void SetAlpha(DrawGroup& group, float alfa) { group.opacity = alfa; }
// Multiplies the colour, which may go beyond white.
constexpr Color CambiaLuminosita(Color colore, float luminosita) { return colore.Darker(luminosita); }

constexpr Color ToColor(Color32 c) { return {c.r / 255.f, c.g / 255.f, c.b / 255.f, c.a / 255.f}; }
inline Color32 ToColor32(Color c) {
  // Clamps before converting, since a byte ends at 255: 1.2 becomes 255, and 0.5 becomes 127.5 and
  // then 128. NaN fails the comparison with 0 and so becomes 0.
  auto byte = [](float channel) { return std::uint8_t(std::lrint(channel > 0 ? std::min(channel, 1.f) * 255 : 0)); };
  return {byte(c.r), byte(c.g), byte(c.b), byte(c.a)};
}

// The sign of the tolerance is ignored, and 0 asks for equal channels. Alpha counts only with
// ancheAlfa.
inline bool IsUguale(Color a, Color b, float tolleranza = 0, bool ancheAlfa = false) {
  auto isNear = [&](float x, float y) { return std::abs(x - y) <= std::abs(tolleranza); };
  return isNear(a.r, b.r) && isNear(a.g, b.g) && isNear(a.b, b.b) && (!ancheAlfa || isNear(a.a, b.a));
}

}  // namespace BrenvikFramework
