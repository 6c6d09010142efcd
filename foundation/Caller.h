#pragma once

// Where a call stands. A function that wants to know takes one as its last parameter:
//
//   void Check(bool condition, Caller caller = Caller::Here());
struct Caller {
  const char* function;  // the bare name
  int line;

  // Not std::source_location, which Clang 14 lacks.
  static constexpr Caller Here(const char* function = __builtin_FUNCTION(), int line = __builtin_LINE()) {
    return {function, line};
  }
};
