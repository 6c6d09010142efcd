#pragma once

#include <cmath>
#include <string>

#include "engine/base/Json.h"
#include "engine/base/Math.h"
#include "foundation/DebugOptions.h"

// How many games a player has won and lost, as the statistics page shows it.
struct BaseStatistics {
  int totalSuccesses = 0;
  int totalFails = 0;

  void AddResult(bool succeeded) { CountUp(succeeded ? totalSuccesses : totalFails); }
  bool HasResults() const { return totalSuccesses > 0 || totalFails > 0; }
  // -1 before the first result.
  float PercentSuccess() const {
    std::int64_t results = std::int64_t(totalSuccesses) + totalFails;
    return results == 0 ? -1 : float(totalSuccesses) * 100 / float(results);
  }
  std::string PercentSuccessStr() const { return std::to_string(std::lrint(PercentSuccess())) + "%"; }
  // The text that the player sees. There may be no result, as another life takes back the loss.
  std::string ShownPercentage() const { return HasResults() ? PercentSuccessStr() : "0%"; }
  std::string ToString() const {
    return "[succ:" + std::to_string(totalSuccesses) + ", fail:" + std::to_string(totalFails) + "]";
  }
  static DebugOptions::Category AddDebugOptionsCategory(DebugOptions& options) {
    return options.CreateCategory("Stats");
  }

  JSON_MEMBERS(totalSuccesses, totalFails)
  JSON_COMPUTED(PercentSuccess(), PercentSuccessStr())
};

// The same for word games, with the number of guesses.
struct WordGameStatistics : BaseStatistics {
  int totalGuesses = 0;
  // The lowest number of guesses so far; -1 if there is none.
  int bestGuesses = -1;

  // The average per game, and per game won; -1 if there are none.
  float AverageGuesses() const { return Average(std::int64_t(totalSuccesses) + totalFails); }
  float AverageGuesses2() const { return Average(totalSuccesses); }
  std::string ToString() const {
    return "[succ:" + std::to_string(totalSuccesses) + ", fail:" + std::to_string(totalFails) +
           ", totalGuesses:" + std::to_string(totalGuesses) + ", bestGuesses:" + std::to_string(bestGuesses) + "]";
  }

  JSON_MEMBERS(totalSuccesses, totalFails, totalGuesses, bestGuesses)

 private:
  float Average(std::int64_t games) const { return games == 0 ? -1 : float(totalGuesses) / float(games); }
};
