#include "Games/Separate/64_TAPMATCH/LevelConfigs.h"

#include <fmt/format.h>

#include <algorithm>
#include <cctype>
#include <map>
#include <optional>
#include <set>
#include <stdexcept>

#include "foundation/Log.h"

namespace TapMatch {
namespace {

std::optional<int> ParseChapter(std::string_view text) {
  constexpr std::string_view word = "Chapter";
  if (text.size() != word.size() + 2 || !text.starts_with(word)) return {};
  char tens = text[word.size()], ones = text[word.size() + 1];
  if (!std::isdigit(static_cast<unsigned char>(tens)) || !std::isdigit(static_cast<unsigned char>(ones))) return {};
  return (tens - '0') * 10 + ones - '0';
}

}  // namespace

std::string LevelConfig::TrackingId() const { return fmt::format("{:02}-{:02}", chapterNumber, position); }

LevelConfigs::LevelConfigs(const LevelsJson& levels) {
  // A later entry for the same place wins.
  std::map<std::pair<int, int>, std::string> pathsByPlace;
  for (const LevelsLevelJson& level : levels.levels) {
    std::optional<int> chapter = ParseChapter(level.chapter);
    if (!chapter) continue;
    if (level.position < 1) {
      Log::Warning(fmt::format("{} has no place in its chapter: {}", level.path, level.position));
      continue;
    }
    pathsByPlace[{*chapter, level.position}] = level.path;
  }

  std::map<int, int> numberedByChapter;
  std::set<std::string> numberedPaths;
  for (const auto& [place, path] : pathsByPlace) {
    auto [chapter, position] = place;
    if (path.empty()) continue;
    configs.push_back({chapter, position, path});
    if (chapter < 1 || chapter > Chapter::CHAPTERS_COUNT) continue;
    if (++numberedByChapter[chapter] > Chapter::LevelsCount(chapter)) continue;
    if (!numberedPaths.insert(path).second) throw std::logic_error("Level is listed twice: " + path);
    linearLevelConfigs.push_back(int(configs.size()) - 1);
  }
}

const std::string& LevelConfigs::GetLevelPath(int levelNumber) const {
  if (levelNumber < 1 || levelNumber > Count()) {
    throw std::out_of_range("Invalid level number: " + std::to_string(levelNumber));
  }
  return configs[linearLevelConfigs[levelNumber - 1]].path;
}

const LevelConfig* LevelConfigs::Find(int chapterNumber, int position) const {
  auto config = std::ranges::find_if(configs, [&](const LevelConfig& config) {
    return config.chapterNumber == chapterNumber && config.position == position;
  });
  return config == configs.end() ? nullptr : &*config;
}

const LevelConfig* LevelConfigs::FindByPath(const std::string& path) const {
  auto config = std::ranges::find(configs, path, &LevelConfig::path);
  return config == configs.end() ? nullptr : &*config;
}

int LevelConfigs::GetLevelNumber(const std::string& path) const {
  auto isPath = [&](int config) { return configs[config].path == path; };
  auto number = std::ranges::find_if(linearLevelConfigs, isPath);
  if (number != linearLevelConfigs.end()) return int(number - linearLevelConfigs.begin()) + 1;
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

}  // namespace TapMatch
