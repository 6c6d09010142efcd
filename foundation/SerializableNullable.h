#pragma once

#include <optional>
#include <stdexcept>

#include "engine/base/Json.h"

// An optional value that is stored as a record with two members, even if it is empty.
template <class T>
struct SerializableNullable {
  T v{};
  bool hasValue = false;

  SerializableNullable() = default;
  SerializableNullable(bool hasValue, T v) : v(std::move(v)), hasValue(hasValue) {}
  SerializableNullable(T v) : SerializableNullable(true, std::move(v)) {}
  SerializableNullable(const std::optional<T>& value) : SerializableNullable(value.has_value(), value.value_or(T{})) {}
  operator std::optional<T>() const { return hasValue ? std::optional(v) : std::nullopt; }

  bool HasValue() const { return hasValue; }
  const T& Value() const {
    if (!hasValue) throw std::logic_error("Serializable nullable object must have a value.");
    return v;
  }

  JSON_MEMBERS(v, hasValue)
};
