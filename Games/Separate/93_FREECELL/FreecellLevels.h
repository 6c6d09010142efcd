#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

namespace Freecell {

struct LevelInf {
  int index = 0;
  std::uint16_t diff = 0;
  bool aceExposed = false;

  std::string ToString() const;
};

// The difficulty of each numbered deal, from 0 to 65535, and whether an ace is exposed at its start.
class FreecellLevels {
 public:
  // Loads the file that comes with the game. Returns nothing if it is missing or damaged, which is logged.
  static std::optional<FreecellLevels> Load();
  // Throws if the bytes are not a level file. A file can still be loaded if only its last section is truncated or
  // missing.
  static FreecellLevels Read(std::string bytes);
  // Ranks the deals by any measure of difficulty, of which only the order matters.
  static FreecellLevels FromGrades(std::span<const double> grades);

  int Count() const { return int(levels.size()); }
  std::uint16_t Difficulty(int level) const { return levels[level]; }
  // Throws if the file contains no information about the level.
  bool IsAnyAceExposedAtStart(int level) const;
  LevelInf Describe(int level) const { return {level, levels[level], IsAnyAceExposedAtStart(level)}; }
  // Sorted from the easiest to the hardest, and then by number.
  const std::vector<LevelInf>& LevelsOrdered() const;

  std::string Bytes() const;

 private:
  std::vector<std::uint16_t> levels;
  // One bit for each level, starting with the lowest bit of the first byte.
  std::string aceExposed;
  // Computed when it is first needed.
  mutable std::vector<LevelInf> levelsOrdered;
};

}  // namespace Freecell
