/*
 * Turns the level index into places per chapter and numbers the levels for play. The constructor
 * files each usable entry under its chapter and position; a place's position is its index plus 1,
 * which FixPositions restores after an insertion or removal. LinearPaths strings the chapters
 * together once and keeps the result, so level numbers come from that list, while chapter numbers
 * and tracking names come from the places as they stand. ToJson gives the arrangement back as an
 * index.
 */
#include "Games/Separate/64_TAPMATCH/LevelConfigs.h"

#include <fmt/format.h>

#include <algorithm>
#include <cctype>
#include <optional>
#include <set>
#include <stdexcept>
#include <utility>

#include "foundation/Log.h"

namespace TapMatch {
namespace {

// The highest position that is accepted, far above any real one, so that a damaged index can't ask for endless places.
constexpr int MAX_POSITION = 1000;

// Takes exactly two digits: Chapter03 gives 3, while Chapter3 and Chapter003 give nothing. The
// length is checked first, so that both digits can be read.
std::optional<int> ParseChapter(std::string_view text) {
  constexpr std::string_view word = "Chapter";
  if (text.size() != word.size() + 2 || !text.starts_with(word)) return {};
  char tens = text[word.size()], ones = text[word.size() + 1];
  // isdigit is undefined for negative values, which a plain char can have.
  if (!std::isdigit(static_cast<unsigned char>(tens)) || !std::isdigit(static_cast<unsigned char>(ones))) return {};
  return (tens - '0') * 10 + ones - '0';
}

}  // namespace

std::string LevelConfig::TrackingId() const { return fmt::format("{:02}-{:02}", chapterNumber, position); }

std::string LevelConfig::ToString() const { return fmt::format("LevelConfig {}/{} {}", chapterNumber, position, path); }

LevelConfigs::LevelConfigs(const LevelsJson& levels) {
  for (const LevelsLevelJson& level : levels.levels) {
    std::optional<int> chapter = ParseChapter(level.chapter);
    if (!chapter) continue;
    if (level.position < 1 || level.position > MAX_POSITION) {
      Log::Warning(fmt::format("{} has no place in its chapter: {}", level.path, level.position));
      continue;
    }
    // A later entry for the same place wins.
    FindOrInitialize(*chapter, level.position).path = level.path;
  }
}

// Goes through the planned chapter numbers in order, however the chapters were added, and skips
// any that is missing. The list is stored only at the end, so after a throw the next call starts
// anew.
const std::vector<std::string>& LevelConfigs::LinearPaths() const {
  if (linearPaths) return *linearPaths;
  std::vector<std::string> paths;
  std::set<std::string> numbered;
  for (int number = 1; number <= Chapter::CHAPTERS_COUNT; ++number) {
    auto chapter = std::ranges::find(chapters, number, &ChapterPlaces::chapterNumber);
    if (chapter == chapters.end()) continue;
    int left = Chapter::LevelsCount(number);
    for (const auto& config : chapter->places) {
      if (config->IsEmpty()) continue;
      // Only places with a level use up the plan. Chapter 1 has room for 10, so its eleventh level
      // gets no number, though FindByPath still finds it.
      if (left-- == 0) break;
      if (!numbered.insert(config->path).second) throw std::logic_error("Level is listed twice: " + config->path);
      paths.push_back(config->path);
    }
  }
  return linearPaths.emplace(std::move(paths));
}

const std::string& LevelConfigs::GetLevelPath(int levelNumber) const {
  if (levelNumber < 1 || levelNumber > Count()) {
    throw std::out_of_range("Invalid level number: " + std::to_string(levelNumber));
  }
  return LinearPaths()[levelNumber - 1];
}

int LevelConfigs::GetLevelNumber(const std::string& path) const {
  const std::vector<std::string>& paths = LinearPaths();
  auto level = std::ranges::find(paths, path);
  if (level != paths.end()) return int(level - paths.begin()) + 1;
  Log::Warning(path + " is not part of linear levels.");
  return 0;
}

int LevelConfigs::GetChapterNumber(const std::string& path) const {
  const LevelConfig* config = FindByPath(path);
  return config ? config->chapterNumber : 0;
}

std::string LevelConfigs::GetTrackingName(const std::string& path) const {
  const LevelConfig* config = FindByPath(path);
  return config ? config->TrackingId() : "N/A";
}

const LevelConfig* LevelConfigs::FindByPath(const std::string& path) const {
  // An empty path would otherwise match the first empty place.
  if (path.empty()) return nullptr;
  for (const ChapterPlaces& chapter : chapters) {
    for (const auto& config : chapter.places) {
      if (config->path == path) return config.get();
    }
  }
  return nullptr;
}

// Adds a missing chapter at the end, even for a mere query. That can move the list in memory, so
// an earlier reference to a chapter's places may no longer hold, while the configs stay where they
// are behind their pointers.
LevelConfigs::Places& LevelConfigs::PlacesOf(int chapterNumber) {
  auto chapter = std::ranges::find(chapters, chapterNumber, &ChapterPlaces::chapterNumber);
  if (chapter == chapters.end()) chapter = chapters.insert(chapter, {chapterNumber, {}});
  return chapter->places;
}

// The position must be at least 1. With 3 places, asking for position 5 adds the empty places 4
// and 5 and returns the last.
LevelConfig& LevelConfigs::FindOrInitialize(int chapterNumber, int position) {
  Places& places = PlacesOf(chapterNumber);
  while (int(places.size()) < position) {
    places.push_back(std::make_unique<LevelConfig>(LevelConfig{chapterNumber, int(places.size()) + 1, {}}));
  }
  return *places[position - 1];
}

std::vector<LevelConfig*> LevelConfigs::FindAllByChapter(int chapterNumber) {
  std::vector<LevelConfig*> configs;
  for (const auto& config : PlacesOf(chapterNumber)) configs.push_back(config.get());
  return configs;
}

std::vector<LevelConfig*> LevelConfigs::GetAllSorted() {
  std::vector<LevelConfig*> configs;
  for (const ChapterPlaces& chapter : chapters) {
    for (const auto& config : chapter.places) {
      if (!config->IsEmpty()) configs.push_back(config.get());
    }
  }
  return configs;
}

LevelConfig* LevelConfigs::FindOrInitializeFirstAvailable() {
  for (const ChapterPlaces& chapter : chapters) {
    int count = Chapter::LevelsCount(chapter.chapterNumber);
    if (int(chapter.places.size()) == count) continue;
    for (int position = 1; position <= count; ++position) {
      LevelConfig& config = FindOrInitialize(chapter.chapterNumber, position);
      if (config.IsEmpty()) return &config;
    }
  }
  return nullptr;
}

void LevelConfigs::FixPositions(Places& places) {
  for (int i = 0; i < int(places.size()); ++i) {
    if (places[i]->position == i + 1) continue;
    places[i]->position = i + 1;
    if (!places[i]->IsEmpty()) OnChanged.Raise(places[i]->path);
  }
}

void LevelConfigs::Remove(const std::string& path) {
  const LevelConfig* config = FindByPath(path);
  if (!config) return;
  // A copy, as path may refer to the string inside the config that is erased below.
  std::string removed = path;
  Places& places = PlacesOf(config->chapterNumber);
  std::erase_if(places, [&](const auto& place) { return place.get() == config; });
  FixPositions(places);
  OnChanged.Raise(removed);
}

void LevelConfigs::ReplaceAtPosition(int chapterNumber, int position, const std::string& path) {
  LevelConfig& config = FindOrInitialize(chapterNumber, position);
  if (config.path == path) return;
  // The level leaves its former place, and config stays valid, as only the pointers move. With A,
  // B, C in a chapter, putting A at position 3 replaces C, and the removal then leaves B, A.
  Remove(path);
  std::string replaced = std::exchange(config.path, path);
  if (!replaced.empty()) OnChanged.Raise(replaced);
  if (!path.empty()) OnChanged.Raise(path);
}

void LevelConfigs::InsertAtPosition(int chapterNumber, int position, const std::string& path) {
  // If the level already has an earlier place in this chapter, its removal moves the others up by one.
  const LevelConfig* present = FindByPath(path);
  // With A, B, C, D, moving A to position 2 opens a gap at 3. Once A's old place is gone, the
  // order is B, A, C, D, with A at 2.
  if (present && present->chapterNumber == chapterNumber && present->position < position) ++position;

  Places& places = PlacesOf(chapterNumber);
  if (position <= int(places.size())) {
    places.insert(places.begin() + position - 1,
                  std::make_unique<LevelConfig>(LevelConfig{chapterNumber, position, {}}));
  } else {
    FindOrInitialize(chapterNumber, position);
  }
  FixPositions(places);
  ReplaceAtPosition(chapterNumber, position, path);
}

LevelsJson LevelConfigs::ToJson() const {
  std::vector<const ChapterPlaces*> sorted;
  for (const ChapterPlaces& chapter : chapters) sorted.push_back(&chapter);
  std::ranges::sort(sorted, {}, &ChapterPlaces::chapterNumber);

  LevelsJson json;
  for (const ChapterPlaces* chapter : sorted) {
    int position = 0;
    for (const auto& config : chapter->places) {
      if (config->IsEmpty()) continue;
      // Numbers only the places that hold a level, so gaps close: levels at positions 1 and 3 are
      // written as 1 and 2.
      json.levels.push_back({fmt::format("Chapter{:02}", chapter->chapterNumber), ++position, config->path});
    }
  }
  return json;
}

}  // namespace TapMatch
