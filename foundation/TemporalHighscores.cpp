/*
 * Keeps a list of daily bests, today's first, beside the best score of all time. The list is only
 * meaningful together with the date of its first entry, so reading and tracking go through
 * Normalize, which moves both to the current day. Load and Save carry the two as a pair.
 */
#include "foundation/TemporalHighscores.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <stdexcept>

#include "engine/base/Culture.h"
#include "engine/base/Text.h"
#include "foundation/Container.h"
#include "foundation/Log.h"

using std::chrono::days;
using std::chrono::floor;

namespace {

constexpr std::string_view DAILY_SCORES_PREF = "dailyScores";
constexpr std::string_view ALL_TIME_HIGHSCORE_PREF = "allTimeHighscore";
constexpr std::string_view DATE_OF_LAST_DAILY_SCORE_AT_PREF = "dateOfLastDailyScore";

constexpr int DAYS_KEPT = 30;

// The numbers are separated by commas, so they are always written with a decimal point.
std::vector<double> ParseScores(const std::string& text) {
  std::vector<double> scores;
  if (text.empty()) return scores;
  for (const std::string& piece : Split(text, ',')) {
    auto score = Culture::Invariant().ParseDouble(piece);
    if (!score) throw std::runtime_error("Not a score: " + piece);
    scores.push_back(*score);
  }
  return scores;
}

}  // namespace

TemporalHighscores::TemporalHighscores(const std::string& gameId, int level)
    : TemporalHighscores(GetStorageId(gameId, level)) {
  this->gameId = gameId;
  this->level = level;
  TemporalHighscores::Load();
}

TemporalHighscores& TemporalHighscores::FindOrInitialize(const std::string& gameId, int level) {
  auto& all = Container::instance().GetOrMake<std::map<std::string, TemporalHighscores>>();
  // The record is constructed, and thereby loaded, only if its key is new. References to map
  // elements survive later insertions.
  return all.try_emplace(GetStorageId(gameId, level), gameId, level).first->second;
}

std::int64_t TemporalHighscores::ToWhole(double score) {
  // 2^63 itself doesn't fit into 64 signed bits, so the upper limit is the next smaller double.
  return std::int64_t(std::clamp(score, -0x1p63, std::nextafter(0x1p63, 0)));
}

void TemporalHighscores::Normalize() {
  auto today = floor<days>(Clock::Get().LocalNow());
  // With scores 5, 2 and a date three days ago, the list becomes 0, 0, 0, 5, 2. If the clock went
  // back, the number is negative and nothing is shifted.
  int passed = int((today - dateOfLastDailyScore).count());
  if (passed > DAYS_KEPT) {
    dailyScores.clear();
  } else {
    ShiftDailyScores(std::max(passed, 0));
  }
  dateOfLastDailyScore = today;
}

void TemporalHighscores::ShiftDailyScores(int nDaysToShift) {
  dailyScores.insert(dailyScores.begin(), nDaysToShift, 0);
  if (dailyScores.size() > DAYS_KEPT) dailyScores.resize(DAYS_KEPT);
}

double TemporalHighscores::GetLastDays(std::size_t count) {
  Normalize();
  // Starting at 0 means that negative scores are never returned.
  double best = 0;
  for (std::size_t i = 0; i < std::min(count, dailyScores.size()); ++i) best = std::max(best, dailyScores[i]);
  return best;
}

void TemporalHighscores::TrackScore(double score) {
  Normalize();
  bool isBestOfDay = dailyScores.empty() || score > dailyScores[0];
  bool isBestEver = score > allTimeHighscore;
  // The shift made by Normalize isn't saved here, but nothing is lost: the stored scores and date
  // still match, so it is repeated after the next Load.
  if (!isBestOfDay && !isBestEver) return;
  if (dailyScores.empty()) dailyScores.push_back(score);
  if (isBestOfDay) dailyScores[0] = score;
  if (isBestEver) allTimeHighscore = score;
  Save();
}

void TemporalHighscores::Load() {
  allTimeHighscore = GetPrefDoubleWithIntFallback(ALL_TIME_HIGHSCORE_PREF, 0);
  try {
    dailyScores = ParseScores(GetPrefString(DAILY_SCORES_PREF, ""));
  } catch (...) {
    Log::CurrentException();
    // Unreadable daily scores are dropped as a whole, while the best of all time, read before, is
    // kept.
    dailyScores.clear();
  }
  dateOfLastDailyScore = floor<days>(GetPrefDateTime(DATE_OF_LAST_DAILY_SCORE_AT_PREF, NEVER_LOCAL));
}

void TemporalHighscores::Save() {
  std::string text;
  for (double score : dailyScores) text.append(text.empty() ? "" : ",").append(Culture::Invariant().General(score));
  SetPrefString(DAILY_SCORES_PREF, text);
  SetPrefDouble(ALL_TIME_HIGHSCORE_PREF, allTimeHighscore);
  SetPrefDateTime(DATE_OF_LAST_DAILY_SCORE_AT_PREF, dateOfLastDailyScore);
  ModelBase::Save();
}
