/*
 * Applies the rules to plain stone counts and searches ahead for BLUE, the computer's side. Move
 * carries out a whole turn on its own copy of the board and reports who moves next; Lookahead
 * calls it recursively and judges the final boards with Score. MiniMax rates BLUE's moves this way
 * and sorts them, MixEqualMoves shuffles ties, and ChoosePit takes one from the sorted list. No
 * state is kept between calls.
 */
#include "Games/Separate/Mancala/Bot.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>
#include <limits>
#include <numeric>
#include <span>
#include <utility>

#include "foundation/Log.h"

namespace Mancala::Bot {
namespace {

int FirstPitOf(Player player) { return StoreOf(player) - PITS_PER_SIDE; }

std::span<const int> PitsOf(const Board& board, Player player) {
  return std::span(board.holes).subspan(FirstPitOf(player), PITS_PER_SIDE);
}

int StonesInPits(const Board& board, Player player) {
  std::span<const int> pits = PitsOf(board, player);
  return std::accumulate(pits.begin(), pits.end(), 0);
}

// Searches all moves to a fixed depth. An extra move of the same player counts as a level as well.
struct Lookahead {
  int maxDepth;
  int recursiveCalls = 0;

  int ValueOf(const Position& position, int depth) {
    ++recursiveCalls;
    const auto& [board, player] = position;
    bool isOver = IsGameOver(board);
    // Depth starts at 1 in MiniMax, so maxDepth must be at least 1; with 0 the two would never be
    // equal, and the search would run until the game is over.
    if (depth == maxDepth || isOver) return Score(board, isOver);

    int best = player == Player::BLUE ? std::numeric_limits<int>::min() : std::numeric_limits<int>::max();
    for (int pit = FirstPitOf(player); pit < StoreOf(player); ++pit) {
      if (board[pit] == 0) continue;
      int value = ValueOf(Move(pit, player, board), depth + 1);
      best = player == Player::BLUE ? std::max(best, value) : std::min(best, value);
    }
    return best;
  }
};

void SortByWorth(std::vector<RatedMove>& moves, const Board& board) {
  std::ranges::stable_sort(moves, {}, [&](RatedMove move) {
    // false sorts before true, so of two equal values the move that keeps the turn comes later,
    // which means better. The sort must be stable, or MixEqualMoves could lose its shuffled order.
    return std::pair(move.value, Move(move.pit, Player::BLUE, board).toMove == Player::BLUE);
  });
}

}  // namespace

std::string Board::ToString() const {
  return fmt::format("{} ({})\t{} ({})", fmt::join(PitsOf(*this, Player::RED), " "), holes[StoreOf(Player::RED)],
                     fmt::join(PitsOf(*this, Player::BLUE), " "), holes[StoreOf(Player::BLUE)]);
}

std::vector<int> GetMoves(const Board& board, Player player) {
  std::vector<int> moves;
  for (int pit = FirstPitOf(player); pit < StoreOf(player); ++pit) {
    if (board[pit] > 0) moves.push_back(pit);
  }
  return moves;
}

bool Captures(const Board& board, int lastHole, Player player) {
  // The count is 1 only if the pit was empty before the last stone. The side is tested first
  // because GetOpposite gives -1 for BLUE's store, which is no valid index.
  return InSameSide(lastHole, player) && board[lastHole] == 1 && board[GetOpposite(lastHole)] > 0;
}

Position Move(int pit, Player player, Board board) {
  int last = pit;
  // The pit is emptied before sowing. With 13 stones the last one therefore comes back to it,
  // finds it empty and can capture.
  for (int stones = std::exchange(board[pit], 0); stones > 0; --stones) {
    last = NextHole(last, player);
    ++board[last];
  }
  if (last == StoreOf(player)) return {board, player};
  if (Captures(board, last, player)) {
    board[StoreOf(player)] += std::exchange(board[last], 0) + std::exchange(board[GetOpposite(last)], 0);
  }
  return {board, PlayerMethods::Invert(player)};
}

bool IsGameOver(const Board& board) {
  return StonesInPits(board, Player::RED) == 0 || StonesInPits(board, Player::BLUE) == 0;
}

int Score(const Board& board, bool isGameOver) {
  int lead = board[StoreOf(Player::BLUE)] - board[StoreOf(Player::RED)];
  return isGameOver ? lead + StonesInPits(board, Player::BLUE) - StonesInPits(board, Player::RED) : lead;
}

std::vector<RatedMove> MiniMax(const Board& board, int maxDepth) {
  Lookahead search{maxDepth};
  std::vector<RatedMove> moves;
  for (int pit : GetMoves(board, Player::BLUE)) {
    moves.push_back({pit, search.ValueOf(Move(pit, Player::BLUE, board), 1)});
  }
  Log::Info(fmt::format("Number of recursive calls: {}", search.recursiveCalls));
  SortByWorth(moves, board);
  return moves;
}

std::vector<int> MiniMaxIndexes(const Board& board) {
  std::vector<int> pits;
  for (RatedMove move : MiniMax(board, 5)) pits.push_back(move.pit);
  return pits;
}

std::vector<RatedMove> MixEqualMoves(std::vector<RatedMove> moves, const Board& board, Random& random) {
  random.Shuffle(moves);
  SortByWorth(moves, board);
  return moves;
}

int ChoosePit(const std::vector<RatedMove>& moves, const AnimationCurve& curve, float lot) {
  int count = int(moves.size());
  // With five moves, a curve value of 0.5 gives index 2, the middle one; 1 gives 5, which is
  // clamped to 4. The list must not be empty.
  return moves.at(std::clamp(int(curve.Evaluate(lot) * float(count)), 0, count - 1)).pit;
}

}  // namespace Mancala::Bot
