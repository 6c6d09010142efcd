/*
 * Builds, blends and takes apart rotations, with angles in degrees at the interface and radians
 * inside. AroundAxis is the basis of FromEuler and of the opposite case in Between. Slerp and
 * Euler expect quaternions of length 1.
 */
#include "engine/base/Math.h"

namespace {
constexpr float DEGREE = std::numbers::pi_v<float> / 180;
}

Quaternion Quaternion::AroundAxis(Vec3 axis, float degrees) {
  Vec3 v = axis.Normalized() * std::sin(degrees * DEGREE / 2);
  return {v.x, v.y, v.z, std::cos(degrees * DEGREE / 2)};
}

Quaternion Quaternion::FromEuler(Vec3 degrees) {
  // Euler() undoes exactly this order of axes, so the two must change together.
  return AroundAxis({0, 1, 0}, degrees.y) * AroundAxis({1, 0, 0}, degrees.x) * AroundAxis({0, 0, 1}, degrees.z);
}

Quaternion Quaternion::Between(Vec3 from, Vec3 to) {
  from = from.Normalized();
  to = to.Normalized();
  float cosine = from.Dot(to);
  if (cosine < -0.99999f) {
    // The directions are opposite, so any perpendicular axis will do.
    Vec3 axis = std::abs(from.x) < 0.9f ? from.Cross({1, 0, 0}) : from.Cross({0, 1, 0});
    return AroundAxis(axis, 180);
  }
  Vec3 axis = from.Cross(to);
  // The axis has the sine as its length, so adding 1 to the cosine and normalizing yields the half
  // angle without trigonometry. At 90 degrees, w is 1/√2, the cosine of 45.
  float w = 1 + cosine;
  float length = std::sqrt(axis.LengthSquared() + w * w);
  return length > 0 ? Quaternion{axis.x / length, axis.y / length, axis.z / length, w / length} : Quaternion{};
}

Quaternion Quaternion::Slerp(Quaternion from, Quaternion to, float t) {
  float cosine = from.x * to.x + from.y * to.y + from.z * to.z + from.w * to.w;
  // A quaternion and its negative are the same rotation; flipping one takes the shorter way round.
  if (cosine < 0) {
    to = {-to.x, -to.y, -to.z, -to.w};
    cosine = -cosine;
  }
  float a = 1 - t, b = t;
  // For nearly equal rotations the sine approaches zero, so the plain weights are used and the
  // result is normalized below.
  if (cosine < 0.9995f) {
    float angle = std::acos(cosine);
    a = std::sin(a * angle) / std::sin(angle);
    b = std::sin(b * angle) / std::sin(angle);
  }
  Quaternion q{from.x * a + to.x * b, from.y * a + to.y * b, from.z * a + to.z * b, from.w * a + to.w * b};
  float length = std::sqrt(q.x * q.x + q.y * q.y + q.z * q.z + q.w * q.w);
  return {q.x / length, q.y / length, q.z / length, q.w / length};
}

Vec3 Quaternion::Euler() const {
  float sineX = 2 * (w * x - y * z);
  Vec3 degrees;
  if (std::abs(sineX) > 0.9999f) {  // looking straight up or down, where y and z turn about the same axis
    degrees = {std::copysign(90.f, sineX), 2 * std::atan2(y, w) / DEGREE, 0};
  } else {
    degrees = {std::asin(sineX) / DEGREE, std::atan2(2 * (w * y + x * z), 1 - 2 * (x * x + y * y)) / DEGREE,
               std::atan2(2 * (w * z + x * y), 1 - 2 * (x * x + z * z)) / DEGREE};
  }
  // Maps -90 to 270, so the angles come out from 0 to 360.
  auto positive = [](float angle) { return angle < 0 ? angle + 360 : angle; };
  return {positive(degrees.x), positive(degrees.y), positive(degrees.z)};
}
