#pragma once

#include <initializer_list>
#include <memory>
#include <vector>

// A curve through keys that tells how a value changes over time. Copies share their keys, which never change.
class AnimationCurve {
 public:
  struct Key {
    float time = 0;
    float value = 0;
    float inTangent = 0;
    float outTangent = 0;
    // How far the tangents reach towards the previous and the next key, as fractions of the distances to them. A third
    // gives the plain curve.
    float inWeight = 1 / 3.f;
    float outWeight = 1 / 3.f;
  };
  // How the curve continues before the first and after the last key.
  enum class Wrap { Clamp, Loop, PingPong };

  // No curve: it is 0 everywhere, and false as a condition.
  AnimationCurve() = default;
  AnimationCurve(std::initializer_list<Key> keys, Wrap wrap = Wrap::Clamp);
  explicit AnimationCurve(std::vector<Key> keys, Wrap wrap = Wrap::Clamp);

  float Evaluate(float time) const;
  explicit operator bool() const { return keys != nullptr; }
  const std::vector<Key>& Keys() const;

 private:
  std::shared_ptr<const std::vector<Key>> keys;
  Wrap wrap = Wrap::Clamp;
};
