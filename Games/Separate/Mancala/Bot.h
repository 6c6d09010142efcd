#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/base/AnimationCurve.h"
#include "engine/base/Random.h"
#include "shell/match/Player.h"

// Mancala: each side has six pits and a store. In a move, players take all stones from one of their own pits and sow
// them one by one into the following holes, skipping the opponent's store. If the last stone lands in their own store,
// they move again; if it lands in an empty pit on their own side, they capture the stones opposite. When one side is
// empty, each player keeps the stones on their side, and the player with the most stones wins.
namespace Mancala {

// Holes are numbered in sowing order: RED's pits, RED's store, BLUE's pits, BLUE's store.
constexpr int HOLE_COUNT = 14, PITS_PER_SIDE = 6;
constexpr int StoreOf(Player player) { return player == Player::RED ? PITS_PER_SIDE : HOLE_COUNT - 1; }
constexpr Player OwnerOf(int hole) { return hole <= PITS_PER_SIDE ? Player::RED : Player::BLUE; }
constexpr bool IsStore(int hole) { return hole == StoreOf(OwnerOf(hole)); }
constexpr int GetOpposite(int pit) { return 2 * PITS_PER_SIDE - pit; }
// The hole for the player's next stone.
constexpr int NextHole(int hole, Player player) {
  int next = (hole + 1) % HOLE_COUNT;
  return IsStore(next) && OwnerOf(next) != player ? (next + 1) % HOLE_COUNT : next;
}

// The rules, using only the numbers of stones, and the computer's search. MancalaController implements sowing,
// capturing and the end of the game as well, with the visible stones, so changes of the rules must be made in both.
namespace Bot {

struct Board {
  std::array<int, HOLE_COUNT> holes{};

  int& operator[](int hole) { return holes[hole]; }
  int operator[](int hole) const { return holes[hole]; }
  std::string ToString() const;
};

struct Position {
  Board board;
  Player toMove;
};

// A move of BLUE, and BLUE's lead in stones at the end of the search if both players make their best moves until then.
struct RatedMove {
  int pit, value;

  bool operator==(const RatedMove&) const = default;
};

constexpr bool InSameSide(int hole, Player player) { return OwnerOf(hole) == player && !IsStore(hole); }
std::vector<int> GetMoves(const Board& board, Player player);
// Whether a player who has just sown on this board captures stones.
bool Captures(const Board& board, int lastHole, Player player);
Position Move(int pit, Player player, Board board);
bool IsGameOver(const Board& board);
// BLUE's lead. Stones in pits only count at the end.
int Score(const Board& board, bool isGameOver);

// All moves of BLUE, from the worst to the best. If two are equal, the one that earns another move is better.
std::vector<RatedMove> MiniMax(const Board& board, int maxDepth);
// The pits of all moves of BLUE, from the worst to the best, with a search depth of five.
std::vector<int> MiniMaxIndexes(const Board& board);
// Returns the list with equal moves in random order. Otherwise a player who has won once could win again with the same
// moves.
std::vector<RatedMove> MixEqualMoves(std::vector<RatedMove> moves, const Board& board, Random& random);
// The curve maps `lot`, a random number from 0 to 1, to a position in the list of moves, from 0 for the worst to 1 for
// the best. The higher the curve, the stronger the computer.
int ChoosePit(const std::vector<RatedMove>& moves, const AnimationCurve& curve, float lot);

}  // namespace Bot
}  // namespace Mancala
