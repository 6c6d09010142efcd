#pragma once

#include "Games/Separate/66_CHESS2/Engine/Board.h"

namespace Chess {

enum class GameStage { Middle, End };

// The middle game lasts as long as one side has its queen and two minor pieces.
GameStage GetGameStage(const Board& board);

// How good the position looks to `side`, in hundredths of a pawn. Material counts for both sides, good squares only for
// its own pieces, so the other side's score is not the negated one. This gives the computer its active style.
int EvaluateFromPerspectiveOf(const Board& board, Side side);
inline int EvaluateForWhite(const Board& board) { return EvaluateFromPerspectiveOf(board, WHITE); }
inline int EvaluateForBlack(const Board& board) { return EvaluateFromPerspectiveOf(board, BLACK); }

}  // namespace Chess
