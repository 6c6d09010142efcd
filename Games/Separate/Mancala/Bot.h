#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/base/AnimationCurve.h"
#include "engine/base/Random.h"
#include "shell/match/Player.h"

// Mancala: each side has six pits and a store. A move takes all stones of one's own pit and sows them one by one into
// the holes that follow, all but the other's store. A last stone in one's store earns another move; a last stone in an
// empty pit of one's own captures what lies opposite. When a side is empty, each keeps what is left, and most stones
// win.
namespace Mancala {

// Holes are numbered as they are sown: RED's pits, RED's store, BLUE's pits, BLUE's store.
constexpr int HOLE_COUNT = 14, PITS_PER_SIDE = 6;
constexpr int StoreOf(Player player) { return player == Player::RED ? PITS_PER_SIDE : HOLE_COUNT - 1; }
constexpr Player OwnerOf(int hole) { return hole <= PITS_PER_SIDE ? Player::RED : Player::BLUE; }
constexpr bool IsStore(int hole) { return hole == StoreOf(OwnerOf(hole)); }
constexpr int GetOpposite(int pit) { return 2 * PITS_PER_SIDE - pit; }
// Where the player's next stone goes.
constexpr int NextHole(int hole, Player player) {
  int next = (hole + 1) % HOLE_COUNT;
  return IsStore(next) && OwnerOf(next) != player ? (next + 1) % HOLE_COUNT : next;
}

// The rules on bare counts of stones, and the computer's search through them. MancalaController sows, captures and ends
// the game once more, with the stones that are seen: a change of these rules belongs in both.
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

// A move of BLUE, and by how many stones BLUE leads when both play their best after it.
struct RatedMove {
  int pit, value;

  bool operator==(const RatedMove&) const = default;
};

constexpr bool InSameSide(int hole, Player player) { return OwnerOf(hole) == player && !IsStore(hole); }
std::vector<int> GetMoves(const Board& board, Player player);
// For a board on which the player has just sown.
bool Captures(const Board& board, int lastHole, Player player);
Position Move(int pit, Player player, Board board);
bool IsGameOver(const Board& board);
// BLUE's lead; stones in pits count only at the end.
int Score(const Board& board, bool isGameOver);

// All moves of BLUE from the worst to the best. Of two equal ones, that which earns another move is the better.
std::vector<RatedMove> MiniMax(const Board& board, int maxDepth);
// The pits of these moves, five moves deep.
std::vector<int> MiniMaxIndexes(const Board& board);
// The same list, but chance orders what is worth the same: else who has won once could win again with the same moves.
std::vector<RatedMove> MixEqualMoves(std::vector<RatedMove> moves, const Board& board, Random& random);
// The curve turns a `lot` from 0 to 1 into a place in that list: the higher it runs, the stronger the play.
int ChoosePit(const std::vector<RatedMove>& moves, const AnimationCurve& curve, float lot);

}  // namespace Bot
}  // namespace Mancala
