
/*
 * Plays 2248 through its user interface, with simulated fingers on a saved game. A test first
 * calls GoOnWith, which writes the save, starts the app and taps Continue. Then it drags over the
 * blocks and compares the score on the screen, in the controller or in the save. Saved builds a
 * new GameState on each call, so the tests read what the game has stored and not an old copy.
 */
#include "Games/Separate/2248/Game.h"
#include "Games/Separate/2248/Z248Controller.h"
#include "foundation/GameState.h"
#include "shell/playtest/GameTest.h"

namespace Z248 {
namespace {

using testing::Contains;

// Begins with a saved game on the small board of the hard setting.
class Z248SceneTest : public GameTest {
 protected:
  static GameState<StateForDiff> Saved() {
    return {"2248", Difficulty::Hard, [](Difficulty) { return StateForDiff(); }};
  }

  // Below the first row, no equal numbers are next to each other. The second row contains 256 and 512.
  void GoOnWith(const std::array<double, 5>& firstRow, double smallestBelow = 64) {
    auto saved = Saved();
    saved.CurState().score = 100;
    saved.CurState().gameIsFinished = false;
    for (int i = 0; i < 25; ++i) {
      int x = i % 5, y = i / 5;
      // The steps 0 to 3 repeat in squares of two by two, so below the first row a block differs
      // from all its neighbours, even diagonally. Even rows hold smallestBelow and 128, odd ones
      // 256 and 512. For x = 3 and y = 1, the step is 3 and the value 64 * 8 = 512.
      int step = x % 2 + 2 * (y % 2);
      double value = step == 0 ? smallestBelow : std::ldexp(64, step);
      saved.CurState().blocks.push_back({y == 0 ? firstRow[x] : value, x, y});
    }
    saved.SaveState();

    StartToMenu({Describe()});
    Start("2248", Difficulty::Hard);
    driver.Tap("Continue");
    driver.Wait(1);
  }

  // Drags a finger along the first row.
  void Drag(int from, int to) {
    driver.Drag(PlaceOf(from), PlaceOf(to));
    driver.Wait(2);
  }
  // The columns are 146 apart: column 0 lies at x = 83, column 4 at 667.
  static Vec2 PlaceOf(int column) { return {83 + 146 * float(column), 519}; }

  void ShowHint(const char* message) {
    ASSERT_TRUE(Find<Z248Controller>().CreateToast("any", message, {.seconds = 9})->Show());
    driver.Wait(0.5);
  }
};

TEST_F(Z248SceneTest, AChainBecomesOneBlockThatIsSavedWithTheGame) {
  GoOnWith({2, 2, 4, 8, 256});
  Drag(2, 3);
  EXPECT_EQ(Saved().CurState().score, 100) << "no pair, no chain";
  // The finger ends on 256, which is neither 8 nor 16, so the chain stays 2-2-4-8. Its sum of 16
  // is both the new block and the gain in score. The block stands in column 3, where the chain
  // ended.
  Drag(0, 4);
  EXPECT_TRUE(driver.Sees("116"));
  driver.Tap("Close");
  driver.Expect("Cards");
  StateForDiff state = Saved().CurState();
  EXPECT_EQ(state.score, 116);
  EXPECT_EQ(state.blocks.size(), 25u);
  EXPECT_THAT(state.blocks, Contains(BlockInf{16, 3, 0}));
}

TEST_F(Z248SceneTest, AHandThatRestsBelowTheBoardDoesNotEndTheChain) {
  GoOnWith({2, 2, 4, 8, 256});
  driver.Press(2, {700, 1300});
  driver.Press(1, PlaceOf(0));
  driver.Move(1, PlaceOf(1), 0.1);
  driver.Move(2, {702, 1300});
  driver.Release(2);
  driver.Move(1, PlaceOf(3), 0.1);
  driver.Release(1);
  driver.Expect("116");
}

TEST_F(Z248SceneTest, AHintStaysWhileOnePlaysOn) {
  GoOnWith({2, 2, 4, 8, 256});
  ShowHint("Read me.");
  driver.Drag(PlaceOf(0), PlaceOf(1));
  driver.Wait(1);
  EXPECT_TRUE(driver.Sees("Read me."));
  EXPECT_EQ(Saved().CurState().score, 104);
}

TEST_F(Z248SceneTest, NobodyJoinsBlocksBelowAHint) {
  GoOnWith({2, 2, 4, 8, 256});
  ShowHint("This\nis\nso\nlong\nthat\nit\ncovers\nall\nof\nthe\nfirst\nrow.");
  Drag(0, 1);
  EXPECT_EQ(Saved().CurState().score, 100);
  LevelControllerExt::HideToast();
  driver.Wait(0.5);
  Drag(0, 1);
  EXPECT_EQ(Saved().CurState().score, 104);
}

TEST_F(Z248SceneTest, TheNextChainMayBeginWhileBlocksFall) {
  GoOnWith({2, 2, 256, 8, 16});
  constexpr Vec2 ROW_BELOW{0, 146};
  driver.Drag(PlaceOf(0), PlaceOf(1));
  // There is no wait after the first drag, so this touch begins early. It joins 256, the 256 below
  // it and the 512 beside that, which gives 1024.
  driver.Press(0, PlaceOf(2));
  driver.Move(0, PlaceOf(2) + ROW_BELOW, 0.2);
  driver.Move(0, PlaceOf(3) + ROW_BELOW, 0.2);
  driver.Wait(0.5);
  driver.Release(0);
  EXPECT_EQ(Find<Z248Controller>().GetScore(), 104 + 1024);
}

TEST_F(Z248SceneTest, TheOtherThumbMayMoveWhileOneLetsGo) {
  GoOnWith({2, 2, 256, 8, 8});
  driver.Press(1, PlaceOf(0));
  driver.Move(1, PlaceOf(1), 0.1);
  driver.Press(2, PlaceOf(3));
  for (const Touch& touch : Input::Get().Touches()) {
    if (touch.finger == 0) Input::Get().Release(touch.source, touch.position);
  }
  driver.Move(2, PlaceOf(2));
  driver.Release(2);
  driver.Wait(2);
  // The two 8s must still be there: 104 includes the pair of 2s, 16 comes from this drag, and the
  // second thumb has added nothing.
  Drag(3, 4);
  EXPECT_EQ(Find<Z248Controller>().GetScore(), 104 + 16);
}

TEST_F(Z248SceneTest, NothingElseBeginsWhileAChainBecomesABlock) {
  GoOnWith({2, 2, 4, 8, 256});
  driver.Drag(PlaceOf(0), PlaceOf(3));
  driver.Tap("Restart");
  EXPECT_FALSE(driver.Sees("Cancel"));
  driver.Wait(2);
  driver.Tap("Restart");
  driver.Expect("Cancel");
}

TEST_F(Z248SceneTest, TheSmallestNumbersDisappearAsTheHighestGrowsEvenIfNoEqualBlocksTouch) {
  // 2048 + 2048 = 4096 raises the minimum from 2 to 4. Six more 2s lie in the third and fifth
  // rows, and their places must be refilled to reach 25 blocks again.
  GoOnWith({2048, 2048, 2, 8, 2}, 2);
  Drag(0, 1);
  driver.Wait(4);
  StateForDiff state = Saved().CurState();
  EXPECT_EQ(state.minBlockNumber, 4);
  EXPECT_EQ(state.blocks.size(), 25u);
  EXPECT_EQ(std::ranges::count(state.blocks, 2, &BlockInf::value), 0);
  driver.Tap("Restart");
  driver.Expect("Cancel");
}

TEST_F(Z248SceneTest, ItIsOverWhenNoEqualBlocksTouch) {
  // The pair becomes 2048, which leaves the minimum at 2, so no removal can open the board again.
  // The new block in the corner touches 2048, 256 and 512 and must equal none of them.
  GoOnWith({1024, 1024, 64, 128, 64});
  driver.Drag(PlaceOf(0), PlaceOf(1));
  driver.Wait(0.8);
  EXPECT_TRUE(Hears("sounds/failure"));
  driver.Expect("Game over");
  EXPECT_TRUE(Saved().CurState().gameIsFinished);
}

}  // namespace
}  // namespace Z248
