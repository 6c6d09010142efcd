#pragma once

#include "Games/Separate/66_CHESS2/Engine/Board.h"
#include "Games/Separate/66_CHESS2/Engine/TranspositionTable.h"
#include "engine/workers/Workers.h"

namespace Chess {

// Chooses the computer's moves. It looks four half-moves ahead, less on slow devices, and searches the moves of the
// position on several threads. With a handicap it usually picks a weaker move.
class AlphaBeta2 {
 public:
  struct Choice {
    MoveCode move = NO_MOVE;  // if there is no legal move, an illegal one or NO_MOVE
    int score = 0;            // for the side to move, in hundredths of a pawn; 100000000 is a mate in one
  };
  struct Result : Choice {
    int depth = 0;
    std::int64_t milliseconds = 0;
  };

  // By default it uses all processor cores but two, and at least two.
  explicit AlphaBeta2(int workers = 0);

  // `handicap` runs from 0, the best move, to 255, the worst. Blocks until the search is over.
  Result IDASParallel(const Board& board, int handicap);
  // Finds the best move with exact scores, using only this thread. Tests compare the fast search with it.
  Choice IterativeDeepening(const Board& board, int depth);
  // The value of the position for the side to move, after all captures that pay off.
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
