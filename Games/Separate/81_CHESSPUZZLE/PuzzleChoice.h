#pragma once

#include "Games/Separate/81_CHESSPUZZLE/PuzzleProgress.h"
#include "Games/Separate/81_CHESSPUZZLE/PuzzlesDB2.h"
#include "engine/base/Random.h"
#include "foundation/Difficulty.h"

namespace ChessPuzzles {

// Which variants of the game's A/B tests this installation has; none where a test is off.
using AbVariants = std::array<std::optional<int>, 9>;

// What the scene can tune.
struct ChoiceTuning {
  float favourTestingWeaknessesAmount = 9;
  float randomizePuzzleWeightingsAmount = 2;
  AbVariants abVariants{};
};

// Weighs up which puzzle suits the player now: near the rating, unseen, popular, unlike the last ones, and rather of a
// kind that the player found hard. Made anew for every choice.
class PuzzleChoice {
 public:
  struct Score {
    float total = 0;
    float failedBefore = 0, slowBefore = 0, hardThemes = 0;  // the parts that come from the player's history
    int themesPlayed = 0;
    int hardestTheme = -1;
    float hardestThemeRatio = -99999;
  };

  // Forgets recent results that lack their puzzle.
  PuzzleChoice(StateForDiff& state, const StateShared& history, const ChoiceTuning& tuning,
               const std::vector<std::uint32_t>& badPuzzles, Random& random);

  // None, and the log says so, when there are no puzzles at all.
  std::optional<PuzzleCompact> SelectNextPuzzle(PuzzlesDB2& puzzles) const;
  Score CalculateScore(const PuzzleCompact& puzzle) const;
  // How the player's history speaks for the puzzle, for the hidden text.
  std::string Explain(const PuzzleCompact& puzzle, const std::vector<ThemeName>& themesMap) const;

 private:
  const std::vector<PuzzleResult>& PastResultsOf(const PuzzleCompact& puzzle) const;
  void AddWeaknesses(const PuzzleCompact& puzzle, const std::vector<PuzzleResult>& results, Score& score) const;
  void AddHardThemes(const PuzzleCompact& puzzle, Score& score) const;
  float SimilarityPenalty(const PuzzleCompact& puzzle) const;
  // The factor that an A/B test applies to a part of the score.
  float Multiplier(int abIndex) const;

  const StateForDiff& state;
  const StateShared& history;
  const ChoiceTuning& tuning;
  const std::vector<std::uint32_t>& badPuzzles;
  Random& random;
  float averageSolveTime = 0;
  float averageThemeDifficulty = 0;
  int themesWithResults = 0;
};

// The time in which a puzzle is to be solved, in milliseconds.
int GetTargetTime(Difficulty difficulty, const AbVariants& abVariants);
// Moves the player's rating after a puzzle.
void AdjustUserRating(StateForDiff& state, Difficulty difficulty, const PuzzleResult& result,
                      const AbVariants& abVariants);
void ConstrainRating(StateForDiff& state);
// "S:12s, F:30s"
std::string PastResultsToString(const std::vector<PuzzleResult>& results);

}  // namespace ChessPuzzles
