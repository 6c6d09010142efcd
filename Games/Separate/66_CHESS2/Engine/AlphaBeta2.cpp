/*
 * Chooses the computer's move with an alpha-beta search that deepens step by step. IDASParallel
 * searches the moves at the root on several threads, and each of them goes down through
 * AlphaBetaTT and SearchMoves until Quiescence_Limited values the position. Scores count for the
 * side to move, so each level negates the result of the one below and swaps the window's ends. The
 * transposition table is shared by all threads and kept between depths, while killer moves belong
 * to one root move.
 */
#include "Games/Separate/66_CHESS2/Engine/AlphaBeta2.h"

#include <fmt/format.h>

#include <algorithm>
#include <chrono>
#include <thread>
#include <vector>

#include "Games/Separate/66_CHESS2/Engine/Evaluation2.h"
#include "foundation/Log.h"

namespace Chess {

namespace {

constexpr int MIN_DEPTH = 2;
constexpr int MAX_DEPTH = 4;
constexpr int TIME_LIMIT_IN_MILLISECONDS = 1000;
// Larger than any score in play, and small enough to be negated and shifted by a level within an
// int.
constexpr int INFINITE = 100'000'000;
constexpr int DRAW_SCORE = 0;
constexpr int ASPIRATION = 30;

// At this depth there is nothing left to capture.
constexpr int NO_LIMIT = 30;

// Follows captures only. The side to move may also decline them all, so the plain evaluation is
// its lower limit. Apart from that evaluation at depth 0, results are held between alpha and beta.
int Quiescence_Limited(const Board& board, int alpha, int beta, int depthLeft) {
  int stand = EvaluateFromPerspectiveOf(board, board.sideToMove);
  if (depthLeft == 0) return stand;
  if (stand >= beta) return beta;
  alpha = std::max(alpha, stand);
  for (MoveCode move : board.GenerateCaptureMoves()) {
    Board next = board;
    if (!next.MakeMove(move)) continue;
    int score = -Quiescence_Limited(next, -beta, -alpha, depthLeft - 1);
    if (score >= beta) return beta;
    alpha = std::max(alpha, score);
  }
  return alpha;
}

}  // namespace

AlphaBeta2::AlphaBeta2(int wanted)
    : workers(wanted > 0 ? wanted : std::max(int(std::thread::hardware_concurrency()) - 2, 2)) {
  Log::Info(fmt::format("AlphaBeta2 using {0} processor cores.", workers.Count()));
}

AlphaBeta2::Result AlphaBeta2::IDASParallel(const Board& board, int handicap) {
  using namespace std::chrono;
  auto start = steady_clock::now();
  auto elapsed = [&] { return duration_cast<milliseconds>(steady_clock::now() - start).count(); };

  int depth = MIN_DEPTH;
  Choice choice = RootAlphaBetaTTParallel(board, depth, {-INFINITE, INFINITE}, handicap);
  // Depth 3 is searched in any case, and depth 4 only if less than a second has passed. The clock
  // is read between depths, so a search that has begun runs to its end.
  while (depth < MAX_DEPTH && (depth == MIN_DEPTH || elapsed() < TIME_LIMIT_IN_MILLISECONDS)) {
    ++depth;
    // A narrow window cuts off more. After a score of 50 it spans 20 to 80; a result of 20 or
    // less, or of 80 or more, is only a bound, and the search is repeated on that side.
    Window window{choice.score - ASPIRATION, choice.score + ASPIRATION};
    choice = RootAlphaBetaTTParallel(board, depth, window, handicap);
    if (choice.score <= window.alpha)
      choice = RootAlphaBetaTTParallel(board, depth, {-INFINITE, choice.score}, handicap);
    else if (choice.score >= window.beta)
      choice = RootAlphaBetaTTParallel(board, depth, {choice.score, INFINITE}, handicap);
  }
  return {choice, depth, elapsed()};
}

AlphaBeta2::Choice AlphaBeta2::IterativeDeepening(const Board& board, int depth) {
  Choice choice;
  // The shallower rounds fill the transposition table for the deeper ones. A depth below 2
  // searches nothing.
  for (int reached = MIN_DEPTH; reached <= depth; ++reached) choice = RootAlphaBetaTT(board, reached);
  return choice;
}

AlphaBeta2::Choice AlphaBeta2::RootAlphaBetaTT(const Board& board, int depth) {
  Choice best{NO_MOVE, -INFINITE};
  for (MoveCode move : board.GenerateMoves()) {
    Board next = board;
    if (!next.MakeMove(move)) continue;
    KillerMoves killers{};
    int score = -AlphaBetaTT(next, {-INFINITE, INFINITE}, depth - 1, killers, 0);
    // The first legal move is taken whatever its score, so a lost position still yields a move.
    if (best.move == NO_MOVE || score > best.score) best = {move, score};
  }
  return best;
}

int AlphaBeta2::Quiescence(const Board& board, int alpha, int beta) {
  return Quiescence_Limited(board, alpha, beta, NO_LIMIT);
}

// All moves are searched with the same window, so a score outside it is only a bound.
AlphaBeta2::Choice AlphaBeta2::RootAlphaBetaTTParallel(const Board& board, int depth, Window window, int handicap) {
  MoveList moves = board.GenerateMoves();
  std::vector<Choice> choices(moves.size());
  // Each task writes only its own entry and has its own board and killer moves. An illegal move
  // leaves its entry without a move, and it is removed below.
  workers.ForEach(moves.size(), [&](int i) {
    Board next(board.GetBoardState());
    KillerMoves killers{};
    if (!next.MakeMove(moves[i])) return;
    choices[i] = {moves[i], -AlphaBetaTT(next, {-window.beta, -window.alpha}, depth - 1, killers, 0)};
  });

  std::erase_if(choices, [](const Choice& choice) { return choice.move == NO_MOVE; });
  if (choices.empty()) return {moves.empty() ? NO_MOVE : moves[0], -INFINITE};
  std::ranges::sort(choices, std::greater(), &Choice::score);
  // The handicap counts in 256ths of the sorted list: 0 takes the best move, and 64 with 20 moves
  // gives index 5, the sixth best. It has to stay between 0 and 255, or the index would leave the
  // list.
  return choices[handicap * choices.size() >> 8];
}

// A side that is mated at level n scores n - INFINITE, so that the quicker mate counts more.
int AlphaBeta2::AlphaBetaTT(const Board& board, Window window, int depthLeft, KillerMoves& killers, int level) {
  TranspositionEntryData known = transpositionTable.Retrieve(board.zobristHash);
  // A stored score counts only if it was searched at least as deep as is needed now. An exact one
  // is the answer, and a bound can only narrow the window, which may already settle the matter.
  if (known.IsValid() && known.GetDepthSearched() >= depthLeft) {
    int score = known.GetScore();
    if (known.GetEntryType() == TranspositionEntryData::EXACT_VALUE) return score;
    if (known.GetEntryType() == TranspositionEntryData::LOWER_BOUND && score > window.alpha)
      window.alpha = score;
    else if (known.GetEntryType() == TranspositionEntryData::UPPER_BOUND && score < window.beta)
      window.beta = score;
    if (window.alpha >= window.beta) return score;
  }

  // One more capture is allowed when the level is even, so that lines end after an even number of
  // moves. Depth 3 gets here at level 2 and may add a capture as a fourth move, while depths 2 and
  // 4 get here at levels 1 and 3 and add none.
  Choice best = depthLeft == 0 ? Choice{NO_MOVE, Quiescence_Limited(board, window.alpha, window.beta, (level + 1) % 2)}
                               : SearchMoves(board, window, depthLeft, killers, level);
  auto type = best.score >= window.beta    ? TranspositionEntryData::LOWER_BOUND
              : best.score <= window.alpha ? TranspositionEntryData::UPPER_BOUND
                                           : TranspositionEntryData::EXACT_VALUE;
  transpositionTable.Add(board.zobristHash, {best.score, best.move, depthLeft, type});
  return best.score;
}

AlphaBeta2::Choice AlphaBeta2::SearchMoves(const Board& board, Window window, int depthLeft, KillerMoves& killers,
                                           int level) {
  MoveList moves = board.GenerateMoves();
  // The killer move, which refuted a sibling position, goes first.
  auto killer = std::ranges::find(moves, killers[level]);
  if (killer != moves.end()) std::swap(*killer, moves[0]);
  // The next level's killer came from the replies to another position, so it is forgotten before
  // this position's replies are searched.
  killers[level + 1] = NO_MOVE;

  Choice best{NO_MOVE, level - INFINITE};
  bool anyLegal = false;
  for (MoveCode move : moves) {
    Board next = board;
    if (!next.MakeMove(move)) continue;
    anyLegal = true;
    int score = -AlphaBetaTT(next, {-window.beta, -window.alpha}, depthLeft - 1, killers, level + 1);
    if (score > best.score) best = {move, score};
    window.alpha = std::max(window.alpha, best.score);
    // The opponent already has something better elsewhere and won't allow this position, so the
    // remaining moves don't matter. The move is remembered to be tried first in the sibling
    // positions.
    if (best.score >= window.beta) {
      killers[level] = move;
      break;
    }
  }
  if (!anyLegal && !board.IsInCheck(board.sideToMove)) best.score = DRAW_SCORE;
  return best;
}

}  // namespace Chess
