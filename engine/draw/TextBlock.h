#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Math.h"
#include "engine/draw/Font.h"

class Painter;

enum class FontWeight { Medium, Bold };
enum class TextAlign { Left, Center, Right };
enum class TextAnchor { Top, Middle, Bottom };

struct TextStyle {
  float size = 30;
  FontWeight weight = FontWeight::Medium;
  // From baseline to baseline; 0 means 4/3 of the size.
  float lineHeight = 0;
  TextAlign align = TextAlign::Center;
  TextAnchor anchor = TextAnchor::Middle;
  // Whether lines are broken at the edge of the box, and not only at "\n".
  bool wraps = true;
  // The smallest size, relative to `size`, to which the text may shrink to fit its box; 1 keeps the size.
  float smallest = 1;
  // Gives all digits the same width, so that a running clock doesn't jitter.
  bool fixedFigures = false;

  bool operator==(const TextStyle&) const = default;
};

// A text with its layout, which is kept until the text, its style or its box changes.
//
// The text may hold marks: <b>bold</b>, <color=#B83526>red</color>, <size=80%>smaller</size>, <link=terms>terms</link>.
class TextBlock {
 public:
  TextBlock(std::string text = "", const TextStyle& style = {}) : text(std::move(text)), style(style) {}

  std::string text;
  TextStyle style;

  // The size of the text if it may be at most `width` wide; 0 means any width.
  Vec2 PreferredSize(float width = 0) const;
  int LineCount(Vec2 box) const;
  // Whether the text fits into the box without cutting words, after shrinking it as far as the style allows. Only the
  // space above and below the letters may stick out.
  bool Fits(Vec2 box) const;
  // The text without marks.
  std::string PlainText() const;
  // The id of the link at a point of the text's box, or "".
  std::string LinkAt(Vec2 point, Rect box) const;

  // Draws the text into its box. `color` is used wherever no mark sets another colour.
  void Draw(Painter& painter, Rect box, Color color) const;

 private:
  // The effect of the marks on a part of the text.
  struct Look {
    bool bold;
    float size = 1;
    std::optional<Color> color;
    int link = -1;
  };
  struct Glyph {
    ShapedGlyph shape;
    int look;
    char32_t letter;
    float size;  // in the units of the box, before the text shrinks
    float x = 0;
  };
  struct Line {
    int first, last;  // the range of glyphs; `last` is one past the end
    float width, left = 0, baseline = 0;
  };

  // Converts the text to glyphs if it has changed.
  void Shape() const;
  // Returns false if a word was too long for a line and had to be cut.
  bool BreakLines(float width) const;
  // Makes all lines about equally long without adding any, so that no single word is left on the last one.
  void EvenOutLines(float width) const;
  // Positions the glyphs in a box of this size.
  void LayOut(Vec2 box) const;
  float LineHeight() const { return style.lineHeight > 0 ? style.lineHeight : style.size * 4 / 3; }
  Vec2 SizeOfLines() const;

  mutable std::string shapedText;
  mutable std::optional<TextStyle> shapedStyle;
  mutable std::u32string letters;
  mutable std::vector<Look> looks;
  mutable std::vector<std::string> links;
  mutable std::vector<Glyph> glyphs;
  mutable std::vector<Line> lines;
  // The box and scale of the current layout.
  mutable std::optional<Vec2> laidOutBox;
  mutable float shrink = 1;
  mutable bool cutsWords = false;
  // The number of pixels per unit in the last frame, and the number that the glyphs were made for.
  mutable float lastScale = 0, glyphScale = 0;
};
