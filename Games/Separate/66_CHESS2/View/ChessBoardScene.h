#pragma once

#include "Games/Separate/66_CHESS2/View/ChessSharedCore.h"

namespace Chess {

struct ChessColors {
  Color white, black;
  CheckeredBoard::Colors squares{};
  // Drawn translucent over the square.
  Color lastMove = Look::PRIMARY;
  // The tint of the yellow star behind a king in check.
  Color check{};
};

// Adds a board with a camera for the game on `root`. `around` is the minimum distance of the board from each edge of
// the safe area.
ChessSharedCore& AddChessBoard(SceneObject& root, Borders around, const ChessColors& colors);

}  // namespace Chess
