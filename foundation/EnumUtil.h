#pragma once

#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/EnumNames.h"

namespace EnumUtil {

// All values that have a name, in ascending order.
template <class T>
std::vector<T> GetValues() {
  std::vector<T> values;
  for (int i = 0; i < enum_names::LIMIT; ++i) {
    if (!enum_names::NAMES<T>[i].empty()) values.push_back(static_cast<T>(i));
  }
  return values;
}

// The value with exactly this name, or with this number. Throws when there is none.
template <class T>
T Parse(std::string_view text) {
  for (T value : GetValues<T>()) {
    if (EnumName(value) == text || std::to_string(static_cast<int>(value)) == text) return value;
  }
  throw std::invalid_argument("Requested value '" + std::string(text) + "' was not found.");
}

}  // namespace EnumUtil
