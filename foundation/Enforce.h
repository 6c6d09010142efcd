/*
 * Compares values and, if a check fails, describes them in a log line with the place of the call.
 * A check in Checks evaluates its condition first and calls Report only if it isn't met, so a
 * successful check builds no description. Report adds the level and passes everything to
 * enforce::Fail, whose false becomes the result of the check. Compare and AreEqual decide about
 * numbers of different types, and Message delays the building of costly texts.
 */
#pragma once

#include <cmath>
#include <iterator>
#include <string>
#include <string_view>
#include <utility>

#include "foundation/Caller.h"
#include "foundation/TextForm.h"

// Checks that never throw. They return whether the condition is met, and log a line if it is not.
//
//   if (!Enforce::InRange(column, 0, 7, "a tap beside the board")) return;
//   Enforce::True(board.IsSolved(), [&] { return board.ToString(); });  // the text is built only on failure
//
// Enforce logs errors, SoftEnforce warnings.

namespace enforce {

// A text, or a function that builds it and is only called if the check fails. Neither is copied, so a message is only
// valid during the check.
class Message {
 public:
  // The constructors are implicit, so that callers can pass a literal, a string or a lambda
  // directly. The pointer must not be null.
  Message(const char* text) : text(text) {}
  Message(std::string_view text) : text(text) {}
  Message(const std::string& text) : text(text) {}
  // Keeps only the address of the function object. The lambda without captures becomes a plain
  // function pointer that still knows the type Build, so nothing is allocated. Build must be
  // callable as const.
  template <class Build>
  requires std::is_invocable_r_v<std::string, const Build&> Message(const Build& build)
      : build(&build), call([](const void* build) -> std::string { return (*static_cast<const Build*>(build))(); }) {}

  std::string Text() const { return build ? call(build) : std::string(text); }

 private:
  std::string_view text;
  // Null if the message is a plain text. Otherwise `call` is set too, and `text` stays empty.
  const void* build = nullptr;
  std::string (*call)(const void*) = nullptr;
};

// Numbers are compared by value, whatever their types. NaN is less than every number, and equal to itself.
template <class Left, class Right>
int Compare(const Left& left, const Right& right) {
  // With the built-in operators, -1 < 1u would be false, as -1 is converted to a large unsigned
  // number. Here the result is -1.
  if constexpr (std::integral<Left> && std::integral<Right> && !std::same_as<Left, Right>) {
    // The plus converts bools and characters to numbers.
    return std::cmp_less(+left, +right) ? -1 : std::cmp_greater(+left, +right);
  } else if constexpr (std::is_arithmetic_v<Left> && std::is_arithmetic_v<Right> && !std::same_as<Left, Right>) {
    // A double is exact for integers up to 2^53. Beyond that, a 64-bit integer may be rounded and
    // count as equal to a neighboring number.
    return Compare(double(left), double(right));
  } else {
    // Uses only the operator <, so other types need no further operators.
    if (left < right) return -1;
    if (right < left) return 1;
    if constexpr (std::is_arithmetic_v<Left> && std::is_arithmetic_v<Right>) {
      // Reached if neither number is less, which is also the case with NaN. For NaN and 1 this is
      // 0 - 1 = -1, for two NaNs 1 - 1 = 0.
      return int(std::isnan(right)) - int(std::isnan(left));
    }
    return 0;
  }
}

template <class Expected, class Actual>
bool AreEqual(const Expected& expected, const Actual& actual) {
  // Integers are compared by value, so -1 doesn't equal 4294967295u.
  if constexpr (std::integral<Expected> && std::integral<Actual>) {
    return Compare(expected, actual) == 0;
  } else if constexpr (std::floating_point<Expected>) {
    // NaN is the only number that differs from itself, so the second part is true for two NaNs.
    return expected == actual || (expected != expected && actual != actual);
  } else {
    return expected == actual;
  }
}

enum class Level { Error, Warning };
// Which information about the caller is included.
enum class Show { Nothing, Member, MemberAndLine };

// Logs "Enforce failed" or "SoftEnforce failed" + what + the message + the caller, and returns false.
bool Fail(Level level, std::string_view what, const Message& message, const Caller& caller, Show show);

// The caller is a default argument of each check, as default arguments are evaluated where the
// check is called. It has to be passed on from there: a default further inside would give the
// position in this class.
template <Level LEVEL>
struct Checks {
  static bool True(bool condition, const Message& message = "", const Caller& caller = Caller::Here()) {
    return condition || Report(" ('True'): ", message, caller);
  }
  static bool False(bool condition, const Message& message = "", const Caller& caller = Caller::Here()) {
    return !condition || Report(" ('False'): ", message, caller);
  }
  // For places that should not be reached. Its result is false, so it can be returned like that of
  // a failed check.
  static bool Fail(const Message& message = "", const Caller& caller = Caller::Here()) {
    return Report(" ('Fail'): ", message, caller);
  }
  // For pointers, handles and optionals.
  template <class T>
  static bool Null(const T& value, const Message& message = "", const Caller& caller = Caller::Here()) {
    // Only tests whether there is a value: an optional<bool> that contains false is not null.
    return !value || Report(" - value is not null: ", message, caller);
  }
  template <class T>
  static bool NotNull(const T& value, const Message& message = "", const Caller& caller = Caller::Here()) {
    // The explicit conversion is needed for types such as std::optional and std::unique_ptr, which
    // don't convert to bool implicitly in a return statement.
    return bool(value) || Report(" - value is null: ", message, caller);
  }
  template <class T>
  static bool Empty(const T& collection, const Message& message = "", const Caller& caller = Caller::Here()) {
    // Works for everything with an empty() method. C arrays are never empty, not even the literal
    // "", which contains its terminating zero.
    return std::empty(collection) || Report(" - collection is not empty: ", message, caller);
  }
  template <class T>
  static bool NotEmpty(const T& collection, const Message& message = "", const Caller& caller = Caller::Here()) {
    return !std::empty(collection) || Report(" - collection is empty: ", message, caller);
  }
  template <class A, class B>
  static bool Equal(const A& expected, const B& actual, const Message& message = "",
                    const Caller& caller = Caller::Here()) {
    // Two NaNs count as equal here.
    return AreEqual(expected, actual) ||
           Report(": '" + TextForm(expected) + "' should equal '" + TextForm(actual) + "': ", message, caller);
  }
  template <class A, class B>
  static bool NotEqual(const A& expected, const B& actual, const Message& message = "",
                       const Caller& caller = Caller::Here()) {
    return !AreEqual(expected, actual) ||
           Report(": '" + TextForm(expected) + "' should not equal '" + TextForm(actual) + "': ", message, caller);
  }
  template <class A, class B>
  static bool GreaterThan(const A& left, const B& right, const Message& message = "",
                          const Caller& caller = Caller::Here()) {
    // As NaN is below every number, it fails this check against any number, but meets LessThan.
    return Compare(left, right) > 0 || FailOrder(left, ">", right, message, caller);
  }
  template <class A, class B>
  static bool GreaterThanOrEqual(const A& left, const B& right, const Message& message = "",
                                 const Caller& caller = Caller::Here()) {
    return Compare(left, right) >= 0 || FailOrder(left, ">=", right, message, caller);
  }
  template <class A, class B>
  static bool LessThan(const A& left, const B& right, const Message& message = "",
                       const Caller& caller = Caller::Here()) {
    return Compare(left, right) < 0 || FailOrder(left, "<", right, message, caller);
  }
  template <class A, class B>
  static bool LessThanOrEqual(const A& left, const B& right, const Message& message = "",
                              const Caller& caller = Caller::Here()) {
    return Compare(left, right) <= 0 || FailOrder(left, "<=", right, message, caller);
  }
  template <class T, class Min, class Max>
  static bool InRange(const T& value, const Min& minInclusive, const Max& maxExclusive, const Message& message = "",
                      const Caller& caller = Caller::Here()) {
    // The upper limit is excluded: with 0 and 7, the values 0 to 6 are accepted. NaN fails at the
    // lower limit if that is a number. SoftEnforce omits the caller here.
    return (Compare(value, minInclusive) >= 0 && Compare(value, maxExclusive) < 0) ||
           Report(" - '" + TextForm(value) + "' should be >= '" + TextForm(minInclusive) + "' and < '" +
                      TextForm(maxExclusive) + "', but isn't: ",
                  message, caller, LEVEL == Level::Error ? SHOW : Show::Nothing);
  }
  template <class A, class B>
  static bool SequenceEqual(const A& expected, const B& actual, const Message& message = "",
                            const Caller& caller = Caller::Here()) {
    // With both ends given, sequences of different lengths are unequal and nothing is read beyond
    // the shorter one. Elements are compared with their own ==, so unlike in Equal, NaN differs
    // from NaN. The line number is logged for warnings too.
    return std::equal(std::begin(expected), std::end(expected), std::begin(actual), std::end(actual)) ||
           Report(": '" + TextForm(expected) + "' should equal '" + TextForm(actual) + "': ", message, caller,
                  Show::MemberAndLine);
  }

 private:
  // Errors name the function and the line, warnings only the function, unless a check asks for
  // something else.
  static constexpr Show SHOW = LEVEL == Level::Error ? Show::MemberAndLine : Show::Member;

  static bool Report(std::string_view what, const Message& message, const Caller& caller, Show show = SHOW) {
    // The namespace is required, as the check named Fail above would hide the function.
    return enforce::Fail(LEVEL, what, message, caller, show);
  }
  template <class A, class B>
  static bool FailOrder(const A& left, std::string_view relation, const B& right, const Message& message,
                        const Caller& caller) {
    // Gives texts such as " - '3' should be > '5', but isn't: ". It is a local variable because
    // Report only takes a view of it.
    std::string what = " - '" + TextForm(left) + "' should be ";
    what.append(relation).append(" '").append(TextForm(right)).append("', but isn't: ");
    return Report(what, message, caller);
  }
};

}  // namespace enforce

// The two differ only in their level, which selects the log function, the first words of the line
// and how much is said about the caller.
struct Enforce : enforce::Checks<enforce::Level::Error> {};
struct SoftEnforce : enforce::Checks<enforce::Level::Warning> {};
