#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"

class Texture;

// The typefaces that come with the app. The last two have the scripts that the first two lack.
enum class Face { Medium, Bold, FallbackMedium, FallbackBold };

// A glyph of a shaped text. Measures are parts of the text's size.
struct ShapedGlyph {
  Face face;
  std::uint32_t glyph;
  // The letter of the text that it begins with.
  int start;
  float advance;
  Vec2 offset;
};

// Chooses and places the glyphs of a text that stands on one line, with kerning.
std::vector<ShapedGlyph> ShapeText(std::u32string_view text, bool bold);

// A glyph as pixels.
struct GlyphImage {
  Texture* texture = nullptr;
  Rect texels;
  // From the glyph's place on the baseline to the upper left of its pixels, y down.
  Vec2 offset;
};

// How many places between two pixels a glyph can stand at.
constexpr int GLYPH_PHASES = 4;

// The glyph at exactly that size, moved right by so many quarters of a pixel. Valid until the next frame.
const GlyphImage& GetGlyphImage(Face face, std::uint32_t glyph, float pixelSize, int phase);
// Before a frame: makes room when texts of too many sizes have been drawn.
void TidyGlyphs();
