/*
 * Plays the game through touches and checks what reaches the saved record. Most tests run on Hard
 * inside a fake frame, which notes calls, toasts and the ending, and they let time pass frame by
 * frame. The last ones start the app itself and steer it with a driver. Since the checks read the
 * record and not the live board, a test may have to call GameIsAboutToPause first to get the
 * current squares written.
 */
#include "Games/Separate/Minesweeper/Minesweeper.h"
#include "Games/Separate/Minesweeper/Game.h"

#include "engine/app/ScreenReader.h"
#include "engine/base/Platform.h"
#include "shell/gameview/ToastHint.h"
#include "shell/playtest/FakeFrameTest.h"
#include "shell/playtest/GameTest.h"

namespace Minesweeper {
namespace {

class MinesweeperGame : public FakeFrameTest<Minesweeper> {
 protected:
  MinesweeperGame() : FakeFrameTest(Describe(), Difficulty::Hard) { Open(); }

  // The last saved state.
  StateForDiff Saved() const {
    // A new GameState under the game's own key reads the record afresh, so changes that the game
    // has not saved yet don't show up here.
    return GameState<StateForDiff>("minesweeper", Difficulty::Hard, [](Difficulty) { return StateForDiff(); })
        .CurState();
  }
  // Skips flagged mines because the shovel does nothing on a flag. Throws if no other mine is
  // left, which ends the test instead of tapping a wrong square.
  Vec2Int FirstMine() const {
    Cells board = *Saved().boardState;
    for (const auto& [cell, x, y] : board) {
      if (cell.type == Cell::Type::Mine && !cell.flagged) return {x, y};
    }
    throw std::logic_error("no mine");
  }

  // The finger stays down until the returned touch is destroyed, so a caller can let frames pass
  // in between to make a long press. Tap destroys it at once.
  BTouch& Press(Vec2Int square) const {
    Vec2 pixel = Camera::Main()->WorldToPixel(game->board->GetWorldCoordsForCell(square)).XY();
    return *game->Object().GetInChildren<BTouchable>()->CreateVirtualTouch(pixel);
  }
  void Tap(Vec2Int square) const { Press(square).Destroy(); }
  // Makes the game save before reading, so the square is up to date even in the middle of a test.
  Cell At(Vec2Int square) const {
    game->GameIsAboutToPause();
    return Saved().boardState->Get(square);
  }
};

TEST_F(MinesweeperGame, ALongPressPlantsAFlagThatStopsTheShovel) {
  Ref<BTouch> finger = Press({0, 0});
  Frames(7);
  EXPECT_TRUE(At({0, 0}).flagged) << Minesweeper::ToString(*finger);
  finger->Destroy();
  EXPECT_TRUE(At({0, 0}).flagged) << "the release is no tap";

  for (int tap = 0; tap < 2; ++tap) {
    Tap({0, 0});
    Frames(2);
  }
  EXPECT_EQ(Saved().moveN, 0);
  EXPECT_TRUE(frame.toast.starts_with("You can't dig a flagged square!")) << frame.toast;
}

// The resume popup must come exactly once, and the move count must go on from the saved 1: the dig
// on a mine then makes it 2.
TEST_F(MinesweeperGame, GoesOnWhereItWasClosed) {
  Tap({4, 4});
  Frames(20);
  game->GameIsAboutToPause();
  StateForDiff before = Saved();
  Close();
  Open();
  Frames(5);
  EXPECT_EQ(std::ranges::count(frame.calls, "ShowResumePopup"), 1);
  game->GameIsAboutToPause();
  EXPECT_EQ(Saved().boardState, before.boardState);
  EXPECT_EQ(Saved().moveN, 1);
  Tap(FirstMine());
  EXPECT_EQ(Saved().moveN, 2);
}

TEST_F(MinesweeperGame, AHintThatTakesAFlagOffBringsAnotherOne) {
  Close();
  // Set while the game is closed, so that it is in place when Open builds the game again.
  Model("Minesweeper_ab").Set("values", std::vector{1});
  Open();
  Tap({4, 4});
  Frames(20);
  Vec2Int wrong{-1, -1};
  Cells board = *Saved().boardState;
  // Ends with the last closed number square, which has no mine, so that a flag on it is certainly
  // wrong.
  for (const auto& [cell, x, y] : board) {
    if (!At({x, y}).revealed && cell.type == Cell::Type::Number) wrong = {x, y};
  }
  game->OnFlagTapped();
  Tap(wrong);
  EXPECT_TRUE(At(wrong).flagged);

  game->OnHintClick();
  EXPECT_FALSE(At(wrong).flagged);
  board = *Saved().boardState;
  Frames(10);
  // Taking the flag off is only the first half of the hint. Input stays locked until the second
  // half has changed the board too, and both together count as one used hint.
  EXPECT_FALSE(game->canTap());
  EXPECT_EQ(Saved().boardState, board);
  Frames(5);
  EXPECT_TRUE(game->canTap());
  EXPECT_NE(Saved().boardState, board);
  EXPECT_EQ(Saved().hintsUsed, 1);
}

TEST_F(MinesweeperGame, AnOpeningEndsWithItsBoard) {
  Tap({4, 4});
  // A very short frame leaves the opening still spreading when the restart comes. If it went on
  // afterwards, it would open squares on the new board, which has to stay fresh.
  Frame(0.01);
  game->DoRestart();
  Frames(20);
  game->GameIsAboutToPause();
  EXPECT_EQ(Saved().totalFails, 1);
  EXPECT_EQ(Saved().boardState, FreshBoard(9, 10));
}

// With an extra life the mine is covered again and neither a failure nor an end is recorded.
// Without one, the same dig finishes the game in the record at once, while the frame hears of the
// end only after the explosions.
TEST_F(MinesweeperGame, AnExtraLifeHidesTheMineAgain) {
  Tap({4, 4});
  Frames(20);
  Vec2Int mine = FirstMine();
  Tap(mine);
  EXPECT_EQ(Saved().extraLifesUsed, 1);
  EXPECT_FALSE(Saved().gameIsFinished);
  EXPECT_EQ(Saved().totalFails, 0);
  EXPECT_FALSE(Saved().boardState->Get(mine).revealed);

  frame.givesExtraLife = false;
  Tap(mine);
  EXPECT_TRUE(Saved().gameIsFinished);
  EXPECT_EQ(Saved().totalFails, 1);
  // First, 19 mines explode.
  Frames(22);
  EXPECT_EQ(frame.ended, std::nullopt);
  Frames(3);
  EXPECT_EQ(frame.ended, GameFinishedState::SINGLE_LOSE);
}

TEST_F(MinesweeperGame, TheLastOpeningWinsBeforeItHasSpread) {
  Close();
  // Everything is open except the part above a wall of mines.
  Cells squares = FreshBoard(9, 10);
  // Two full rows of nine and the corner make 18 + 1 = 19 mines, the count for Hard.
  auto isMine = [](int x, int y) { return y == 4 || y == 5 || (x == 0 && y == 0); };
  for (auto [cell, x, y] : squares) {
    cell.number = int(std::ranges::count_if(squares.AllNeighbours(Vec2Int{x, y}),
                                            [&](const auto& neighbour) { return isMine(neighbour.x, neighbour.y); }));
    cell.type = isMine(x, y) ? Cell::Type::Mine : cell.number > 0 ? Cell::Type::Number : Cell::Type::Empty;
    cell.revealed = y < 4 && !isMine(x, y);
    squares.Set(x, y, cell);
  }
  GameState<StateForDiff> record("minesweeper", Difficulty::Hard, [](Difficulty) { return StateForDiff(); });
  // A new record has gameIsFinished set, and with that the game would start on a fresh board
  // instead of loading this one.
  record.CurState().gameIsFinished = false;
  record.CurState().moveN = 1;
  record.CurState().boardState = squares;
  record.SaveState();
  Open();
  Frames(5);

  Tap({8, 9});
  // The saved board still has closed squares, yet the win is already counted and input locked. The
  // count must still be 1 after the spreading ends, so the win isn't counted twice.
  EXPECT_FALSE(IsWon(*Saved().boardState));
  EXPECT_TRUE(Saved().gameIsFinished);
  EXPECT_EQ(Saved().totalSuccesses, 1);
  EXPECT_FALSE(game->canTap());
  Frames(25);
  EXPECT_EQ(frame.ended, GameFinishedState::SINGLE_WIN);
  EXPECT_EQ(Saved().totalSuccesses, 1);
}

TEST_F(MinesweeperGame, HintsTakeWrongFlagsOffAndLeadToTheWin) {
  game->OnFlagTapped();
  Tap({0, 0});
  game->OnShovelTapped();
  Tap({4, 4});
  // The limit keeps the test from running forever if hints stop making progress.
  for (int hint = 0; hint < 100 && !frame.ended; ++hint) {
    game->OnHintClick();
    Frames(20);
  }
  EXPECT_EQ(frame.ended, GameFinishedState::SINGLE_WIN);
  EXPECT_EQ(Saved().totalSuccesses, 1);
  game->GameIsAboutToPause();
  EXPECT_EQ(CountFlags(*Saved().boardState), 19);
}

using MinesweeperInTheApp = GameTest;

TEST_F(MinesweeperInTheApp, WhoTapsContinueTwiceAndSlipsDigsNothing) {
  StartToMenu({Describe()});
  Open("Minesweeper", Difficulty::Medium);
  driver.Tap(Seen(Find<Minesweeper>().board->GetWorldCoordsForCell({0, 0})));
  Close();
  Open("Minesweeper", Difficulty::Medium);
  Vec2 pixel = FindOnScreen("Continue").value() * 2;
  // Doubles the found position and turns the y axis round for the driver: a label at y = 300
  // becomes 600 and is touched at 1334 - 600 = 734.
  Vec2 place{pixel.x, 1334 - pixel.y};
  driver.Tap(place);
  driver.Wait(0.2);
  // Stands for the second tap that slips: a short drag over the place where the button was. The
  // move count must stay at 1, from the single dig before the game was closed.
  driver.Drag(place, place + Vec2{40, 0}, 0.1);
  driver.Wait(1);
  Find<Minesweeper>().GameIsAboutToPause();
  GameState<StateForDiff> saved("minesweeper", Difficulty::Medium, [](Difficulty) { return StateForDiff(); });
  EXPECT_EQ(saved.CurState().moveN, 1);
}

class FlagHintIn : public GameTest, public testing::WithParamInterface<const char*> {
 protected:
  FlagHintIn() {
    platform.locale = GetParam();
    StartApp({Describe()});
    driver.Wait(3);
  }

  // Members are constructed after the GameTest base but before the constructor's body, so the
  // locale can be set there before the app starts.
  FakePlatform platform;
};

// This is the longest hint.
TEST_P(FlagHintIn, LiesAboveTheBoard) {
  Open("Minesweeper", Difficulty::Medium);
  const Board& board = *Find<Minesweeper>().board;
  Vec2 square = Seen(board.GetWorldCoordsForCell({0, 0}));
  driver.Press(1, square);
  driver.Wait(0.6);
  driver.Release(1);
  driver.Tap(square);
  driver.Tap(square);
  driver.Wait(0.5);
  const ToastHint& hint = *VellumoGameView::instance()->toastHint;
  ASSERT_TRUE(hint.Object().IsActive());
  // The lower edge of the hint may touch the upper edge of the card, which is its centre plus half
  // its height, but not go below it.
  EXPECT_GE(hint.background->WorldCorners()[0].y, board.card->Object().Position().y + board.card->size.y / 2);
}

// Names each case by the first two letters, such as "en", since GoogleTest allows no hyphen in a
// test name.
INSTANTIATE_TEST_SUITE_P(Languages, FlagHintIn, testing::Values("en-GB", "de-DE", "fr-FR", "it-IT", "es-ES", "pt-PT"),
                         [](const auto& info) { return std::string(info.param, 2); });

}  // namespace
}  // namespace Minesweeper
