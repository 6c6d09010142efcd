#pragma once

#include <string>
#include <string_view>

namespace StringExtensions {

// A text longer than `maxLength` bytes is cut there, though never inside a character, and gets the suffix.
std::string Truncate(std::string_view value, std::size_t maxLength, std::string_view suffix = "...");

}  // namespace StringExtensions
