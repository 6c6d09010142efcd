/*
 * Decodes and encodes UTF-8, changes the case of letters and cuts texts. The case functions run a
 * text through NextCodePoint, a mapping and AppendUtf8; both ends replace what isn't a valid code
 * point, so the result is valid UTF-8 whatever comes in. The Safe functions use fixed ranges,
 * ToUpper the C library's tables. Comparing and trimming work on bytes, since ASCII bytes never
 * occur inside a longer sequence.
 */
#include "engine/base/Text.h"

#include <locale.h>
#include <wctype.h>

#include <algorithm>

namespace {

constexpr char32_t REPLACEMENT = 0xFFFD;

constexpr char LowerAscii(char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; }

// Reads a code point and moves `position` past it.
char32_t NextCodePoint(std::string_view text, std::size_t& position) {
  // The position must lie before the end. At least one byte is consumed, so the callers' loops
  // end. Without the cast, bytes from 0x80 could be negative and pass as ASCII.
  auto first = static_cast<unsigned char>(text[position++]);
  if (first < 0x80) return first;
  int following = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : 1;
  if (first < 0xC2 || first > 0xF4) return REPLACEMENT;
  // Keeps the payload bits of the first byte: é is C3 A9, so C3 & 1F gives 3, and 3 << 6 | 29
  // gives E9.
  char32_t codePoint = first & (0x3F >> following);
  for (int i = 0; i < following; ++i) {
    // The byte that doesn't fit isn't consumed, as it may start the next character: C3 followed by
    // the letter a gives U+FFFD and then a.
    if (position >= text.size() || (text[position] & 0xC0) != 0x80) return REPLACEMENT;
    codePoint = codePoint << 6 | (text[position++] & 0x3F);
  }
  // The smallest code point for each number of following bytes. E0 80 80 decodes to 0, which is
  // below 0x800 and so an invalid, overlong spelling.
  constexpr char32_t SMALLEST[] = {0, 0x80, 0x800, 0x10000};
  bool surrogate = codePoint >= 0xD800 && codePoint < 0xE000;
  return codePoint < SMALLEST[following] || codePoint > 0x10FFFF || surrogate ? REPLACEMENT : codePoint;
}

// In these blocks, upper and lower case alternate. Whether the upper-case letters are even or odd depends on the block.
bool HasEvenCapital(char32_t c) {
  // 0x130 and 0x131, the dotted capital and the dotless small I, are left out, as they aren't a
  // pair.
  return (c >= 0x100 && c <= 0x12F) || (c >= 0x132 && c <= 0x137) || (c >= 0x14A && c <= 0x177);
}
bool HasOddCapital(char32_t c) { return (c >= 0x139 && c <= 0x148) || (c >= 0x179 && c <= 0x17E); }

template <char32_t Map(char32_t)>
std::string MapLetters(std::string_view text) {
  std::string mapped;
  mapped.reserve(text.size());
  for (std::size_t i = 0; i < text.size();) AppendUtf8(mapped, Map(NextCodePoint(text, i)));
  return mapped;
}

}  // namespace

std::u32string ToCodePoints(std::string_view utf8) {
  std::u32string codePoints;
  codePoints.reserve(utf8.size());
  for (std::size_t i = 0; i < utf8.size();) codePoints += NextCodePoint(utf8, i);
  return codePoints;
}

std::string ToUtf8(std::u32string_view codePoints) {
  std::string text;
  text.reserve(codePoints.size());
  for (char32_t codePoint : codePoints) AppendUtf8(text, codePoint);
  return text;
}

void AppendUtf8(std::string& text, char32_t c) {
  if (c > 0x10FFFF || (c >= 0xD800 && c < 0xE000)) c = REPLACEMENT;
  auto following = [&](int shift) { text += char(0x80 | (c >> shift & 0x3F)); };
  if (c < 0x80) {
    text += char(c);
  } else if (c < 0x800) {
    text += char(0xC0 | c >> 6);
    following(0);
  } else if (c < 0x10000) {
    text += char(0xE0 | c >> 12);
    following(6);
    following(0);
  } else {
    text += char(0xF0 | c >> 18);
    following(12);
    following(6);
    following(0);
  }
}

char32_t ToUpperSafe(char32_t c) {
  if (c >= 'a' && c <= 'z') return c - 32;
  // This also returns ß, 0xDF, whose usual capital form takes two letters.
  if (c < 0xE0) return c;
  if (c <= 0xFE) return c == 0xF7 ? c : c - 32;  // 0xF7 is the division sign
  if (c == 0xFF) return 0x178;
  if (HasEvenCapital(c)) return c & ~1u;
  // Moves 0x13A to 0x139 and leaves 0x139 as it is.
  if (HasOddCapital(c)) return (c - 1) | 1u;
  return c;
}

char32_t ToLowerSafe(char32_t c) {
  if (c >= 'A' && c <= 'Z') return c + 32;
  if (c < 0xC0) return c;
  if (c <= 0xDE) return c == 0xD7 ? c : c + 32;  // 0xD7 is the multiplication sign
  if (c == 0x178) return 0xFF;
  if (HasEvenCapital(c)) return c | 1u;
  if (HasOddCapital(c)) return (c + 1) & ~1u;
  return c;
}

std::string ToUpperSafe(std::string_view text) { return MapLetters<ToUpperSafe>(text); }
std::string ToLowerSafe(std::string_view text) { return MapLetters<ToLowerSafe>(text); }

std::u32string WithoutAccent(char32_t letter) {
  static constexpr std::u32string_view ACCENTED = U"àáâãäåçèéêëìíîïñòóôõöùúûüýÿ";
  static constexpr std::u32string_view PLAIN = U"aaaaaaceeeeiiiinooooouuuuyy";
  static_assert(ACCENTED.size() == PLAIN.size());
  if (letter == U'ß') return U"ss";
  if (letter == U'œ') return U"oe";
  if (letter == U'æ') return U"ae";
  std::size_t at = ACCENTED.find(letter);
  return std::u32string(1, at == ACCENTED.npos ? letter : PLAIN[at]);
}

std::string ToUpper(std::string_view text, std::string_view language) {
  // Only used here; the program's own locale stays "C".
  static const locale_t LETTERS = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
  // The system may lack this locale. Then letters outside the ranges above keep their case.
  if (!LETTERS) return ToUpperSafe(text);
  bool dotsItsCapitalI = language.starts_with("tr") || language.starts_with("az");
  std::u32string upper = ToCodePoints(text);
  // Each code point becomes exactly one, so ß can't turn into SS.
  for (char32_t& c : upper) c = c == U'i' && dotsItsCapitalI ? U'İ' : char32_t(towupper_l(wint_t(c), LETTERS));
  return ToUtf8(upper);
}

bool EqualIgnoringCase(std::string_view a, std::string_view b) {
  return std::ranges::equal(a, b, {}, LowerAscii, LowerAscii);
}

std::string_view Trim(std::string_view text) {
  constexpr std::string_view WHITE_SPACE = " \t\r\n\v\f";
  std::size_t first = text.find_first_not_of(WHITE_SPACE);
  if (first == text.npos) return {};
  return text.substr(first, text.find_last_not_of(WHITE_SPACE) - first + 1);
}

std::vector<std::string> Split(std::string_view text, char separator) {
  std::vector<std::string> pieces;
  pieces.reserve(std::ranges::count(text, separator) + 1);
  // For "a,,b" and a comma, the loop adds "a" and an empty piece, and "b" follows after it. An
  // empty text gives one empty piece.
  for (std::size_t end; (end = text.find(separator)) != text.npos; text.remove_prefix(end + 1)) {
    pieces.emplace_back(text.substr(0, end));
  }
  pieces.emplace_back(text);
  return pieces;
}
