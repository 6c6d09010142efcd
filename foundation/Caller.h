#pragma once

// The position of a call in the source. Functions that need it have it as their last parameter:
//
//   void Check(bool condition, Caller caller = Caller::Here());
struct Caller {
  const char* function;  // the bare name
  int line;

  // Instead of std::source_location, which Clang 14 doesn't support.
  static constexpr Caller Here(const char* function = __builtin_FUNCTION(), int line = __builtin_LINE()) {
    return {function, line};
  }
};
