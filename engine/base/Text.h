#pragma once

#include <string>
#include <string_view>
#include <vector>

// All text is UTF-8. Words that are cut, shuffled or indexed are taken apart into code points first.

// Broken sequences become U+FFFD.
std::u32string ToCodePoints(std::string_view utf8);
std::string ToUtf8(std::u32string_view codePoints);
void AppendUtf8(std::string& text, char32_t codePoint);

// One letter to one letter, for Latin letters with their accents, alike on devices of every language.
char32_t ToUpperSafe(char32_t letter);
char32_t ToLowerSafe(char32_t letter);
std::string ToUpperSafe(std::string_view text);
std::string ToLowerSafe(std::string_view text);
// A small letter as it is written without accents; two letters for those that stand for two, such as ß.
std::u32string WithoutAccent(char32_t letter);
// Letters of every script, as the readers of a language write their capitals; it is a code such as "tr".
std::string ToUpper(std::string_view text, std::string_view language);

// Whether two texts differ at most in the case of the letters A to Z.
bool EqualIgnoringCase(std::string_view a, std::string_view b);

// Without white space at both ends.
std::string_view Trim(std::string_view text);
// The pieces between the separators, empty ones included; never none.
std::vector<std::string> Split(std::string_view text, char separator);
