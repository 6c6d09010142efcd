/*
 * Shortens large numbers with a postfix, rounds up to powers of two, and formats decimals in the
 * current culture. Both ToPostfixedString functions share one template, which works in the
 * caller's number type and converts to an integer only for the final text.
 */
#include "foundation/NumberExtensions.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "engine/base/Culture.h"
#include "foundation/Log.h"

namespace {

constexpr const char* POSTFIXES[] = {"K", "M", "G", "T", "P", "E", "Z", "Y", "KY", "MY", "GY", "TY", "PY"};

std::int64_t ToInteger(std::int64_t value) { return value; }
std::int64_t ToInteger(double value) {
  // Converting a double outside the range of the integer is undefined, so it is clamped first.
  // 2^63 itself is already too large, hence the next double below it. NaN would pass through the
  // clamp, and becomes 0.
  return std::isnan(value) ? 0 : std::int64_t(std::clamp(value, -0x1p63, std::nextafter(0x1p63, 0)));
}

// Fractions are dropped at every step: 999,999 is "999K", and not yet "0M".
std::int64_t WholePart(std::int64_t value) { return value; }
double WholePart(double value) { return std::trunc(value); }

template <class Number>
std::string Postfixed(Number value, std::int64_t limitK, std::int64_t limitRest, ThousandsSeparators separators) {
  Number left = WholePart(value);
  int steps = 0;
  // With the limits 9999 and 999, 1,234,567 becomes 1234, which is still above 999, and then 1,
  // which gives "1M". The step limit keeps the index within the postfixes.
  if (left > Number(limitK)) {
    do {
      left = WholePart(left / 1000);
      ++steps;
    } while (left > Number(limitRest) && steps < int(std::size(POSTFIXES)));
  }
  if (steps == int(std::size(POSTFIXES))) {
    Log::Error(fmt::format("ToPostfixedString({}) - ran out of postfixes. v:{}, idx:{}, limits:{}, {}", value, left,
                           steps, limitK, limitRest));
  }
  std::int64_t whole = ToInteger(left);
  std::string text = separators == ThousandsSeparators::Yes ? Culture::Current().Grouped(whole) : std::to_string(whole);
  return steps > 0 ? text + POSTFIXES[steps - 1] : text;
}

}  // namespace

double IntExtensions::NextPowerOf2(double x) {
  // Written as a negation so that NaN gives 0 too.
  if (!(x > 0) || std::isinf(x)) return 0;
  // The exponent is rounded down. 5 has 2, and as 4 isn't 5, the result is 8. For 8 it is 3, which
  // gives 8 itself.
  int exponent = std::ilogb(x);
  bool isWholePower = x >= 1 && std::ldexp(1, exponent) == x;
  return std::ldexp(1, isWholePower ? exponent : exponent + 1);
}

std::string IntExtensions::ToPostfixedString(std::int64_t value, std::int64_t limitBeforePostfixK,
                                             std::int64_t limitBeforePostfixRest, ThousandsSeparators separators) {
  return Postfixed(value, limitBeforePostfixK, limitBeforePostfixRest, separators);
}
std::string IntExtensions::ToPostfixedString(double value, std::int64_t limitBeforePostfixK,
                                             std::int64_t limitBeforePostfixRest, ThousandsSeparators separators) {
  return Postfixed(value, limitBeforePostfixK, limitBeforePostfixRest, separators);
}

std::string NumberFormatExtensions::FormatWithPrec(double value, int precision) {
  return Culture::Current().Fixed(value, precision);
}
std::string NumberFormatExtensions::FormatWithMaxPrec(double value, int precision) {
  // Looks at the value before rounding: 2.999 isn't whole, so it keeps its decimals even with a
  // precision of 2.
  return FormatWithPrec(value, value == std::floor(value) ? 0 : precision);
}
