#pragma once

#include <string>

#include "Games/Separate/92_FLOW/FlowBoard.h"
#include "toolkit/LevelProgress.h"

namespace Flow {

// How generous a difficulty is.
struct Settings {
  int startNumHints = 2;
  // Solved levels for the first free hint; each later one takes a level more, up to the maximum.
  int extraHintEveryInitial = 4, extraHintEveryMax = 6;
};

// What is kept of the line puzzle for each difficulty, with the board as the player left it.
struct StateForDiff : LevelProgress {
  int numSolvedSinceLastHintGift = 0;
  int currentExtraHintEvery = 0;
  Board board;

  StateForDiff() = default;
  explicit StateForDiff(const Settings& settings)
      : LevelProgress{.numHintsRemaining = settings.startNumHints},
        currentExtraHintEvery(settings.extraHintEveryInitial) {}

  void BeginLevel(FlowLevel newLevel);
  // How likely the player needs a hint, up to 1: wrong lines raise it, right ones lower it, and who took a hint on this
  // level knows where to get one.
  float StucknessFactor() const;
  // Goes on to the next level number. Whether the player gets a free hint for it.
  bool CountSolvedLevel(const Settings& settings);

  std::string SerializeState() const;
  // False when the text holds no sound board; then nothing has changed. Throws when it can't be read at all.
  bool DeserializeState(const std::string& text);
};

}  // namespace Flow
