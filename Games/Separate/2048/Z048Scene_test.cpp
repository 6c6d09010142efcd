#include "Games/Separate/2048/Game.h"

#include "Games/Separate/2048/Z048Controller.h"
#include "shell/playtest/GameTest.h"

namespace Z048 {
namespace {

// Begins with a saved game.
class Z048SceneTest : public GameTest {
 protected:
  static GameState<StateForDiff> Saved() {
    return {"2048", Difficulty::Easy, [](Difficulty) { return StateForDiff(); }};
  }

  void GoOnWith(std::vector<BlockInf> blocks) {
    auto saved = Saved();
    saved.CurState() = {.score = 100,
                        .blocks = std::move(blocks),
                        .gameIsFinished = false,
                        .previousHigh = 64,
                        .numUndosRemaining = 99};
    saved.SaveState();
    StartToMenu({Describe()});
    Start("2048", Difficulty::Easy);
    driver.Tap("Continue");
    driver.Wait(1);
    game = Find<Z048Controller>();
  }

  void Swipe(Vec2Int way) { driver.Drag({375, 667}, {375 + 200 * float(way.x), 667 - 200 * float(way.y)}, 0.05); }

  void ExpectTheTilesOfTheSavedGame() {
    driver.Wait(1);
    game->GameIsAboutToPause();
    std::vector<BlockInf> seen;
    for (Block* block : game->Object().GetAllInChildren<Block>()) {
      Vec2 cell = block->Object().LocalPosition().XY() / game->cellSize + Vec2{SIZE - 1, SIZE - 1} / 2;
      seen.push_back({block->Value(), int(std::lround(cell.x)), int(std::lround(cell.y))});
      EXPECT_NEAR((cell - Vec2{std::round(cell.x), std::round(cell.y)}).Length(), 0, 1e-3f);
      EXPECT_NEAR(block->Object().LocalScale().x, 1, 1e-3f);
    }
    EXPECT_THAT(seen, testing::UnorderedElementsAreArray(Saved().CurState().blocks));
  }

  Ref<Z048Controller> game;
};

TEST_F(Z048SceneTest, TilesKeepUpWithQuickSwipesAndUndos) {
  GoOnWith({{2, 0, 0}, {2, 3, 0}, {4, 0, 1}, {4, 3, 1}});
  for (int round = 0; round < 8; ++round) {
    for (Vec2Int way : allDirections) {
      Swipe(way);
      driver.Wait(0.2);
    }
    if (round % 2 == 1) game->UndoLastMove();
    ExpectTheTilesOfTheSavedGame();
  }
  EXPECT_GT(Saved().CurState().score, 140);
}

TEST_F(Z048SceneTest, ANewGameKeepsNoTileThatWasOnItsWay) {
  GoOnWith({{8, 0, 0}, {8, 3, 0}});
  Swipe({1, 0});
  game->DoRestart();
  ExpectTheTilesOfTheSavedGame();
  EXPECT_EQ(Saved().CurState().blocks.size(), 2u);
}

TEST_F(Z048SceneTest, TheStarsOfANewHighGoWithTheirTile) {
  GoOnWith({{64, 0, 0}, {64, 1, 0}});
  Swipe({-1, 0});
  driver.Wait(0.5);
  Particles* stars = game->Object().GetInChildren<Particles>();
  ASSERT_TRUE(stars);
  float before = stars->Object().Position().y;
  Swipe({0, 1});
  driver.Wait(0.3);
  EXPECT_GT(stars->Object().Position().y - before, 1.9f * game->cellSize);
}

TEST_F(Z048SceneTest, PlaysByItselfWhenAsked) {
  GoOnWith({{2, 0, 0}, {2, 3, 0}});
  game->playAutomaticallyRandomMoves = true;
  driver.Wait(6);
  game->playAutomaticallyRandomMoves = false;
  ExpectTheTilesOfTheSavedGame();
  EXPECT_GT(Saved().CurState().score, 130);
}

}  // namespace
}  // namespace Z048
