#pragma once

#include <sstream>
#include <string>
#include <string_view>

#include "foundation/MadeOnDemand.h"
#include "foundation/MyStringReader.h"

// See engine/base/Text.h for upper and lower case, and for code points, which are needed to access single letters.
// Lists of code points can be shuffled with ListExtensions.
namespace StringExtensions {

// Texts with more than `maxLength` characters are cut there, and the suffix is added.
std::string Truncate(std::string_view value, std::size_t maxLength, std::string_view suffix = "...");

// Removes the first occurrence of `piece`.
std::string RemoveFirst(std::string text, std::string_view piece);

// The characters in reverse order.
std::string Reversed(std::string_view text);

inline MyStringReader AsReader(std::string text) { return MyStringReader(std::move(text)); }
inline std::istringstream AsStream(std::string text) { return std::istringstream(std::move(text)); }

}  // namespace StringExtensions

// The result of ReadChar at the end of the text.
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

// The number of permutations of this many letters; 0 for no letters, and the largest possible number for more than 20.
std::size_t CountPermutations(std::size_t letters);
std::u32string GetPermutation(std::u32string letters, std::size_t k, std::size_t m, std::size_t index);

// All permutations of the letters from position k to position m; the others keep their positions. With equal letters,
// permutations occur several times. They are computed when they are read, so it is possible to search those of a long
// word.
inline auto GetPermutations(std::u32string letters, std::size_t k, std::size_t m) {
  return MadeOnDemand(CountPermutations(m - k + 1),
                      [=](std::size_t index) { return GetPermutation(letters, k, m, index); });
}
// All permutations of a word; none if it is empty.
inline auto GetPermutations(std::u32string letters) {
  std::size_t length = letters.size();
  return GetPermutations(std::move(letters), 0, length - 1);
}
// The letters in alphabetical order, which is the same for all words with these letters.
std::u32string GetAlphaOrderedPermutation(std::u32string letters);

}  // namespace Utils
