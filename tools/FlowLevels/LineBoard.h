#pragma once

#include <vector>

#include "engine/base/Random.h"
#include "tools/FlowLevels/JoinCounter.h"

// A board that is always completely covered by lines. Any such board can be reached from any other through small random
// changes, so a search never has to discard a half-filled board.
//
// No line touches itself: two of its cells are only adjacent if one follows the other.
class LineBoard {
 public:
  using Line = std::vector<int>;  // cells from end to end, numbered row by row

  static constexpr int SHORTEST = 3;

  // At first, every row is a line.
  LineBoard(int width, int height);

  int Width() const { return width; }
  int Height() const { return height; }
  const std::vector<Line>& Lines() const { return lines; }
  DotBoard Dots() const;

  // Tries a random change that keeps the number of lines or brings it closer to `wanted`. Returns whether anything has
  // changed, which is rarely the case.
  bool TryChange(Random& random, int wanted);

 private:
  bool TrySteal(Random& random);
  bool TryJoin(Random& random);
  bool TrySplit(Random& random);
  int RandomNeighbour(int cell, Random& random) const;
  int TouchingCells(int cell, int line) const;
  void TurnSoThatEndIsLast(Line& line, int end) const;
  void Claim(int line);

  int width, height;
  std::vector<Line> lines;
  std::vector<int> lineAt;
};
