/*
 * Draws distinct mine positions from a block of random bytes, and rejects taken or ignored nodes.
 * The callers of Scatter differ only in how they read the block. It is filled once per call and
 * never refilled, so a request that can't be met ends with an exception instead of an endless
 * loop.
 */
#include "Games/Separate/Minesweeper/Engine/Scatter.h"

#include <algorithm>
#include <array>
#include <cstdint>
#include <cstdlib>
#include <cstring>
#include <stdexcept>

#include "Games/Separate/Minesweeper/Engine/Board.h"
#include "engine/base/Random.h"

namespace Minesweeper::Engine {
namespace {

// The random bytes for one call. Reading past their end throws.
class RandomBlock {
 public:
  RandomBlock() { Random::FillStrongly(bytes); }

  template <class Number>
  Number Read(std::size_t position) const {
    if (position + sizeof(Number) > bytes.size()) throw std::out_of_range("Out of random numbers for the mines");
    Number value;
    // Copied because a position needn't be aligned for the number type.
    std::memcpy(&value, &bytes[position], sizeof value);
    return value;
  }
  std::size_t Size() const { return bytes.size(); }

 private:
  std::array<std::byte, 2056> bytes;
};

template <class DrawNode>
void Scatter(std::span<int> mines, std::span<const int> ignore, DrawNode drawNode) {
  // Clears the previous layout, whose values would otherwise be rejected as taken. Draws are never
  // negative, so -1 matches none.
  std::ranges::fill(mines, -1);
  for (int& mine : mines) {
    int candidate;
    do {
      candidate = drawNode();
    } while (std::ranges::find(mines, candidate) != mines.end() ||
             std::ranges::find(ignore, candidate) != ignore.end());
    mine = candidate;
  }
}

}  // namespace

void ScatterMines(std::span<int> mines, int nodeCount) { ScatterMines(mines, nodeCount, std::span<const int>()); }

void ScatterMines(std::span<int> mines, int nodeCount, int safeNodeIndex, int columnCount) {
  std::array<int, MaxNodeEdges + 1> ignore;
  // Places outside the board are -1 and exclude nothing.
  std::ranges::copy(AdjacentNodeIndexes(nodeCount, safeNodeIndex, columnCount), ignore.begin());
  ignore.back() = safeNodeIndex;
  ScatterMines(mines, nodeCount, ignore);
}

void ScatterMines(std::span<int> mines, int nodeCount, std::span<const int> ignore) {
  RandomBlock block;
  std::size_t position = 0;
  Scatter(mines, ignore, [&] {
    auto value = block.Read<std::int32_t>(position);
    position += sizeof value;
    // The remainder comes first, because the lowest int has no positive counterpart. For five
    // nodes, -7 gives -2 and then 2.
    return std::abs(value % nodeCount);
  });
}

void VectorScatterMines(std::span<int> mines, int nodeCount, std::span<const int> ignore) {
  constexpr int WINDOW = 8;
  RandomBlock block;
  int drawn = 0;
  Scatter(mines, ignore, [&] {
    // The window moves on by one byte after eight draws: draw 7 reads at byte 28, draw 8 at byte
    // 1.
    std::size_t window = drawn / WINDOW, place = drawn % WINDOW;
    if (window + WINDOW * sizeof(std::uint32_t) > block.Size()) throw std::out_of_range("Out of random windows");
    ++drawn;
    return int(block.Read<std::uint32_t>(window + place * sizeof(std::uint32_t)) % std::uint32_t(nodeCount));
  });
}

int StrongRandomBelow(int limit) {
  // `unfair` is 2^32 modulo `limit`, which must be positive. For 10 it is 6, so 0 to 5 are drawn
  // again, and the values left are a multiple of 10.
  std::uint32_t range = std::uint32_t(limit), unfair = -range % range, value;
  do {
    Random::FillStrongly(std::as_writable_bytes(std::span(&value, 1)));
  } while (value < unfair);  // otherwise the lowest results would be slightly more likely
  return int(value % range);
}

}  // namespace Minesweeper::Engine
