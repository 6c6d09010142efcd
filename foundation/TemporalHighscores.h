#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "foundation/ModelBase.h"

// The best scores of one game and level: of all time, and of each of the last 30 days.
class TemporalHighscores : public ModelBase {
 public:
  // Empty until it is loaded.
  explicit TemporalHighscores(std::string storageId) : ModelBase("TemporalHighscores", std::move(storageId)) {}
  TemporalHighscores(const std::string& gameId, int level);
  // The one record of that game and level, kept for the whole run.
  static TemporalHighscores& FindOrInitialize(const std::string& gameId, int level = 0);
  static std::string GetStorageId(const std::string& gameId, int level) { return gameId + "." + std::to_string(level); }

  std::string gameId;
  int level = 0;

  // Without their fractions.
  std::int64_t GetToday() { return ToWhole(GetTodayAsDouble()); }
  std::int64_t GetWeek() { return ToWhole(GetWeekAsDouble()); }
  std::int64_t GetMonth() { return ToWhole(GetMonthAsDouble()); }
  std::int64_t GetAllTime() const { return ToWhole(allTimeHighscore); }
  double GetTodayAsDouble() { return GetLastDays(1); }
  double GetWeekAsDouble() { return GetLastDays(7); }
  double GetMonthAsDouble() { return GetLastDays(30); }
  double GetAllTimeAsDouble() const { return allTimeHighscore; }
  // 0 when there was no score.
  double GetLastDays(std::size_t days);

  // Saves when it was a best of the day or of all time.
  void TrackScore(double score);

  // Moves the days on to today, as each of the above does first.
  void Normalize();
  // Puts so many days without a score before the others.
  void ShiftDailyScores(int nDaysToShift);

  void Load() override;
  void Save() override;

 private:
  static std::int64_t ToWhole(double score);

  // Today's first; days without a score have 0.
  std::vector<double> dailyScores;
  double allTimeHighscore = 0;
  std::chrono::local_days dateOfLastDailyScore = std::chrono::floor<std::chrono::days>(NEVER_LOCAL);
};
