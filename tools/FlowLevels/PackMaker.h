#pragma once

#include <span>
#include <vector>

#include "Games/Separate/92_FLOW/FlowLevel.h"
#include "tools/FlowLevels/PuzzleSearch.h"

// How the size and difficulty of the levels in a pack increase.
struct PackPlan {
  struct Size {
    int size;
    double leastEffort, mostEffort;
    // Its frequency at the start, half way up and on the plateau, relative to the other sizes.
    double shares[3];
    int leastColours = 0;
  };
  std::vector<Size> sizes;
  // The difficulty on the plateau, between the easiest puzzle of a size (0) and the hardest (1); and the curve that
  // leads there, which is steep at first if the exponent is below 1, and steep at the end if it is above.
  double plateau, exponent;
  bool isAlt = false;
};

PackPlan PlanFor(Difficulty difficulty, int difficultyCurve);
// Set 0 is calm, with small boards; set 1 is lively, with many short lines.
PackPlan PlanForAltEasy(int set);

// Levels get harder up to number 250 and stay so, in waves of ten.
std::vector<FlowLevel> MakePack(const PackPlan& plan, std::span<const Puzzle> pool);
