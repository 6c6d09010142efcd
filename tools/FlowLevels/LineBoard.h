#pragma once

#include <vector>

#include "engine/base/Random.h"
#include "tools/FlowLevels/JoinCounter.h"

// A board that is covered by lines at every moment. Random small changes lead from one such board to any other, so a
// search never has to throw a half-filled board away.
//
// No line touches itself: two of its cells lie side by side only where one follows the other.
class LineBoard {
 public:
  using Line = std::vector<int>;  // cells from end to end, numbered row by row

  static constexpr int SHORTEST = 3;

  // Every row is one line.
  LineBoard(int width, int height);

  int Width() const { return width; }
  int Height() const { return height; }
  const std::vector<Line>& Lines() const { return lines; }
  DotBoard Dots() const;

  // Makes one random change that brings the number of lines closer to `wanted` or keeps it. Most tries change nothing;
  // tells whether this one did.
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
