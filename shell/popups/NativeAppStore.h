#pragma once

#include <stdexcept>
#include <string_view>

// The store that identifies apps by a number. Only the devices of one manufacturer have it.
struct NativeAppStore {
  [[noreturn]] static void OpenAppInStore(std::string_view) { throw std::runtime_error("Only iOS supported!"); }
};
