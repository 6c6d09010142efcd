// Creates the levels of the tile-matching game: builds them from drawn shapes, lets simulated players rate them, and
// chooses the most suitable one for each position.
//
//   tapmatch_levels MASKS RESULTS FOLDER PICTURES [THREADS]
//
// MASKS is the file with the shapes. RESULTS is a text file in which the chosen levels are collected. The level files
// and their index are written to FOLDER, and a picture of each chapter to PICTURES.

#include <fmt/format.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <tuple>

#include "Games/Separate/64_TAPMATCH/LevelInitializer.h"
#include "Games/Separate/64_TAPMATCH/LevelLoader.h"
#include "engine/base/Files.h"
#include "tools/TapMatchLevels/LevelPictures.h"
#include "tools/TapMatchLevels/LevelPlan.h"
#include "tools/TapMatchLevels/Players.h"
#include "tools/Work/ResumableWork.h"

using namespace TapMatch;

namespace {

// How many designs are tried for each level, and the maximum if none of them is suitable.
constexpr int DESIGNS = 3, MAX_DESIGNS = 12;
constexpr double GOOD_COST = 0.12;
// A careful player should win every level at least this often.
constexpr double LEAST_CAREFUL = 0.4;
constexpr float MOST_EXTRA_TILES = 1.4f;

TileSet AllIcons() {
  TileSet icons;
  for (int icon = 1; icon <= Level::ICON_NUMBERS_COUNT; ++icon) icons.otherIconNumbers.push_back(icon);
  return icons;
}

// How many layers hide the tile.
int DepthOf(const Tile& tile) {
  int depth = 0;
  for (const Layer* above = tile.GetLayer()->GetNext(); above; above = above->GetNext()) {
    depth += above->IsAreaFull(tile.X(), tile.Y(), Level::TILE_SIZE, Level::TILE_SIZE);
  }
  return depth;
}

// Rates the faults of a design, such as too few or too many free tiles, or too many hidden ones. 0 means that it has
// none.
double Faults(const LevelDesign& design, const LevelPlan& plan) {
  auto level = LevelLoader::LoadLevel(design.ToJson(1), nullptr);
  double count = double(level->allTiles.size()), free = double(level->accessibleTiles.size());
  double hidden = double(std::ranges::count_if(level->allTiles, &Tile::IsFullyCovered));
  double faults = std::max(hidden / count - plan.maxHidden, 0.) * 6;
  int deepest = 0;
  for (const Tile* tile : level->allTiles) deepest = std::max(deepest, DepthOf(*tile));
  faults += std::max(deepest - 4, 0);
  faults += std::max(6 - free, 0.) * 0.2;
  // Harder levels should have fewer free tiles.
  if (plan.number > 3) faults += std::abs(free / count - (0.15 + 0.4 * plan.ease)) + std::max(free / count - 0.6, 0.);
  // There should be more than one layer.
  if (design.layers.size() < 2) faults += 1;
  double size = count / plan.tiles;
  return faults + std::max({0.85 - size, size - MOST_EXTRA_TILES, 0.});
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

// Finds the number of different icons that makes the level as hard as planned.
int FitIcons(const LevelDesign& design, const LevelPlan& plan, Random& random) {
  int low = plan.minIcons, high = std::min(plan.maxIcons, design.TileCount() / 3);
  while (low < high) {
    int middle = (low + high) / 2;
    if (Rate(design.ToJson(middle), 20, random).Ease() > plan.ease) {
      low = middle + 1;
    } else {
      high = middle;
    }
  }
  return low;
}

// The layer, x and y of all tiles.
using Places = std::vector<std::tuple<int, int, int>>;

Places PlacesOf(const LevelJson& json) {
  Places places;
  auto level = LevelLoader::LoadLevel(json, nullptr);
  for (const Tile* tile : level->allTiles) places.emplace_back(tile->GetLayer()->index, tile->X(), tile->Y());
  std::ranges::sort(places);
  return places;
}

bool IsLikeAnyOf(const std::vector<Places>& others, const Places& places) {
  return std::ranges::any_of(others, [&](const Places& other) {
    Places common;
    std::ranges::set_intersection(places, other, std::back_inserter(common));
    return double(common.size()) > 0.7 * double(std::max(places.size(), other.size()));
  });
}

// The very first level can't be lost: three icons in one layer.
LevelJson FirstLevel() { return {.iconsCount = 3, .layers = {{{"t t t", "t t t", "t t t"}}}}; }

// Returns an empty text if all designs that were tried are like those to avoid.
std::string MakeLevel(const LevelPlan& plan, const Theme& theme, const std::vector<Shape>& shapes,
                      const std::vector<Places>& avoided = {}) {
  if (plan.number == 1) return "1 1 1 square, " + ToJson(FirstLevel());

  Random random(plan.number);
  std::vector<std::pair<double, LevelDesign>> designs;
  for (int i = 0; i < 150; ++i) {
    // With a large shape, it takes more tiles than planned to make the level deep.
    int tiles = int(float(plan.tiles) * random.Range(1.f, MOST_EXTRA_TILES));
    DesignWish wish{shapes[theme.shape], shapes[theme.emblem], theme.scheme, tiles, plan.maxLayers};
    LevelDesign design = Design(wish, random);
    designs.emplace_back(Faults(design, plan), std::move(design));
  }
  std::ranges::stable_sort(designs, {}, [](const auto& design) { return design.first; });

  std::string best;
  double least = 0;
  int played = 0;
  for (const auto& [faults, design] : designs) {
    if (played == MAX_DESIGNS || (played >= DESIGNS && least <= GOOD_COST)) break;
    if (IsLikeAnyOf(avoided, PlacesOf(design.ToJson(1)))) continue;
    ++played;
    LevelJson json = design.ToJson(FitIcons(design, plan, random));
    Rating rating = Rate(json, 60, random);
    // Players can use powers in a hard level, but it must not be hopeless.
    while (rating.careful < LEAST_CAREFUL && json.iconsCount > plan.minIcons) {
      --json.iconsCount;
      rating = Rate(json, 60, random);
    }
    // With fewer than three tiles to choose from, winning is a matter of luck.
    double cost = faults + std::abs(rating.Ease() - plan.ease) + 0.03 * std::max(3 - rating.fewestChoices, 0);
    cost += std::max(LEAST_CAREFUL - rating.careful, 0.);
    if (!best.empty() && cost >= least) continue;
    least = cost;
    best =
        fmt::format("{:.2f} {:.2f} {:.2f} {}, {}", plan.ease, rating.careful, rating.novice, design.name, ToJson(json));
  }
  return best;
}

LevelJson LevelOf(const std::string& result) { return FromJson<LevelJson>(result.substr(result.find('{'))); }

// Replaces levels that are like an earlier one.
void SetTwinsApart(const std::filesystem::path& file, std::vector<std::string>& results,
                   const std::vector<Theme>& themes, const std::vector<Shape>& shapes) {
  std::vector<Places> earlier;
  for (int i = 0; i < int(results.size()); ++i) {
    if (IsLikeAnyOf(earlier, PlacesOf(LevelOf(results[i])))) {
      std::string other = MakeLevel(PlanLevel(i + 1), themes[i], shapes, earlier);
      if (other.empty()) {
        std::printf("Level %d stays like another one\n", i + 1);
      } else {
        KeepResult(file, i, other);
        results[i] = other;
      }
    }
    earlier.push_back(PlacesOf(LevelOf(results[i])));
  }
}

void WriteLevels(const std::vector<std::string>& results, const std::filesystem::path& folder,
                 const std::filesystem::path& pictures) {
  LevelsJson index;
  std::vector<Caption> captions;
  for (int number = 1; number <= int(results.size()); ++number) {
    LevelPlan plan = PlanLevel(number);
    const std::string& result = results[number - 1];
    std::string text = result.substr(result.find('{')), notes = result.substr(0, result.find(", {"));
    std::string chapter = fmt::format("Chapter{:02}", plan.chapter);
    std::string path = fmt::format("{}-Level{:02}.json", chapter, plan.position);
    WriteFile(folder / path, text);
    index.levels.push_back({chapter, plan.position, path});

    LevelJson level = LevelOf(result);
    captions.push_back({fmt::format("{}: {} icons {}", number, level.iconsCount, notes), level});
    if (plan.position < Chapter::LevelsCount(plan.chapter)) continue;
    DrawLevels(pictures / (chapter + ".svg"), captions);
    captions.clear();
  }
  WriteFile(folder / "Levels.json", ToJson(index));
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
  SetTwinsApart(argv[2], results, themes, shapes);
  WriteLevels(results, argv[3], argv[4]);
}
