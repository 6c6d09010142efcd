#include "foundation/StringExtensions.h"

#include <algorithm>

std::string StringExtensions::Truncate(std::string_view value, std::size_t maxLength, std::string_view suffix) {
  if (value.size() <= maxLength) return std::string(value);
  while (maxLength > 0 && (value[maxLength] & 0xC0) == 0x80) --maxLength;
  return std::string(value.substr(0, maxLength)).append(suffix);
}

std::string StringExtensions::RemoveFirst(std::string text, std::string_view piece) {
  std::size_t start = text.find(piece);
  if (start != text.npos) text.erase(start, piece.size());
  return text;
}

namespace {

void AddPermutations(std::u32string& letters, std::size_t fixed, std::vector<std::u32string>& permutations) {
  if (fixed + 1 == letters.size()) permutations.push_back(letters);
  if (fixed + 1 >= letters.size()) return;
  for (std::size_t i = fixed; i < letters.size(); ++i) {
    std::swap(letters[fixed], letters[i]);
    AddPermutations(letters, fixed + 1, permutations);
    std::swap(letters[fixed], letters[i]);
  }
}

}  // namespace

std::vector<std::u32string> Utils::GetPermutations(std::u32string letters) {
  std::vector<std::u32string> permutations;
  AddPermutations(letters, 0, permutations);
  return permutations;
}

std::u32string Utils::GetAlphaOrderedPermutation(std::u32string letters) {
  std::ranges::sort(letters);
  return letters;
}
