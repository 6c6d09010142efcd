#pragma once

#include <array>
#include <functional>
#include <optional>
#include <set>
#include <vector>

#include "engine/base/Math.h"
#include "foundation/Difficulty.h"

namespace Watermelon {

// The number of kinds of fruit, of which 0 is the smallest.
constexpr int KIND_COUNT = 11;
// Kinds below this count as small, and can be swept away.
constexpr int SMALL_KINDS = 4;
constexpr int RASPBERRY = 2, PEACH = 3;

// The points for merging two fruits of a kind.
int MergeScore(int kind);

// The values that depend on the difficulty.
struct Settings {
  float outOfBoundsTopY = 7;
  int numPreviewFruits = 3;
};
Settings GetSettings(Difficulty difficulty);

// Returns this player's variant of a numbered experiment, or nothing.
using Variants = std::function<std::optional<int>(int setting)>;

// All values that determine how the game feels. Lengths are in world units, and times in seconds unless noted.
struct Tuning {
  // The box, and the line above which fruits may not stay.
  float initialFruitPosYOff = 1;
  float outOfBoundsOffset = 0;
  float outOfBoundsLeniency = 0.17f;
  float outOfBoundsBaseTimeLimit = 2000;  // milliseconds

  // The widths of the fruits, in pixels on a board with the size `modelGameArea`.
  std::array<float, KIND_COUNT> modelFruitSizes{52, 67, 98, 116, 139, 177, 210, 255, 290, 356, 424};
  Vec2 modelGameArea{731, 903};

  // The weight of fruits, and how they fall.
  float gravity = 2;
  float linearDrag = 0.1f, angularDrag = 0.05f;
  float fruitFriction = 0.18f, wallFriction = 0.4f;
  float baseWeight = 1, weightIncreasePower = 1.2f;
  float initialDropSpeed = -6, initialMergedDropSpeed = -5;
  // Uses round colliders for these kinds, which roll better with them, or for all.
  bool alwaysUseCircleForRaspberry = true, alwaysUseCircleForPeach = true;
  bool useOnlyCircleColliders = false;
  // A dropped fruit is heavier by this factor, and by this weight in addition, until it touches something.
  float extraWeightFirstDropMultiplier = 1.3f, extraWeightFirstDropAdd = 0;

  // Merging.
  float mergePointX = 0.9f, mergePointY = 0.6f;
  bool mergePointOnlyForDroppedFruit = false;
  float mergeDelay = 0.15f, mergeZoomInTime = 0.15f;
  int initialHighestIndex = 4;

  // The correction of overlaps.
  float pushAwayMinOverlap = 0.13f;
  int maxChainPush = 1;
  float largeFruitOverlapThreshold = 0.4f, largeWallOverlapThreshold = 0.41f;

  // The queue, and the way of a fruit from there to its drop.
  float minTimeBetweenMoves = 0.7f;
  bool recenterAfterEachDrop = true;
  float previewFruitSpacing = 2.6f;
  float newPreviewFruitDelay = 0.1f, newPreviewFruitScaleInTime = 0.15f;
  float shufflePreviewFruitDelay = 0.3f;
  float previewToDropPointMoveTime = 0.5f;
  float showMovingToDropPointFrom = 0.5f;  // the fruit fades in after this fraction of the move's time

  // Undo and sweep.
  float undoDuration = 0.15f;
  bool limitUndosToOne = false;
  int maxSweepsPerGame = 1;
  float sweepFruitsDelayPerFruit = 0.3f;

  // The speeds from which collisions make the phone vibrate, in units per second.
  float minVelocityForFruitCollideHaptic = 1, minVelocityForWallCollideHaptic = 2;

  // Replaces these values by those of the player's variants.
  void ApplyAbSettings(const Variants& variants, Difficulty difficulty, Settings& settings);
  // The width of a kind of fruit for this player's variants at this difficulty, in the pixels of `modelFruitSizes`.
  float GetModelFruitSize(int index, Difficulty difficulty, const Variants& variants) const;
};

// The number of variants of each experiment, and the experiments that are closed to new players.
const std::vector<int>& AbRanges();
const std::set<int>& DeprecatedAbSettings();

}  // namespace Watermelon
