#pragma once

#include <ranges>
#include <string>

#include "engine/base/Json.h"
#include "engine/base/Math.h"
#include "foundation/TextForm.h"

// Converts values to text for the log.
namespace Utils {

// The JSON text of a value.
template <class T>
std::string AsString(const T& value) {
  return ToJson(value);
}

template <class T>
concept Set = std::ranges::range<T> && requires {
  typename T::key_type;
};

// The JSON texts of the elements in brackets, separated by ", ". For sets, the function above writes them without the
// space.
template <std::ranges::range T>
requires(!std::convertible_to<const T&, std::string_view> && !Set<T>) std::string AsString(const T& list) {
  std::string text;
  for (const auto& element : list) text.append(text.empty() ? "[" : ", ").append(ToJson(element));
  return text.empty() ? "[]" : text + "]";
}

// {"key":value, "other":value}
template <json::Map T>
std::string AsString(const T& map) {
  std::string text;
  for (const auto& [key, value] : map) {
    text.append(text.empty() ? "{" : ", ").append(ToJson(key)).append(":").append(ToJson(value));
  }
  return text.empty() ? "{}" : text + "}";
}

// "key":value
template <class Key, class Value>
std::string AsString(const std::pair<Key, Value>& pair) {
  return ToJson(pair.first) + ":" + ToJson(pair.second);
}

// A list with the text forms of its elements.
template <std::ranges::range T>
std::string AsString2(const T& list, std::string_view separator = ", ") {
  return ListForm(list, separator);
}

inline std::string AsString(Vec2 v) { return "[" + TextForm(v.x) + "," + TextForm(v.y) + "]"; }
inline std::string AsString(Vec2Int v) { return "[" + TextForm(v.x) + "," + TextForm(v.y) + "]"; }
inline std::string AsString(Vec3 v) { return "[" + TextForm(v.x) + "," + TextForm(v.y) + "," + TextForm(v.z) + "]"; }
inline std::string AsString(const Bounds& bounds) {
  return "[min:" + AsString(bounds.min) + ", max:" + AsString(bounds.max) + "]";
}

}  // namespace Utils

namespace KeyValuePairExtensions {

// ["key", value]
template <class Key, class Value>
std::string AsString(const std::pair<Key, Value>& pair) {
  return "[" + ToJson(pair.first) + ", " + ToJson(pair.second) + "]";
}

}  // namespace KeyValuePairExtensions
