#include "Games/Separate/Minesweeper/Minesweeper.h"
#include "Games/Separate/Minesweeper/Game.h"

#include "shell/playtest/FakeFrameTest.h"

namespace Minesweeper {
namespace {

class MinesweeperGame : public FakeFrameTest<Minesweeper> {
 protected:
  MinesweeperGame() : FakeFrameTest(Describe(), Difficulty::Hard) { Open(); }

  // As it was saved last.
  StateForDiff Saved() const {
    return GameState<StateForDiff>("minesweeper", Difficulty::Hard, [](Difficulty) { return StateForDiff(); })
        .CurState();
  }
  Vec2Int FirstMine() const {
    Cells board = *Saved().boardState;
    for (const auto& [cell, x, y] : board) {
      if (cell.type == Cell::Type::Mine && !cell.flagged) return {x, y};
    }
    throw std::logic_error("no mine");
  }

  void Tap(Vec2Int square) const {
    auto* touchable = game->Object().GetInChildren<BTouchable>();
    Vec2 pixel = Camera::Main()->WorldToPixel(game->board->GetWorldCoordsForCell(square)).XY();
    touchable->DestroyTouch(touchable->CreateVirtualTouch(pixel));
  }
};

TEST_F(MinesweeperGame, AnOpeningEndsWithItsBoard) {
  Tap({4, 4});
  Frame(0.01);
  game->DoRestart();
  Frames(20);
  game->GameIsAboutToPause();
  EXPECT_EQ(Saved().totalFails, 1);
  EXPECT_EQ(Saved().boardState, FreshBoard(9, 10));
}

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
  // 19 mines go off first.
  Frames(22);
  EXPECT_EQ(frame.ended, std::nullopt);
  Frames(3);
  EXPECT_EQ(frame.ended, GameFinishedState::SINGLE_LOSE);
}

TEST_F(MinesweeperGame, HintsTakeWrongFlagsOffAndLeadToTheWin) {
  game->OnFlagTapped();
  Tap({0, 0});
  game->OnShovelTapped();
  Tap({4, 4});
  for (int hint = 0; hint < 100 && !frame.ended; ++hint) {
    game->OnHintClick();
    Frames(20);
  }
  EXPECT_EQ(frame.ended, GameFinishedState::SINGLE_WIN);
  EXPECT_EQ(Saved().totalSuccesses, 1);
  EXPECT_EQ(CountFlags(*Saved().boardState), 19);
}

}  // namespace
}  // namespace Minesweeper
