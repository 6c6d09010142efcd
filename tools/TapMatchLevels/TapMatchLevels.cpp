// Makes the levels of the tile-matching game: it builds them from drawn shapes, lets simulated players judge them and
// keeps for each place the one that suits it best.
//
//   tapmatch_levels MASKS RESULTS FOLDER PICTURES [THREADS]
//
// MASKS is the file with the shapes. RESULTS is a text file that collects the chosen levels. FOLDER receives the level
// files and their index, PICTURES a drawing of each chapter to look at.

#include <fmt/format.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <sstream>

#include "Games/Separate/64_TAPMATCH/LevelInitializer.h"
#include "Games/Separate/64_TAPMATCH/LevelLoader.h"
#include "engine/base/Files.h"
#include "tools/TapMatchLevels/LevelPictures.h"
#include "tools/TapMatchLevels/LevelPlan.h"
#include "tools/TapMatchLevels/Players.h"
#include "tools/Work/ResumableWork.h"

using namespace TapMatch;

namespace {

constexpr int DESIGNS = 6;

TileSet AllIcons() {
  TileSet icons;
  for (int icon = 1; icon <= Level::ICON_NUMBERS_COUNT; ++icon) icons.otherIconNumbers.push_back(icon);
  return icons;
}

// What is wrong with a shape, 0 for nothing: too few or too many free tiles, or too much out of sight.
double Faults(const LevelDesign& design, const LevelPlan& plan) {
  auto level = LevelLoader::LoadLevel(design.ToJson(1), nullptr);
  double count = double(level->allTiles.size()), free = double(level->accessibleTiles.size());
  double hidden = double(std::ranges::count_if(level->allTiles, &Tile::IsFullyCovered));
  double faults = std::max(hidden / count - plan.maxHidden, 0.) * 3;
  faults += std::max(6 - free, 0.) * 0.2;
  if (plan.number > 3) faults += std::max(free / count - 0.6, 0.);
  // A shape should be more than its first layer.
  if (design.layers.size() < 2) faults += 1;
  return faults + std::max(std::abs(count / plan.tiles - 1) - 0.15, 0.);
}

struct Rating {
  double careful = 0, novice = 0;
  int fewestChoices = 99;

  double Ease() const { return (careful + novice) / 2; }
};

Rating Rate(const LevelJson& json, int games, Random& random) {
  Rating rating;
  auto play = [&](Skill skill) {
    auto level = LevelLoader::LoadLevel(json, std::make_shared<GameLevelInitializer>(AllIcons(), random));
    Game game = Play(*level, skill, random);
    rating.fewestChoices = std::min(rating.fewestChoices, game.fewestChoices);
    return double(game.isWon) / games;
  };
  for (int i = 0; i < games; ++i) {
    rating.careful += play(Skill::Careful);
    rating.novice += play(Skill::Novice);
  }
  return rating;
}

// The number of icons that makes the level as hard as planned.
int FitIcons(const LevelDesign& design, const LevelPlan& plan, Random& random) {
  int low = plan.minIcons, high = std::min(plan.maxIcons, design.TileCount() / 3);
  while (low < high) {
    int middle = (low + high) / 2;
    if (Rate(design.ToJson(middle), 40, random).Ease() > plan.ease) {
      low = middle + 1;
    } else {
      high = middle;
    }
  }
  return low;
}

// The very first level can't be lost: three icons in one layer.
LevelJson FirstLevel() { return {.iconsCount = 3, .layers = {{{"t t t", "t t t", "t t t"}}}}; }

std::string MakeLevel(const LevelPlan& plan, const Theme& theme, const std::vector<Shape>& shapes) {
  if (plan.number == 1) return "1 1 1 square, " + ToJson(FirstLevel());

  Random random(plan.number);
  std::vector<std::pair<double, LevelDesign>> designs;
  for (int i = 0; i < 150; ++i) {
    DesignWish wish{shapes[theme.shape], shapes[theme.emblem], theme.scheme, plan.tiles, plan.maxLayers};
    LevelDesign design = Design(wish, random);
    designs.emplace_back(Faults(design, plan), std::move(design));
  }
  std::ranges::stable_sort(designs, {}, [](const auto& design) { return design.first; });

  std::string best;
  double least = 0;
  for (int i = 0; i < DESIGNS; ++i) {
    const auto& [faults, design] = designs[i];
    LevelJson json = design.ToJson(FitIcons(design, plan, random));
    Rating rating = Rate(json, 100, random);
    // Fewer than three tiles to choose from is luck.
    double cost = faults + std::abs(rating.Ease() - plan.ease) + 0.03 * std::max(3 - rating.fewestChoices, 0);
    // Powers help over a hard level, but not over a hopeless one.
    cost += std::max(0.4 - rating.careful, 0.);
    if (!best.empty() && cost >= least) continue;
    least = cost;
    best =
        fmt::format("{:.2f} {:.2f} {:.2f} {}, {}", plan.ease, rating.careful, rating.novice, design.name, ToJson(json));
  }
  return best;
}

}  // namespace

int main(int argc, char** argv) {
  if (argc < 5) {
    std::puts("Usage: tapmatch_levels MASKS RESULTS FOLDER PICTURES [THREADS]");
    return 1;
  }
  auto shapes = ReadShapes(argv[1]);
  Random random(1);
  auto themes = ChooseThemes(shapes, random);
  auto results = RunResumably(argv[2], Chapter::TotalLevelsCount(), argc > 5 ? std::atoi(argv[5]) : 3,
                              [&](int index) { return MakeLevel(PlanLevel(index + 1), themes[index], shapes); });

  std::filesystem::path folder = argv[3], pictures = argv[4];
  LevelsJson index;
  std::vector<Caption> captions;
  for (int number = 1; number <= int(results.size()); ++number) {
    LevelPlan plan = PlanLevel(number);
    const std::string& result = results[number - 1];
    std::size_t start = result.find('{');
    std::string chapter = fmt::format("Chapter{:02}", plan.chapter);
    std::string path = fmt::format("{}-Level{:02}.json", chapter, plan.position);
    WriteFile(folder / path, result.substr(start));
    index.levels.push_back({chapter, plan.position, path});

    auto level = FromJson<LevelJson>(result.substr(start));
    captions.push_back({fmt::format("{}: {} icons {}", number, level.iconsCount, result.substr(0, start - 2)), level});
    if (plan.position < Chapter::LevelsCount(plan.chapter)) continue;
    DrawLevels(pictures / (chapter + ".svg"), captions);
    captions.clear();
  }
  WriteFile(folder / "Levels.json", ToJson(index));
}
