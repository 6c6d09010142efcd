#pragma once

#include <string>

#include "Games/Separate/92_FLOW/FlowBoard.h"
#include "toolkit/LevelProgress.h"

namespace Flow {

// How many hints a difficulty grants.
struct Settings {
  int startNumHints = 2;
  // Solved levels for the first free hint; each later one takes a level more, up to the maximum.
  int extraHintEveryInitial = 4, extraHintEveryMax = 6;
};

// The progress that is stored for each difficulty, with the board as the player left it.
struct StateForDiff : LevelProgress {
  int numSolvedSinceLastHintGift = 0;
  int currentExtraHintEvery = 0;
  Board board;

  StateForDiff() = default;
  explicit StateForDiff(const Settings& settings)
      : LevelProgress{.numHintsRemaining = settings.startNumHints},
        currentExtraHintEvery(settings.extraHintEveryInitial) {}

  void BeginLevel(FlowLevel newLevel);
  // How likely it is that the player needs a hint, up to 1. Wrong lines raise the value, and right ones lower it. So
  // does a hint on this level, as the player then knows where to get one.
  float StucknessFactor() const;
  // Increases the level number. Returns whether the player gets a free hint for it.
  bool CountSolvedLevel(const Settings& settings);

  std::string SerializeState() const;
  // Returns false and changes nothing if the text contains no valid board. Throws if it can't be read at all.
  bool DeserializeState(const std::string& text);
};

}  // namespace Flow
