#include "foundation/StringExtensions.h"

std::string StringExtensions::Truncate(std::string_view value, std::size_t maxLength, std::string_view suffix) {
  if (value.size() <= maxLength) return std::string(value);
  while (maxLength > 0 && (value[maxLength] & 0xC0) == 0x80) --maxLength;
  return std::string(value.substr(0, maxLength)).append(suffix);
}
