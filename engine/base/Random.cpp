/*
 * Generates repeatable random numbers from 256 bits of state and shapes them into integers, floats
 * and points. Every draw advances the state through NextBits, so a result depends on the seed and
 * on the number of draws before it. FillStrongly stands apart and asks the system, until RepeatRun
 * switches it to the shared generator.
 */
#include "engine/base/Random.h"

#include <unistd.h>

#include <algorithm>
#include <bit>
#include <cerrno>
#include <random>
#include <system_error>

Random& Random::Get() {
  static Random shared(FreshSeed());
  return shared;
}

std::uint64_t Random::FreshSeed() {
  std::random_device device;
  return std::uint64_t(device()) << 32 | device();
}

void Random::FillStrongly(std::span<std::byte> bytes) {
  if (runRepeats) {
    // Each byte takes one draw, which also shifts what the shared generator returns later.
    std::ranges::generate(bytes, [] { return std::byte(Get().Below(256)); });
    return;
  }
  constexpr std::size_t MOST_AT_ONCE = 256;  // the system's limit for one call
  while (!bytes.empty()) {
    // 600 bytes are fetched as 256, 256 and 88.
    std::size_t count = std::min(bytes.size(), MOST_AT_ONCE);
    if (getentropy(bytes.data(), count) != 0) throw std::system_error(errno, std::generic_category(), "getentropy");
    bytes = bytes.subspan(count);
  }
}

void Random::RepeatRun(std::uint64_t seed) {
  Get().Seed(seed);
  runRepeats = true;
}

void Random::Seed(std::uint64_t seed) {
  // The state is filled by a mixing generator, so that similar seeds don't give similar sequences.
  for (std::uint64_t& word : state) {
    // The mixing is reversible and its input differs for each word, so at most one word becomes
    // zero. With four zeros, NextBits would return 0 forever.
    std::uint64_t z = seed += 0x9e3779b97f4a7c15;
    z = (z ^ z >> 30) * 0xbf58476d1ce4e5b9;
    z = (z ^ z >> 27) * 0x94d049bb133111eb;
    word = z ^ z >> 31;
  }
}

// The generator xoshiro256**.
std::uint64_t Random::NextBits() {
  std::uint64_t result = std::rotl(state[1] * 5, 7) * 9;
  std::uint64_t t = state[1] << 17;
  state[2] ^= state[0];
  state[3] ^= state[1];
  state[1] ^= state[2];
  state[0] ^= state[3];
  state[2] ^= t;
  state[3] = std::rotl(state[3], 45);
  return result;
}

int Random::Range(int min, int maxExclusive) {
  if (maxExclusive <= min) return min;
  // The subtraction needs 64 bits, as the span from the lowest to the highest int doesn't fit in
  // an int.
  std::uint64_t span = std::uint64_t(std::int64_t(maxExclusive) - min);
  // Scales the upper 32 bits to the span. If they are half of their range, a range from 1 to below
  // 7 gives 1 + 3 = 4.
  return int(min + std::int64_t((NextBits() >> 32) * span >> 32));
}

// A float holds each 24-bit integer exactly, so the largest draw gives exactly 1.
float Random::Value() { return float(NextBits() >> 40) / float((1 << 24) - 1); }

float Random::Range(float min, float max) { return Lerp(min, max, Value()); }

Vec2 Random::InsideUnitCircle() {
  for (;;) {
    Vec2 point{Range(-1.f, 1.f), Range(-1.f, 1.f)};
    if (point.LengthSquared() <= 1) return point;
  }
}

Vec3 Random::OnUnitSphere() {
  for (;;) {
    Vec3 point{Range(-1.f, 1.f), Range(-1.f, 1.f), Range(-1.f, 1.f)};
    float length = point.Length();
    // Points in the corners of the cube would crowd the diagonals, and very short vectors would
    // lose precision in the division.
    if (length <= 1 && length > 0.01f) return point / length;
  }
}
