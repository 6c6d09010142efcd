#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "foundation/Difficulty.h"
#include "foundation/Model.h"
#include "foundation/RunningStatistics.h"

// Chooses the words of a word game: easier or harder ones as the difficulty asks, and none that came up lately.
class WordCommon {
 public:
  using WordTest = std::function<bool(const std::string&)>;

  explicit WordCommon(const std::string& key);

  // A word in capitals, from a list that begins with the easiest words. Nothing when the list has none that passes the
  // test. Each step of extra easiness, up to 5, keeps more to the beginning of the list.
  std::optional<std::string> SelectWord(const std::vector<std::string>& solutions, Difficulty difficulty,
                                        const WordTest& wordIsOk, int extraEasiness = 0);
  static std::optional<std::string> SelectWord(const std::vector<std::string>& solutions, Difficulty difficulty,
                                               const WordTest& wordIsOk, int extraEasiness,
                                               const std::vector<std::string>& recentWords);

 private:
  Model model;
  RollingWindow<std::string> recentWords;
};
