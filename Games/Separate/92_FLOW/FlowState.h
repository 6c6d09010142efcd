#pragma once

#include <cstdint>
#include <string>

#include "Games/Separate/92_FLOW/FlowBoard.h"
#include "engine/base/Json.h"

namespace Flow {

// How generous a difficulty is.
struct Settings {
  int startNumHints = 2;
  // Solved levels for the first free hint; each later one takes a level more, up to the maximum.
  int extraHintEveryInitial = 4, extraHintEveryMax = 6;
};

// What is kept of the line puzzle for each difficulty, with the board as the player left it.
struct StateForDiff {
  int level = 0;  // counts from 0
  int numHintsRemaining = 0;
  std::int64_t timeSoFarOnThisPuzzleMs = 0;
  int hintsUsed = 0;  // on this level
  int numSolvedSinceLastHintGift = 0;
  int currentExtraHintEvery = 0;
  Board board;

  StateForDiff() = default;
  explicit StateForDiff(const Settings& settings)
      : numHintsRemaining(settings.startNumHints), currentExtraHintEvery(settings.extraHintEveryInitial) {}

  // Goes on to the next level number. Whether the player gets a free hint for it.
  bool CountSolvedLevel(const Settings& settings);

  std::string Serialize() const;
  // False when the text holds no sound board; then nothing has changed. Throws when it can't be read at all.
  bool Deserialize(const std::string& text);
};

}  // namespace Flow
