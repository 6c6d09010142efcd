#pragma once

#include <cstdint>
#include <vector>

// The dots of a line puzzle without any lines, as the player sees it at first.
struct DotBoard {
  static constexpr int NO_DOT = -1;

  int width = 0, height = 0;
  std::vector<int> dots;  // the colour of each cell's dot or NO_DOT, row by row
};

// Counts the ways to connect every pair of dots by lines that don't cross. Cells may stay free, as in the game.
//
// The board is filled cell by cell. For the filled part, it only matters which lines leave it at which positions, so
// all fillings with the same border are counted together.
class JoinCounter {
 public:
  // Stops at `limit`, and also returns `limit` if the board is so open that counting would need too much memory.
  std::uint32_t Count(const DotBoard& board, std::uint32_t limit);

 private:
  // The ends of open lines along the border of the filled part, with four bits for each position where one can cross
  // it.
  using Border = std::uint64_t;
  struct Entry {
    Border border;
    std::uint32_t ways;
  };

  void Visit(const Entry& entry, int x, int dot);
  void Continue(Border border, int x, std::uint64_t end, std::uint32_t ways);
  void Add(Border border, std::uint32_t ways);
  void StartLayer();

  bool canGoRight = false, canGoDown = false;
  std::uint32_t limit = 0;
  std::vector<Entry> layer, next;
  struct Slot {
    std::uint32_t layer = 0, index = 0;
  };
  std::vector<Slot> slots = std::vector<Slot>(1 << 17);
  std::uint32_t layerNumber = 0;
};
