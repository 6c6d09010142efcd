#pragma once

#include "Games/Separate/66_CHESS2/View/ChessSharedCore.h"

namespace Chess {

struct ChessColors {
  Color white, black;
  CheckeredBoard::Colors squares{};
  // Lets the square shine through.
  Color lastMove = Look::PRIMARY;
  // Darkens the yellow star behind a king in check.
  Color check{};
};

// The board of the game that stands on `root`, with a camera. It keeps its distances from the sides of the safe area.
ChessSharedCore& AddChessBoard(SceneObject& root, Borders around, const ChessColors& colors);

}  // namespace Chess
