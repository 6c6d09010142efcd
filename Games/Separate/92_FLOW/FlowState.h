#pragma once

#include <string>

#include "Games/Separate/92_FLOW/FlowBoard.h"
#include "toolkit/LevelProgress.h"

namespace Flow {

// How many hints a difficulty grants.
struct Settings {
  int startNumHints = 2;
  // How many levels the player must solve for the first free hint. Each later hint takes a level more than the last, up
  // to the maximum.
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
  // The higher this is, the more likely the player needs a hint. At most 1, and often negative. Wrong lines raise the
  // value, and right ones lower it. A hint on this level lowers it too, as the player then knows where to get one.
  float StucknessFactor() const;
  // Increases the level number. If the solved level earned a free hint, this adds it and returns true.
  bool CountSolvedLevel(const Settings& settings);

  std::string SerializeState() const;
  // Returns false and changes nothing if the text contains no valid board. Throws if it can't be read at all.
  bool DeserializeState(const std::string& text);
};

}  // namespace Flow
