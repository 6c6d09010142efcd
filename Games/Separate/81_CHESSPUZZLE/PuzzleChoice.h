#pragma once

#include "Games/Separate/81_CHESSPUZZLE/PuzzleProgress.h"
#include "Games/Separate/81_CHESSPUZZLE/PuzzlesDB2.h"
#include "engine/base/Random.h"
#include "foundation/Difficulty.h"

namespace ChessPuzzles {

// The variants of the game's A/B tests that this installation has; empty if a test is off.
using AbVariants = std::array<std::optional<int>, 9>;

// The values that the scene and the A/B tests can tune.
struct ChoiceTuning {
  float favourTestingWeaknessesAmount = 9;
  float randomizePuzzleWeightingsAmount = 2;
  AbVariants abVariants{};
};

// Chooses the puzzle that suits the player best: near the player's rating, new, popular, unlike the last ones, and
// preferably of a kind that the player found hard. Created again for every choice.
class PuzzleChoice {
 public:
  struct Score {
    float total = 0;
    float failedBefore = 0, slowBefore = 0, hardThemes = 0;  // the parts that come from the player's history
    int themesPlayed = 0;
    int hardestTheme = -1;
    float hardestThemeRatio = -99999;
  };

  // Removes recent results without a puzzle from `state`.
  PuzzleChoice(StateForDiff& state, const StateShared& history, const ChoiceTuning& tuning,
               const std::vector<std::uint32_t>& badPuzzles, Random& random);

  // Returns nothing and logs an error if there are no puzzles at all.
  std::optional<PuzzleCompact> SelectNextPuzzle(PuzzlesDB2& puzzles) const;
  Score CalculateScore(const PuzzleCompact& puzzle) const;
  // Describes how the player's history affects the puzzle's score, for developers.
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

// The time in which a puzzle should be solved, in milliseconds.
int GetTargetTime(Difficulty difficulty, const AbVariants& abVariants);
// Adjusts the player's rating after a puzzle.
void AdjustUserRating(StateForDiff& state, Difficulty difficulty, const PuzzleResult& result,
                      const AbVariants& abVariants);
void ConstrainRating(StateForDiff& state);
// For example "S:12s, F:30s": solved in 12 seconds, and failed after 30.
std::string PastResultsToString(const std::vector<PuzzleResult>& results);

}  // namespace ChessPuzzles
