#pragma once

#include <array>
#include <bitset>
#include <vector>

#include "engine/base/Random.h"

// Dots and boxes: two players take turns to draw a line between two dots. Who draws the fourth side of a box owns it,
// and all that then fall in a chain, and draws again. Who owns more boxes in the end wins.
namespace DotsBoxes {

// The lines that are drawn. Boxes count row by row from the upper left; so do the lines, first the level ones and then
// the upright ones.
class DotsBoard {
 public:
  static constexpr int SIDE = 5, BOXES = SIDE * SIDE;
  static constexpr int LEVEL_LINES = SIDE * (SIDE + 1), LINES = 2 * LEVEL_LINES;

  // Top, bottom, left and right.
  static std::array<int, 4> SidesOf(int box);
  // One at the edge of the board, else two.
  static std::vector<int> BoxesAt(int line);

  bool IsCompleted(int line) const { return drawn[line]; }
  int NumberOfLinesCompleted(int box) const;
  bool IsEmpty() const { return drawn.none(); }
  bool IsFull() const { return drawn.all(); }

  // Gives the boxes that it closes: none when it was drawn before.
  std::vector<int> Draw(int line);
  // The lines that follow by themselves, in their order, after this one has closed a box.
  std::vector<int> ChainAfter(int line) const;

 private:
  std::bitset<LINES> drawn;
};

// The computer's player. It picks a box by how many sides it has, and any free side of that; what this does to the box
// beyond, it does not see.
struct DotsBoxesCPU {
  // The chances, from 0 to 1, that it closes a box when it can, and that it keeps away from boxes with two sides.
  float findThreeLinerPercentage = 1, avoidTwoLinerPercentage = 1;

  // Gives a free line of the box that it picks. The board must not be full.
  int SelectBoxToPlay(const DotsBoard& board, Random& random) const;
  // Picks the box.
  int ExecuteTurnSequence(const DotsBoard& board, Random& random) const;
};

}  // namespace DotsBoxes
