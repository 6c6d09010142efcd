#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"

class Texture;

// The typefaces that come with the app. The last two cover the scripts that the first two lack.
enum class Face { Medium, Bold, FallbackMedium, FallbackBold };

// A glyph of a shaped text. Lengths are relative to the text's size.
struct ShapedGlyph {
  Face face;
  std::uint32_t glyph;
  // The index of its first letter in the text.
  int start;
  float advance;
  Vec2 offset;
};

// Chooses and positions the glyphs of a text on a single line, with kerning.
std::vector<ShapedGlyph> ShapeText(std::u32string_view text, bool bold);

// A glyph as pixels.
struct GlyphImage {
  Texture* texture = nullptr;
  Rect texels;
  // From the glyph's position on the baseline to the upper left of its pixels, with y pointing down.
  Vec2 offset;
};

// The number of horizontal positions that a glyph can have within a pixel.
constexpr int GLYPH_PHASES = 4;

// The glyph at exactly this size, moved right by `phase` quarters of a pixel. Valid until the next frame.
const GlyphImage& GetGlyphImage(Face face, std::uint32_t glyph, float pixelSize, int phase);
// Called before a frame. Frees all glyphs when texts of too many sizes have been drawn.
void TidyGlyphs();
