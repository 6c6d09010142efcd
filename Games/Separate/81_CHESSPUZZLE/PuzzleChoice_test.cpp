/*
 * Checks the rating and the scores against numbers worked out by hand, then plays a long series of
 * choices, and finally goes through the stored puzzles themselves. The score tests switch the
 * random part off and mostly compare with a plain puzzle, so that each difference shows a single
 * term. A change to a weight in PuzzleChoice therefore needs a change here too. The PuzzlesDB2
 * tests depend on the data files, with one bucket for each band from 35 to 249.
 */
#include "Games/Separate/81_CHESSPUZZLE/PuzzleChoice.h"

#include <gmock/gmock.h>

#include <cmath>
#include <set>

#include "Games/Separate/66_CHESS2/Engine/Board.h"
#include "foundation/TestStore.h"

using namespace ChessPuzzles;

namespace {

// The added recent entries have no puzzle, which is enough because AdjustUserRating only uses
// their number. The result is measured after the rating was limited, so near 350 or 2500 it is
// smaller than the calculated change.
double RatingChange(Difficulty difficulty, const PuzzleResult& result, std::size_t recents = 0, int done = 0,
                    double rating = 1000) {
  StateForDiff state;
  state.userRating = rating;
  state.recentPuzzles.resize(recents);
  state.totalNumPuzzlesDone = done;
  AdjustUserRating(state, difficulty, result, {});
  return state.userRating - rating;
}

// Creates a PuzzleChoice for each score, so that its averages include what a test has just put
// into the history.
struct Chooser {
  float Score(const PuzzleCompact& puzzle) {
    return PuzzleChoice(state, history, tuning, bad, random).CalculateScore(puzzle).total;
  }

  StateForDiff state{Settings{.startElo = 1000}};
  StateShared history;
  ChoiceTuning tuning{.randomizePuzzleWeightingsAmount = 0};
  std::vector<std::uint32_t> bad;
  Random random{1};
};

}  // namespace

TEST(Rating, MovesWithTimeHintsAndExperience) {
  // Half the target time is left: (20 + 15 * 0.5) * 0.95 = 26.1, times 2 * 0.8 * 1.052631 for a
  // new player, is 44.0.
  EXPECT_NEAR(RatingChange(Difficulty::Medium, {10000, true, 0}), 44.0, 0.05);
  EXPECT_NEAR(RatingChange(Difficulty::Medium, {10000, false, 0}), -89.3, 0.05);
  // Four target times too late, which is just where the gain reaches 0.
  EXPECT_NEAR(RatingChange(Difficulty::Easy, {55000, true, 0}), 0, 1e-3);
  // Exactly on target gives 20, and the three hints together take off 10.
  EXPECT_NEAR(RatingChange(Difficulty::Hard, {40000, true, 3}), 2 * 0.8 * 10 * 1.052631, 1e-3);
  // Twenty recent puzzles count as ten, which halves the 44, and 41 puzzles done pass all four
  // limits.
  EXPECT_NEAR(RatingChange(Difficulty::Medium, {10000, true, 0}, 20, 41), 22.0 * 0.8145, 0.05);
  // These two run into the limits of 2500 and 350.
  EXPECT_EQ(RatingChange(Difficulty::Hard, {0, true, 0}, 0, 0, 2490), 10);
  EXPECT_EQ(RatingChange(Difficulty::Easy, {0, false, 0}, 0, 0, 400), -50);
}

TEST(Rating, TargetTimeHasVariants) {
  AbVariants variants;
  EXPECT_EQ(GetTargetTime(Difficulty::Medium, variants), 20000);
  // The shifts are -1000, -500 * 2 and 500 * 4. Variant 9 below lies outside the table, so the
  // plain target returns.
  variants = {0, 1, 4};
  EXPECT_EQ(GetTargetTime(Difficulty::Easy, variants), 10000);
  EXPECT_EQ(GetTargetTime(Difficulty::Medium, variants), 19000);
  EXPECT_EQ(GetTargetTime(Difficulty::Hard, variants), 42000);
  variants[0] = 9;
  EXPECT_EQ(GetTargetTime(Difficulty::Easy, variants), 11000);
}

TEST(PuzzleChoice, ScoreWeighsThePuzzleAgainstThePlayer) {
  TestStore store;
  Chooser chooser;
  constexpr std::uint64_t FORK = 1 << 23, MATE = 1ull << THEME_MATE, MATE_IN_1 = 1ull << THEME_MATE_IN_1;
  // Scores 900 for popularity, less 10 for 20 points of distance and 3.8 for two moves. 2000 plays
  // are just enough to avoid a penalty.
  PuzzleCompact puzzle{.id = 1, .moves = {1, 2, 3, 4}, .rating = 1020, .themes = FORK, .pop = 90, .numPlays = 2000};
  float plain = chooser.Score(puzzle);
  EXPECT_FLOAT_EQ(plain, 900 - 10 - 3.8f);

  PuzzleCompact mate = puzzle;
  mate.themes |= MATE | MATE_IN_1;
  EXPECT_NEAR(chooser.Score(mate) - plain, 14.2, 1e-3);
  PuzzleCompact rarelyPlayed = puzzle;
  rarelyPlayed.numPlays = 400;
  EXPECT_NEAR(chooser.Score(rarelyPlayed) - plain, -10, 1e-3);

  // These results took the average time. A failure is worth 9 as a weakness, but costs 17 as a repetition.
  chooser.history.allSolvedPuzzles[1] = {{1000, false, 0}};
  EXPECT_NEAR(chooser.Score(puzzle) - plain, 9 - 17, 1e-3);
  chooser.history.allSolvedPuzzles[1] = {{1000, false, 0}, {1000, true, 0}};
  EXPECT_NEAR(chooser.Score(puzzle) - plain, 9 - 17 - 1000, 1e-3);
  chooser.history.allSolvedPuzzles.clear();

  // All themes are shared, so the full weight of the first entry is lost.
  chooser.state.AddRecentPuzzle({.id = 2, .themes = FORK}, {});
  EXPECT_NEAR(chooser.Score(puzzle) - plain, -13, 1e-3);
  chooser.state.AddRecentPuzzle(puzzle, {});
  EXPECT_LT(chooser.Score(puzzle), -9000);
  // Replaces the whole score, so the value is exact.
  chooser.bad = {1};
  EXPECT_EQ(chooser.Score(puzzle), -100000);
}

TEST(PuzzleChoice, FavoursThemesThatWereHard) {
  TestStore store;
  Chooser chooser;
  // Five themes are the fewest for which AddHardThemes runs. Their averages are 1, 1, 1, 1 and 6,
  // so the ratios are 0.5 for theme 0 and 3 for theme 4. Hence the -1 and 2 below.
  for (int theme = 0; theme < 5; ++theme) chooser.history.themeStats[theme] = {.totalTime = 6, .count = 6};
  chooser.history.themeStats[4] = {.totalTime = 36, .count = 6};  // three times as hard as the average of 2
  PuzzleCompact easy{.id = 1, .rating = 1000, .themes = 1, .pop = 90, .numPlays = 2000}, hard = easy;
  hard.themes = 1 << 4;
  EXPECT_NEAR(chooser.Score(hard) - 900, 2 * 9 * 3.5 / 8, 1e-3);
  EXPECT_NEAR(chooser.Score(easy) - 900, -1 * 9 * 3.5 / 8, 1e-3);
}

TEST(PuzzleChoice, WhatWasSolvedStaysAwayAndWhatWasFailedTakesItsTime) {
  TestStore store;
  Chooser chooser;
  PuzzlesDB2 puzzles;
  int repetitions = 0;
  for (int turn = 0; turn < 400; ++turn) {
    PuzzleChoice choice(chooser.state, chooser.history, chooser.tuning, chooser.bad, chooser.random);
    PuzzleCompact puzzle = choice.SelectNextPuzzle(puzzles).value();
    // This lookup creates an empty entry for a new puzzle. The average of an empty list is NaN, so
    // the result has to be added before the next PuzzleChoice is created.
    const std::vector<PuzzleResult>& past = chooser.history.allSolvedPuzzles[puzzle.id];
    EXPECT_EQ(std::ranges::count(past, true, &PuzzleResult::succeeded), 0) << turn;
    repetitions += !past.empty();
    PuzzleResult result{.timeTakenMs = 40000, .succeeded = chooser.random.Below(3) > 0};
    // Before scaling, a solve on target is worth 20 on Hard and a failure -40. With about two
    // solves for each failure the rating hovers, so the same puzzles keep coming up as candidates.
    AdjustUserRating(chooser.state, Difficulty::Hard, result, {});
    chooser.state.AddRecentPuzzle(puzzle, result);
    chooser.history.Add(puzzle, result, 40000);
  }
  // Failed puzzles have to come back at some point, but in fewer than a tenth of the turns.
  EXPECT_GT(repetitions, 0);
  EXPECT_LT(repetitions, 40);
}

// Checks every puzzle of the app: its line is legal if pawns become queens, and ends with a mate, a capture or a
// promotion.
TEST(PuzzlesDB2, EveryPuzzleCanBePlayedToItsGain) {
  std::set<std::uint32_t> ids;
  std::size_t themes = LoadThemesMap().size();
  EXPECT_EQ(themes, 60u);
  EXPECT_FALSE(LoadBadPuzzles().empty());
  FileStore<PuzzleBucket> files;
  for (int band = 35; band < 250; ++band) {
    const PuzzleBucket* bucket = files.GetChunk("81_CHESSPUZZLE/puzzles", band);
    ASSERT_TRUE(bucket) << band;
    for (const PuzzleCompact& puzzle : bucket->puzzles) {
      SCOPED_TRACE(puzzle.ToString());
      // The set spans all bands, so an id may occur only once in the whole collection.
      EXPECT_TRUE(ids.insert(puzzle.id).second && puzzle.id < 1u << 30);
      EXPECT_EQ(puzzle.rating / 10, band);
      // A puzzle without themes could score NaN, and a theme bit from 60 on would have no name.
      // With 2000 plays the penalty for rarely played puzzles doesn't apply.
      EXPECT_TRUE(puzzle.themes != 0 && puzzle.themes >> themes == 0 && puzzle.numPlays >= 2000);
      // Four entries are one move of each side, so every line ends with the player's move.
      EXPECT_TRUE(puzzle.moves.size() >= 4 && puzzle.moves.size() % 4 == 0);
      Chess::Board board(puzzle.Fen());
      Chess::MoveCode last = Chess::NO_MOVE;
      for (auto [from, to] : puzzle.Moves()) {
        last = board.EncodeMove(from, to);
        EXPECT_TRUE(board.MakeUserMove(last));
      }
      // Holds in both directions: a mate without the theme fails as well.
      EXPECT_EQ(board.IsCheckmated(), puzzle.Has(THEME_MATE));
      EXPECT_FALSE(board.IsStalemated());
      EXPECT_TRUE(board.IsCheckmated() || Chess::IsCapture(last) || Chess::IsPromo(last));
    }
  }
  EXPECT_GE(ids.size(), 14000u);
}

TEST(PuzzlesDB2, RatingsFollowHardness) {
  FileStore<PuzzleBucket> files;
  // As the bands are visited in ascending order, the lists are sorted, and the middle element is
  // the median. A band of 70 stands for ratings from 700 to 709.
  std::vector<int> mates, oneMoves, twoMoves;  // the bands of the puzzles, in ascending order
  for (int band = 35; band < 250; ++band) {
    const PuzzleBucket* bucket = files.GetChunk("81_CHESSPUZZLE/puzzles", band);
    ASSERT_TRUE(bucket) << band;
    for (const PuzzleCompact& puzzle : bucket->puzzles) {
      if (puzzle.Has(THEME_MATE_IN_1)) mates.push_back(band);
      if (puzzle.Has(THEME_ONE_MOVE)) oneMoves.push_back(band);
      // Eight squares are four moves, two of them the player's.
      if (puzzle.moves.size() == 8) twoMoves.push_back(band);
    }
  }
  EXPECT_LT(mates[mates.size() / 2], 70);
  EXPECT_LT(oneMoves[oneMoves.size() / 2], 70);
  // One twentieth of the way in: at least some 5 percent of these puzzles are rated below 900.
  EXPECT_LT(twoMoves[twoMoves.size() / 20], 90) << "those who begin on Medium find some";
  EXPECT_GT(twoMoves[twoMoves.size() / 2], 100);
}

TEST(PuzzlesDB2, EveryPlayerHasEnoughToChooseFrom) {
  TestStore store;
  PuzzlesDB2 all;
  // Includes both limits of ConstrainRating. A rating of 2500 would belong to band 250, which
  // doesn't exist, so band 249 has to serve it.
  for (double rating : {350.0, 700.0, 1234.9, 1800.0, 2500.0}) {
    auto puzzles = all.GetPuzzlesAround(rating, 250);
    EXPECT_EQ(puzzles.size(), 250u) << rating;
    EXPECT_EQ(puzzles[0]->rating / 10, std::min(int(rating) / 10, 249)) << "the nearest come first";
  }
  // Below 350 there is nothing to choose from, so all 250 have to come from the next 20 points
  // above.
  EXPECT_LT(all.GetPuzzlesAround(350, 250).back()->rating, 370) << "a beginner finds others with every step";
  EXPECT_THAT(store.lines, testing::IsEmpty());
}
