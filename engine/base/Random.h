#pragma once

#include <cstddef>
#include <cstdint>
#include <iterator>
#include <span>
#include <utility>

#include "engine/base/Math.h"

// A fast random number generator. The same seed gives the same sequence on every machine.
class Random {
 public:
  explicit Random(std::uint64_t seed) { Seed(seed); }

  // The generator that all parts of the app share. Main thread only.
  static Random& Get();
  // A different seed for every call.
  static std::uint64_t FreshSeed();
  // Fills in unpredictable bytes from the system's secure generator.
  static void FillStrongly(std::span<std::byte> bytes);
  // Makes a whole run reproducible: the shared generator starts with this seed, and FillStrongly uses that generator.
  static void RepeatRun(std::uint64_t seed);

  void Seed(std::uint64_t seed);

  std::uint64_t NextBits();
  // From `min` to below `maxExclusive`; `min` if that range is empty.
  int Range(int min, int maxExclusive);
  int Below(int limit) { return Range(0, limit); }
  // From `min` to `max`, inclusive.
  float Range(float min, float max);
  // From 0 to 1, inclusive.
  float Value();
  // From 0 to below 1.
  double NextDouble() { return double(NextBits() >> 11) * 0x1p-53; }

  Vec2 InsideUnitCircle();
  Vec3 OnUnitSphere();

  template <class Container>
  void Shuffle(Container& values) {
    for (auto left = int(std::size(values)); left > 1; --left) std::swap(values[left - 1], values[Below(left)]);
  }
  template <class Container>
  auto& Element(Container& values) {
    return values[Below(int(std::size(values)))];
  }

 private:
  static inline bool runRepeats = false;

  std::uint64_t state[4];
};
