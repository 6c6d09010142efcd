/*
 * Checks the puzzle data and the progress classes, above all the forms in which they are stored.
 * Several tests compare whole strings, so a renamed field, another field order or a changed bit
 * width makes them fail. Tests that build a StateShared or look at logged lines create a TestStore
 * first.
 */
#include "Games/Separate/81_CHESSPUZZLE/PuzzleFeedback.h"

#include <gmock/gmock.h>

#include "foundation/Base64Writer.h"
#include "foundation/TestStore.h"

using namespace ChessPuzzles;

// SetFen drops the two counters at the end, and Fen() puts back "0 1". A FEN that is too short is
// kept as it is and only logged.
TEST(PuzzleCompact, FenLosesAndRegainsItsCounters) {
  PuzzleCompact puzzle;
  puzzle.SetFen("8/8/8/8/8/8/6k1/4K2R w K - 0 1");
  EXPECT_EQ(puzzle.fen, "8/8/8/8/8/8/6k1/4K2R w K -");
  EXPECT_EQ(puzzle.Fen(), "8/8/8/8/8/8/6k1/4K2R w K - 0 1");
  TestStore store;
  puzzle.SetFen("4k3/8/8/8 w");
  EXPECT_EQ(puzzle.fen, "4k3/8/8/8 w");
  EXPECT_EQ(store.lines, std::vector<std::string>{"W Invalid FEN"});
}

// The saved games of players contain puzzles in this form.
TEST(PuzzleCompact, StoredFormStays) {
  // The moves are pairs of squares, counted from a1 along the rows: 14 = 1 * 8 + 6 is g2, and 23 =
  // 2 * 8 + 7 is h3. The JSON holds them twice, as a flat list and as pairs.
  PuzzleCompact puzzle{5, "8/8/8/8/8/8/6k1/4K2R w K -", {4, 5, 14, 23}, 400, 1, 90, 2000};
  std::string text =
      R"({"id":5,"fen":"8/8/8/8/8/8/6k1/4K2R w K -","moves":[4,5,14,23],"rating":400,"themes":1,"pop":90,"numPlays":2000,)"
      R"("Moves":[{"Item1":4,"Item2":5},{"Item1":14,"Item2":23}]})";
  EXPECT_EQ(ToJson(puzzle), text);
  EXPECT_EQ(ToJson(FromJson<PuzzleCompact>(text)), text);
  EXPECT_EQ(puzzle.ToString(),
            R"(id:5, rating:400, pop:90, numPlays:2000, moves:["e1f1", "g2h3"], fen:8/8/8/8/8/8/6k1/4K2R w K - 0 1)");
}

TEST(PuzzleBucket, LeavesOutImpossiblePuzzles) {
  PuzzleBucket bucket;
  // Only the first puzzle can be played: square 64 lies beyond the last one, 63, and three squares
  // don't make whole moves. Its theme bit 59 shows that the high half of the mask survives.
  bucket.puzzles = {{1, "a", {1, 2}, 400, 1ull << 59, 90, 2000}, {2, "b", {1, 64}}, {3, "c", {1, 2, 3}}};
  BinaryWriter writer;
  bucket.Write(writer);
  BinaryReader reader(writer.Bytes());
  PuzzleBucket read(reader);
  // Stops the test here on failure, since the next line reads the first element.
  ASSERT_EQ(read.puzzles.size(), 1u);
  EXPECT_EQ(ToJson(read.puzzles[0]), ToJson(bucket.puzzles[0]));
}

TEST(StateShared, HistoryAsText) {
  // An empty history is just the count 0 in 30 bits, which makes five characters of six bits.
  EXPECT_EQ(StateShared::SerializeAllSolvedPuzzles({}), "AAAAA");
  // The second puzzle has the largest id, time and number of hints that fit into their bits.
  StateShared::SolvedPuzzles puzzles{{5, {{1000, true, 0}}},
                                     {(1u << 30) - 1, {{(1ll << 41) - 1, false, 63}, {0, true, 1}}}};
  // The lowest bits come first. "C" begins the count of 2, and "oP" begins the time of 1000, as 40
  // + 15 * 64.
  std::string text = "CAAAAFAAAABAAAoPAAAAgA/////CAAA//////f/AAAAAAgB";
  EXPECT_EQ(StateShared::SerializeAllSolvedPuzzles(puzzles), text);
  EXPECT_EQ(StateShared::DeserializeAllSolvedPuzzles(text), puzzles);
  Base64Writer tooMany;
  tooMany.Add(100'000'001, 30);
  // "BAAAAA" promises one puzzle but ends within its id, and "?" isn't a Base64 character.
  for (const std::string& damaged : {std::string(), tooMany.OutputToString(), std::string("BAAAAA"), std::string("?")})
    EXPECT_FALSE(StateShared::DeserializeAllSolvedPuzzles(damaged)) << damaged;
}

TEST(StateShared, SurvivesARestartAndDamage) {
  TestStore store;
  PuzzleCompact puzzle{.id = 7, .themes = 1ull << 32 | 1};
  {
    // The inner scope ends before the next object is built, so that one can know the result only
    // from the store.
    StateShared state;
    state.Add(puzzle, {30000, false, 2}, 20000);
    state.Save();
  }
  StateShared loaded;
  EXPECT_EQ(loaded.allSolvedPuzzles.at(7), (std::vector<PuzzleResult>{{30000, false, 2}}));
  for (int theme : {0, 32}) {
    // The two hints turn 30000 ms into 67525 ms. Divided by 20000 this is 3.37625, and the hints
    // add 0.5 each.
    EXPECT_NEAR(loaded.themeStats[theme].totalTime, 4.37625, 1e-5);
    EXPECT_EQ(loaded.themeStats[theme].count, 1);
    EXPECT_EQ(loaded.themeStats[theme].nFails, 1);
  }
  EXPECT_EQ(loaded.themeStats[1].count, 0);

  Model model("chess_puzz_shared");
  // The packed text is now damaged, so the constructor has to fall back to the history under the
  // older key.
  model.SetString("allSolvedPuzzles64", "BAAAAA");
  model.SetString("allSolvedPuzzles", R"({"9":[{"timeTakenMs":5,"succeeded":true,"hintsUsed":0}]})");
  model.SetString("themeStats", R"([{"totalTime":1.5,"count":2,"nFails":0}])");
  StateShared older;
  EXPECT_EQ(older.allSolvedPuzzles.at(9), (std::vector<PuzzleResult>{{5, true, 0}}));
  EXPECT_EQ(older.themeStats[0].count, 2);
}

// The saved games of players contain their progress in this form.
TEST(StateForDiff, StoredFormStays) {
  StateForDiff state(Settings{.startElo = 700, .startNumHints = 2});
  state.userRating = 712.5;
  state.AddRecentPuzzle({}, {30000, true, 1});
  // AddRecentPuzzle stores a puzzle even when given an empty one, so it is removed here to check
  // that null can be stored and read.
  state.recentPuzzles[0].puzzle.reset();
  std::string text =
      R"({"level":1,"userRating":712.5,"totalNumPuzzlesDone":0,"currentExtraHintEvery":5,"numSolvedSinceLastHintGift":0,)"
      R"("haveStoppedExplainingPuzzles":false,"moveN":0,"failedAlready":false,"finishedAlready":false,)"
      R"("numHintsUsedThisPuzzle":0,"numHintsRemaining":2,"gotHintThisTurn":false,"currentStreak":0,)"
      R"("recentPuzzles":[{"puzzle":null,"timeTakenMs":30000,"succeeded":true,"hintsUsed":1}],"puzzle":null,)"
      R"("timeSoFarOnThisPuzzleMs":0})";
  EXPECT_EQ(ToJson(state), text);
  EXPECT_EQ(ToJson(FromJson<StateForDiff>(text)), text);
  EXPECT_EQ(state.recentPuzzles[0].ToString(), "[puzzle: timeTaken:30000ms succ:true, hints:1]");
}

TEST(StateForDiff, KeepsTheLastTwentyPuzzles) {
  StateForDiff state(Settings{.startElo = 700, .startNumHints = 2});
  // Ids 1 to 5 fall out, which leaves 6 to 25.
  for (std::uint32_t id = 1; id <= 25; ++id) state.AddRecentPuzzle({.id = id}, {});
  EXPECT_EQ(state.recentPuzzles.size(), 20u);
  EXPECT_EQ(state.recentPuzzles.front().puzzle->id, 6u);
  StateForDiff loaded = FromJson<StateForDiff>(ToJson(state));
  EXPECT_EQ(ToJson(loaded), ToJson(state));
  // A default StateForDiff has the rating 0, so 700 can only come from the text.
  EXPECT_EQ(loaded.userRating, 700);
  EXPECT_EQ(loaded.numHintsRemaining, 2);
}

TEST(Feedback, TellsOfAllResults) {
  TestStore store;
  StateForDiff state(Settings{.startElo = 700, .startNumHints = 2});
  StateShared history;
  PuzzleCompact recent{.id = 7}, older{.id = 9};
  state.AddRecentPuzzle(recent, {5000, true, 1});
  history.Add(recent, {5000, true, 1}, 20000);
  history.Add(older, {6000, false, 0}, 20000);
  // Puzzle 7 is in the recent list and in the history but is reported only once, among the recent
  // ones. Without a current puzzle the id is -1.
  EXPECT_EQ(ToJson(Feedback(state, history, 80)),
            R"({"recents":[{"id":7,"time":5000,"succ":true,"hints":1}],)"
            R"("rest":[{"id":9,"time":6000,"succ":false,"hints":0}],"elo":700,"level":1,"curPuzzId":-1,)"
            R"("curPuzzTime":80,"curPuzzHintsUsed":0,"failedAlready":false,"finishedAlready":false})");
}
