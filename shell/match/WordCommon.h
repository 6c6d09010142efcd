#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "foundation/Difficulty.h"
#include "foundation/Model.h"
#include "foundation/RunningStatistics.h"

// Chooses the words of a word game according to the difficulty, avoiding recent ones.
class WordCommon {
 public:
  using WordTest = std::function<bool(const std::string&)>;

  explicit WordCommon(const std::string& key);

  // Returns a word in capitals from a list that starts with the easiest words, or nothing if it finds none that passes
  // the test. Each step of extra easiness prefers words closer to the start of the list. For Difficulty::Hard, more
  // than 5 steps have no further effect.
  std::optional<std::string> SelectWord(const std::vector<std::string>& solutions, Difficulty difficulty,
                                        const WordTest& wordIsOk, int extraEasiness = 0);
  static std::optional<std::string> SelectWord(const std::vector<std::string>& solutions, Difficulty difficulty,
                                               const WordTest& wordIsOk, int extraEasiness,
                                               const std::vector<std::string>& recentWords);

 private:
  Model model;
  RollingWindow<std::string> recentWords;
};
