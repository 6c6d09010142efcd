#pragma once

#include <string>

#include "foundation/Log.h"

// The rule by which solved games bring a free hint: the first one after `extraHintEveryInitial` of them, each later one
// after one more, up to `extraHintEveryMax`. Counts a solved game in a record that is stored under these names, and
// returns whether it brought a hint.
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
