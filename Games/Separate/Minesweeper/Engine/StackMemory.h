#pragma once

#include <array>
#include <cstddef>
#include <memory_resource>

namespace Minesweeper::Engine {

// Memory on the stack for short-lived lists. If it is full, the heap is used.
template <std::size_t Size>
struct StackMemory {
  std::array<std::byte, Size> bytes;
  std::pmr::monotonic_buffer_resource pool{bytes.data(), bytes.size()};
};

}  // namespace Minesweeper::Engine
