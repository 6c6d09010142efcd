#pragma once

#include <string>

#include "foundation/Log.h"

// Counts a solved game, and returns whether it earned a free hint. The first hint takes `extraHintEveryInitial` solved
// games. Each later one takes one game more than the last, up to `extraHintEveryMax`. Some games store the members of
// the record under these names, so they must not change.
template <class Record, class Settings>
bool CountTowardsHint(Record& record, const Settings& settings) {
  ++record.numSolvedSinceLastHintGift;
  if (record.currentExtraHintEvery <= 0) {
    record.currentExtraHintEvery = settings.extraHintEveryInitial;
    Log::Warning("Setting CurrentExtraHintEvery to initial value " + std::to_string(record.currentExtraHintEvery) +
                 ", as was 0");
  }
  if (record.numSolvedSinceLastHintGift < record.currentExtraHintEvery) return false;
  record.numSolvedSinceLastHintGift = 0;
  ++record.numHintsRemaining;
  if (record.currentExtraHintEvery < settings.extraHintEveryMax) ++record.currentExtraHintEvery;
  return true;
}
