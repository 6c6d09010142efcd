#pragma once

#include <bit>
#include <concepts>
#include <cstdint>
#include <string>
#include <type_traits>

enum class ThousandsSeparators { No, Yes };

namespace IntExtensions {

// The smallest power of two that is not below x; 0 for 0 and less.
template <std::integral T>
constexpr T NextPowerOf2(T x) {
  return x <= 0 ? 0 : T(std::bit_ceil(std::make_unsigned_t<T>(x)));
}
// The same for fractions, except that 1 follows on 0.5.
double NextPowerOf2(double x);

// Large numbers in short: 12345 is "12K" with the limits 9999 and 999. Up to the first limit a number stays whole;
// beyond, it is divided by 1000 until it is at most the second.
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

// For the player, in the present culture.
namespace NumberFormatExtensions {

std::string FormatWithPrec(double value, int precision);
// Whole numbers without decimals.
std::string FormatWithMaxPrec(double value, int precision);

}  // namespace NumberFormatExtensions
