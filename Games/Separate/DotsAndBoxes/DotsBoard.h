#pragma once

#include <array>
#include <bitset>
#include <vector>

#include "engine/base/Random.h"

// Dots and boxes: two players take turns to draw a line between two dots. A player who draws the fourth side of a box
// gets that box and all that follow in a chain, and draws again. The player with more boxes at the end wins.
namespace DotsBoxes {

// The lines on the board. Boxes are numbered row by row from the upper left. So are the lines: first the horizontal
// ones, and then the vertical ones.
class DotsBoard {
 public:
  static constexpr int SIDE = 5, BOXES = SIDE * SIDE;
  static constexpr int LEVEL_LINES = SIDE * (SIDE + 1), LINES = 2 * LEVEL_LINES;

  // The lines at the top, at the bottom, on the left and on the right of a box.
  static std::array<int, 4> SidesOf(int box);
  // The boxes beside a line: one at the edge of the board, otherwise two.
  static std::vector<int> BoxesAt(int line);

  bool IsCompleted(int line) const { return drawn[line]; }
  int NumberOfLinesCompleted(int box) const;
  bool IsEmpty() const { return drawn.none(); }
  bool IsFull() const { return drawn.all(); }

  // Returns the boxes that the line closes, or none if it was already drawn.
  std::vector<int> Draw(int line);
  // The lines that follow automatically, in order, after this one has closed a box.
  std::vector<int> ChainAfter(int line) const;

 private:
  std::bitset<LINES> drawn;
};

// The computer player. It chooses a box by how many of its sides are drawn, and then any free side, without considering
// the neighbouring box.
struct DotsBoxesCPU {
  // The chances, from 0 to 1, that it closes a box if it can, and that it avoids boxes with two drawn sides.
  float findThreeLinerPercentage = 1, avoidTwoLinerPercentage = 1;

  // Returns a free line of the chosen box. The board must not be full.
  int SelectBoxToPlay(const DotsBoard& board, Random& random) const;
  // Chooses the box.
  int ExecuteTurnSequence(const DotsBoard& board, Random& random) const;
};

}  // namespace DotsBoxes
