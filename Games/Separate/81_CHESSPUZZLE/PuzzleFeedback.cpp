/*
 * Copies the player's progress into a flat record for output as JSON. Without a current puzzle its
 * id is -1, which no real id can be, as those are unsigned.
 */
#include "Games/Separate/81_CHESSPUZZLE/PuzzleFeedback.h"

#include <algorithm>

namespace ChessPuzzles {

Feedback::Feedback(const StateForDiff& state, const StateShared& history, std::int64_t timeSoFarOnThisPuzzle)
    : elo(int(state.userRating)),
      level(state.level),
      curPuzzId(state.puzzle ? std::int64_t(state.puzzle->id) : -1),
      curPuzzTime(timeSoFarOnThisPuzzle),
      curPuzzHintsUsed(state.numHintsUsedThisPuzzle),
      failedAlready(state.failedAlready),
      finishedAlready(state.finishedAlready) {
  for (const RecentPuzzleInf& recent : state.recentPuzzles) {
    if (recent.puzzle) recents.push_back({recent.puzzle->id, recent.timeTakenMs, recent.succeeded, recent.hintsUsed});
  }
  for (const auto& [id, results] : history.allSolvedPuzzles) {
    // A puzzle among the recent ones is left out with all its results, so that no id appears in
    // both lists.
    if (std::ranges::count(recents, id, &PuzzleResultWithId::id) > 0) continue;
    for (const PuzzleResult& result : results) {
      rest.push_back({id, result.timeTakenMs, result.succeeded, result.hintsUsed});
    }
  }
}

}  // namespace ChessPuzzles
