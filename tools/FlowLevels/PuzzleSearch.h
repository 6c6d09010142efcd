#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "engine/base/Random.h"

// The number of columns and rows of a board, and its number of colours.
struct PuzzleKind {
  int size, colours;
};

// A line puzzle with a single solution, and its difficulty.
struct Puzzle {
  PuzzleKind kind;
  std::string cells;  // row by row: 'A' is a dot of the first colour, 'a' a cell of its line, and so on
  double effort;      // the thinking that it requires, see Reasoner
  std::array<std::uint32_t, 3> nodes, totalNodes;  // see Reasoner::CountNodes, with little to much pruning

  std::string ToText() const;
  static Puzzle FromText(PuzzleKind kind, const std::string& text);
};

// Searches until it has found a puzzle that also looks pleasant.
Puzzle FindPuzzle(PuzzleKind kind, Random& random);
