#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <utility>
#include <vector>

#include "shell/match/Player.h"

// The scores of all players. None is ever below 0.
class Scores {
 public:
  enum class Order { AsGiven, BestFirst };
  template <class Value>
  using ByPlayer = std::vector<std::pair<Player, Value>>;

  void Reset() { scoresByPlayer = {}; }
  void Set(Player player, double score);
  // Without its fraction; the largest whole number there is for scores beyond that.
  std::int64_t Get(Player player) const;
  double GetAsDouble(Player player) const { return scoresByPlayer.at(Index(player)); }
  // These give the new score.
  double Increase(Player player, double amount);
  double Decrease(Player player, double amount) { return Increase(player, -amount); }

  // Players with equal scores keep the order in which they were given.
  ByPlayer<std::int64_t> GetPlayersScore(std::span<const Player> players, Order order) const;
  // Equal scores share a position, and the next lower score takes the next one: 1, 1, 2.
  ByPlayer<int> GetPlayersWithPosition(std::span<const Player> players, Order order) const;

 private:
  static std::size_t Index(Player player) { return std::size_t(player) - 1; }

  std::array<double, 6> scoresByPlayer{};
};
