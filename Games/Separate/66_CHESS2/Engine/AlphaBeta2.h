#pragma once

#include "Games/Separate/66_CHESS2/Engine/Board.h"
#include "Games/Separate/66_CHESS2/Engine/TranspositionTable.h"
#include "engine/workers/Workers.h"

namespace Chess {

// Chooses the computer's moves. It looks four half-moves ahead, less on slow devices, and searches the moves of the
// position on several threads. Weaker players pick a move from further down the list.
class AlphaBeta2 {
 public:
  struct Choice {
    MoveCode move = NO_MOVE;  // when there is no legal move, any or none
    int score = 0;            // for the side to move, in hundredths of a pawn; 100000000 is a mate in one
  };
  struct Result : Choice {
    int depth = 0;
    std::int64_t milliseconds = 0;
  };

  // 0 workers: as many as this device spares.
  explicit AlphaBeta2(int workers = 0);

  // `handicap` runs from 0, the best move, to 255, the worst. Blocks until the search is over.
  Result IDASParallel(const Board& board, int handicap);
  // The best move without any haste: on this thread alone, with every score exact. What the quick search is held
  // against.
  Choice IterativeDeepening(const Board& board, int depth);
  // What the position is worth to the side to move, once all captures are made that pay.
  static int Quiescence(const Board& board, int alpha, int beta);

 private:
  struct Window {
    int alpha, beta;
  };
  using KillerMoves = std::array<MoveCode, 8>;  // by level

  Choice RootAlphaBetaTT(const Board& board, int depth);
  Choice RootAlphaBetaTTParallel(const Board& board, int depth, Window window, int handicap);
  int AlphaBetaTT(const Board& board, Window window, int depthLeft, KillerMoves& killers, int level);
  Choice SearchMoves(const Board& board, Window window, int depthLeft, KillerMoves& killers, int level);

  TranspositionTable transpositionTable;
  Workers workers;
};

}  // namespace Chess
