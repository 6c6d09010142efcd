/*
 * Holds one non-negative number per slot and derives whole scores and rankings from it. Index
 * passes each player through Normalize first, so players who are normalized to the same one share
 * a slot. Increase relies on Set to stop a negative amount at 0.
 */
#include "shell/match/Scores.h"

#include <algorithm>
#include <functional>
#include <limits>
#include <set>

void Scores::Set(Player player, double score) { scoresByPlayer.at(Index(player)) = std::max(0.0, score); }

std::int64_t Scores::Get(Player player) const {
  // As a double, LARGEST is rounded up to 2^63, which no longer fits the integer, so the
  // comparison must be strict.
  constexpr std::int64_t LARGEST = std::numeric_limits<std::int64_t>::max();
  double score = GetAsDouble(player);
  return score < double(LARGEST) ? std::int64_t(score) : LARGEST;
}

double Scores::Increase(Player player, double amount) {
  Set(player, GetAsDouble(player) + amount);
  return GetAsDouble(player);
}

Scores::ByPlayer<std::int64_t> Scores::GetPlayersScore(std::span<const Player> players, Order order) const {
  ByPlayer<std::int64_t> scores;
  for (Player player : players) scores.emplace_back(player, Get(player));
  if (order == Order::BestFirst) {
    std::ranges::stable_sort(scores, std::greater(), [](const auto& entry) { return entry.second; });
  }
  return scores;
}

Scores::ByPlayer<int> Scores::GetPlayersWithPosition(std::span<const Player> players, Order order) const {
  ByPlayer<std::int64_t> scores = GetPlayersScore(players, order);
  // The position is 1 plus the number of higher distinct scores: 50, 30, 30, 10 give 1, 2, 2, 3.
  std::set<std::int64_t, std::greater<>> distinct;
  for (const auto& [player, score] : scores) distinct.insert(score);
  ByPlayer<int> positions;
  for (const auto& [player, score] : scores) {
    positions.emplace_back(player, 1 + int(std::distance(distinct.begin(), distinct.find(score))));
  }
  return positions;
}
