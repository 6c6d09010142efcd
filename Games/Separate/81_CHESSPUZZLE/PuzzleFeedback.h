#pragma once

#include "Games/Separate/81_CHESSPUZZLE/PuzzleProgress.h"

namespace ChessPuzzles {

struct PuzzleResultWithId {
  std::uint32_t id = 0;
  std::int64_t time = 0;
  bool succ = false;
  int hints = 0;

  JSON_MEMBERS(id, time, succ, hints)
};

// Everything that is known about a player's progress, to go with the player's feedback about the puzzles.
struct Feedback {
  // The last results on this difficulty, and those of all other puzzles.
  std::vector<PuzzleResultWithId> recents, rest;
  int elo = 0, level = 0;
  std::int64_t curPuzzId = -1, curPuzzTime = 0;
  int curPuzzHintsUsed = 0;
  bool failedAlready = false, finishedAlready = false;

  Feedback(const StateForDiff& state, const StateShared& history, std::int64_t timeSoFarOnThisPuzzle);

  JSON_MEMBERS(recents, rest, elo, level, curPuzzId, curPuzzTime, curPuzzHintsUsed, failedAlready, finishedAlready)
};

}  // namespace ChessPuzzles
