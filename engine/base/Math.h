#pragma once

#include <algorithm>
#include <cmath>
#include <limits>
#include <numbers>

// Small value types for positions, rotations and boxes. In the world and on the screen, y points up.

// Adds one without overflowing, as counters may come from damaged files.
constexpr int CountUp(int& counter) { return counter += counter < std::numeric_limits<int>::max(); }

struct Vec2 {
  float x = 0, y = 0;

  constexpr Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
  constexpr Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
  constexpr Vec2 operator*(Vec2 o) const { return {x * o.x, y * o.y}; }
  constexpr Vec2 operator*(float s) const { return {x * s, y * s}; }
  constexpr Vec2 operator/(float s) const { return {x / s, y / s}; }
  constexpr Vec2 operator-() const { return {-x, -y}; }
  constexpr Vec2& operator+=(Vec2 o) { return *this = *this + o; }
  constexpr Vec2& operator-=(Vec2 o) { return *this = *this - o; }
  constexpr Vec2& operator*=(float s) { return *this = *this * s; }
  constexpr bool operator==(const Vec2&) const = default;

  constexpr float Dot(Vec2 o) const { return x * o.x + y * o.y; }
  constexpr float LengthSquared() const { return Dot(*this); }
  float Length() const { return std::sqrt(LengthSquared()); }
  // The same direction with length 1, or zero if this is shorter than 0.00001.
  Vec2 Normalized() const {
    float length = Length();
    return length > 1e-5f ? *this / length : Vec2{};
  }
  // The angle in degrees, counter-clockwise from the x axis.
  float Angle() const { return std::atan2(y, x) * (180 / std::numbers::pi_v<float>); }
};

// A square of a board, or a step from one square to another.
struct Vec2Int {
  int x = 0, y = 0;

  constexpr Vec2Int operator+(Vec2Int o) const { return {x + o.x, y + o.y}; }
  constexpr Vec2Int operator-(Vec2Int o) const { return {x - o.x, y - o.y}; }
  constexpr Vec2Int operator-() const { return {-x, -y}; }
  constexpr Vec2Int& operator+=(Vec2Int o) { return *this = *this + o; }
  constexpr bool operator==(const Vec2Int&) const = default;
};

struct Vec3 {
  float x = 0, y = 0, z = 0;

  constexpr Vec3() = default;
  constexpr Vec3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
  constexpr Vec3(Vec2 v, float z = 0) : x(v.x), y(v.y), z(z) {}

  constexpr Vec2 XY() const { return {x, y}; }
  constexpr Vec3 operator+(Vec3 o) const { return {x + o.x, y + o.y, z + o.z}; }
  constexpr Vec3 operator-(Vec3 o) const { return {x - o.x, y - o.y, z - o.z}; }
  constexpr Vec3 operator*(Vec3 o) const { return {x * o.x, y * o.y, z * o.z}; }
  constexpr Vec3 operator*(float s) const { return {x * s, y * s, z * s}; }
  constexpr Vec3 operator/(float s) const { return {x / s, y / s, z / s}; }
  constexpr Vec3 operator-() const { return {-x, -y, -z}; }
  constexpr Vec3& operator+=(Vec3 o) { return *this = *this + o; }
  constexpr Vec3& operator-=(Vec3 o) { return *this = *this - o; }
  constexpr Vec3& operator*=(float s) { return *this = *this * s; }
  constexpr bool operator==(const Vec3&) const = default;

  constexpr float Dot(Vec3 o) const { return x * o.x + y * o.y + z * o.z; }
  constexpr Vec3 Cross(Vec3 o) const { return {y * o.z - z * o.y, z * o.x - x * o.z, x * o.y - y * o.x}; }
  constexpr float LengthSquared() const { return Dot(*this); }
  float Length() const { return std::sqrt(LengthSquared()); }
  Vec3 Normalized() const {
    float length = Length();
    return length > 1e-5f ? *this / length : Vec3{};
  }
};

constexpr float Lerp(float from, float to, float t) { return from + (to - from) * t; }
constexpr Vec2 Lerp(Vec2 from, Vec2 to, float t) { return from + (to - from) * t; }
constexpr Vec3 Lerp(Vec3 from, Vec3 to, float t) { return from + (to - from) * t; }

// A rotation in space.
struct Quaternion {
  float x = 0, y = 0, z = 0, w = 1;

  static Quaternion AroundAxis(Vec3 axis, float degrees);
  static Quaternion AroundZ(float degrees) { return AroundAxis({0, 0, 1}, degrees); }
  // Rotates about z, then x, then y, in degrees.
  static Quaternion FromEuler(Vec3 degrees);
  // The smallest rotation from one direction to another.
  static Quaternion Between(Vec3 from, Vec3 to);
  static Quaternion Slerp(Quaternion from, Quaternion to, float t);

  constexpr bool operator==(const Quaternion&) const = default;
  // Rotates by `o` first, and then by this.
  constexpr Quaternion operator*(Quaternion o) const {
    return {w * o.x + x * o.w + y * o.z - z * o.y, w * o.y + y * o.w + z * o.x - x * o.z,
            w * o.z + z * o.w + x * o.y - y * o.x, w * o.w - x * o.x - y * o.y - z * o.z};
  }
  constexpr Vec3 operator*(Vec3 v) const {
    Vec3 axis{x, y, z};
    Vec3 t = axis.Cross(v) * 2;
    return v + t * w + axis.Cross(t);
  }
  constexpr Quaternion Inverse() const { return {-x, -y, -z, w}; }
  // The angles in degrees, from 0 to 360, for which FromEuler returns this rotation.
  Vec3 Euler() const;
};

// An axis-aligned box in the plane, given by its lower left corner and its size.
struct Rect {
  float x = 0, y = 0, width = 0, height = 0;

  static constexpr Rect Between(Vec2 min, Vec2 max) { return {min.x, min.y, max.x - min.x, max.y - min.y}; }
  static constexpr Rect Around(Vec2 centre, Vec2 size) {
    return {centre.x - size.x / 2, centre.y - size.y / 2, size.x, size.y};
  }

  constexpr bool operator==(const Rect&) const = default;
  constexpr Vec2 Min() const { return {x, y}; }
  constexpr Vec2 Max() const { return {x + width, y + height}; }
  constexpr Vec2 Size() const { return {width, height}; }
  constexpr Vec2 Center() const { return {x + width / 2, y + height / 2}; }
  // Grows by these amounts on each side.
  constexpr void Extend(float xAmount, float yAmount) {
    *this = {x - xAmount, y - yAmount, width + 2 * xAmount, height + 2 * yAmount};
  }
  constexpr Rect Extended(float xAmount, float yAmount) const {
    Rect grown = *this;
    grown.Extend(xAmount, yAmount);
    return grown;
  }
  constexpr Rect Extended(float amount) const { return Extended(amount, amount); }
  constexpr bool Contains(Vec2 p) const { return p.x >= x && p.y >= y && p.x < x + width && p.y < y + height; }
  constexpr bool Overlaps(const Rect& o) const {
    return x < o.x + o.width && o.x < x + width && y < o.y + o.height && o.y < y + height;
  }
};

// Distances from the four sides of a box, inwards or outwards depending on where they are used.
struct Borders {
  float left = 0, top = 0, right = 0, bottom = 0;

  constexpr bool operator==(const Borders&) const = default;
  constexpr Borders operator*(float s) const { return {left * s, top * s, right * s, bottom * s}; }
};

// An axis-aligned box in space.
struct Bounds {
  Vec3 min, max;

  constexpr Vec3 Center() const { return (min + max) * 0.5f; }
  constexpr Vec3 Size() const { return max - min; }
  constexpr void Include(Vec3 p) {
    min = {std::min(min.x, p.x), std::min(min.y, p.y), std::min(min.z, p.z)};
    max = {std::max(max.x, p.x), std::max(max.y, p.y), std::max(max.z, p.z)};
  }
};
