#pragma once

#include <array>
#include <optional>

#include "Games/Separate/Sudoku/SudokuList.h"

namespace Sudoku {

// The ways in which people find the next number, the easiest first.
enum class Technique {
  HiddenSingleInBox,   // a box has only one place left for a number
  HiddenSingleInLine,  // a row or a column has only one place left for it
  NakedSingle,         // a cell has only one number left
  LockedCandidates,    // where a box and a line cross, one decides about the other
  NakedPair,           // two cells of a group share two numbers
  HiddenPair,          // two numbers of a group share two cells
  NakedTriple,
  XWing,  // a number stands in the same two columns of two rows, or the other way round
  HiddenTriple,
  Trial,  // nothing above helps
};

// How a patient player who always takes the easiest step solves a puzzle.
struct Grade {
  std::array<int, int(Technique::Trial) + 1> steps{};  // how often each technique was needed
  Grid filled;                                         // the puzzle as far as that goes

  Technique Hardest() const;
  int Count(Technique technique) const { return steps[int(technique)]; }
  // How many steps need more than finding the one place or the one number.
  int CountBeyondSingles() const;
  // Easy puzzles need only a look for places, medium ones pencil marks, hard ones patterns among them. Puzzles between
  // two levels suit none, and so do those that need a guess.
  std::optional<Difficulty> Suits() const;
};

Grade GradePuzzle(const Grid& puzzle);

}  // namespace Sudoku
