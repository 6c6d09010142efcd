#pragma once

#include <cstddef>
#include <cstdint>
#include <iterator>
#include <span>
#include <utility>

#include "engine/base/Math.h"

// A fast generator of random numbers whose sequence depends on the seed alone, on every machine.
class Random {
 public:
  explicit Random(std::uint64_t seed) { Seed(seed); }

  // The generator that the whole app shares. For the main thread only.
  static Random& Get();
  // A seed that differs at every call.
  static std::uint64_t FreshSeed();
  // Bytes of the system's strong generator, which nobody can foretell.
  static void FillStrongly(std::span<std::byte> bytes);
  // Makes a whole run repeat itself: the shared generator begins with this seed, and FillStrongly takes from it.
  static void RepeatRun(std::uint64_t seed);

  void Seed(std::uint64_t seed);

  std::uint64_t NextBits();
  // From `min` up to but without `maxExclusive`; `min` when there is nothing between them.
  int Range(int min, int maxExclusive);
  int Below(int limit) { return Range(0, limit); }
  // From `min` to `max`, both included.
  float Range(float min, float max);
  // From 0 to 1, both included.
  float Value();
  // From 0 up to but without 1.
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
