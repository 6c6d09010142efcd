#pragma once

#include <string>
#include <string_view>
#include <vector>

// All text is UTF-8. To cut, shuffle or index words, convert them to code points first.

// Invalid sequences become U+FFFD.
std::u32string ToCodePoints(std::string_view utf8);
std::string ToUtf8(std::u32string_view codePoints);
void AppendUtf8(std::string& text, char32_t codePoint);

// Converts each Latin letter, with or without accents, to exactly one letter, whatever the device's language.
char32_t ToUpperSafe(char32_t letter);
char32_t ToLowerSafe(char32_t letter);
std::string ToUpperSafe(std::string_view text);
std::string ToLowerSafe(std::string_view text);
// Removes the accent from a lower-case letter of the app's languages. Some become two letters, such as ß.
std::u32string WithoutAccent(char32_t letter);
// Upper case for all scripts, following the rules of a language, which is given by a code such as "tr".
std::string ToUpper(std::string_view text, std::string_view language);

// Whether two texts are the same, ignoring the case of the letters A to Z.
bool EqualIgnoringCase(std::string_view a, std::string_view b);

// Removes white space at both ends.
std::string_view Trim(std::string_view text);
// The parts between the separators, including empty ones. There is always at least one.
std::vector<std::string> Split(std::string_view text, char separator);
