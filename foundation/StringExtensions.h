#pragma once

#include <sstream>
#include <string>
#include <string_view>

#include "foundation/MadeOnDemand.h"
#include "foundation/MyStringReader.h"

// Upper and lower case, and code points for words that are taken apart, are in engine/base/Text.h; words as lists of
// code points are shuffled with ListExtensions.
namespace StringExtensions {

// A text of more than `maxLength` characters is cut there and gets the suffix.
std::string Truncate(std::string_view value, std::size_t maxLength, std::string_view suffix = "...");

// The text without the first occurrence of a piece.
std::string RemoveFirst(std::string text, std::string_view piece);

// The characters from back to front.
std::string Reversed(std::string_view text);

inline MyStringReader AsReader(std::string text) { return MyStringReader(std::move(text)); }
inline std::istringstream AsStream(std::string text) { return std::istringstream(std::move(text)); }

}  // namespace StringExtensions

// What ReadChar gives when nothing is left.
constexpr char32_t END_OF_STREAM = 0xFFFF;

namespace StringReaderExtensions {
// The next character of a text.
char32_t ReadChar(std::istream& reader);
}  // namespace StringReaderExtensions

namespace MemoryStreamExtensions {
// The next byte.
char32_t ReadChar(std::istream& stream);
}  // namespace MemoryStreamExtensions

namespace Utils {

// How many arrangements so many letters have; 0 for none.
std::size_t CountPermutations(std::size_t letters);
std::u32string GetPermutation(std::u32string letters, std::size_t k, std::size_t m, std::size_t index);

// All arrangements of the letters from place k to place m, each as often as equal letters make it. The others stay.
// They are made one by one as they are read, so a long word can be tried until something is found.
inline auto GetPermutations(std::u32string letters, std::size_t k, std::size_t m) {
  return MadeOnDemand(CountPermutations(m - k + 1),
                      [=](std::size_t index) { return GetPermutation(letters, k, m, index); });
}
// Of a whole word; none for an empty one.
inline auto GetPermutations(std::u32string letters) {
  std::size_t length = letters.size();
  return GetPermutations(std::move(letters), 0, length - 1);
}
// The letters in order: the same for all words that are made of them.
std::u32string GetAlphaOrderedPermutation(std::u32string letters);

}  // namespace Utils
