#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "Games/Separate/64_TAPMATCH/LevelJson.h"

namespace TapMatch {

// The plan of the chapters: the first has 10 levels, each further one 5 more.
class Chapter {
 public:
  static constexpr int CHAPTERS_COUNT = 13;

  static constexpr int LevelsCount(int chapterNumber) {
    int count = 5 * chapterNumber + 5;
    return count < 100 ? count : 100;
  }
  static constexpr int FirstLevelNumber(int chapterNumber) {
    int number = 1;
    for (int chapter = 1; chapter < chapterNumber; ++chapter) number += LevelsCount(chapter);
    return number;
  }
  static constexpr int TotalLevelsCount() { return FirstLevelNumber(CHAPTERS_COUNT + 1) - 1; }
};

// Where a level file stands in the chapters.
struct LevelConfig {
  int chapterNumber = 0;
  int position = 0;
  std::string path;

  // Chapter and position, for instance 03-07.
  std::string TrackingId() const;
};

// The catalogue of all levels. They are numbered from 1 through all chapters; gaps use up no number.
class LevelConfigs {
 public:
  explicit LevelConfigs(const LevelsJson& levels);

  int Count() const { return int(linearLevelConfigs.size()); }
  // Throws when there is no such level.
  const std::string& GetLevelPath(int levelNumber) const;
  // None when no level lies at that place.
  const LevelConfig* Find(int chapterNumber, int position) const;

  // 0 and a warning for a file without a number.
  int GetLevelNumber(const std::string& path) const;
  // 0 for an unknown file.
  int GetChapterNumber(const std::string& path) const;
  // "N/A" for an unknown file.
  std::string GetTrackingName(const std::string& path) const;

 private:
  const LevelConfig* FindByPath(const std::string& path) const;

  std::vector<LevelConfig> configs;
  // Indexes into the above, in the order of the level numbers.
  std::vector<int> linearLevelConfigs;
};

}  // namespace TapMatch
