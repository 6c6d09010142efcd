#pragma once

#include <algorithm>
#include <array>
#include <charconv>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>

// The names of an enum's values, as written in the source. They are used in log lines and stored keys, so renaming a
// value may lose what players have stored under the old name.

// Values from 0 to 63 have names. For an enum with other values, give the range next to its definition:
//
//   enum class Floor { Cellar = -1, Ground, Roof = 99 };
//   template <>
//   inline constexpr EnumRange ENUM_RANGE<Floor>{-1, 99};
struct EnumRange {
  int first = 0, last = 63;

  constexpr int Count() const { return last - first + 1; }
};
template <class Enum>
inline constexpr EnumRange ENUM_RANGE{};

namespace enum_names {

template <auto Value>
constexpr std::string_view Name() {
  // Contains "Value = Colour::Red", or "Value = (Colour)7" if the enum has no such value.
  std::string_view text = __PRETTY_FUNCTION__;
  text.remove_prefix(text.find("Value = ") + 8);
  text = text.substr(0, text.find_first_of(";]"));
  text = text.substr(text.rfind(':') + 1);
  return text.find(')') == text.npos ? text : "";
}

template <class Enum, int... Offsets>
constexpr std::array<std::string_view, sizeof...(Offsets)> All(std::integer_sequence<int, Offsets...>) {
  return {Name<static_cast<Enum>(ENUM_RANGE<Enum>.first + Offsets)>()...};
}

// The name of each number in the range; empty if the enum has no such value.
template <class Enum>
inline constexpr auto NAMES = All<Enum>(std::make_integer_sequence<int, ENUM_RANGE<Enum>.Count()>());

}  // namespace enum_names

// The name of a value, or its number if it has no name.
template <class Enum>
requires std::is_enum_v<Enum> std::string EnumName(Enum value) {
  constexpr EnumRange RANGE = ENUM_RANGE<Enum>;
  auto number = static_cast<long long>(value);
  if (number >= RANGE.first && number <= RANGE.last) {
    std::string_view name = enum_names::NAMES<Enum>[number - RANGE.first];
    if (!name.empty()) return std::string(name);
  }
  return std::to_string(number);
}

// The value with exactly this name or number, even if no value with that number has a name. Returns nothing for other
// texts.
template <class Enum>
requires std::is_enum_v<Enum> std::optional<Enum> FindEnum(std::string_view text) {
  const auto& names = enum_names::NAMES<Enum>;
  auto found = text.empty() ? names.end() : std::find(names.begin(), names.end(), text);
  if (found != names.end()) return static_cast<Enum>(ENUM_RANGE<Enum>.first + (found - names.begin()));

  std::underlying_type_t<Enum> number{};
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (text.empty() || error != std::errc() || end != text.data() + text.size()) return std::nullopt;
  return static_cast<Enum>(number);
}
