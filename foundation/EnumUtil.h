#pragma once

#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/EnumNames.h"

namespace EnumUtil {

// All named values, in ascending order.
template <class T>
std::vector<T> GetValues() {
  std::vector<T> values;
  for (int number = ENUM_RANGE<T>.first; std::string_view name : enum_names::NAMES<T>) {
    if (!name.empty()) values.push_back(static_cast<T>(number));
    ++number;
  }
  return values;
}

// The value with exactly this name or number. Throws if the text is neither.
template <class T>
T Parse(std::string_view text) {
  if (auto value = FindEnum<T>(text)) return *value;
  throw std::invalid_argument("Requested value '" + std::string(text) + "' was not found.");
}

}  // namespace EnumUtil
