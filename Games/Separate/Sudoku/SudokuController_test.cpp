/*
 * Plays puzzles on Hard and checks lives, results, hints and what is stored. SudokuScreen calls
 * the controller directly and advances it frame by frame, while the other tests drive the app with
 * taps and typed keys. Expectations are mostly read from the slot that the controller saves to, so
 * the helpers call GameIsAboutToPause first where they need the current state.
 */
#include "Games/Separate/Sudoku/SudokuController.h"
#include "Games/Separate/Sudoku/Game.h"

#include "shell/playtest/FakeFrameTest.h"
#include "shell/playtest/GameTest.h"

namespace Sudoku {
namespace {

// Must match what SlotName builds for the difficulty Hard.
StateLoader Slot() { return StateLoader("sudoku_Hard"); }
// The last saved game; nothing if there is none to resume.
std::optional<SudokuGame> Saved() {
  std::optional<SudokuGame> saved;
  // The callback only runs if there is a puzzle to resume; otherwise `saved` stays empty.
  Slot().LoadState([&](const std::string& text) {
    saved = SudokuGame::DeserializeState(text);
    return true;
  });
  return saved;
}

class SudokuScreen : public FakeFrameTest<SudokuController> {
 protected:
  SudokuScreen() : FakeFrameTest(Describe(), Difficulty::Hard) { Open(); }

  static BaseStatistics Results() {
    BaseStatistics results;
    Slot().LoadState([](const std::string&) { return true; }, results);
    return results;
  }
  SudokuGame Now() const {
    // Pausing makes the controller save, so the stored game is current. Once the puzzle is over,
    // nothing can be resumed and value() throws.
    game->GameIsAboutToPause();
    return Saved().value();
  }
  Vec2Int Hole() const {
    SudokuGame now = Now();
    for (int i = 0; i < 81; ++i) {
      // The board is stored column by column: index 13 is column 1, row 4. A cell with a wrong
      // number also counts as a hole.
      if (!now.board[i].HasCorrectValue()) return {i / 9, i % 9};
    }
    throw std::logic_error("no hole");
  }
  void Write(Vec2Int cell, bool isRight) const {
    Square square = Now().At(cell);
    int right = square.correctValue, wrong = right % 9 + 1;
    // If 4 is right, the wrong number is 5, or 6 if 5 is already there, as repeating a wrong
    // number costs no life. After 9 comes 1.
    if (wrong == square.value) wrong = wrong % 9 + 1;
    game->SelectCell(cell);
    game->SetValue(isRight ? right : wrong);
  }
};

TEST_F(SudokuScreen, TheThirdWrongNumberLosesUnlessThereIsAnExtraLife) {
  Vec2Int hole = Hole();
  Write(hole, false);
  Write(hole, false);
  EXPECT_EQ(Results().totalFails, 0);
  // The lives went from 2 to 1 to 0, and now reach -1. The extra life brings them back to 0 and
  // removes the fail again.
  Write(hole, false);
  EXPECT_EQ(Results().totalFails, 0);
  EXPECT_EQ(Now().lives, 0);

  frame.givesExtraLife = false;
  Write(hole, false);
  Frames(5);
  EXPECT_EQ(frame.ended, GameFinishedState::SINGLE_LOSE);
  EXPECT_EQ(Results().totalFails, 1);
  EXPECT_EQ(Saved(), std::nullopt);
}

TEST_F(SudokuScreen, GoesOnWhereItWasClosed) {
  Write(Hole(), false);
  Write(Hole(), true);
  SudokuGame before = Now();
  Close();
  Open();
  EXPECT_EQ(Now().board, before.board);
  EXPECT_EQ(Now().lives, 1);
  game->Undo();
  EXPECT_EQ(Now().CellsLeft(), before.CellsLeft() + 1);
}

TEST_F(SudokuScreen, TheLastNumberWinsWhenAllCellsWereCelebrated) {
  while (Now().CellsLeft() > 1) Write(Hole(), true);
  game->SelectCell(Hole());
  game->Hint();
  EXPECT_EQ(Results().totalSuccesses, 1) << "it has been earned, though it is still to be shown";
  Frames(20);
  EXPECT_EQ(Results().totalSuccesses, 1);
  EXPECT_EQ(Saved(), std::nullopt);
  // The win is counted, but the walk over the cells still runs, and only EndGame reports the end
  // to the frame.
  EXPECT_EQ(frame.ended, std::nullopt);
  Frames(81);
  EXPECT_EQ(frame.ended, GameFinishedState::SINGLE_WIN);

  game->DoRestart();
  // A won puzzle is finished, so restarting it isn't a loss.
  EXPECT_EQ(Results().totalFails, 0);
  EXPECT_GT(Now().CellsLeft(), 40);
}

TEST_F(SudokuScreen, AHintDoesNotReachTheNextPuzzle) {
  game->SelectCell(Hole());
  game->Hint();
  Frames(8);
  game->DoRestart();
  int cells = Now().CellsLeft();
  Frames(20);
  EXPECT_EQ(Now().CellsLeft(), cells);
  EXPECT_TRUE(game->canTap());
  // The hint counts as a move, so the restart gave up a puzzle that had been begun.
  EXPECT_EQ(Results().totalFails, 1);
}

TEST_F(GameTest, ANumberThatAnAdvertHasEarnedStaysThoughThePlayerLeaves) {
  constexpr Vec2 CLOSE{66, 64};
  StartToMenu({Describe()});
  // Leaves before, around and after the end of delayHint, which is 0.4 seconds by default.
  for (double seconds : {0.1, 0.4, 0.9}) {
    Open("Sudoku", Difficulty::Hard);
    if (driver.Sees("Continue")) driver.Tap("Continue");
    driver.Wait(0.5);
    auto& game = Find<SudokuController>();
    game.GameIsAboutToPause();
    SudokuGame before = Saved().value();
    auto hole = std::ranges::find_if_not(before.board, &Square::HasCorrectValue) - before.board.begin();
    driver.Tap(Seen(game.board[hole]->Object().Position()));
    driver.Tap("Hint");
    driver.Expect("Advert");
    driver.Skip(16);
    EXPECT_EQ(Saved()->CellsLeft(), before.CellsLeft() - 1) << "the app may be closed with the advert";

    driver.Tap("Close");
    driver.Wait(seconds);
    driver.Tap(CLOSE);
    driver.Expect("Cards");
    EXPECT_EQ(Saved()->CellsLeft(), before.CellsLeft() - 1) << seconds;
  }
}

class SudokuInTheApp : public GameTest {
 protected:
  SudokuInTheApp() {
    StartToMenu({Describe()});
    // Neither 0 nor 1, so that both an added win and a reset would show.
    streaks.SetInt("Sudoku_Hard_streak", 3);
  }

  static SudokuGame Saved() { return SudokuGame::DeserializeState(slot.GetString("state")); }
  // Selects the first cell that isn't solved yet, and returns its correct number.
  int SelectAHole() {
    auto& game = Find<SudokuController>();
    game.GameIsAboutToPause();
    // Keeps a copy, as `hole` points into it and Saved returns a temporary.
    auto board = Saved().board;
    auto hole = std::ranges::find_if(board, [](const Square& square) { return !square.HasCorrectValue(); });
    driver.Tap(Seen(game.board[hole - board.begin()]->Object().Position()));
    return hole->correctValue;
  }
  void RevealACell() {
    SelectAHole();
    driver.PressKey(Key('a'));
  }

  static inline const Model slot{"sudoku_Hard"};
  Model streaks{"VL_GameState"};
};

TEST_F(SudokuInTheApp, APuzzleInWhichAKeyHasShownANumberCountsNeitherWhenWonNorWhenLost) {
  for (bool isWon : {true, false}) {
    Open("Sudoku", Difficulty::Hard);
    RevealACell();
    // Reopening checks that the mark of a revealed number is stored with the game.
    Close();
    SudokuGame puzzle = Saved();

    Open("Sudoku", Difficulty::Hard);
    auto& game = Find<SudokuController>();
    for (int i = 0; i < 81 && game.canTap(); ++i) {
      int right = puzzle.board[i].correctValue;
      game.SelectCell({i / 9, i % 9});
      game.SetValue(isWon ? right : right % 9 + 1);
    }
    driver.Wait(1);
    if (!isWon) driver.Tap("No, thanks");
    driver.Expect(isWon ? "Well done!" : "Game over");
    EXPECT_EQ(streaks.GetInt("Sudoku_Hard_streak"), 3);
    EXPECT_EQ(slot.Get<BaseStatistics>("state_extra").ToString(), "[succ:0, fail:0]");
    driver.Wait(1);
    driver.Tap("Home");
    driver.Wait(3);
  }
}

TEST_F(SudokuInTheApp, ADoubleTapOnAWrongNumberCostsOneHeart) {
  Open("Sudoku", Difficulty::Hard);
  int right = SelectAHole();
  // Index right % 9 belongs to the number after the right one: for 4 it is the key 5, for 9 the
  // key 1.
  Vec2 wrong = Seen(Find<SudokuController>().numbers->numberButtons[right % 9]->Object().Position());
  driver.Tap(wrong);
  driver.Wait(0.2);
  driver.Tap(wrong);
  EXPECT_EQ(Saved().lives, 1);
}

TEST_F(SudokuInTheApp, TypedDigitsPressTheKeysOnTheScreen) {
  Open("Sudoku", Difficulty::Hard);
  auto& game = Find<SudokuController>();
  game.GameIsAboutToPause();
  auto board = Saved().board;
  auto hole = std::ranges::find_if_not(board, &Square::HasCorrectValue) - board.begin();
  Key right{'0' + board[hole].correctValue};
  // No cell is selected yet, so this digit must change nothing.
  driver.PressKey(right);
  driver.Tap(Seen(game.board[hole]->Object().Position()));
  driver.PressKey(Key('0'));
  EXPECT_EQ(Saved().board, board);
  driver.PressKey(right);
  EXPECT_TRUE(Saved().board[hole].HasCorrectValue());

  // After a long frame, a tap on a cell and the digit typed next arrive together.
  board = Saved().board;
  hole = std::ranges::find_if_not(board, &Square::HasCorrectValue) - board.begin();
  Vec2 pixel = Camera::Main()->WorldToPixel(game.board[hole]->Object().Position()).XY();
  Input::Get().Press(1, pixel);
  Input::Get().Release(1, pixel);
  // The tap must be handled before the digit, or the digit would go to the cell selected before.
  driver.PressKey(Key{'0' + board[hole].correctValue});
  EXPECT_TRUE(Saved().board[hole].HasCorrectValue());
}

TEST_F(SudokuInTheApp, TheKeyFillsACellWithoutScoreAndSave) {
  Open("Sudoku", Difficulty::Hard);
  EXPECT_TRUE(IsBelowNewBest(*Find<SudokuController>().livesObject[0]));
  auto score = LevelController::GetPlayerScore(Player::RED);
  RevealACell();
  // SelectAHole saved before the number was revealed, and revealing saves nothing, so slot and
  // score still agree.
  EXPECT_EQ(Saved().CellsLeft(), score);
  EXPECT_EQ(LevelController::GetPlayerScore(Player::RED), score);
  driver.Tap("Hint");
  driver.Wait(1);
  // The revealed cell is correct now, so UpdateButtons has switched the hint off.
  EXPECT_FALSE(driver.Sees("Advert"));
  while (Find<SudokuController>().canTap()) RevealACell();
  driver.Expect("Well done!");
  EXPECT_EQ(streaks.GetInt("Sudoku_Hard_streak"), 3);
}

}  // namespace
}  // namespace Sudoku
