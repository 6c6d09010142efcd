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

// How hard each numbered deal is, and whether an ace lies open at its start.
class FreecellLevels {
 public:
  // The file that comes with the game. None when it is missing or damaged, which is logged.
  static std::optional<FreecellLevels> Load();
  // Throws when the bytes are no level file. One that ends inside its last part still loads.
  static FreecellLevels Read(std::string bytes);
  // Ranks the deals by any measure of difficulty; only the order counts.
  static FreecellLevels FromGrades(std::span<const double> grades);

  int Count() const { return int(levels.size()); }
  std::uint16_t Difficulty(int level) const { return levels[level]; }
  // Throws when the file says nothing about the level.
  bool IsAnyAceExposedAtStart(int level) const;
  LevelInf Describe(int level) const { return {level, levels[level], IsAnyAceExposedAtStart(level)}; }
  // From the easiest to the hardest; equal ones by number.
  const std::vector<LevelInf>& LevelsOrdered() const;

  std::string Bytes() const;

 private:
  std::vector<std::uint16_t> levels;
  // One bit for each level, the lowest first.
  std::string aceExposed;
  // Made when it is first asked for.
  mutable std::vector<LevelInf> levelsOrdered;
};

}  // namespace Freecell
