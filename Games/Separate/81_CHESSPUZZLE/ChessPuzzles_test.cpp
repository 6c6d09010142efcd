/*
 * Tests the puzzle line and the hint gifts by themselves, and then the whole game as a player
 * meets it. For the latter, the fixture can write a chosen puzzle into the saved records, open the
 * game, tap squares and buttons, and read the records back. The records have to be written before
 * the game opens, since it loads them on its first frame.
 */
#include "Games/Separate/81_CHESSPUZZLE/ChessPuzzlesController.h"
#include "Games/Separate/81_CHESSPUZZLE/Game.h"
#include "shell/playtest/BoardTest.h"

namespace ChessPuzzles {
namespace {

// Squares count from a1 = 0 to h8 = 63, and a puzzle keeps them as one flat row of from and to, so
// "h7h6" becomes 55, 47. The first move belongs to the opponent.
PuzzleCompact MakePuzzle(std::string fen, const std::vector<std::string>& moves) {
  PuzzleCompact puzzle{.id = 7, .fen = std::move(fen), .themes = 1};
  for (const std::string& move : moves) {
    auto [from, to] = Chess::ConvertAlgebraicNotationToFromAndToSquares(move);
    puzzle.moves.insert(puzzle.moves.end(), {std::uint8_t(from), std::uint8_t(to)});
  }
  return puzzle;
}

// White gives up a rook and mates with a pawn.
PuzzleCompact MateInTwo() { return MakePuzzle("kbK5/pp5p/1P6/8/8/8/8/R7 b - -", {"h7h6", "a1a6", "b7a6", "b6b7"}); }

TEST(PuzzleLine, RefusesPuzzlesThatCannotBePlayed) {
  std::string fen = MateInTwo().fen;
  EXPECT_TRUE(PuzzleLine::Begin(MateInTwo()));
  EXPECT_FALSE(PuzzleLine::Begin(MakePuzzle(fen, {"h7h6", "a1b2"})));
  // After the opponent's move nothing is left for the player to find.
  EXPECT_FALSE(PuzzleLine::Begin(MakePuzzle(fen, {"h7h6"})));
  // 55 to 47 is h7h6 again, which can be played, but 200 is beyond the last square, 63.
  EXPECT_FALSE(PuzzleLine::Begin({.fen = fen, .moves = {55, 47, 200, 0}}));
}

TEST(PuzzleHints, AreEarnedAfterFiveCleanSolvesAndThenAfterEverySix) {
  Settings settings = SettingsByDifficulty().GetSettings(Difficulty::Hard);
  StateForDiff state(settings);
  std::vector<int> gifts;
  for (int solved = 1; solved <= 17; ++solved) {
    int before = state.numHintsRemaining;
    state.CountCleanSolve(settings);
    if (state.numHintsRemaining > before) gifts.push_back(solved);
  }
  // The first gift comes at 5, the next at 5 + 6 = 11 and 11 + 6 = 17.
  EXPECT_THAT(gifts, testing::ElementsAre(5, 11, 17));
}

class ChessPuzzlesTest : public BoardTest {
 protected:
  ChessPuzzlesTest() { StartToMenu({Describe()}); }

  GameState<StateForDiff> Records() const {
    return {"chess_puzz", difficulty,
            [](Difficulty chosen) { return StateForDiff(SettingsByDifficulty().GetSettings(chosen)); }};
  }
  // A pause makes the controller save, so the records read afterwards hold the present state.
  StateForDiff Saved() {
    app.SetPaused(true);
    app.SetPaused(false);
    return Records().CurState();
  }
  void Open() { BoardTest::Open("81_CHESSPUZZLE", difficulty); }
  void OpenWith(const PuzzleCompact& puzzle, int hints = 2) {
    auto records = Records();
    records.CurState().numHintsRemaining = hints;
    records.CurState().puzzle = puzzle;
    // A streak of 3 tells the outcomes apart: 4 after a solve, 0 after a failure.
    records.CurState().currentStreak = 3;
    records.SaveState();
    Open();
  }

  void Play(std::string_view squares) {
    Tap(squares);
    driver.Wait(1.2);
  }
  void Press(std::string_view button) {
    driver.Tap(button);
    driver.Wait(0.6);
  }
  static std::string Fen() { return Find<Chess::ChessSharedCore>().Position().ToFenString(); }
  // Returns the side that the player had.
  Chess::Side SolveAndGoOn() {
    PuzzleCompact puzzle = Saved().puzzle.value();
    Chess::Side side = PuzzleLine::Begin(puzzle)->PlayersSide();
    // Entries 0 and 1 are the opponent's first move, so the player's moves begin at 2 and come
    // every four entries: in MateInTwo at 2 for a1a6 and at 6 for b6b7.
    for (std::size_t i = 2; i < puzzle.moves.size(); i += 4) {
      for (int square : {puzzle.moves[i], puzzle.moves[i + 1]}) {
        // With Black the board is turned, while Tap takes squares as White sees them: h7, square
        // 55, is tapped at 63 - 55 = 8, which is a2.
        Tap(Chess::ConvertSquareToAlgebraic(side == Chess::WHITE ? square : 63 - square));
      }
      driver.Wait(1.2);
    }
    driver.Expect("Puzzle solved!");
    Press("Next Puzzle");
    driver.Wait(1);
    return side;
  }

  Difficulty difficulty = Difficulty::Medium;
};

TEST_F(ChessPuzzlesTest, PuzzlesOfBothSidesAreSolvedOneAfterTheOther) {
  Open();
  std::set<Chess::Side> sides;
  for (int level = 1; level <= 6; ++level) {
    driver.Expect("Level " + std::to_string(level));
    sides.insert(SolveAndGoOn());
  }
  StateForDiff state = Saved();
  EXPECT_EQ(sides.size(), 2u);
  EXPECT_EQ(state.currentStreak, 6);
  EXPECT_EQ(state.recentPuzzles.size(), 6u);
  // Medium starts at 700, so the six solves have to bring more than 200 points.
  EXPECT_GT(state.userRating, 900);
}

TEST_F(ChessPuzzlesTest, EachDifficultyHasItsOwnProgressAndPuzzlesNearItsRating) {
  for (auto [chosen, rating] : {std::pair(Difficulty::Hard, 1000), {Difficulty::Easy, 400}}) {
    difficulty = chosen;
    Open();
    driver.Expect("Level 1");
    EXPECT_NEAR(Saved().puzzle.value().rating, rating, 150);
    SolveAndGoOn();
    driver.Expect("Level 2");
    EXPECT_GT(Saved().userRating, rating);
    Close();
  }
}

TEST_F(ChessPuzzlesTest, WrongMovesAreTakenBackAndFailThePuzzleOnce) {
  OpenWith(MateInTwo());
  std::string start = Fen();
  Tap("a7");
  driver.Expect("you are playing as white");
  // Both moves are legal, but not the solution. The second is taken back as well, but must not
  // cost rating again: the loss stays at 89.3.
  Play("a1 a7");
  Play("a1 a2");
  EXPECT_EQ(Fen(), start);
  Play("a1 a6");
  Play("b6 b7");
  EXPECT_TRUE(driver.Sees("Checkmate!"));
  StateForDiff state = Saved();
  EXPECT_NEAR(state.userRating, 700 - 89.3, 0.1);
  EXPECT_EQ(state.currentStreak, 0);
  EXPECT_EQ(state.level, 1);
}

TEST_F(ChessPuzzlesTest, AMateEndsThePuzzleAlsoWhenTheSolutionIsLonger) {
  OpenWith(MakePuzzle("6k1/p4ppp/8/8/8/8/8/3RR1K1 b - -", {"a7a6", "d1d7", "a6a5", "e1e8"}));
  // The line expects d1d7, yet e1e8 mates at once on the back rank, and that has to count as
  // solved.
  Play("e1 e8");
  EXPECT_TRUE(driver.Sees("Next Puzzle"));
  EXPECT_EQ(Saved().currentStreak, 4);
}

TEST_F(ChessPuzzlesTest, AHintCostsOnceInATurnAndALeftPuzzleBeginsAgain) {
  OpenWith(MateInTwo());
  std::string start = Fen();
  Press("Hint");
  // Asking again in the same turn repeats the hint for free; the one after the next move costs the
  // second hint.
  Press("Hint");
  EXPECT_EQ(Saved().numHintsRemaining, 1);
  Play("a1 a6");
  Press("Hint");
  Close();
  Open();
  EXPECT_EQ(Fen(), start);
  EXPECT_EQ(Saved().numHintsRemaining, 0);
  EXPECT_EQ(Saved().numHintsUsedThisPuzzle, 2);
}

TEST_F(ChessPuzzlesTest, AnEarnedHintIsCelebratedBesideTheNextPuzzle) {
  auto records = Records();
  // With three solves counted, the first one below makes four and the second five, which earns the
  // hint.
  records.CurState().numSolvedSinceLastHintGift = 3;
  records.SaveState();
  Open();
  for (bool isEarned : {false, true}) {
    SolveAndGoOn();
    EXPECT_EQ(Find<ChessPuzzlesController>().hintButton->powerIncreaseAnimation->IsActive(), isEarned);
  }
}

TEST_F(ChessPuzzlesTest, WithoutHintsAnAdvertEarnsOne) {
  OpenWith(MateInTwo(), 0);
  driver.Tap("Hint");
  driver.Expect("Advert");
  EXPECT_EQ(Saved().numHintsUsedThisPuzzle, 0);
  driver.Skip(17);
  driver.Tap("Close");
  driver.Wait(1.5);
  EXPECT_TRUE(Find<Chess::ChessSharedCore>().hintHighlight->IsActive());
  Press("Hint");
  EXPECT_FALSE(driver.Sees("Advert")) << "the same hint once more is free";
  EXPECT_EQ(Saved().numHintsRemaining, 0);
  EXPECT_EQ(Saved().numHintsUsedThisPuzzle, 1);
}

TEST_F(ChessPuzzlesTest, ASolvedPuzzleCountsBeforeItsReviewBegins) {
  OpenWith(MateInTwo());
  Play("a1 a6");
  Tap("b6 b7");
  // Reads the records without Saved(), whose pause would save and so hide whether the solve itself
  // had done it.
  StateForDiff state = Records().CurState();
  EXPECT_TRUE(state.finishedAlready);
  EXPECT_EQ(state.level, 2);
  EXPECT_EQ(state.currentStreak, 4);
  // Taps have no effect until the buttons of the review appear.
  driver.Tap("Hint");
  Tap("b7 b8");
  Press("Next Puzzle");
  driver.Expect("Level 2");
}

TEST_F(ChessPuzzlesTest, TheHintToGoOnLeavesWithItsPuzzle) {
  OpenWith(MateInTwo());
  Play("a1 a6");
  Play("b6 b7");
  driver.Expect("Tap the 'Next Puzzle' button");
  Press("Next Puzzle");
  driver.Expect("Level 2");
  EXPECT_FALSE(driver.Sees("Tap the 'Next Puzzle' button"));
}

TEST_F(ChessPuzzlesTest, TheNextPuzzleCanComeByItself) {
  OpenWith(MateInTwo());
  auto& game = Find<ChessPuzzlesController>();
  game.automaticallyJumpToNextPuzzle = game.showSecretPuzzleInfo = true;
  Play("a1 a6");
  Play("b6 b7");
  EXPECT_TRUE(driver.Sees("Checkmate!"));
  EXPECT_FALSE(driver.Sees("Next Puzzle"));
  driver.Wait(2.5);
  EXPECT_FALSE(driver.Sees("Checkmate!"));
  EXPECT_NE(Saved().puzzle.value().id, MateInTwo().id);
  EXPECT_EQ(Saved().currentStreak, 4);
  driver.Expect("themes:");
  driver.Expect(std::to_string(std::lround(Saved().userRating)));
}

TEST_F(ChessPuzzlesTest, AReviewWithoutOwnMovesStillLeadsOn) {
  OpenWith(MateInTwo());
  Find<ChessPuzzlesController>().canMakeUserMovesDuringPostPuzzle = false;
  Play("a1 a6");
  Play("b6 b7");
  Press("PreviousMove");
  std::string before = Fen();
  // This move solved the puzzle before, but now getCanTap() refuses it, because the puzzle is
  // finished.
  Play("b6 b7");
  EXPECT_EQ(Fen(), before);
  Press("NextMove");
  EXPECT_NE(Fen(), before);
  Press("Next Puzzle");
  driver.Expect("Level 2");
}

TEST_F(ChessPuzzlesTest, TheSolutionIsShownMoveByMoveAndCanBeReviewed) {
  OpenWith(MateInTwo());
  std::string start = Fen();
  Press("Solution");
  driver.Wait(2);
  std::string beforeMate = Fen();
  // Three moves have been played: h7h6, then a1a6 from the solution, and the answer b7a6.
  EXPECT_EQ(Saved().moveN, 3);
  Press("Solution");
  driver.Expect("Next Puzzle");
  driver.Wait(0.2);

  // Three steps lead back to the position after the opponent's mistake; the fourth has no effect.
  for (int i = 0; i < 4; ++i) Press("PreviousMove");
  EXPECT_EQ(Fen(), start);
  Play("a1 h1");
  Play("h6 h5");
  Press("NextMove");
  // moveN is 1 at the start, and the two own moves make it 3.
  EXPECT_EQ(Saved().moveN, 3) << "an own line has no next move";
  // Two steps back leave the own line, and the two forward follow the solution again, up to the
  // position before the mate.
  for (auto button : {"PreviousMove", "PreviousMove", "NextMove", "NextMove"}) Press(button);
  EXPECT_EQ(Fen(), beforeMate);

  driver.Expect("Tap the 'Next Puzzle' button");
  Close();
  Open();
  StateForDiff state = Saved();
  EXPECT_NE(state.puzzle->id, MateInTwo().id);
  ASSERT_EQ(state.recentPuzzles.size(), 1u);
  EXPECT_FALSE(state.recentPuzzles[0].succeeded);
}

}  // namespace
}  // namespace ChessPuzzles
