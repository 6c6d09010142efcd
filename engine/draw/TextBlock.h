#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Math.h"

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
  std::string text;
  TextStyle style;

  // What the text takes when it may be `width` wide at most; 0 means any width.
  Vec2 PreferredSize(float width = 0) const;
  int LineCount(Vec2 box) const;
  // The text as it is read, without marks.
  std::string PlainText() const;
  // The id of the link at a point of the text's box, or "".
  std::string LinkAt(Vec2 point, Rect box) const;

  // Draws the text into its box; `color` holds where no mark says otherwise.
  void Draw(Painter& painter, Rect box, Color color) const;
};
