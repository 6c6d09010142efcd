#pragma once

#include <algorithm>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/base/Json.h"

// Named values that are sent with an event, in the order in which they were first set.
//
//   inf.Set("moves", board.MoveCount());
class TrackingExtraInfo {
 public:
  // Accepts every type that Json.h supports. A value of the same name is replaced.
  template <class T>
  void Set(std::string_view key, const T& value) {
    SetJson(key, ToJson(value));
  }
  // Copies all values of another one.
  void SetAll(const TrackingExtraInfo& other) {
    for (const auto& [key, json] : other.values) SetJson(key, json);
  }

  bool Has(std::string_view key) const { return !Json(key).empty(); }
  // The JSON text of a value, or "" when there is none.
  std::string Json(std::string_view key) const {
    auto found = std::ranges::find(values, key, &Value::first);
    return found == values.end() ? "" : found->second;
  }
  void Clear() { values.clear(); }

  // The JSON object of all values.
  std::string ToString() const {
    std::string text;
    for (const auto& [key, json] : values) text.append(text.empty() ? "{" : ",").append(ToJson(key)).append(":" + json);
    return text.empty() ? "{}" : text + "}";
  }

 private:
  using Value = std::pair<std::string, std::string>;

  void SetJson(std::string_view key, std::string json) {
    auto found = std::ranges::find(values, key, &Value::first);
    if (found == values.end()) {
      values.emplace_back(key, std::move(json));
    } else {
      found->second = std::move(json);
    }
  }

  std::vector<Value> values;
};
