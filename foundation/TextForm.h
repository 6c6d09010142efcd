/*
 * Turns a value into log text, with the branch chosen at compile time from what its type can do.
 * TextForm and ListForm call each other, so nested lists are written down to their innermost
 * elements; the declaration ahead of ListForm makes this possible.
 */
#pragma once

#include <concepts>
#include <ranges>
#include <string>
#include <string_view>
#include <type_traits>

#include "engine/base/Culture.h"
#include "engine/base/EnumNames.h"
#include "engine/base/Text.h"

// The text for a value in the log.
template <class T>
std::string TextForm(const T& value);

// "[1, 2]"
template <std::ranges::range T>
std::string ListForm(const T& list, std::string_view separator = ", ") {
  std::string text;
  // The text is empty only before the first element, so 1 and 2 give "[1" and then "[1, 2".
  for (const auto& element : list) text.append(text.empty() ? "[" : separator).append(TextForm(element));
  return text.empty() ? "[]" : text + "]";
}

template <class T>
std::string TextForm(const T& value) {
  // bool and the character types are integral too, so they must be tested before std::integral, or
  // true would become "1".
  if constexpr (std::same_as<T, bool>) {
    return value ? "True" : "False";
  } else if constexpr (std::same_as<T, char>) {
    return std::string(1, value);
  } else if constexpr (std::same_as<T, char32_t>) {
    return ToUtf8({&value, 1});
  } else if constexpr (std::is_enum_v<T>) {
    return EnumName(value);
  } else if constexpr (std::integral<T>) {
    return std::to_string(value);
  } else if constexpr (std::floating_point<T>) {
    return Culture::Current().General(value);
  } else if constexpr (std::convertible_to<const T&, std::string_view>) {
    // Strings are also ranges; tested after them, "ab" would become "[a, b]".
    return std::string(std::string_view(value));
  } else if constexpr (requires { value.ToString(); }) {
    return value.ToString();
  } else if constexpr (requires { value.x, value.y, value.z; }) {
    return "(" + TextForm(value.x) + ", " + TextForm(value.y) + ", " + TextForm(value.z) + ")";
  } else if constexpr (requires { value.x, value.y; }) {
    return "(" + TextForm(value.x) + ", " + TextForm(value.y) + ")";
  } else if constexpr (std::ranges::range<const T>) {
    return ListForm(value);
  } else if constexpr (requires { bool(value), *value; }) {
    return value ? TextForm(*value) : "";
  } else {
    return "?";
  }
}
