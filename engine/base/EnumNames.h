#pragma once

#include <array>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>

// The names of an enum's values, as they stand in the source. They go into stored keys and log lines, so renaming a
// value of an enum that is part of a key loses what was stored under the old name. Values from 0 to 63 have names.

namespace enum_names {

constexpr int LIMIT = 64;

template <auto Value>
constexpr std::string_view Name() {
  // Ends in "Value = Colour::Red]", or in "Value = (Colour)7]" where the enum has no such value.
  std::string_view text = __PRETTY_FUNCTION__;
  text.remove_prefix(text.find("Value = ") + 8);
  text = text.substr(0, text.find_first_of(";]"));
  text = text.substr(text.rfind(':') + 1);
  return text.find(')') == text.npos ? text : "";
}

template <class Enum, int... Values>
constexpr std::array<std::string_view, LIMIT> All(std::integer_sequence<int, Values...>) {
  return {Name<static_cast<Enum>(Values)>()...};
}

// Indexed by value; empty where the enum has none.
template <class Enum>
inline constexpr auto NAMES = All<Enum>(std::make_integer_sequence<int, LIMIT>());

}  // namespace enum_names

// The name of a value, or its number when it has no name.
template <class Enum>
requires std::is_enum_v<Enum> std::string EnumName(Enum value) {
  auto number = static_cast<long long>(value);
  if (number >= 0 && number < enum_names::LIMIT && !enum_names::NAMES<Enum>[number].empty()) {
    return std::string(enum_names::NAMES<Enum>[number]);
  }
  return std::to_string(number);
}
