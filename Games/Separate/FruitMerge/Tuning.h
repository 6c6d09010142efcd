#pragma once

#include <array>
#include <functional>
#include <optional>
#include <set>
#include <vector>

#include "engine/base/Math.h"
#include "foundation/Difficulty.h"

namespace Watermelon {

// Fruits come in this many kinds, 0 is the smallest.
constexpr int KIND_COUNT = 11;
// Kinds below this one count as small, and can be swept away.
constexpr int SMALL_KINDS = 4;
constexpr int RASPBERRY = 2, PEACH = 3;

// What the player gets for two fruits of a kind that become one.
int MergeScore(int kind);

// What differs between the difficulties.
struct Settings {
  float outOfBoundsTopY = 7;
  int numPreviewFruits = 3;
};
Settings GetSettings(Difficulty difficulty);

// Gives the variant of a numbered experiment that this player plays, or nothing.
using Variants = std::function<std::optional<int>(int setting)>;

// Every number that makes the game feel as it does. Lengths are in units of the world, times in seconds unless they say
// otherwise.
struct Tuning {
  // Of the box, and of the line that fruits may not stand above.
  float initialFruitPosYOff = 1;
  float outOfBoundsOffset = 0;
  float outOfBoundsLeniency = 0.17f;
  float outOfBoundsBaseTimeLimit = 2000;  // milliseconds

  // How wide the fruits are, in pixels of a board of that size.
  std::array<float, KIND_COUNT> modelFruitSizes{52, 67, 98, 116, 139, 177, 210, 255, 290, 356, 424};
  Vec2 modelGameArea{731, 903};

  // How fruits fall and weigh.
  float gravity = 2;
  float linearDrag = 0.1f, angularDrag = 0.05f;
  float fruitFriction = 0.18f, wallFriction = 0.4f;
  float baseWeight = 1, weightIncreasePower = 1.2f;
  float initialDropSpeed = -6, initialMergedDropSpeed = -5;
  // Kinds with a shaped collider that roll better without it; or all of them.
  bool alwaysUseCircleForRaspberry = true, alwaysUseCircleForPeach = true;
  bool useOnlyCircleColliders = false;
  // A fruit weighs more until it touches something for the first time.
  float extraWeightFirstDropMultiplier = 1.3f, extraWeightFirstDropAdd = 0;

  // Merging.
  float mergePointX = 0.9f, mergePointY = 0.6f;
  bool mergePointOnlyForDroppedFruit = false;
  float mergeDelay = 0.15f, mergeZoomInTime = 0.15f;
  int initialHighestIndex = 4;

  // Overlaps that are put right by hand.
  float pushAwayMinOverlap = 0.13f;
  int maxChainPush = 1;
  float largeFruitOverlapThreshold = 0.4f, largeWallOverlapThreshold = 0.41f;

  // From the queue to the drop.
  float minTimeBetweenMoves = 0.7f;
  bool recenterAfterEachDrop = true;
  float previewFruitSpacing = 2.6f;
  float newPreviewFruitDelay = 0.1f, newPreviewFruitScaleInTime = 0.15f;
  float shufflePreviewFruitDelay = 0.3f;
  float previewToDropPointMoveTime = 0.5f;
  float showMovingToDropPointFrom = 0.5f;  // the part of that move after which the fruit fades in

  // Help for the player.
  float undoDuration = 0.15f;
  bool limitUndosToOne = false;
  int maxSweepsPerGame = 1;
  float sweepFruitsDelayPerFruit = 0.3f;

  // How hard hits are that the phone answers, in units per second.
  float minVelocityForFruitCollideHaptic = 1, minVelocityForWallCollideHaptic = 2;

  // Puts in place of these numbers what the player's variants say.
  void ApplyAbSettings(const Variants& variants, Difficulty difficulty, Settings& settings);
  // Of those that this player meets at this difficulty.
  float GetModelFruitSize(int index, Difficulty difficulty, const Variants& variants) const;
};

// How many variants each experiment has, and those that new players no longer take part in.
const std::vector<int>& AbRanges();
const std::set<int>& DeprecatedAbSettings();

}  // namespace Watermelon
