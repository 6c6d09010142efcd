#pragma once

#include <array>
#include <concepts>
#include <cstdint>
#include <span>
#include <utility>
#include <vector>

#include "shell/match/Player.h"

// The scores of all players, which are never negative.
class Scores {
 public:
  enum class Order { AsGiven, BestFirst };
  template <class Value>
  using ByPlayer = std::vector<std::pair<Player, Value>>;

  Scores() = default;
  Scores(const Scores&) = default;
  Scores& operator=(const Scores&) = default;
  virtual ~Scores() = default;

  void Reset() { scoresByPlayer = {}; }
  void Set(Player player, double score);
  // Rounded down, and limited to the largest integer.
  std::int64_t Get(Player player) const;
  double GetAsDouble(Player player) const { return scoresByPlayer.at(Index(player)); }
  // These return the new score.
  double Increase(Player player, double amount);
  double Decrease(Player player, double amount) { return Increase(player, -amount); }
  // If the amount is an integer, the new score is returned rounded down.
  std::int64_t Increase(Player player, std::integral auto amount) {
    Increase(player, double(amount));
    return Get(player);
  }
  std::int64_t Decrease(Player player, std::integral auto amount) {
    Decrease(player, double(amount));
    return Get(player);
  }

  // Players with equal scores keep their order.
  ByPlayer<std::int64_t> GetPlayersScore(std::span<const Player> players, Order order) const;
  // Players with equal scores share a position, and the next lower score has the next one: 1, 1, 2.
  ByPlayer<int> GetPlayersWithPosition(std::span<const Player> players, Order order) const;

 protected:
  // The player whose score this player's points are added to.
  virtual Player Normalize(Player player) const { return player; }

 private:
  std::size_t Index(Player player) const { return std::size_t(Normalize(player)) - 1; }

  std::array<double, 6> scoresByPlayer{};
};
