/*
 * Scores the puzzles near the player's rating and picks the one with the highest score, then moves
 * the rating by the result, which shifts the range of the next candidates. PuzzleChoice takes its
 * averages from the history once, in the constructor, and keeps references to everything else. So
 * it has to be created again after new results, and what it refers to has to outlive it.
 */
#include "Games/Separate/81_CHESSPUZZLE/PuzzleChoice.h"

#include <fmt/format.h>

#include <algorithm>
#include <bit>
#include <cmath>

#include "foundation/ForDifficulty.h"
#include "foundation/Timers.h"

namespace ChessPuzzles {

namespace {

constexpr std::size_t CANDIDATES = 250;
constexpr float BAD_PUZZLE_SCORE = -100000;

// Needs at least one result, since an empty list gives 0 / 0, which is NaN.
float AverageTimeTaken(const std::vector<PuzzleResult>& results) {
  double sum = 0;
  for (const PuzzleResult& result : results) sum += double(result.timeTakenMs);
  return float(sum / double(results.size()));
}

// The weight of a theme's results, which is lower if there are only a few.
float TrustIn(int count) { return count >= 6 ? 1 : 0.15f + 0.15f * float(count); }

}  // namespace

PuzzleChoice::PuzzleChoice(StateForDiff& state, const StateShared& history, const ChoiceTuning& tuning,
                           const std::vector<std::uint32_t>& badPuzzles, Random& random)
    : state(state), history(history), tuning(tuning), badPuzzles(badPuzzles), random(random) {
  // The scoring dereferences `recent.puzzle` without a check, so entries without a puzzle have to
  // go first.
  std::erase_if(state.recentPuzzles, [](const RecentPuzzleInf& recent) { return !recent.puzzle; });
  if (tuning.favourTestingWeaknessesAmount == 0) return;

  // This is an average of averages: a puzzle that was played ten times counts no more than one
  // that was played once.
  double sum = 0;
  for (const auto& [id, results] : history.allSolvedPuzzles) sum += AverageTimeTaken(results);
  if (!history.allSolvedPuzzles.empty()) averageSolveTime = float(sum / double(history.allSolvedPuzzles.size()));

  sum = 0;
  for (const ThemeStats& theme : history.themeStats) {
    if (theme.count <= 0) continue;
    sum += theme.AverageTime();
    ++themesWithResults;
  }
  if (themesWithResults > 0) averageThemeDifficulty = float(sum / themesWithResults);
}

std::optional<PuzzleCompact> PuzzleChoice::SelectNextPuzzle(PuzzlesDB2& puzzles) const {
  PrefixedLogWithTimer log("SelectNextPuzzle");
  const PuzzleCompact* best = nullptr;
  float bestScore = 0;
  // A later candidate has to score strictly higher, so that the earlier one wins a tie.
  for (const PuzzleCompact* puzzle : puzzles.GetPuzzlesAround(state.userRating, CANDIDATES)) {
    float score = CalculateScore(*puzzle).total;
    // The score of a puzzle without themes can be NaN. Such a puzzle comes after all others.
    if (best && !(score > bestScore) && !(std::isnan(bestScore) && !std::isnan(score))) continue;
    best = puzzle;
    bestScore = score;
  }
  if (!best) {
    Log::Error("#PUZZLE_CHOOSE_LOGIC - no puzzle found!?!?");
    return {};
  }
  // A bad puzzle gets here only if no candidate scores above BAD_PUZZLE_SCORE. It is still
  // returned, so that the player gets a puzzle.
  if (std::ranges::count(badPuzzles, best->id) > 0)
    Log::Error(fmt::format("#BAD - bad puzzle {0} selected - shouldn't be possible!", best->id));
  return *best;
}

PuzzleChoice::Score PuzzleChoice::CalculateScore(const PuzzleCompact& puzzle) const {
  Score score;
  if (std::ranges::count(badPuzzles, puzzle.id) > 0) {
    score.total = BAD_PUZZLE_SCORE;
    return score;
  }

  const std::vector<PuzzleResult>& results = PastResultsOf(puzzle);
  AddWeaknesses(puzzle, results, score);

  float rating = float(state.userRating);
  bool isRecent =
      std::ranges::any_of(state.recentPuzzles, [&](const auto& recent) { return recent.puzzle->id == puzzle.id; });
  // As much as ten earlier solves cost, so a recent puzzle also stays behind one that was solved a
  // few times.
  float matchPenalty = isRecent ? 10000 : 0;
  // Solved puzzles only come back if there are no others, and failed ones not too soon.
  auto solves = std::ranges::count(results, true, &PuzzleResult::succeeded);
  // With the default tuning, failedBefore gives back 9 of the 17 points for each failure, so a
  // failed puzzle loses 8 for each time.
  float prevPlaysPenalty = 1000 * float(solves) + 17 * float(std::ssize(results) - solves);
  float nMovesPenalty = 1.9f * float(puzzle.moves.size() / 2);
  // 400 plays cost 4000 / 400 = 10 points, and 1999 plays still cost 2, but from 2000 on there is
  // no penalty.
  float numPlaysPenalty = puzzle.numPlays < 2000 ? 2 * 2000 / float(puzzle.numPlays) : 0;
  float ratingDistPenalty = std::abs(float(puzzle.rating) - rating) * 0.5f;

  // Weak players like to mate.
  float weakness = float((rating < 500) + (rating < 700) + (rating < 900));
  // A rating of 650 is below two of the three limits, so its weakness is 2. The mate bonuses add
  // up: a puzzle with both themes gets 3.7 + 10.5 = 14.2 at a rating of 900 or more if no test is
  // on.
  float mateBonus = 0, startsInCheckPenalty = 0, boringPenalty = 0;
  if (puzzle.Has(THEME_MATE)) mateBonus += Multiplier(3) * (3.7f + 0.27f * weakness);
  if (puzzle.Has(THEME_MATE_IN_1)) mateBonus += Multiplier(4) * (10.5f + 1.1f * weakness);
  if (puzzle.Has(THEME_STARTS_IN_CHECK)) startsInCheckPenalty = Multiplier(6) * 10;
  if (puzzle.Has(THEME_ENDGAME)) boringPenalty += Multiplier(5) * (4.5f + 0.3f * weakness);
  if (puzzle.Has(THEME_DEFENSIVE_MOVE)) boringPenalty += Multiplier(6) * 2;

  // Popularity dominates: one point of `pop` is worth 10, as much as 20 points of distance in
  // rating. The last three parts are already weighted by the tuning, and stay 0 if that is 0.
  score.total = float(puzzle.pop * 10) - matchPenalty - SimilarityPenalty(puzzle) - ratingDistPenalty -
                numPlaysPenalty - prevPlaysPenalty - nMovesPenalty + mateBonus - startsInCheckPenalty - boringPenalty +
                tuning.randomizePuzzleWeightingsAmount * random.Value() + score.failedBefore + score.slowBefore +
                score.hardThemes;
  return score;
}

// Returns a reference, so the empty list has to be static. A lookup with find doesn't add an entry
// to the history.
const std::vector<PuzzleResult>& PuzzleChoice::PastResultsOf(const PuzzleCompact& puzzle) const {
  static const std::vector<PuzzleResult> NONE;
  auto played = history.allSolvedPuzzles.find(puzzle.id);
  return played == history.allSolvedPuzzles.end() ? NONE : played->second;
}

// Calculates the score anew, which draws from `random` unless the puzzle is bad, so a call changes
// the random numbers that follow. `hardestTheme` stays -1 if no theme took longer than average,
// and then that part is left out.
std::string PuzzleChoice::Explain(const PuzzleCompact& puzzle, const std::vector<ThemeName>& themesMap) const {
  Score score = CalculateScore(puzzle);
  std::string hardest;
  if (score.hardestTheme >= 0 && score.hardestTheme < int(themesMap.size())) {
    const ThemeName& theme = themesMap[score.hardestTheme];
    hardest = fmt::format(":[{}, {}]:{}", theme.Key, theme.Value, score.hardestThemeRatio);
  }
  return fmt::format("{0}, {1}, {2}, themes:{3}{4}, {5}", score.failedBefore, score.slowBefore, score.hardThemes,
                     score.themesPlayed, hardest, PastResultsToString(PastResultsOf(puzzle)));
}

void PuzzleChoice::AddWeaknesses(const PuzzleCompact& puzzle, const std::vector<PuzzleResult>& results,
                                 Score& score) const {
  float amount = tuning.favourTestingWeaknessesAmount;
  if (amount == 0) return;
  std::vector<PuzzleResult> solved;
  std::ranges::copy_if(results, std::back_inserter(solved), &PuzzleResult::succeeded);
  score.failedBefore = amount * float(results.size() - solved.size());

  if (!solved.empty()) {
    // Times between half and twice the average change nothing. With an average of 10 s and an
    // amount of 9, a puzzle solved in 40 s gets 9 * 0.4 * (40 / 20 - 1) = 3.6, and one solved in 2
    // s gets -9 * 0.4 * (5 / 2 - 1) = -5.4. Neither can exceed the amount itself.
    float time = AverageTimeTaken(solved);
    if (time > 2 * averageSolveTime)
      score.slowBefore = amount * std::min(1.f, 0.4f * (time / (2 * averageSolveTime) - 1));
    else if (time < averageSolveTime / 2)
      score.slowBefore = -amount * std::min(1.f, 0.4f * (averageSolveTime / 2 / time - 1));
  }
  // With results for fewer than five themes, the average says too little about which of them are
  // hard.
  if (themesWithResults >= 5) AddHardThemes(puzzle, score);
}

void PuzzleChoice::AddHardThemes(const PuzzleCompact& puzzle, Score& score) const {
  // Written as a negation so that it also catches NaN. The average is a divisor below.
  if (!(averageThemeDifficulty > 0)) {
    Log::Error(
        fmt::format("avThemeDiff average is <=0!?: {0}, {1}", averageThemeDifficulty, ToJson(history.themeStats)));
    return;
  }
  float sum = 0;
  for (int theme = 0; theme < 64; ++theme) {
    const ThemeStats& stats = history.themeStats[theme];
    if (!(puzzle.themes >> theme & 1) || stats.count <= 0) continue;
    ++score.themesPlayed;
    // Slow and fast themes count symmetrically: a ratio of 2 adds 1, and a ratio of 0.5 subtracts
    // 1 / 0.5 - 1 = 1, both times the trust. `hardestThemeRatio` holds this weighted excess, not
    // the ratio itself.
    float ratio = stats.AverageTime() / averageThemeDifficulty;
    if (ratio > 1) {
      float hardness = (ratio - 1) * TrustIn(stats.count);
      sum += hardness;
      if (hardness > score.hardestThemeRatio) {
        score.hardestThemeRatio = hardness;
        score.hardestTheme = theme;
      }
    } else if (ratio > 0) {
      sum -= (1 / ratio - 1) * TrustIn(stats.count);
    } else {
      Log::Error(fmt::format("Ratio is <=0!?: {0} - themeStat:{1}", ratio, ToJson(stats)));
    }
  }
  // The 7 damps puzzles with few known themes: a sum of 2 from one theme gives 2 * 9 * 3.5 / 8 =
  // 7.9 with the default tuning.
  score.hardThemes = sum * tuning.favourTestingWeaknessesAmount * 3.5f / float(score.themesPlayed + 7);
}

// The oldest of the recent puzzles counts most.
float PuzzleChoice::SimilarityPenalty(const PuzzleCompact& puzzle) const {
  // Each recent puzzle contributes between -weight and +weight. If 1 of 4 themes is shared, that
  // is 13 * (1 - 3) / 4 = -6.5 for the first entry, so a different puzzle gains points. A puzzle
  // without themes divides 0 by 0, for which SelectNextPuzzle has its NaN check.
  float penalty = 0, weight = 13, themes = float(std::popcount(puzzle.themes));
  for (const RecentPuzzleInf& recent : state.recentPuzzles) {
    float shared = float(std::popcount(puzzle.themes & recent.puzzle->themes));
    penalty += weight * (shared / themes - (themes - shared) / themes);
    weight *= 0.82f;
  }
  return penalty;
}

// Variant 0 gives 0.9, variant 1 gives 0.98, and so on without a limit. The index isn't checked
// and must be below 9.
float PuzzleChoice::Multiplier(int abIndex) const {
  std::optional<int> variant = tuning.abVariants[abIndex];
  return variant ? 0.9f + 0.08f * float(*variant) : 1;
}

// Each difficulty has its own test, at index 0 to 2, and the same index doubles the shift for
// Medium and quadruples it for Hard. Variant 4 on Hard gives 40000 + (500 << 2) = 42000. An
// unknown variant is logged once per run and gives the plain target.
int GetTargetTime(Difficulty difficulty, const AbVariants& abVariants) {
  int index = ForDifficulty(difficulty, 0, 1, 2), target = ForDifficulty(difficulty, 11000, 20000, 40000);
  std::optional<int> variant = abVariants[index];
  if (!variant) return target;
  constexpr std::array SHIFTS{-1000, -500, 0, 0, 500};
  if (*variant < 0 || *variant >= int(SHIFTS.size())) {
    static bool reportedBadAbValue = false;
    if (!std::exchange(reportedBadAbValue, true)) Log::Error(fmt::format("Unexpected abValue: {0}", *variant));
    return target;
  }
  return target + (SHIFTS[*variant] << index);
}

void AdjustUserRating(StateForDiff& state, Difficulty difficulty, const PuzzleResult& result,
                      const AbVariants& abVariants) {
  float change;
  if (result.succeeded) {
    float target = float(GetTargetTime(difficulty, abVariants));
    float timeLeft = (target - float(result.timeTakenMs)) / target;
    // The lower limit of -4 brings the gain to 20 - 20 = 0, so a slow solve without hints can't
    // lower the rating.
    change = 20 + (timeLeft > 0 ? 15 * timeLeft : 5 * std::max(-4.f, timeLeft));
    change *= ForDifficulty(difficulty, 0.9f, 0.95f, 1.f);
    // Subtracted once, however many hints were used. Variant 1 equals the default of 10.
    if (result.hintsUsed > 0) change -= abVariants[8] ? float(*abVariants[8] + 9) : 10;
  } else {
    // A failure costs the same whatever the time and hints, and most on Easy.
    change = ForDifficulty(difficulty, -66.f, -53.f, -40.f);
  }

  // The rating of a new player changes faster, so that it soon fits.
  float played = float(std::min<std::size_t>(10, state.recentPuzzles.size()));
  float delta = (2 - played / 10) * 0.8f * change * 1.052631f;
  // Each limit passed takes off another 5 percent: after 41 puzzles the factor is 0.95^4, about
  // 0.81.
  for (int done : {5, 10, 20, 40})
    if (state.totalNumPuzzlesDone > done) delta *= 0.95f;
  state.userRating += delta;
  ConstrainRating(state);
}

void ConstrainRating(StateForDiff& state) { state.userRating = std::clamp(state.userRating, 350.0, 2500.0); }

// Whole seconds, cut off rather than rounded: 12900 ms gives 12s. No results give an empty text.
std::string PastResultsToString(const std::vector<PuzzleResult>& results) {
  std::string text;
  for (const PuzzleResult& result : results)
    text += fmt::format("{}{}:{}s", text.empty() ? "" : ", ", result.succeeded ? 'S' : 'F', result.timeTakenMs / 1000);
  return text;
}

}  // namespace ChessPuzzles
