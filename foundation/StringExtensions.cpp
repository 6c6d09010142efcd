#include "foundation/StringExtensions.h"

#include <algorithm>
#include <cstdint>

#include "engine/base/Text.h"

namespace {

// Whether this is the second or a later byte of a character in UTF-8.
bool IsContinuation(int byte) { return (byte & 0xC0) == 0x80; }

}  // namespace

std::string StringExtensions::Truncate(std::string_view value, std::size_t maxLength, std::string_view suffix) {
  std::size_t characters = 0;
  for (std::size_t i = 0; i < value.size(); ++i) {
    if (IsContinuation(value[i]) || characters++ < maxLength) continue;
    return std::string(value.substr(0, i)).append(suffix);
  }
  return std::string(value);
}

std::string StringExtensions::RemoveFirst(std::string text, std::string_view piece) {
  std::size_t start = text.find(piece);
  if (start != text.npos) text.erase(start, piece.size());
  return text;
}

std::string StringExtensions::Reversed(std::string_view text) {
  std::u32string characters = ToCodePoints(text);
  std::ranges::reverse(characters);
  return ToUtf8(characters);
}

char32_t StringReaderExtensions::ReadChar(std::istream& reader) {
  std::string bytes;
  for (int next = reader.peek(); next != EOF && (bytes.empty() || IsContinuation(next)); next = reader.peek()) {
    bytes += char(reader.get());
  }
  return bytes.empty() ? END_OF_STREAM : ToCodePoints(bytes)[0];
}

char32_t MemoryStreamExtensions::ReadChar(std::istream& stream) {
  int byte = stream.get();
  return byte == EOF ? END_OF_STREAM : char32_t(byte);
}

std::size_t Utils::CountPermutations(std::size_t letters) {
  constexpr std::size_t MOST_LETTERS = 20;  // 21! doesn't fit into 64 bits
  if (letters > MOST_LETTERS) return SIZE_MAX;
  std::size_t count = letters > 0;
  for (std::size_t i = 2; i <= letters; ++i) count *= i;
  return count;
}

// Each position in turn keeps its letter or gets that of a later position. The index encodes these choices, with the
// last positions in its lowest digits.
std::u32string Utils::GetPermutation(std::u32string letters, std::size_t k, std::size_t m, std::size_t index) {
  for (; k < m; ++k) {
    std::size_t ofTheRest = CountPermutations(m - k);
    std::swap(letters[k], letters[k + index / ofTheRest]);
    index %= ofTheRest;
  }
  return letters;
}

std::u32string Utils::GetAlphaOrderedPermutation(std::u32string letters) {
  std::ranges::sort(letters);
  return letters;
}
