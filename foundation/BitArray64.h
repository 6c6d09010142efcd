/*
 * Keeps 64 flags in a single integer, so that whole sets can be tested, changed and counted with
 * one operation. Flag i is the bit of value 2^i. Methods with an index change one flag, those with
 * a mask change several at once, and both work directly on the public Bits.
 */
#pragma once

#include <bit>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <string>

// 64 flags in one word. Only the lowest six bits of an index are used.
struct BitArray64 {
  std::uint64_t Bits = 0;

  static constexpr int Length = 64;

  constexpr BitArray64() = default;
  constexpr explicit BitArray64(std::uint64_t bits) : Bits(bits) {}
  constexpr bool operator==(const BitArray64&) const = default;

  constexpr bool operator[](int i) const { return Bits >> (i & 63) & 1; }
  // 1ull instead of 1, as an int is too short for the higher flags. Index 64 means flag 0 again,
  // and -1 means flag 63.
  constexpr void SetBit(int i) { Bits |= 1ull << (i & 63); }
  constexpr void UnsetBit(int i) { Bits &= ~(1ull << (i & 63)); }
  constexpr void Set(int i, bool on) { on ? SetBit(i) : UnsetBit(i); }

  constexpr std::uint64_t GetBits(std::uint64_t mask) const { return Bits & mask; }
  constexpr void SetBits(std::uint64_t mask) { Bits |= mask; }
  constexpr void UnsetBits(std::uint64_t mask) { Bits &= ~mask; }

  constexpr bool AnyTrue() const { return Bits != 0; }
  constexpr int NumSetBits() const { return std::popcount(Bits); }
  static constexpr int CountCommonSetBits(std::uint64_t a, std::uint64_t b) { return std::popcount(a & b); }
  static constexpr int CountCommonSetBits(BitArray64 a, BitArray64 b) { return CountCommonSetBits(a.Bits, b.Bits); }

  // Starts with flag 63.
  std::string ToString() const {
    std::string text = "BitArray64{";
    for (int i = 63; i >= 0; --i) text += (*this)[i] ? '1' : '0';
    return text + "}";
  }
};

template <>
struct std::hash<BitArray64> {
  // Folds the upper half into the lower one, so flags in both halves affect the hash.
  std::size_t operator()(BitArray64 flags) const { return std::uint32_t(flags.Bits) ^ std::uint32_t(flags.Bits >> 32); }
};
