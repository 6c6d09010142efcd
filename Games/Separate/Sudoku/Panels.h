#pragma once

#include <array>

#include "Games/Separate/Sudoku/SudokuGame.h"
#include "engine/input/Input.h"
#include "shell/match/PowerButton.h"
#include "toolkit/look/PaperButton.h"

namespace Sudoku {

// The keys from 1 to 9. Those that make no sense in the selected cell look flat. Of those for completed numbers, only
// the faded digit is visible.
class SudokuNumbers : public Component {
 public:
  std::array<Ref<BButton>, 9> numberButtons;

  // Null for all keys except 1 to 9.
  BButton* ButtonOf(Key typed) const;
  void UpdateNumbers(const SudokuGame& game);
};

// The tools between the board and the keys.
class SudokuButtons : public Component {
 public:
  Ref<BButton> undo, clear, notes;
  Ref<PowerButton> hint;

  void UpdateButtons(const SudokuGame& game);
  // Shows whether the number keys write notes.
  void ActivateNotes(bool on);
};

}  // namespace Sudoku
