#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "foundation/ModelBase.h"

// The best scores of a game and level: of all time, and of each of the last 30 days.
class TemporalHighscores : public ModelBase {
 public:
  // Empty until it is loaded.
  explicit TemporalHighscores(std::string storageId) : ModelBase("TemporalHighscores", std::move(storageId)) {}
  TemporalHighscores(const std::string& gameId, int level);
  // There is one record for each game and level, which is kept for the whole run.
  static TemporalHighscores& FindOrInitialize(const std::string& gameId, int level = 0);
  static std::string GetStorageId(const std::string& gameId, int level) { return gameId + "." + std::to_string(level); }

  std::string gameId;
  int level = 0;

  // Without fractions.
  std::int64_t GetToday() { return ToWhole(GetTodayAsDouble()); }
  std::int64_t GetWeek() { return ToWhole(GetWeekAsDouble()); }
  std::int64_t GetMonth() { return ToWhole(GetMonthAsDouble()); }
  std::int64_t GetAllTime() const { return ToWhole(allTimeHighscore); }
  double GetTodayAsDouble() { return GetLastDays(1); }
  double GetWeekAsDouble() { return GetLastDays(7); }
  double GetMonthAsDouble() { return GetLastDays(30); }
  double GetAllTimeAsDouble() const { return allTimeHighscore; }
  // 0 if there was no score.
  double GetLastDays(std::size_t days);

  // Saves the score if it is the best of the day or of all time.
  void TrackScore(double score);

  // Shifts the daily scores to the current date. The functions above that use them do this first.
  void Normalize();
  // Inserts this many days without a score before the others.
  void ShiftDailyScores(int nDaysToShift);

  void Load() override;
  void Save() override;

 private:
  static std::int64_t ToWhole(double score);

  // Starting with today; 0 for days without a score.
  std::vector<double> dailyScores;
  double allTimeHighscore = 0;
  std::chrono::local_days dateOfLastDailyScore = std::chrono::floor<std::chrono::days>(NEVER_LOCAL);
};
