#pragma once

#include <concepts>
#include <string>
#include <vector>

#include "engine/base/Culture.h"
#include "engine/base/Json.h"
#include "foundation/Difficulty.h"

// A line of a game's statistics, as shown to the player.
struct Statistic {
  std::string key, value;

  Statistic() = default;
  Statistic(std::string key, std::string value) : key(std::move(key)), value(std::move(value)) {}
  Statistic(std::string key, std::integral auto value) : Statistic(std::move(key), std::to_string(value)) {}
  // With two decimals.
  Statistic(std::string key, float value) : Statistic(std::move(key), Culture::Current().Fixed(value, 2)) {}

  std::string ToString() const { return key + ":" + value; }
  bool operator==(const Statistic&) const = default;

  JSON_MEMBERS(key, value)
};

// The lines that are stored for each game and difficulty, in the order in which they are shown.
namespace Statistics {

enum class Place { Top, End };

std::vector<Statistic> GetStatistics(const std::string& gameId, Difficulty difficulty);
void SetStatistics(const std::string& gameId, Difficulty difficulty, const std::vector<Statistic>& statistics);
// Removes the lines with the same keys, and adds the new ones together at the top or at the end.
void UpdateStatistics(const std::string& gameId, Difficulty difficulty, const std::vector<Statistic>& statistics,
                      Place place);

}  // namespace Statistics
