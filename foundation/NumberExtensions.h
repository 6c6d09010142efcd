#pragma once

#include <bit>
#include <concepts>
#include <cstdint>
#include <string>
#include <type_traits>

enum class ThousandsSeparators { No, Yes };

namespace IntExtensions {

// The smallest power of two that is at least x; 0 if x is not positive.
template <std::integral T>
constexpr T NextPowerOf2(T x) {
  return x <= 0 ? 0 : T(std::bit_ceil(std::make_unsigned_t<T>(x)));
}
// The same for fractions, except that a power of two below 1 gives the next one: the result for 0.5 is 1.
double NextPowerOf2(double x);

// Abbreviates large numbers: 12345 is "12K" with the limits 9999 and 999. Numbers up to the first limit are written in
// full; others are divided by 1000 until they are at most the second limit.
std::string ToPostfixedString(std::int64_t value, std::int64_t limitBeforePostfixK, std::int64_t limitBeforePostfixRest,
                              ThousandsSeparators separators = ThousandsSeparators::No);
std::string ToPostfixedString(double value, std::int64_t limitBeforePostfixK, std::int64_t limitBeforePostfixRest,
                              ThousandsSeparators separators = ThousandsSeparators::No);
std::string ToPostfixedString(std::integral auto value, std::int64_t limitBeforePostfixK,
                              std::int64_t limitBeforePostfixRest,
                              ThousandsSeparators separators = ThousandsSeparators::No) {
  return ToPostfixedString(std::int64_t(value), limitBeforePostfixK, limitBeforePostfixRest, separators);
}

}  // namespace IntExtensions

// For texts that the player sees, using the current culture.
namespace NumberFormatExtensions {

std::string FormatWithPrec(double value, int precision);
// Writes whole numbers without decimals.
std::string FormatWithMaxPrec(double value, int precision);

}  // namespace NumberFormatExtensions
