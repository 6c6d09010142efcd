#pragma once

#include <map>
#include <string>

#include "engine/base/Clock.h"

// Decides which errors are reported. If the same one were reported in every frame, there would be no room for others.
class ErrorNews {
 public:
  bool IsNews(const std::string& error) {
    double now = Clock::Get().RealTime();
    auto reported = reportedAt.find(error);
    if (reported != reportedAt.end() && now - reported->second < SECONDS_BETWEEN_SAME_ERRORS) return false;
    if (reportedAt.size() >= MOST_KNOWN_ERRORS) reportedAt.clear();
    reportedAt[error] = now;
    return true;
  }

 private:
  static constexpr double SECONDS_BETWEEN_SAME_ERRORS = 60;
  static constexpr std::size_t MOST_KNOWN_ERRORS = 100;

  // In real seconds since the start.
  std::map<std::string, double> reportedAt;
};
