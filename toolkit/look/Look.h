#pragma once

#include <array>

#include "engine/base/Color.h"
#include "engine/draw/TextBlock.h"

// The colours and text styles of the app, which looks like paper cut-outs on vellum, printed with ink. Games add a few
// colours of their own.
namespace Look {

// ---- Ground and surfaces ----

constexpr Color PAPER = Hex(0xF8EFDF);  // the background of the app and of most games
constexpr Color CARD = Hex(0xFFFCF5);   // popups, tiles, round buttons; "white" in every picture
constexpr Color SAND = Hex(0xF1E4CC);   // recessed areas and secondary buttons on a card
constexpr Color LINE = Hex(0xE2D1B2);   // hairlines, empty slots, disabled surfaces
constexpr Color OFF = Hex(0x8B91A4);    // a toggle that is off
constexpr Color DIM = Hex(0x1F2A4A, 0.6f);
constexpr Color SHADOW = Hex(0x593314);  // for all shadows; only the opacity varies
constexpr Color SUN = Hex(0xFFDB91);
constexpr Color SUN_DEEP = Hex(0xFFCB70);

// ---- Text ----

constexpr Color INK = Hex(0x1F2A4A);
constexpr Color INK_SOFT = Hex(0x535D7A);
constexpr Color INK_FAINT = Hex(0x8C8A90);  // disabled labels only, never text that must be readable
constexpr Color LINK = Hex(0x1B66AE);

// ---- Players: red is always the user, blue always the computer ----

struct PlayerColors {
  Color piece, text, ground;
};
constexpr PlayerColors RED{Hex(0xF4674F), Hex(0xB83526), Hex(0xF9D6CA)};
constexpr PlayerColors BLUE{Hex(0x4597E5), Hex(0x1B66AE), Hex(0xCFE3F5)};
inline constexpr std::array MORE_PLAYERS{Hex(0x58B96B), Hex(0xFFCF4D), Hex(0xA385E5),
                                         Hex(0xF9973B), Hex(0x2FA39B), Hex(0xF7A3CB)};

// ---- Meaning ----

constexpr Color EASY = Hex(0x7ACF7E), MEDIUM = Hex(0xFFBE3D), HARD = Hex(0xFA7D71);
constexpr Color SUCCESS = Hex(0x58B96B), SUCCESS_TEXT = Hex(0x22703B);
constexpr Color WARNING = Hex(0xFFBE3D), WARNING_TEXT = Hex(0x845500);
constexpr Color ERROR = Hex(0xF4674F), ERROR_TEXT = Hex(0xA93224);
constexpr Color PRIMARY = Hex(0xFFC247);
constexpr Color SELECTED = Hex(0x4597E5);

// ---- Tones of a colour ----

// For the edges of cardboard, and the darker half of a shape in two tones.
constexpr Color Deep(Color color) { return color.Darker(0.8f); }
// For highlighted rows and cells, and the recessed areas of a game.
constexpr Color Tint(Color color) { return Lerp(CARD, color, 0.35f); }
// For areas that must stand out more, and the table under playing cards.
constexpr Color StrongTint(Color color) { return Lerp(CARD, color, 0.65f); }

// ---- Text styles ----

constexpr TextStyle Style(float size, float lineHeight, FontWeight weight) {
  return {.size = size, .weight = weight, .lineHeight = lineHeight, .smallest = 0.85f};
}
constexpr TextStyle DISPLAY = Style(104, 112, FontWeight::Bold);
constexpr TextStyle FINAL_SCORE = Style(88, 96, FontWeight::Bold);
constexpr TextStyle TITLE = Style(56, 64, FontWeight::Bold);
constexpr TextStyle FIGURE = Style(46, 52, FontWeight::Bold);
constexpr TextStyle HEADING = Style(38, 46, FontWeight::Bold);
constexpr TextStyle LARGE_BUTTON = Style(48, 56, FontWeight::Bold);
constexpr TextStyle BUTTON = Style(38, 46, FontWeight::Bold);
constexpr TextStyle BODY = Style(30, 40, FontWeight::Medium);
constexpr TextStyle LABEL = Style(26, 32, FontWeight::Bold);
constexpr TextStyle CAPTION = Style(24, 30, FontWeight::Bold);

constexpr TextStyle Left(TextStyle style) {
  style.align = TextAlign::Left;
  return style;
}

}  // namespace Look
