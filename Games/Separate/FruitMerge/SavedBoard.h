#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/base/Json.h"
#include "foundation/Timers.h"

// The plain values of a saved game, and its compact text form.
namespace Watermelon {

using PauseFreeTimer = TimerExcludingAppPauses;

struct SavedFruit {
  int index = 0;
  Vec3 position;  // relative to the board
  Quaternion rotation;
  Vec2 velocity;
  float angularVelocity = 0;
  int ballId = 0;
  int framesSinceSpawn = 0;
  int framesInARowThatPushedNeighbours = 0;
  int framesInARowThatPushedFromWall = 0, framesInARowThatPushedFromBottomWall = 0;
  std::optional<PauseFreeTimer> timeOutOfBounds, timeSinceDropped;
};

// The state of the game at one moment. Undo also restores such a state.
struct SavedBoard {
  SavedFruit currentFruit;
  std::vector<SavedFruit> nextPreviewFruits, allBalls;
  int numMoves = 0;
  int ballN = 0;
  std::vector<int> newlySpawnedFruits;  // by their ballId
  int score = 0;
  std::optional<PauseFreeTimer> timeSinceLastSpawn;
  int currentHighestIndex = 0;
  float dropX = 0;
  std::optional<Vec2> lastDropFruitCollisionPoint;
  int lastDroppedFruitId = -1;

  std::string ToText() const;
  // Returns nothing if the text is damaged or describes an impossible state. The reason is logged.
  static std::optional<SavedBoard> FromText(const std::string& text);
};

// Values that an undo doesn't restore.
struct SavedCounters {
  int numUndosRemaining = 1;
  int numUndos = 0;
  int numSweeps = 0;
  std::optional<PauseFreeTimer> timeSoFarOnThisGame;

  std::string ToText() const;
  static std::optional<SavedCounters> FromText(const std::string& text);
};

// The state before a drop.
struct StateInf {
  std::string state;
  float dropX = 0;
  int newNextPreviewIndex = -1;

  JSON_MEMBERS(state, dropX, newNextPreviewIndex)
};

struct SaveStateInf {
  std::string mainState, extraState;
  // The states before the last two drops, which can still be undone.
  std::optional<StateInf> prevState{}, prevPrevState{};

  JSON_MEMBERS(mainState, extraState, prevState, prevPrevState)
};

// Values that outlive a single game.
struct PersistentInfo {
  int numSweepsRemaining = 1;

  JSON_MEMBERS(numSweepsRemaining)
};

}  // namespace Watermelon
