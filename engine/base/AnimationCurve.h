#pragma once

#include <initializer_list>
#include <memory>
#include <vector>

// A curve through keys, read at any time: how a value moves from here to there. Copies share their keys, which never
// change.
class AnimationCurve {
 public:
  struct Key {
    float time = 0;
    float value = 0;
    float inTangent = 0;
    float outTangent = 0;
    // How far the tangent reaches into its side, as a part of the distance to the next key. A third is the plain curve.
    float inWeight = 1 / 3.f;
    float outWeight = 1 / 3.f;
  };
  // What lies before the first and after the last key.
  enum class Wrap { Clamp, Loop, PingPong };

  // No curve at all: reads as 0 everywhere, and false as a condition.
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
