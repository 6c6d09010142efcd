#pragma once

#include "engine/base/EnumNames.h"
#include "foundation/Difficulty.h"
#include "foundation/Enforce.h"

// Selects the value for the difficulty.
template <class Settings>
const Settings& ForDifficulty(Difficulty difficulty, const Settings& easy, const Settings& medium,
                              const Settings& hard) {
  if (difficulty == Difficulty::Hard) return hard;
  if (difficulty == Difficulty::Medium) return medium;
  if (difficulty != Difficulty::Easy) Enforce::Fail("Unexpected difficulty: " + EnumName(difficulty));
  return easy;
}
