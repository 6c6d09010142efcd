#pragma once

#include <cstdint>

#include "engine/base/Math.h"

// A colour with opacity, each component from 0 to 1.
struct Color {
  float r = 1, g = 1, b = 1, a = 1;

  constexpr bool operator==(const Color&) const = default;
  constexpr Color operator*(Color o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
  constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
  // The colour scaled towards black: a factor of 1 changes nothing, 0 gives black. The opacity stays.
  constexpr Color Darker(float factor) const { return {r * factor, g * factor, b * factor, a}; }
};

// 0xRRGGBB, as designers write it.
constexpr Color Hex(std::uint32_t rgb, float alpha = 1) {
  return {float(rgb >> 16 & 255) / 255, float(rgb >> 8 & 255) / 255, float(rgb & 255) / 255, alpha};
}

constexpr Color Lerp(Color from, Color to, float t) {
  return {Lerp(from.r, to.r, t), Lerp(from.g, to.g, t), Lerp(from.b, to.b, t), Lerp(from.a, to.a, t)};
}
