#pragma once

#include <array>

#include "Games/Separate/Sudoku/SudokuGame.h"
#include "engine/ui/Graphic.h"

namespace Sudoku {

// A cell on the screen: a number or pencil notes on its ground.
class Cell : public Component {
 public:
  Ref<Image> background;
  Ref<Label> number;
  std::array<Ref<Label>, 9> notes;
  bool focusedNoteShouldBeBold = true;

  // Notes of the focused number stand out.
  void Show(const Square& square, const CellState& state, int focusedNote);
};

}  // namespace Sudoku
