#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Games/Separate/64_TAPMATCH/LevelJson.h"
#include "engine/base/Multicast.h"

namespace TapMatch {

// The plan of the chapters: the first has 10 levels, and each further one has 5 more than the one before it.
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

  // The level for a player who has come this far: after the last one the game goes on with the 51st.
  static constexpr int CappedLevelNumber(int uncapped) {
    constexpr int skipped = 50;
    if (uncapped < 1) return 1;
    if (uncapped <= TotalLevelsCount()) return uncapped;
    return (uncapped - skipped - 1) % (TotalLevelsCount() - skipped) + skipped + 1;
  }
};

// A place in a chapter and the level file that stands there, if any.
struct LevelConfig {
  int chapterNumber = 0;
  // From 1.
  int position = 0;
  std::string path;

  bool IsEmpty() const { return path.empty(); }
  // Chapter and position, for instance 03-07.
  std::string TrackingId() const;
  std::string ToString() const;
};

// The catalogue of all levels. They are numbered from 1 across all chapters; places without a level are skipped.
class LevelConfigs {
 public:
  explicit LevelConfigs(const LevelsJson& levels);

  int Count() const { return int(LinearPaths().size()); }
  // Throws when there is no such level.
  const std::string& GetLevelPath(int levelNumber) const;
  // Returns 0 and logs a warning for a file without a number.
  int GetLevelNumber(const std::string& path) const;
  // 0 for an unknown file.
  int GetChapterNumber(const std::string& path) const;
  // "N/A" for an unknown file.
  std::string GetTrackingName(const std::string& path) const;
  // Null for an unknown file.
  const LevelConfig* FindByPath(const std::string& path) const;

  // The functions below are for arranging levels. Once any level number has been asked for, all numbers are fixed, and
  // arranging doesn't change them.

  // Adds any missing places up to this one. The reference stays valid until the place is removed.
  LevelConfig& FindOrInitialize(int chapterNumber, int position);
  std::vector<LevelConfig*> FindAllByChapter(int chapterNumber);
  // All places that hold a level. The chapters come in the order in which they were added.
  std::vector<LevelConfig*> GetAllSorted();
  // The first place without a level. Skips chapters that have exactly as many places as planned, even if one of them is
  // empty. Null if no place is found.
  LevelConfig* FindOrInitializeFirstAvailable();
  // The later places of the chapter move forward by one.
  void Remove(const std::string& path);
  void ReplaceAtPosition(int chapterNumber, int position, const std::string& path);
  // The places from this position on move back by one.
  void InsertAtPosition(int chapterNumber, int position, const std::string& path);
  LevelsJson ToJson() const;

  // Raised with the path of each level that was added, removed or moved.
  Multicast<std::string> OnChanged;

 private:
  using Places = std::vector<std::unique_ptr<LevelConfig>>;
  struct ChapterPlaces {
    int chapterNumber;
    Places places;
  };

  Places& PlacesOf(int chapterNumber);
  void FixPositions(Places& places);
  const std::vector<std::string>& LinearPaths() const;

  // In the order in which they were added.
  std::vector<ChapterPlaces> chapters;
  mutable std::optional<std::vector<std::string>> linearPaths;
};

}  // namespace TapMatch
