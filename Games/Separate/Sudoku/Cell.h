#pragma once

#include <array>

#include "Games/Separate/Sudoku/SudokuGame.h"
#include "engine/ui/Graphic.h"

namespace Sudoku {

// A cell on the screen, with a number or notes.
class Cell : public Component {
 public:
  Ref<Image> background;
  Ref<Label> number;
  std::array<Ref<Label>, 9> notes;
  bool focusedNoteShouldBeBold = true;

  // Makes the note `focusedNote` stand out; 0 for none.
  void Show(const Square& square, const CellState& state, int focusedNote);
};

}  // namespace Sudoku
