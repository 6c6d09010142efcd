/*
 * Keeps track of the drawn lines of Dots & Boxes and picks lines for the computer. Boxes store
 * nothing themselves: their state is counted from the lines around them, so neighbours share a
 * side automatically.
 */
#include "Games/Separate/DotsAndBoxes/DotsBoard.h"

#include <algorithm>

namespace DotsBoxes {

std::array<int, 4> DotsBoard::SidesOf(int box) {
  // Each row has one more upright line than boxes, hence the extra box / SIDE. The first box of
  // the second row starts at LEVEL_LINES + SIDE + 1.
  int left = LEVEL_LINES + box + box / SIDE;
  return {box, box + SIDE, left, left + 1};
}

std::vector<int> DotsBoard::BoxesAt(int line) {
  std::vector<int> boxes;
  for (int box = 0; box < BOXES; ++box) {
    if (std::ranges::count(SidesOf(box), line) > 0) boxes.push_back(box);
  }
  return boxes;
}

int DotsBoard::NumberOfLinesCompleted(int box) const {
  return int(std::ranges::count_if(SidesOf(box), [&](int line) { return drawn[line]; }));
}

std::vector<int> DotsBoard::Draw(int line) {
  if (drawn[line]) return {};
  drawn[line] = true;
  std::vector<int> closed = BoxesAt(line);
  std::erase_if(closed, [&](int box) { return NumberOfLinesCompleted(box) < 4; });
  return closed;
}

// Draws on a copy and grows the queue while walking it, so each closed box can lead to the next.
// The given line is left out of the result.
std::vector<int> DotsBoard::ChainAfter(int line) const {
  DotsBoard board = *this;
  auto closesABox = [&](int side) {
    return std::ranges::any_of(BoxesAt(side), [&](int box) { return board.NumberOfLinesCompleted(box) == 3; });
  };
  std::vector<int> queue{line};
  for (std::size_t i = 0; i < queue.size(); ++i) {
    board.Draw(queue[i]);
    for (int box : BoxesAt(queue[i])) {
      for (int side : SidesOf(box)) {
        if (!board.drawn[side] && closesABox(side) && std::ranges::count(queue, side) == 0) queue.push_back(side);
      }
    }
  }
  return {queue.begin() + 1, queue.end()};
}

// Needs at least one unfinished box. If no wanted group has boxes, it picks among all unfinished
// ones.
int DotsBoxesCPU::ExecuteTurnSequence(const DotsBoard& board, Random& random) const {
  // Whether boxes with zero to three drawn sides are wanted.
  std::array<bool, 4> isWanted{true};
  isWanted[3] = random.Value() <= findThreeLinerPercentage;
  isWanted[2] = random.Value() > avoidTwoLinerPercentage;
  isWanted[1] = random.Value() <= 0.5f;

  std::vector<int> open;
  for (int sides = 3; sides >= 0; --sides) {
    std::vector<int> boxes;
    for (int box = 0; box < DotsBoard::BOXES; ++box) {
      if (board.NumberOfLinesCompleted(box) == sides) boxes.push_back(box);
    }
    if (isWanted[sides] && !boxes.empty()) return random.Element(boxes);
    open.insert(open.end(), boxes.begin(), boxes.end());
  }
  return random.Element(open);
}

int DotsBoxesCPU::SelectBoxToPlay(const DotsBoard& board, Random& random) const {
  std::vector<int> free;
  for (int side : DotsBoard::SidesOf(ExecuteTurnSequence(board, random))) {
    if (!board.IsCompleted(side)) free.push_back(side);
  }
  return random.Element(free);
}

}  // namespace DotsBoxes
