/*
 * Tests pool on two levels: first the rules of a shot and the layout by themselves, then the whole
 * game, played by a simulated finger. The fixture opens the game, and its helpers find a ball,
 * drag without letting go, or play a complete shot and wait for its end. Many tests put balls in
 * place or set the score directly, which has to happen after Open, as that is where the controller
 * is looked up. Positions are in table units around the centre, and Seen converts them for the
 * finger.
 */
#include "Games/Separate/Pool/ControllerPool.h"
#include "Games/Separate/Pool/Game.h"
#include "shell/playtest/GameTest.h"

namespace EightBall {
namespace {

using enum BilliardType;

// Hits are reported in their order and before the pocketed balls. The order decides: red before
// blue is clean, blue before red is a foul. The shooter is RED2, whose own balls are the red ones.
TEST(PoolRulesTest, OnlyAnOwnBallWithoutAFoulKeepsTheTurn) {
  struct Case {
    const char* name;
    std::vector<BilliardType> hit, pocketed;
    bool mayPlayBlack, keepsTurn;
  };
  const Case cases[] = {
      {"clean", {RED, BLUE}, {RED}, false, true},
      {"a miss", {RED}, {}, false, false},
      {"the other's ball falls, too", {RED}, {BLUE, RED}, false, false},
      {"the white ball falls, too", {RED}, {RED, WHITE}, false, false},
      {"the other's ball first", {BLUE, RED}, {RED}, false, false},
      {"the black ball first", {BLACK, RED}, {RED}, false, false},
      {"the black ball when it is due", {BLACK}, {RED}, true, true},
  };
  for (const Case& c : cases) {
    Shot shot(Player::RED2);
    for (BilliardType type : c.hit) shot.OnFirstBilliardHit(type, c.mayPlayBlack);
    for (BilliardType type : c.pocketed) shot.OnBilliardInPocket(type);
    EXPECT_EQ(shot.KeepsTurn(), c.keepsTurn) << c.name;
  }
}

TEST(PoolRulesTest, ABallLiesOnItsOwnPlaceOrOnAnyFreeOne) {
  // Places without a type are free. One of the two red balls has its fixed place, so one red and
  // one blue remain for the places 1 and 4, and just two rows are possible.
  BilliardLayout layout{._layoutPositions = {{{1, 0}}, {{2, 0}, RED}, {{3, 0}, BLACK}, {{4, 0}}, {{5, 0}, WHITE}},
                        ._numberOfRedBilliards = 2,
                        ._numberOfBlueBilliards = 1};
  Random random(1);
  std::set<std::string> seen;
  // The seed is fixed, so the result is repeatable. Fifty draws leave room for both rows to
  // appear, and the set would also reveal a wrong third one.
  for (int i = 0; i < 50; ++i) {
    std::string row = ".....";
    // The letters follow the numeric order of BilliardType, and x counts from 1, so the ball at x
    // = 3 is written to index 2.
    for (auto [type, place] : layout.CreateLayout(random)) row[int(place.x) - 1] = "RBGYwb"[int(type)];
    seen.insert(row);
  }
  EXPECT_EQ(seen, (std::set<std::string>{"BRbRw", "RRbBw"}));
}

class PoolTest : public GameTest {
 protected:
  // The upper right pocket, and two places in line with it.
  static constexpr Vec2 POCKET{7.77f, 15.19f}, NEAR{5.77f, 13.19f}, FAR{2.77f, 10.19f};

  PoolTest() { StartToMenu({Describe()}); }
  // Looks up the controller anew on each opening, as tests that open the game twice must not keep
  // the previous one.
  void Open(Difficulty difficulty = Difficulty::Hard) {
    GameTest::Open("Pool", difficulty);
    game = Find<ControllerPool>();
  }
  // The number only counts down at balls of the right type, because && stops before it at the
  // others. Ball(BLUE, 1) passes the first blue ball and returns the second. There must be such a
  // ball, as the result is dereferenced unchecked.
  Billiard& Ball(BilliardType type, int number = 0) {
    return **std::ranges::find_if(game->billiards, [&](auto& ball) { return ball->type == type && number-- == 0; });
  }
  // Puts the finger opposite to `drag`, seen from the white ball, so the shot goes in the
  // direction of `drag`. The finger stays down, and the test decides about the release.
  void Pull(Vec2 drag) {
    driver.Press(1, Seen(Ball(WHITE).position()));
    // The camera zooms out during the drag, so the finger has to be moved several times.
    for (int i = 0; i < 4; ++i) driver.Move(1, Seen(Ball(WHITE).position() - drag), 0.2);
  }
  // Waits until it is somebody's turn again, or the game is over.
  void AwaitRest() {
    Player shooter = game->currentPlayerTurn;
    // Gives up after 300 * 0.1 = 30 seconds. The change of player is checked as well as CanAim, so
    // the wait ends with the turn even when the next player can't aim yet.
    for (int i = 0; i < 300 && game->currentPlayerTurn == shooter && !game->CanAim() && !game->gameWon(); ++i) {
      driver.Wait(0.1);
    }
  }
  // NEAR is (2, 2) and FAR is (5, 5) away from the pocket, so a diagonal shot drives the ball
  // straight in. Other balls must not lie on this line.
  void Pot(BilliardType type) {
    Ball(type).Object().SetPosition(NEAR);
    Ball(WHITE).Object().SetPosition(FAR);
    Pull({2.5f, 2.5f});
    driver.Release(1);
    AwaitRest();
  }
  std::pair<int, int> Scores() { return {game->GetPlayerScore(Player::RED), game->GetPlayerScore(Player::BLUE)}; }

  Ref<ControllerPool> game;
};

// The number of players has to be set before the game opens. Colours beyond that number must have
// no balls at all.
TEST_F(PoolTest, EveryPlayerHasAsManyBallsAsMustBePocketed) {
  GameView& view = *GameView::instance;
  for (int players : {3, 4, 2}) {
    view.playersCount = players;
    Open();
    for (int i = 0; i < 4; ++i) {
      auto balls = std::ranges::count_if(game->billiards, [&](auto& ball) { return ball->type == BilliardType(i); });
      EXPECT_EQ(balls, i < players ? game->ScoreToComplete() : 0);
    }
    Close();
  }
}

TEST_F(PoolTest, WhoSitsAtTheFarEndBreaksFromThere) {
  Open();
  Vec2 white = Ball(WHITE).position(), black = Ball(BLACK).position();
  // Without the computer, the blue player aims by hand, which CanAim checks below.
  game->isVsComputer = false;
  game->Start(game->OnStartPlayerSelected(Player::BLUE));
  driver.Wait(0.2);
  // A half turn maps each position to its negative, so old plus new position is zero when the turn
  // is complete. After 0.2 seconds the sum must still be large, after 0.7 seconds it must have
  // vanished.
  EXPECT_GT((Ball(WHITE).position() + white).Length(), 1) << "the table still turns";
  driver.Wait(0.5);
  EXPECT_TRUE(game->CanAim());
  EXPECT_LT((Ball(WHITE).position() + white).Length(), 0.01f);
  EXPECT_LT((Ball(BLACK).position() + black).Length(), 0.01f);
}

// Red shoots both times. The blue ball counts for blue and also ends red's turn.
TEST_F(PoolTest, AnOwnBallKeepsTheTurnAndTheOthersScoresForTheOther) {
  Open();
  Pot(RED);
  EXPECT_EQ(Scores(), std::pair(1, 0));
  ASSERT_TRUE(game->CanAim());
  Pot(BLUE);
  EXPECT_EQ(Scores(), std::pair(1, 1));
  EXPECT_EQ(game->currentPlayerTurn, Player::BLUE);
}

TEST_F(PoolTest, TheBlackBallLosesWhenItFallsEarlyAndWinsWhenItFallsLast) {
  for (int pocketed : {6, 7}) {
    Open();
    // Without the automatic callback, setting the score can't end the game before the black ball
    // is shot.
    game->UpdatePlayerScore(Player::RED, pocketed, {.callVictoryCallbackAutomatically = false});
    Pot(BLACK);
    EXPECT_EQ(Scores(), pocketed == 7 ? std::pair(8, 0) : std::pair(0, 1));
    driver.Expect("Cards");
    driver.Wait(1);
  }
}

TEST_F(PoolTest, TheBlackBallRollsAsFarWhetherItMayBePocketedOrNot) {
  Open();
  // Repeats one and the same shot. The velocity is cleared because the black ball may still be
  // rolling from the first run. The result is the distance from its start at y = -11.
  auto rolls = [&] {
    Ball(WHITE).Object().SetPosition({5, -13});
    Ball(BLACK).Object().SetPosition({5, -11});
    Ball(BLACK).rigidbody->velocity = {};
    game->ShootBilliardWhite({0, 2});
    driver.Wait(0.9);
    return Ball(BLACK).position().y + 11;
  };
  float early = rolls();
  game->UpdatePlayerScore(Player::RED, 7, {.callVictoryCallbackAutomatically = false});
  EXPECT_NEAR(rolls(), early, 0.1f);
  // Guards against a black ball that does not move at all, which would pass the comparison above.
  EXPECT_GT(early, 1);
}

// The centres are half a diameter apart sideways. At contact their distance is one diameter, so
// the line between them leans by arcsin(0.5) = 30 degrees from the direction of the shot, and the
// red ball leaves along it.
TEST_F(PoolTest, AHalfHitSendsABallOffAtThirtyDegreesHoweverSoft) {
  Open();
  for (float speed : {5.f, 6.f, 7.f, 8.f, 9.f, 70.f}) {
    Ball(WHITE).Object().SetPosition({0, -8});
    Ball(WHITE).rigidbody->velocity = {0, speed};
    Ball(RED).Object().SetPosition({game->billiardDiameter / 2, -5});
    Ball(RED).rigidbody->velocity = {};
    // Reads the direction as soon as the ball moves, before a cushion or another ball can change
    // it.
    for (int i = 0; i < 100 && Ball(RED).Speed() == 0; ++i) driver.Wait(0.02);
    EXPECT_NEAR(90 - Ball(RED).rigidbody->velocity.Angle(), 30, 1) << speed;
  }
}

// The white ball is shot into the pocket with nothing in between, which is a foul and gives blue
// the turn. The red ball on the spot must stay exactly where it is, and the white one is put down
// next to it.
TEST_F(PoolTest, TheWhiteBallComesBackBesideWhatLiesOnItsSpot) {
  Open();
  Vec2 spot = Ball(WHITE).position();
  Ball(WHITE).Object().SetPosition(NEAR);
  Ball(RED).Object().SetPosition(spot);
  game->ShootBilliardWhite({7, 7});
  AwaitRest();
  driver.Wait(0.3);
  EXPECT_EQ(game->currentPlayerTurn, Player::BLUE);
  EXPECT_EQ(Ball(RED).position(), spot);
  EXPECT_NEAR((Ball(WHITE).position() - spot).Length(), 1.3f, 0.25f);
}

TEST_F(PoolTest, TheHardestBreakScattersTheBalls) {
  Open();
  Pull({0.5f, 12});
  driver.Release(1);
  AwaitRest();
  auto isInLowerHalf = [](const Ref<Billiard>& ball) { return ball->type != WHITE && ball->position().y < 0; };
  EXPECT_GE(std::ranges::count_if(game->billiards, isInLowerHalf), 2);
}

// A drag of 4 units aims, but one of 0.8 is too short for a shot. Its line is invisible, and
// letting go changes neither the ball nor the turn.
TEST_F(PoolTest, WhoComesBackToTheWhiteBallStillHasTheTurn) {
  Open();
  Vec2 spot = Ball(WHITE).position();
  Pull({0, 4});
  Pull({0, 0.8f});
  EXPECT_EQ(game->cue->inputLine->color.a, 0);
  driver.Release(1);
  driver.Wait(2);
  EXPECT_EQ(Ball(WHITE).position(), spot);
  EXPECT_TRUE(game->CanAim());
}

// The right pocket moving inwards by more than 20 proves that the camera has zoomed out. The white
// ball must stay under the finger meanwhile, or the resting finger would aim elsewhere.
TEST_F(PoolTest, AFingerThatRestsAimsAtOnePointWhileTheTableShrinks) {
  Open();
  Vec2 white = Seen(Ball(WHITE).position()), corner = Seen(POCKET);
  driver.Press(1, white);
  driver.Move(1, white + Vec2{200, 300}, 0.1);
  float aim = game->cue->inputLine->Object().LocalRotation().Euler().z;
  driver.Wait(0.5);
  EXPECT_LT(Seen(POCKET).x, corner.x - 20);
  EXPECT_LT((Seen(Ball(WHITE).position()) - white).Length(), 1);
  EXPECT_NEAR(game->cue->inputLine->Object().LocalRotation().Euler().z, aim, 0.1f);
}

TEST_F(PoolTest, TheTableStaysInSightHoweverFarTheFingerGoes) {
  app.GetWindow().Resize({300, 667});
  Open();
  Ball(WHITE).Object().SetPosition({-6, 12});
  // Measures the table on the screen, between the upper right pocket and its mirror image on the
  // left.
  auto width = [] { return Seen(POCKET).x - Seen(Vec2{-POCKET.x, POCKET.y}).x; };
  float before = width();
  driver.Press(1, Seen(Ball(WHITE).position()));
  driver.Move(1, {740, 1320}, 2);
  EXPECT_GT(width(), before / 2);
}

TEST_F(PoolTest, TheLineEndsAtTheFirstBallThatTheWhiteOneTouches) {
  Open();
  Ball(WHITE).Object().SetPosition({-6, -12});
  Ball(RED).Object().SetPosition({-6, -2});
  // Calculates the end from the visible dots, which are half a unit apart. With 18 of them, a line
  // from y = -12 ends at -12 + 0.5 * 19 = -2.5, just before the red ball at -2.
  auto lineEnd = [&] {
    Pull({0, 4});
    auto isSeen = [](const Ref<Sprite>& dot) { return dot->Object().IsActive(); };
    return Ball(WHITE).position().y + 0.5f * float(1 + std::ranges::count_if(game->cue->trajectoryLine, isSeen));
  };
  EXPECT_NEAR(lineEnd(), -2.5f, 0.5f);
  // The centre of this ball is beside the line.
  Ball(BLUE).Object().SetPosition({-6 + 0.9f * game->billiardDiameter, -7});
  // Two balls touch when their centres come within one diameter. At 0.9 diameters beside the line
  // the blue ball stops it, at 1.1 the line passes and reaches the red ball again.
  EXPECT_NEAR(lineEnd(), -7, 0.5f);
  Ball(BLUE).Object().SetPosition({-6 + 1.1f * game->billiardDiameter, -7});
  EXPECT_NEAR(lineEnd(), -2.5f, 0.5f);
}

TEST_F(PoolTest, AShotThatIsInterruptedIsNotMade) {
  Open();
  Vec2 spot = Ball(WHITE).position();
  // Without a shot, leaving the game would need no confirmation.
  Pot(RED);
  Ball(WHITE).Object().SetPosition(spot);
  Pull({0, 4});
  driver.PressKey(Key::Escape);
  driver.Expect("Leave the game?");
  driver.Release(1);
  // Neither the release nor a further drag may turn the interrupted aim into a shot.
  driver.Drag({375, 950}, {375, 1100});
  driver.Wait(1);
  EXPECT_EQ(Ball(WHITE).position(), spot);
}

// The first blue ball is 3 away and the second 5, so the first is chosen until the red one blocks
// the way to it. With seven points the black ball is the target, wherever the blue ones lie.
TEST_F(PoolTest, TheComputerAimsAtTheNearestBallThatItSees) {
  Open();
  Ball(WHITE).Object().SetPosition({0, -8});
  Ball(BLUE, 0).Object().SetPosition({0, -11});
  Ball(BLUE, 1).Object().SetPosition({5, -8});
  EXPECT_EQ(game->FindBilliardTargetForCPU(), Ball(BLUE, 0).position());
  Ball(RED).Object().SetPosition({0, -9.5f});
  EXPECT_EQ(game->FindBilliardTargetForCPU(), Ball(BLUE, 1).position());
  game->UpdatePlayerScore(Player::BLUE, 7, {.callVictoryCallbackAutomatically = false});
  EXPECT_EQ(game->FindBilliardTargetForCPU(), Ball(BLACK).position());
}

TEST_F(PoolTest, HardShotsEndAGameWithEveryBallOnTheTableOrCounted) {
  Open();
  for (int turn = 0; turn < 300 && !game->gameWon(); ++turn) {
    // Far stronger than the shots of the other tests, so that a ball which passes through a
    // cushion would be noticed.
    if (game->CanAim()) game->ShootBilliardWhite(Random::Get().InsideUnitCircle() * 1000);
    AwaitRest();
    int pocketed = 0;
    for (const Ref<Billiard>& ball : game->billiards) {
      pocketed += ball->isScored;
      Vec2 place = ball->position();
      ASSERT_TRUE(ball->isScored || (std::abs(place.x) < POCKET.x && std::abs(place.y) < POCKET.y));
    }
    // The sum is not checked after the end, because a black ball that falls early replaces the
    // score by a single point for the other player.
    ASSERT_TRUE(game->gameWon() || Scores().first + Scores().second == pocketed);
  }
  EXPECT_TRUE(game->gameWon());
}

}  // namespace
}  // namespace EightBall
