/*
 * Tests the rules of the Arena on their own, and then the whole game through the app. The Arena
 * tests set up small positions and call its methods directly. The others use a fixture that starts
 * an easy game, steer it with simulated fingers and keys, and overwrite the food so that the
 * course is known. They count in steps of the snake instead of seconds wherever the exact position
 * matters.
 */
#include "Games/Separate/Snake/Game.h"
#include "Games/Separate/Snake/SnakeGame.h"
#include "shell/playtest/GameTest.h"
#include "shell/popups/LoaderView.h"

namespace Snake2 {
namespace {

constexpr Vec2Int EAST{1, 0}, WEST{-1, 0}, NORTH{0, 1}, SOUTH{0, -1};

TEST(Arena, TheSnakeTurnsOnceInAStepAndNeverBackIntoItself) {
  Arena arena{.reach = {5, 5}, .pendingGrows = 2};
  // The snake begins heading east, so WEST is refused and EAST changes nothing. NORTH is taken,
  // SOUTH would reverse it, and WEST is taken. That leaves one step north and two west, which end
  // in the last column.
  for (Vec2Int turn : {WEST, EAST, NORTH, SOUTH, WEST}) arena.QueueTurn(turn);
  for (int step = 0; step < 3; ++step) arena.MoveOne();
  EXPECT_THAT(arena.segments, testing::ElementsAre(Vec2Int{-5, 1}, Vec2Int{-4, 1}, Vec2Int{-3, 1}));
  EXPECT_FALSE(arena.HasCrashed());
  EXPECT_TRUE(arena.CheckAboutToDie(WEST));
  EXPECT_FALSE(arena.CheckAboutToDie(NORTH));
  arena.MoveOne();
  EXPECT_TRUE(arena.HasCrashed());
}

TEST(Arena, TheHeadMayFollowTheTailUnlessThatStays) {
  for (int grows : {0, 1}) {
    // The four segments form a square, and the head moves east onto the tail's cell. Without
    // growth the tail leaves it in the same step.
    Arena arena{.reach = {5, 5}, .segments = {{0, 0}, {0, 1}, {1, 1}, {1, 0}}, .pendingGrows = grows};
    arena.MoveOne();
    EXPECT_EQ(arena.HasCrashed(), grows > 0);
  }
}

TEST(Arena, FoodKeepsOffTheEdgeTheSnakeAndOtherFood) {
  Random random(1);
  // Of the 3 x 3 cells off the edge, three are taken, so six remain for the second piece of food.
  Arena arena{.reach = {2, 2}, .avoidFoodOnEdgesProb = 1, .segments = {{0, 0}, {1, 0}}, .allFood = {Vec2Int{1, 1}, {}}};
  for (int i = 0; i < 300; ++i) {
    arena.PlaceFood(1, random);
    Vec2Int cell = arena.allFood[1].value();
    EXPECT_TRUE(std::abs(cell.x) < 2 && std::abs(cell.y) < 2);
    EXPECT_THAT(cell, testing::Not(testing::AnyOf(Vec2Int{0, 0}, Vec2Int{1, 0}, Vec2Int{1, 1})));
  }
}

TEST(Arena, FoodTakesTheLastCellAndThenStaysAway) {
  Random random(1);
  // A row of three cells, two of them under the snake. The free one is on the edge, but food goes
  // there even with a probability of 1 to avoid it.
  Arena arena{.reach = {1, 0}, .avoidFoodOnEdgesProb = 1, .segments = {{0, 0}, {-1, 0}}, .allFood = {std::nullopt}};
  arena.PlaceFood(0, random);
  EXPECT_EQ(arena.allFood[0], EAST);
  arena.pendingGrows = 1;
  arena.MoveOne();
  EXPECT_EQ(arena.EatenFood(), 0);
  arena.PlaceFood(0, random);
  EXPECT_EQ(arena.allFood[0], std::nullopt);
}

class SnakeGameTest : public GameTest {
 protected:
  SnakeGameTest() {
    StartToMenu({Describe()});
    Start("Snake", Difficulty::Easy);
    // Gives up after 600 frames, which are ten seconds. The game must exist before `inited` can be
    // read.
    for (int frame = 0; frame < 600 && !(game && game->inited); ++frame) {
      app.Frame();
      game = World::Get().FindFirst<SnakeGame>();
    }
  }

  void WaitForStep(int step) {
    for (int frame = 0; frame < 600 && game->arena.moveN < step; ++frame) app.Frame();
    // Also fails if the snake is already past the step, so a test must wait for steps in rising
    // order.
    ASSERT_EQ(game->arena.moveN, step);
  }

  Ref<SnakeGame> game;
};

TEST_F(SnakeGameTest, QuickMealsCountMoreAndAWallEndsTheGame) {
  // Both lie in the column that the snake reaches after two steps. The swipe up then makes steps 3
  // and 4 eat.
  game->arena.allFood = {Vec2Int{-1, 1}, Vec2Int{-1, 2}};
  WaitForStep(2);
  EXPECT_EQ(game->GetScore(), 3);
  driver.Drag({375, 900}, {375, 800}, 0.05);
  WaitForStep(4);
  game->arena.allFood.assign(2, std::nullopt);
  driver.Expect("Play again");
  EXPECT_EQ(game->arena.Head(), (Vec2Int{-1, 8}));
  // The first meal adds one segment; the second comes within soundAscenderTimeThreshold and adds
  // two.
  EXPECT_EQ(game->GetScore(), 3 + 1 + 2);

  driver.Wait(1);
  driver.Tap("Play again");
  driver.Wait(2);
  EXPECT_EQ(game->arena.Head().y, 0);
  EXPECT_EQ(game->arena.segments.size(), 3u);
}

TEST_F(SnakeGameTest, AThumbThatOnlyRestsDoesNotSteer) {
  driver.Press(1, {150, 900});
  driver.Move(1, {150, 800}, 0.05);
  driver.Press(2, {600, 900});
  // The second finger stays down, far to the right of the first. The change from one to the other
  // must not count as a swipe.
  driver.Release(1);
  WaitForStep(3);
  EXPECT_EQ(game->arena.direction, NORTH);
  driver.PressKey(Key::Left);
  WaitForStep(4);
  EXPECT_EQ(game->arena.direction, WEST);
}

TEST_F(SnakeGameTest, TheFieldIsInFullViewForASecondBeforeTheSnakeRuns) {
  for (const char* beginning : {"the first game", "the next one"}) {
    int frames = 0;
    for (Vec3 head = game->snake->head->Position(); game->snake->head->Position() == head; app.Frame()) {
      // Counts just the frames in which the player can see the field, without the loader or a
      // question over it.
      frames += !LoaderView::instance->IsFading() && !VellumoGameView::instance()->IsAsking();
    }
    EXPECT_NEAR(frames / 60.0, 1, 0.15) << beginning;
    driver.Expect("Play again");
    driver.Wait(1);
    driver.Tap("Play again");
  }
}

TEST_F(SnakeGameTest, TheLengthThatItBeginsWithIsNoNewBest) {
  game->arena.allFood.assign(2, std::nullopt);
  WaitForStep(4);
  EXPECT_FALSE(driver.Sees("New best!"));
  driver.Expect("Play again");
  driver.Wait(1);
  EXPECT_FALSE(driver.Sees("New best!"));

  // The first meal brings the length to 4, which equals this score; the second beats it while the
  // snake is still alive.
  TemporalHighscores::FindOrInitialize("Snake", int(Difficulty::Easy)).TrackScore(4);
  driver.Tap("Play again");
  driver.Wait(0.5);
  game->arena.allFood[0] = game->arena.Head() + EAST;
  game->arena.allFood[1] = game->arena.Head() + EAST + EAST;
  driver.Expect("New best!");
  EXPECT_FALSE(game->arena.HasCrashed());
}

TEST_F(SnakeGameTest, StandsStillBehindAQuestionInAPauseAndAfterTheAppWasPutAside) {
  // The snake has to eat, as closing a game without a meal asks no question.
  game->arena.allFood[0] = game->arena.Head() + EAST;
  WaitForStep(3);
  driver.Tap("Close");
  // A swipe behind the question must have no effect: the snake still heads east afterwards.
  driver.Drag({375, 1200}, {375, 1100}, 0.05);
  driver.Wait(3);
  EXPECT_EQ(game->arena.moveN, 3);
  driver.PressKey(Key::Escape);
  WaitForStep(4);
  EXPECT_EQ(game->arena.direction, EAST);

  driver.Tap("Pause");
  driver.Wait(3);
  EXPECT_EQ(game->arena.moveN, 4);
  driver.Tap("Pause");
  WaitForStep(5);

  // Coming back to the app doesn't resume the game by itself; the player has to tap the button.
  app.SetPaused(true);
  app.SetPaused(false);
  driver.Wait(3);
  EXPECT_EQ(game->arena.moveN, 5);
  driver.Tap("Go on");
  WaitForStep(6);
}

TEST_F(SnakeGameTest, WhoHasEatenNothingLeavesWithoutAQuestion) {
  game->arena.allFood.assign(2, std::nullopt);
  WaitForStep(4);
  Close();
}

}  // namespace
}  // namespace Snake2
