/*
 * Turns text with marks into glyphs, breaks them into lines, fits these into a box and draws them.
 * Shape fills the letters, looks, links and glyphs, BreakLines makes the lines, and LayOut calls
 * both before Draw, LinkAt, Fits and LineCount read the result. The const methods share this state
 * as a cache: Shape compares the text and style with its copies, LayOut the box. Advances and line
 * widths are kept unshrunk, while glyph.x, left and baseline include the shrinking.
 */
#include "engine/draw/TextBlock.h"

#include <charconv>

#include "engine/base/Text.h"
#include "engine/draw/Painter.h"

namespace {

// The height of a line above and below its baseline, relative to the size.
constexpr float ASCENT = 1, DESCENT = 0.25f;
constexpr float FIGURE_WIDTH = 0.62f;
constexpr float UNDERLINE_DISTANCE = 0.08f, UNDERLINE_THICKNESS = 0.06f;
constexpr Color LINK = Hex(0x1B66AE);
constexpr std::size_t MOST_EVEN_LINES = 6;

bool IsSpace(char32_t letter) { return letter == U' ' || letter == U'\n' || letter == U'\t'; }

// Whether a line can be broken before and after the letter, as nearly everywhere in Chinese and Japanese.
bool StandsAlone(char32_t letter) {
  return (letter >= 0x2E80 && letter < 0xA4D0) || (letter >= 0xF900 && letter < 0xFB00);
}
// Closing punctuation must not start a line.
bool ClosesSomething(char32_t letter) {
  return std::u32string_view(U"、。，．！？：；）」』】》〉").find(letter) != std::u32string_view::npos;
}

float ToNumber(std::string_view text) {
  float number = 0;
  std::from_chars(text.data(), text.data() + text.size(), number);
  return number;
}

std::optional<Color> ToColor(std::string_view text) {
  std::uint32_t rgb = 0;
  if (text.size() != 7 || text[0] != '#') return std::nullopt;
  auto [end, error] = std::from_chars(text.data() + 1, text.data() + 7, rgb, 16);
  return error == std::errc() && end == text.data() + 7 ? std::optional(Hex(rgb)) : std::nullopt;
}

}  // namespace

// ---- Marks and glyphs ----

void TextBlock::Shape() const {
  if (shapedStyle == style && shapedText == text) return;
  shapedText = text;
  shapedStyle = style;
  // The lines refer to glyphs by index, so LayOut must run again even if the box is the same.
  laidOutBox.reset();
  letters.clear();
  links.clear();
  glyphs.clear();
  looks.assign(1, Look{style.weight == FontWeight::Bold, 1, {}, -1});

  std::vector<int> open{0};  // the looks that apply here, the innermost last
  int start = 0;             // the start of the part that is not shaped yet
  // Shapes the letters since `start` with the innermost look. It has to run before `open` changes,
  // as those letters still belong to the old look.
  auto shapeStretch = [&] {
    const Look& look = looks[open.back()];
    std::u32string_view stretch = std::u32string_view(letters).substr(start);
    for (ShapedGlyph& glyph : ShapeText(stretch, look.bold)) {
      char32_t letter = stretch[glyph.start];
      if (style.fixedFigures && letter >= U'0' && letter <= U'9') {
        glyph.offset.x += (FIGURE_WIDTH - glyph.advance) / 2;
        glyph.advance = FIGURE_WIDTH;
      }
      glyphs.push_back({glyph, open.back(), letter, style.size * look.size});
    }
    start = int(letters.size());
  };
  // Returns false if it is not a known mark, but text.
  auto readMark = [&](std::string_view mark) {
    if (mark.starts_with('/')) {
      // The name after the slash is not compared, so a closing mark ends the innermost open one.
      // Without an open one, it stays text.
      if (open.size() < 2) return false;
      shapeStretch();
      open.pop_back();
      return true;
    }
    Look look = looks[open.back()];
    std::size_t equals = std::min(mark.find('='), mark.size());
    std::string_view name = mark.substr(0, equals), value = mark.substr(std::min(equals + 1, mark.size()));
    if (name == "b") {
      look.bold = true;
    } else if (name == "color") {
      look.color = ToColor(value);
    } else if (name == "size" && value.ends_with('%')) {
      look.size *= ToNumber(value) / 100;
    } else if (name == "link") {
      look.link = int(links.size());
      look.color = LINK;
      links.emplace_back(value);
    } else {
      return false;
    }
    shapeStretch();
    open.push_back(int(looks.size()));
    looks.push_back(look);
    return true;
  };

  std::string_view rest = text;
  while (!rest.empty()) {
    std::size_t mark = rest.find('<'), end = rest.find('>', std::min(mark, rest.size()));
    // Without a complete mark, all the rest is text. In "a<b>c", mark is 1 and end is 3, so "a" is
    // added, "b" is read and "c" remains.
    if (mark == rest.npos || end == rest.npos) mark = end = rest.size();
    letters += ToCodePoints(rest.substr(0, mark));
    if (mark < rest.size() && !readMark(rest.substr(mark + 1, end - mark - 1))) {
      letters += ToCodePoints(rest.substr(mark, end + 1 - mark));
    }
    rest = rest.substr(std::min(end + 1, rest.size()));
  }
  shapeStretch();
}

std::string TextBlock::PlainText() const {
  Shape();
  return ToUtf8(letters);
}

// ---- Lines ----

bool TextBlock::BreakLines(float width) const {
  // Fills a line until the next letter would pass `width`, then goes back to the last possible
  // break. Even an empty text gets one line, and an infinite width breaks only at "\n".
  lines.clear();
  bool wordsAreWhole = true;
  int first = 0, breakAt = -1;
  float x = 0, xAtBreak = 0;          // the current end of the line
  float inked = 0, inkedAtBreak = 0;  // the same without spaces at the end
  auto endLine = [&](int last, float lineWidth) {
    lines.push_back({first, last, lineWidth});
    breakAt = -1;
  };
  for (int i = 0; i < int(glyphs.size()); ++i) {
    const Glyph& glyph = glyphs[i];
    float advance = glyph.shape.advance * glyph.size;
    if (glyph.letter == U'\n') {
      endLine(i, inked);
      first = i + 1;
      x = inked = 0;
      continue;
    }
    bool isSpace = IsSpace(glyph.letter);
    // `breakAt` is the first glyph of the next line, so spaces stay at the end of the line before,
    // where `inked` doesn't count them.
    bool mayBreak = i > first && !isSpace && !ClosesSomething(glyph.letter) &&
                    (IsSpace(glyphs[i - 1].letter) || StandsAlone(glyph.letter) || StandsAlone(glyphs[i - 1].letter));
    if (mayBreak) {
      breakAt = i;
      xAtBreak = x;
      inkedAtBreak = inked;
    }
    // Spaces may pass the edge without a break. `i > first` makes sure that a wrapped line gets at
    // least one glyph, however narrow it is.
    if (!isSpace && i > first && x + advance > width) {
      if (breakAt > first) {
        int at = breakAt;
        float moved = xAtBreak;
        endLine(at, inkedAtBreak);
        first = at;
        // The glyphs from the break up to here move along: with the break at 7 and x at 9, the new
        // line already holds 2.
        x -= moved;
      } else {
        endLine(i, inked);
        first = i;
        x = 0;
        wordsAreWhole = false;
      }
    }
    x += advance;
    if (!isSpace) inked = x;
  }
  endLine(int(glyphs.size()), inked);
  return wordsAreWhole;
}

// Expects the lines to be broken at `width` already, as their count is the one to keep. Eight
// times, it halves the range between a width that is too narrow and one that works. From 400, it
// tries 200; if that takes more lines or cuts a word, it tries 300 next.
void TextBlock::EvenOutLines(float width) const {
  std::size_t count = lines.size();
  if (count < 2) return;
  float tooNarrow = 0;
  for (int step = 0; step < 8; ++step) {
    float middle = (tooNarrow + width) / 2;
    (BreakLines(middle) && lines.size() == count ? width : tooNarrow) = middle;
  }
  BreakLines(width);
}

Vec2 TextBlock::SizeOfLines() const {
  float width = 0;
  for (const Line& line : lines) width = std::max(width, line.width);
  return {width, float(lines.size()) * LineHeight()};
}

// Measures at full size, without shrinking. It replaces the lines of the current layout, so the
// box is reset and the next LayOut makes them again.
Vec2 TextBlock::PreferredSize(float width) const {
  Shape();
  laidOutBox.reset();
  BreakLines(width > 0 && style.wraps ? width : INFINITY);
  return SizeOfLines();
}

void TextBlock::LayOut(Vec2 box) const {
  Shape();
  if (laidOutBox == box) return;
  laidOutBox = box;
  // In a box of the preferred width, rounding errors must not cause a line break.
  constexpr float TOLERANCE = 0.01f, STEP = 0.03f;
  // With a smallest of 0.9, it tries 1, 0.97, 0.94, 0.91 and 0.9. Lines are measured unshrunk, so
  // at 0.5 a box of 300 has room for 600.
  for (shrink = 1;; shrink = std::max(shrink - STEP, style.smallest)) {
    cutsWords = !BreakLines(style.wraps ? box.x / shrink + TOLERANCE : INFINITY);
    Vec2 size = SizeOfLines() * shrink;
    bool fits = !cutsWords && size.x <= box.x + TOLERANCE && size.y <= box.y + TOLERANCE;
    if (fits || shrink <= style.smallest) break;
  }
  // Long texts keep full lines, unless they are centred.
  bool isPage = style.align != TextAlign::Center && lines.size() > MOST_EVEN_LINES;
  if (style.wraps && !isPage) EvenOutLines(box.x / shrink + TOLERANCE);

  float height = SizeOfLines().y * shrink, lineHeight = LineHeight() * shrink, size = style.size * shrink;
  float top = style.anchor == TextAnchor::Top      ? box.y
              : style.anchor == TextAnchor::Bottom ? height
                                                   : (box.y + height) / 2;
  for (Line& line : lines) {
    float room = box.x - line.width * shrink;
    line.left = style.align == TextAlign::Left ? 0 : style.align == TextAlign::Right ? room : room / 2;
    // Centres the range from ascent to descent in the line. With size 30, line height 40 and top
    // 100, the baseline is 68.75 and the letters reach from 61.25 to 98.75, around 80.
    line.baseline = top - lineHeight / 2 - (ASCENT - DESCENT) / 2 * size;
    top -= lineHeight;
    float x = line.left;
    for (int i = line.first; i < line.last; ++i) {
      glyphs[i].x = x;
      x += glyphs[i].shape.advance * glyphs[i].size * shrink;
    }
  }
}

bool TextBlock::Fits(Vec2 box) const {
  LayOut(box);
  Vec2 size = SizeOfLines() * shrink;
  float aroundLetters = (LineHeight() - style.size) * shrink;
  return !cutsWords && size.x <= box.x + 1 && size.y <= box.y + aroundLetters + 1;
}

int TextBlock::LineCount(Vec2 box) const {
  LayOut(box);
  return int(lines.size());
}

std::string TextBlock::LinkAt(Vec2 point, Rect box) const {
  LayOut(box.Size());
  point = point - box.Min();
  for (const Line& line : lines) {
    // Undoes the offset from LayOut to get back to the line's centre.
    float middle = line.baseline + (ASCENT - DESCENT) / 2 * style.size * shrink;
    if (std::abs(point.y - middle) > LineHeight() * shrink / 2) continue;
    for (int i = line.first; i < line.last; ++i) {
      const Glyph& glyph = glyphs[i];
      int link = looks[glyph.look].link;
      float width = glyph.shape.advance * glyph.size * shrink;
      if (link >= 0 && point.x >= glyph.x && point.x < glyph.x + width) return links[link];
    }
  }
  return "";
}

// ---- Drawing ----

void TextBlock::Draw(Painter& painter, Rect box, Color color) const {
  LayOut(box.Size());
  // Glyphs are rendered for exactly the pixels that they cover, but not again in each frame while a text grows.
  float scale = painter.PixelsPerUnit();
  if (scale <= 0) return;
  // When the camera zooms, a canvas keeps its size on the screen, but for rounding errors.
  if (std::abs(scale - glyphScale) < 1e-4f * glyphScale) scale = glyphScale;
  // While the scale changes, the old glyph images are stretched. New ones are made at the first
  // drawing, once two drawings in a row have the same scale, or when the scale is more than twice
  // that of the images.
  if (glyphScale == 0 || scale == lastScale || scale > glyphScale * 2) glyphScale = scale;
  lastScale = scale;
  bool exact = painter.IsUpright() && glyphScale == scale;

  for (const Line& line : lines) {
    // Whole pixels keep the horizontal strokes sharp.
    float baseline = std::round(painter.ToPixel(box.Min() + Vec2{0, line.baseline}).y);
    for (int i = line.first; i < line.last; ++i) {
      const Glyph& glyph = glyphs[i];
      const Look& look = looks[glyph.look];
      float size = glyph.size * shrink;
      Color ink = look.color ? look.color->WithAlpha(look.color->a * color.a) : color;
      Vec2 place = box.Min() + Vec2{glyph.x, line.baseline} + glyph.shape.offset * size;
      if (exact) {
        float x = painter.ToPixel(place).x;
        // Splits x into a whole pixel and a phase. If GLYPH_PHASES is 4, 10.3 gives 41, so phase 1
        // at pixel 10. The second remainder keeps the phase from being negative left of 0: -0.3
        // gives -1, so phase 3 at pixel -1.
        int quarters = int(std::floor(x * GLYPH_PHASES + 0.5f));
        int phase = (quarters % GLYPH_PHASES + GLYPH_PHASES) % GLYPH_PHASES;
        const GlyphImage& image = GetGlyphImage(glyph.shape.face, glyph.shape.glyph, size * scale, phase);
        if (image.texture) {
          Vec2 corner = Vec2{float((quarters - phase) / GLYPH_PHASES), baseline} + image.offset;
          painter.DrawPixels(*image.texture, image.texels,
                             {corner.x, corner.y, image.texels.width, image.texels.height}, ink);
        }
      } else {
        const GlyphImage& image = GetGlyphImage(glyph.shape.face, glyph.shape.glyph, size * glyphScale, 0);
        if (image.texture) {
          Vec2 extent = image.texels.Size() / glyphScale;
          // The image's offset counts y downwards, the box upwards, so y is negated and the height
          // taken off to reach the lower left corner.
          Vec2 corner = place + Vec2{image.offset.x, -image.offset.y} / glyphScale - Vec2{0, extent.y};
          painter.DrawTexels(*image.texture, image.texels, {corner.x, corner.y, extent.x, extent.y}, ink);
        }
      }
      // The line's width leaves out spaces at its end, so glyphs that start there get no
      // underline; 0.5 allows for rounding.
      bool isSpaceAtEnd = glyph.x + 0.5f > line.left + line.width * shrink;
      if (look.link >= 0 && !isSpaceAtEnd) {
        // Below one pixel, the line could disappear or touch the letters.
        float distance = std::max(UNDERLINE_DISTANCE * size, 1 / scale);
        float thickness = std::max(UNDERLINE_THICKNESS * size, 1 / scale);
        float bottom = line.baseline - distance - thickness;
        painter.Fill({box.x + glyph.x, box.y + bottom, glyph.shape.advance * size, thickness}, ink);
      }
    }
  }
}
