/*
 * Holds two and three numbers in plain structs that can be written as JSON and printed, and that
 * stand in for the engine's vectors through implicit conversions both ways. The integer pair also
 * has its own arithmetic, which is defined for all int values.
 */
#pragma once

#include "engine/base/Json.h"
#include "engine/base/Math.h"
#include "foundation/TextForm.h"

// Vectors for saved games. They convert implicitly to the engine's vectors and back.

template <class Vector, class Number>
struct SerializablePair {
  Number x{}, y{};

  SerializablePair() = default;
  SerializablePair(Number rX, Number rY) : x(rX), y(rY) {}
  SerializablePair(Vector v) : x(v.x), y(v.y) {}
  // The braces forbid narrowing, so Number must fit the components of Vector without loss.
  operator Vector() const { return {x, y}; }
  bool operator==(const SerializablePair&) const = default;
  std::string ToString() const { return "[" + TextForm(x) + ", " + TextForm(y) + "]"; }

  JSON_MEMBERS(x, y)
};

template <class Number>
struct SerializableTriple {
  Number x{}, y{}, z{};

  SerializableTriple() = default;
  SerializableTriple(Number rX, Number rY, Number rZ) : x(rX), y(rY), z(rZ) {}
  // For int, the casts cut off the fraction towards zero: 2.9 becomes 2, and -2.9 becomes -2.
  SerializableTriple(Vec3 v) : x(Number(v.x)), y(Number(v.y)), z(Number(v.z)) {}
  // The casts are needed because braces don't accept an int variable as a float. Above 16777216
  // not every int has an exact float.
  operator Vec3() const { return {float(x), float(y), float(z)}; }
  bool operator==(const SerializableTriple&) const = default;
  std::string ToString() const { return "[" + TextForm(x) + ", " + TextForm(y) + ", " + TextForm(z) + "]"; }

  JSON_MEMBERS(x, y, z)
};

using SerializableVector2 = SerializablePair<Vec2, float>;
using SerializableVector2Int = SerializablePair<Vec2Int, int>;
using SerializableVector3 = SerializableTriple<float>;
using SerializableVector3Int = SerializableTriple<int>;

// Stored numbers can have any value, so sums and differences wrap around, and a division by 0 gives 0.
inline SerializableVector2Int operator+(SerializableVector2Int a, SerializableVector2Int b) {
  // Added in 64 bits, since overflow of int is undefined. The cast back wraps: 2147483647 + 1
  // gives -2147483648.
  return {int(std::int64_t(a.x) + b.x), int(std::int64_t(a.y) + b.y)};
}
inline SerializableVector2Int operator-(SerializableVector2Int a, SerializableVector2Int b) {
  return {int(std::int64_t(a.x) - b.x), int(std::int64_t(a.y) - b.y)};
}
inline SerializableVector2Int operator/(SerializableVector2Int v, int divisor) {
  if (divisor == 0) return {};
  // The 64 bits matter for -2147483648 / -1, which doesn't fit in an int and wraps back to
  // -2147483648. Fractions are cut off towards zero, so -7 / 2 is -3.
  return {int(std::int64_t(v.x) / divisor), int(std::int64_t(v.y) / divisor)};
}
