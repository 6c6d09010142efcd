#pragma once

#include <stdexcept>
#include <string_view>

// A store that identifies apps by a number. Computers don't have it, so this always throws.
struct NativeAppStore {
  [[noreturn]] static void OpenAppInStore(std::string_view) { throw std::runtime_error("Only iOS supported!"); }
};
