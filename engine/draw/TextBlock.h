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
  // From baseline to baseline; 0 takes 4/3 of the size.
  float lineHeight = 0;
  TextAlign align = TextAlign::Center;
  TextAnchor anchor = TextAnchor::Middle;
  // Breaks lines where the box ends. Without it only "\n" does.
  bool wraps = true;
  // How far the text may shrink to fit its box, as a part of the size; 1 keeps the size.
  float smallest = 1;
  // Gives every figure the same width, so that a running clock stands still.
  bool fixedFigures = false;

  bool operator==(const TextStyle&) const = default;
};

// A piece of text with its layout, which is kept until text, style or box change.
//
// The text may hold marks: <b>bold</b>, <color=#B83526>red</color>, <size=80%>smaller</size>, <link=terms>terms</link>.
class TextBlock {
 public:
  TextBlock(std::string text = "", const TextStyle& style = {}) : text(std::move(text)), style(style) {}

  std::string text;
  TextStyle style;

  // What the text takes when it may be `width` wide at most; 0 means any width.
  Vec2 PreferredSize(float width = 0) const;
  int LineCount(Vec2 box) const;
  // Whether all words are whole and within the box, shrunk as far as the style allows. Only the room above and below
  // the letters may stand out.
  bool Fits(Vec2 box) const;
  // The text as it is read, without marks.
  std::string PlainText() const;
  // The id of the link at a point of the text's box, or "".
  std::string LinkAt(Vec2 point, Rect box) const;

  // Draws the text into its box; `color` holds where no mark says otherwise.
  void Draw(Painter& painter, Rect box, Color color) const;

 private:
  // What the marks say about a stretch of the text.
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
    float size;  // in units
    float x = 0;
  };
  struct Line {
    int first, last;  // glyphs, without the one after the last
    float width, left = 0, baseline = 0;
  };

  // Takes the text apart into glyphs when it has changed.
  void Shape() const;
  // False when a word was too long for a line and is cut in two.
  bool BreakLines(float width) const;
  // Keeps the number of lines and makes them about equally long, so that no last word stands alone.
  void EvenOutLines(float width) const;
  // Places the glyphs in a box of that size.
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
  // Of the present lines.
  mutable std::optional<Vec2> laidOutBox;
  mutable float shrink = 1;
  mutable bool cutsWords = false;
  // How many pixels a unit took in the last frame, and how many the glyphs were made for.
  mutable float lastScale = 0, glyphScale = 0;
};
