#pragma once

#include <string>
#include <string_view>
#include <vector>

// Upper and lower case, and code points for words that are taken apart, are in engine/base/Text.h; words as lists of
// code points are shuffled with ListExtensions.
namespace StringExtensions {

// A text longer than `maxLength` bytes is cut there, though never inside a character, and gets the suffix.
std::string Truncate(std::string_view value, std::size_t maxLength, std::string_view suffix = "...");

// The text without the first occurrence of a piece.
std::string RemoveFirst(std::string text, std::string_view piece);

}  // namespace StringExtensions

namespace Utils {

// All arrangements of a word's letters, each as often as equal letters make it.
std::vector<std::u32string> GetPermutations(std::u32string letters);
// The letters in order: the same for all words that are made of them.
std::u32string GetAlphaOrderedPermutation(std::u32string letters);

}  // namespace Utils
