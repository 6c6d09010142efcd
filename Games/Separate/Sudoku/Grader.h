#pragma once

#include <array>
#include <optional>

#include "Games/Separate/Sudoku/SudokuList.h"

namespace Sudoku {

// The techniques with which people find the next number, starting with the easiest.
enum class Technique {
  HiddenSingleInBox,   // a box has only one position left for a number
  HiddenSingleInLine,  // a row or a column has only one position left for a number
  NakedSingle,         // a cell has only one number left
  LockedCandidates,    // a number of a box must be in one line, or the other way round
  NakedPair,           // two cells of a row, column or box can only contain the same two numbers
  HiddenPair,          // two numbers of a row, column or box can only be in the same two cells
  NakedTriple,
  XWing,  // a number is limited to the same two columns in two rows, or the other way round
  HiddenTriple,
  Trial,  // nothing above helps
};

// How a patient player solves a puzzle by always taking the easiest step.
struct Grade {
  std::array<int, int(Technique::Trial) + 1> steps{};  // how often each technique was needed
  Grid filled;                                         // the puzzle, as far as it can be solved like this

  Technique Hardest() const;
  int Count(Technique technique) const { return steps[int(technique)]; }
  // The number of steps that require more than finding the only position or the only number.
  int CountBeyondSingles() const;
  // Easy puzzles only require finding positions, medium ones notes, and hard ones patterns among the notes. Puzzles
  // between two levels suit no difficulty, nor do those that require guessing or too many difficult steps.
  std::optional<Difficulty> Suits() const;
};

Grade GradePuzzle(const Grid& puzzle);

}  // namespace Sudoku
