/*
 * Turns a level number into target values, and picks two shapes and a scheme for each level.
 * PlanLevel depends on nothing but the number: it finds the chapter, reads that chapter's row, and
 * shifts the values by a rhythm that repeats every ten levels. ChooseThemes asks it for the number
 * of tiles and then decides level by level, looking back at the themes chosen so far, so its
 * result depends on the order of the levels and of the random draws.
 */
#include "tools/TapMatchLevels/LevelPlan.h"

#include <algorithm>
#include <cmath>

#include "Games/Separate/64_TAPMATCH/Level.h"
#include "Games/Separate/64_TAPMATCH/LevelConfigs.h"

using TapMatch::Chapter;
using TapMatch::Level;

namespace {

struct ChapterPlan {
  int fewestTiles, mostTiles, maxLayers, minIcons, maxIcons;
  double rest, ease, peak;
};

// The row at `chapter - 1` belongs to a chapter, so each chapter that a level number can fall into
// needs a row here.
constexpr ChapterPlan CHAPTERS[] = {
    {18, 42, 3, 4, 6, 0.98, 0.95, 0.90},   {33, 57, 4, 5, 9, 0.93, 0.84, 0.74},   {42, 78, 5, 5, 12, 0.90, 0.74, 0.55},
    {48, 84, 5, 5, 13, 0.87, 0.68, 0.48},  {54, 93, 6, 6, 15, 0.85, 0.60, 0.40},  {54, 99, 6, 6, 16, 0.84, 0.57, 0.36},
    {60, 105, 6, 6, 17, 0.83, 0.54, 0.34}, {66, 111, 7, 7, 18, 0.82, 0.50, 0.31}, {66, 117, 7, 7, 19, 0.81, 0.47, 0.29},
    {69, 120, 7, 7, 20, 0.80, 0.45, 0.28}, {75, 132, 8, 7, 20, 0.80, 0.43, 0.27}, {75, 141, 8, 7, 20, 0.80, 0.41, 0.26},
    {81, 150, 9, 7, 20, 0.80, 0.40, 0.25}};

// The rhythm of every ten levels: 1 is a rest, 0 an ordinary level, and -1 a peak.
constexpr double BREATH[] = {0.8, 0.3, 0, -0.2, -1, 1, 0.4, 0, -0.3, -1};

// Levels that introduce something stay easy.
bool IsTutorial(int number) { return number <= 3 || number == 5 || number == 9 || number == 12; }

}  // namespace

LevelPlan PlanLevel(int number) {
  int chapter = 1;
  while (number >= Chapter::FirstLevelNumber(chapter + 1)) ++chapter;
  int position = number - Chapter::FirstLevelNumber(chapter) + 1;
  const ChapterPlan& plan = CHAPTERS[chapter - 1];

  double breath = IsTutorial(number) ? 1 : BREATH[(number - 1) % 10];
  // Chapter 3 has ease 0.74, rest 0.90 and peak 0.55, so a breath of 0.8 gives 0.868, and one of
  // -0.2 gives 0.702.
  double ease = std::lerp(plan.ease, breath < 0 ? plan.peak : plan.rest, std::abs(breath));

  // The number of tiles increases during the chapter. It is smaller for rests, and differs between neighbouring levels.
  double progress = double(position - 1) / (Chapter::LevelsCount(chapter) - 1);
  // The sum can leave the range: at the end of a chapter, a peak with `number % 3 == 2` would get
  // 1.1.
  double size = std::clamp(0.2 + 0.5 * progress - 0.25 * breath + 0.15 * (number % 3 - 1), 0., 1.);
  int tiles = int(std::lerp(plan.fewestTiles, plan.mostTiles, size));
  if (number == 5 || number == 9 || number == 12) tiles = std::max(tiles, 27);
  if (number <= 3) tiles = 6 + 6 * number;

  // The exact comparison works because -1 comes unchanged from the table.
  bool isPeak = breath == -1 && chapter > 2;
  int maxIcons = std::min(plan.maxIcons + (isPeak ? 4 : 0), Level::ICON_NUMBERS_COUNT);
  return {number, chapter, position, tiles, plan.maxLayers, plan.minIcons, maxIcons, ease, chapter < 3 ? 0.1 : 0.35};
}

std::vector<Theme> ChooseThemes(const std::vector<Shape>& shapes, Random& random) {
  constexpr int shapeRest = 20, schemeRest = 2;
  std::vector<Theme> themes;
  // Looks back at the last `rest` themes, or at all of them while there are fewer. The cast lets
  // it compare schemes as well as shapes.
  auto isFresh = [&](int rest, auto field, int value) {
    int first = std::max(int(themes.size()) - rest, 0);
    return std::none_of(themes.begin() + first, themes.end(), [&](const Theme& t) { return int(t.*field) == value; });
  };
  std::vector<int> uses(shapes.size());
  for (int number = 1; number <= Chapter::TotalLevelsCount(); ++number) {
    int tiles = PlanLevel(number).tiles;
    auto strangeness = [&](int shape) {
      // The first layer should contain about half of the tiles. With many more or fewer, the shape would hardly be
      // visible.
      double share = double(shapes[shape].Count()) / tiles;
      // For 50 planned tiles, a shape of 24 adds nothing here, while one of 29 adds 1, as much as
      // one earlier use.
      double cost = std::abs(share - 0.48) * 10 + uses[shape] + random.Value();
      if (share < 0.3 || share > 0.75) cost += 20;
      // This is a penalty and not a ban, so a shape is found even if all of them were used
      // recently.
      return cost + (isFresh(shapeRest, &Theme::shape, shape) ? 0 : 1000);
    };
    int shape = 0;
    double least = strangeness(0);
    for (int other = 1; other < int(shapes.size()); ++other) {
      double cost = strangeness(other);
      if (cost < least) least = cost, shape = other;
    }
    ++uses[shape];

    int emblem, scheme;
    // Draws until the emblem fits, so there must be a small shape other than the main one, and a
    // symmetric one if the main shape is symmetric.
    do {
      emblem = random.Below(int(shapes.size()));
    } while (!shapes[emblem].IsSmall() || emblem == shape ||
             (shapes[shape].IsSymmetric() && !shapes[emblem].IsSymmetric()));
    // Two schemes can be blocked at a time, so this needs at least three to end.
    do {
      scheme = random.Below(int(Scheme::Count));
    } while (!isFresh(schemeRest, &Theme::scheme, scheme));
    themes.push_back({shape, emblem, Scheme(scheme)});
  }
  return themes;
}
