/*
 * Holds the score table and the experiments that adjust the game's feel. A setting's number leads
 * to the player's variant, and the variant is the index into a list of values. Without a usable
 * variant, the default from the header stays. ApplyAbSettings writes the chosen values into the
 * Tuning and the Settings, while fruit sizes are worked out on request by GetModelFruitSize and
 * leave modelFruitSizes unchanged.
 */
#include "Games/Separate/FruitMerge/Tuning.h"

#include <array>

#include "foundation/Enforce.h"
#include "foundation/ForDifficulty.h"

namespace Watermelon {
namespace {

constexpr std::array MERGE_SCORES{1, 3, 6, 11, 18, 26, 37, 50, 66, 100, 134};
// Kinds index the table directly, so a new kind needs a score here before this compiles.
static_assert(MERGE_SCORES.size() == KIND_COUNT);

// The numbers of the experiments.
enum Setting {
  // Each value is also the position of the setting in AbRanges, so inserting or removing one in
  // the middle would shift all that follow to the wrong ranges.
  DROP_WEIGHT_MULTIPLIER,
  DROP_WEIGHT_ADD,
  SWEEPS_PER_GAME,
  ONE_UNDO,
  TIME_LIMIT,
  SIZE_EASY,
  SIZE_MEDIUM,
  SIZE_HARD,
  OFFSET_EASY,
  OFFSET_MEDIUM,
  OFFSET_HARD,
  MERGE_POINT_X,
  MERGE_POINT_Y,
  PREVIEWS,
  LENIENCY,
  WEIGHT_POWER,
  BASE_WEIGHT,
  DRAG,
  OLD_FRUIT_FRICTION,
  WALL_FRICTION,
  MERGE_POINT_ONLY_FOR_DROPPED,
  TIME_BETWEEN_MOVES,
  UNUSED,
  FRUIT_FRICTION,
};

// The player's variant of a setting, if this version of the game knows it.
std::optional<int> Find(const Variants& variants, int setting) {
  std::optional<int> variant = variants(setting);
  if (!variant || !Enforce::InRange(*variant, 0, AbRanges()[setting])) return std::nullopt;
  return variant;
}

// Sets the value that belongs to the player's variant of an experiment.
template <class Value>
bool Choose(Value& value, const Variants& variants, int setting, const std::vector<Value>& values) {
  // Without a variant the value stays untouched, and the result tells the caller so. The list
  // needs one entry for each variant that AbRanges allows, or `at` throws.
  std::optional<int> variant = Find(variants, setting);
  if (variant) value = values.at(*variant);
  return variant.has_value();
}

float Choice(const Variants& variants, int setting, const std::vector<float>& values) {
  // The result is used as a factor, so 1 means no change.
  float value = 1;
  Choose(value, variants, setting, values);
  return value;
}

}  // namespace

int MergeScore(int kind) { return MERGE_SCORES.at(kind); }

// Only the number of previews depends on the difficulty; outOfBoundsTopY keeps its default.
Settings GetSettings(Difficulty difficulty) { return {.numPreviewFruits = ForDifficulty(difficulty, 3, 2, 1)}; }

// One entry per Setting, in the order of the enum. DROP_WEIGHT_MULTIPLIER comes first with 10
// variants, matching the 10 values in ApplyAbSettings, and FRUIT_FRICTION comes last with 12.
const std::vector<int>& AbRanges() {
  static const std::vector<int> ranges{10, 8, 4, 3, 10, 4, 4, 5, 4, 4, 4, 13, 8, 4, 8, 8, 7, 7, 8, 8, 2, 9, 4, 12};
  return ranges;
}

const std::set<int>& DeprecatedAbSettings() {
  static const std::set<int> deprecated{ONE_UNDO, OLD_FRUIT_FRICTION};
  return deprecated;
}

void Tuning::ApplyAbSettings(const Variants& variants, Difficulty difficulty, Settings& settings) {
  Choose(extraWeightFirstDropMultiplier, variants, DROP_WEIGHT_MULTIPLIER,
         {1.1f, 1.4f, 1.6f, 1.75f, 1.75f, 1.75f, 1.9f, 2.1f, 2.4f, 2.7f});
  Choose(extraWeightFirstDropAdd, variants, DROP_WEIGHT_ADD, {0, 0.1f, 0.2f, 0.2f, 0.2f, 0.3f, 0.4f, 0.5f});
  Choose(maxSweepsPerGame, variants, SWEEPS_PER_GAME, {1, 1, ForDifficulty(difficulty, 3, 2, 1), 99999});
  Choose(limitUndosToOne, variants, ONE_UNDO, {false, false, true});
  Choose(outOfBoundsBaseTimeLimit, variants, TIME_LIMIT, {1800, 2000, 2200, 2200, 2200, 2400, 2600, 2800, 3000, 3200});
  // The difficulty decides which of three experiments is asked; the values are the same for each.
  Choose(outOfBoundsOffset, variants, ForDifficulty(difficulty, OFFSET_EASY, OFFSET_MEDIUM, OFFSET_HARD),
         {0.1f, 0, 0, -0.1f});
  Choose(mergePointX, variants, MERGE_POINT_X,
         {0.3f, 0.4f, 0.5f, 0.6f, 0.7f, 0.8f, 0.85f, 0.9f, 0.9f, 0.9f, 0.9f, 0.95f, 1});
  Choose(mergePointY, variants, MERGE_POINT_Y, {0.3f, 0.4f, 0.5f, 0.6f, 0.6f, 0.6f, 0.7f, 0.8f});
  // Keeps the number for this difficulty, which the list below offers as a choice while the
  // setting itself is overwritten. If it is 2 on medium, the variants give 2, 2, 1 and 3.
  int usual = settings.numPreviewFruits;
  Choose(settings.numPreviewFruits, variants, PREVIEWS,
         {usual, usual, 1, difficulty == Difficulty::Medium ? 3 : usual});
  Choose(outOfBoundsLeniency, variants, LENIENCY, {0.15f, 0.17f, 0.17f, 0.17f, 0.19f, 0.21f, 0.23f, 0.25f});
  Choose(weightIncreasePower, variants, WEIGHT_POWER, {1.2f, 1.25f, 1.3f, 1.3f, 1.3f, 1.35f, 1.4f, 1.45f});
  Choose(baseWeight, variants, BASE_WEIGHT, {0.75f, 1, 1, 1, 1.25f, 1.5f, 1.75f});
  Choose(linearDrag, variants, DRAG, {0.1f, 0.1f, 0.1f, 0.1f, 0.15f, 0.1f, 0.2f});
  // Shares its setting with the linear drag, so one variant picks a pair, and both lists must have
  // the same length.
  Choose(angularDrag, variants, DRAG, {0.5f, 0.6f, 0.6f, 0.6f, 0.8f, 1, 1});
  // The closed experiment goes first: a player who still has a variant of it keeps that friction,
  // and the newer experiment is asked only if there is none.
  if (!Choose(fruitFriction, variants, OLD_FRUIT_FRICTION, {0.09f, 0.12f, 0.12f, 0.12f, 0.12f, 0.15f, 0.18f, 0.21f})) {
    Choose(fruitFriction, variants, FRUIT_FRICTION,
           {0.12f, 0.15f, 0.165f, 0.18f, 0.18f, 0.18f, 0.18f, 0.195f, 0.21f, 0.225f, 0.24f, 0.27f});
  }
  Choose(wallFriction, variants, WALL_FRICTION, {0.3f, 0.4f, 0.4f, 0.4f, 0.4f, 0.5f, 0.6f, 0.7f});
  Choose(mergePointOnlyForDroppedFruit, variants, MERGE_POINT_ONLY_FOR_DROPPED, {false, true});
  Choose(minTimeBetweenMoves, variants, TIME_BETWEEN_MOVES, {0.45f, 0.5f, 0.55f, 0.6f, 0.65f, 0.7f, 0.7f, 0.7f, 0.7f});
}

float Tuning::GetModelFruitSize(int index, Difficulty difficulty, const Variants& variants) const {
  struct Scale {
    float usual;
    Setting setting;
    std::vector<float> byVariant;
  };
  // Kinds from 6 up get slightly different factors. On easy, kind 6 with variant 3 is 210 * 0.98 *
  // 0.99 * 0.98, about 199.7 pixels wide.
  bool isLarge = index >= 6;
  const Scale easy{isLarge ? 0.98f * 0.99f : 0.98f, SIZE_EASY, {1, 1, 0.99f, 0.98f}};
  const Scale medium{1, SIZE_MEDIUM, {1, 1, isLarge ? 0.99f : 1, 0.99f}};
  const Scale hard{isLarge ? 1.0135f : 1.0135f * 1.01f, SIZE_HARD, {1.02f, 1.01f, 1, 1, 0.99f}};
  const Scale& scale = ForDifficulty(difficulty, easy, medium, hard);
  return modelFruitSizes.at(index) * scale.usual * Choice(variants, scale.setting, scale.byVariant);
}

}  // namespace Watermelon
