/*
 * Plays the game through its real scene, with swipes, keys and taps. A test writes a saved game,
 * opens it with `GoOnWith`, acts, and then compares the tiles on the screen or the saved data with
 * what it expects. Most tests call `GameIsAboutToPause` before they read the saved data, so that
 * it is up to date. New tiles appear at random, so the expectations are chosen to hold wherever
 * they land, or look only at tiles that matter.
 */
#include "Games/Separate/2048/Game.h"

#include "Games/Separate/2048/Z048Controller.h"
#include "engine/app/ScreenReader.h"
#include "shell/playtest/GameTest.h"

namespace Z048 {
namespace {

// Begins with a saved game.
class Z048SceneTest : public GameTest {
 protected:
  // Builds a new object on each call, so that a test reads what has been stored and not an older
  // copy. The id and the difficulty must match those with which `GoOnWith` starts the game.
  static GameState<StateForDiff> Saved() {
    return {"2048", Difficulty::Easy, [](Difficulty) { return StateForDiff(); }};
  }

  void GoOnWith(std::vector<BlockInf> blocks, int undos = 99) {
    auto saved = Saved();
    // `gameIsFinished` must be set to false, as it is true by default and there would be nothing
    // to continue. With a previous high of 64, the first 128 is a new high.
    saved.CurState() = {.score = 100,
                        .blocks = std::move(blocks),
                        .gameIsFinished = false,
                        .previousHigh = 64,
                        .numUndosRemaining = undos};
    // The state must be stored before the game starts, or there would be no game to continue.
    saved.SaveState();
    StartToMenu({Describe()});
    Start("2048", Difficulty::Easy);
    driver.Tap("Continue");
    driver.Wait(1);
    game = Find<Z048Controller>();
  }

  // Starts in the middle of the screen. Its y counts downwards and that of the board upwards,
  // hence the minus: {0, 1} ends at 467.
  void Swipe(Vec2Int way) { driver.Drag({375, 667}, {375 + 200 * float(way.x), 667 - 200 * float(way.y)}, 0.05); }

  void ExpectTheTilesOfTheSavedGame() {
    driver.Wait(1);
    game->GameIsAboutToPause();
    std::vector<BlockInf> seen;
    for (Block* block : game->Object().GetAllInChildren<Block>()) {
      // Turns a position back into a cell. The middle of the board is 1.5 cells from the first
      // one, so x = -1.725 with a cell size of 1.15 gives -1.5 + 1.5 = 0.
      Vec2 cell = block->Object().LocalPosition().XY() / game->cellSize + Vec2{SIZE - 1, SIZE - 1} / 2;
      seen.push_back({block->Value(), int(std::lround(cell.x)), int(std::lround(cell.y))});
      // A tile that is still sliding, or was left between two cells, fails here, even though
      // rounding would give it a cell.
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
    // Undoes a move after every second round, right after the swipes, so that both ways of moving
    // the tiles mix.
    if (round % 2 == 1) game->UndoLastMove();
    ExpectTheTilesOfTheSavedGame();
  }
  EXPECT_GT(Saved().CurState().score, 140);
}

// Each move creates the pair for the next one.
TEST_F(Z048SceneTest, EveryMoveCountsHoweverQuickTheHand) {
  // The row 2 2 8 32 and the column 2 4 16 64 share a corner. Left makes it 4, which meets the 4
  // above; down makes it 8, which meets the 8 beside it, and so on up to 128 after six moves. A
  // single lost key press would break the chain.
  GoOnWith({{2, 0, 0}, {2, 1, 0}, {8, 2, 0}, {32, 3, 0}, {4, 0, 1}, {16, 0, 2}, {64, 0, 3}});
  for (int pair = 0; pair < 3; ++pair) {
    for (Key arrow : {Key::Left, Key::Down}) {
      driver.PressKey(arrow);
      driver.Wait(0.04);
    }
  }
  driver.Wait(0.1);
  game->GameIsAboutToPause();
  EXPECT_THAT(Saved().CurState().blocks, testing::Contains(BlockInf{128, 0, 0}));
}

TEST_F(Z048SceneTest, AFingerThatStaysDownMayTurn) {
  GoOnWith({{8, 1, 1}});
  driver.Press(1, {375, 667});
  driver.Move(1, {575, 667}, 0.1);
  driver.Move(1, {575, 467}, 0.1);
  driver.Release(1);
  driver.Wait(1);
  game->GameIsAboutToPause();
  auto stands = [](const BlockInf& block) { return block.value == 8 && block.x == 3 && block.y == 3; };
  EXPECT_TRUE(std::ranges::any_of(Saved().CurState().blocks, stands));
  // The saved tile and one new tile for each of the two moves.
  EXPECT_EQ(Saved().CurState().blocks.size(), 3u) << "two moves, and not one for each part of the way";
}

TEST_F(Z048SceneTest, ArrowKeysMoveTheTiles) {
  GoOnWith({{2, 1, 0}, {2, 2, 0}, {4, 3, 0}});
  driver.PressKey(Key::Left);
  // The first move gives 4 4, and the merged tile can't merge again in the same move. Only the
  // second one gives 8.
  driver.PressKey(Key::Left);
  driver.Wait(1);
  game->GameIsAboutToPause();
  EXPECT_THAT(Saved().CurState().blocks, testing::Contains(BlockInf{8, 0, 0}));
}

TEST_F(Z048SceneTest, AnsweringAQuestionMovesNothing) {
  GoOnWith({{8, 1, 1}});
  driver.Tap("Restart");
  driver.Wait(0.5);
  // Converts the found position to the coordinates of the driver, which are twice as fine and
  // count y from the top: {100, 300} becomes {200, 734}.
  Vec2 pixel = FindOnScreen("Cancel").value(), button{2 * pixel.x, 1334 - 2 * pixel.y};
  driver.Drag(button, button + Vec2{36, 0}, 0.1);
  driver.Wait(1);
  EXPECT_TRUE(game->canTap());
  game->GameIsAboutToPause();
  // The 8 has room on all sides, so any move would have added a second tile.
  EXPECT_EQ(Saved().CurState().blocks.size(), 1u);
}

TEST_F(Z048SceneTest, ANewGameKeepsNoTileThatWasOnItsWay) {
  GoOnWith({{8, 0, 0}, {8, 3, 0}});
  Swipe({1, 0});
  // Restarts without waiting, while the tiles of the swipe are still on their way.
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
  // The 128 rises by three cells, or by two if the new tile stands above it in the same column.
  // The limit of 1.9 allows for both.
  EXPECT_GT(stars->Object().Position().y - before, 1.9f * game->cellSize);
}

TEST_F(Z048SceneTest, ItIsOverWhenTheBoardIsFullAndNothingMerges) {
  std::vector<BlockInf> blocks{{64, 1, 0}, {128, 2, 0}, {64, 3, 0}};
  for (int cell = SIZE; cell < SIZE * SIZE; ++cell) {
    int x = cell % SIZE, y = cell / SIZE;
    // The upper three rows alternate between 16 and 32, so nothing merges there. The swipe closes
    // the only gap and opens one at {3, 0}, where the new tile must appear. It is 8 at most, and
    // so matches none of its neighbours.
    blocks.push_back({(x + y) % 2 == 0 ? 16 : 32, x, y});
  }
  GoOnWith(blocks);
  Swipe({-1, 0});
  driver.Wait(0.6);
  EXPECT_TRUE(Hears("sounds/failure"));
  EXPECT_TRUE(game->undoButton->inactive->IsActive());
  driver.Expect("Game over");
  // The last move merged nothing, so the score is still the saved 100.
  EXPECT_TRUE(driver.Sees("100"));
  driver.Tap("Home");
  driver.Wait(2);
  EXPECT_TRUE(Saved().CurState().gameIsFinished);
}

TEST_F(Z048SceneTest, OneAdIsOneUndoHoweverOftenTheButtonIsTapped) {
  GoOnWith({{8, 0, 0}}, 0);
  driver.Tap("Undo");
  driver.Expect("No undo is possible right now!");
  Swipe({1, 0});
  driver.Wait(1);
  driver.Tap("Undo");
  driver.Expect("Advert");
  driver.Skip(17);
  driver.Tap("Close");
  driver.Wait(0.2);
  // The second tap must neither show another advert nor take back anything more.
  driver.Tap("Undo");
  driver.Wait(2);
  EXPECT_FALSE(driver.Sees("Advert"));
  // Read without `GameIsAboutToPause`, so the undo itself must have stored the state.
  EXPECT_EQ(Saved().CurState().blocks, (std::vector<BlockInf>{{8, 0, 0}})) << "the undo is kept at once";
  EXPECT_EQ(Saved().CurState().numUndosRemaining, 0);
}

TEST_F(Z048SceneTest, PlaysByItselfWhenAsked) {
  GoOnWith({{2, 0, 0}, {2, 3, 0}});
  game->playAutomaticallyRandomMoves = true;
  driver.Wait(6);
  game->playAutomaticallyRandomMoves = false;
  ExpectTheTilesOfTheSavedGame();
  // The saved game starts with 100 points, so this takes more than 30 points from merges.
  EXPECT_GT(Saved().CurState().score, 130);
}

}  // namespace
}  // namespace Z048
