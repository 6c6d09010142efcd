/*
 * Plays whole matches of table tennis through simulated touches and checks serving, scoring,
 * paddle control and pausing. Open starts a match and puts the finger down, and must run before
 * anything uses `ball`. From then on MoveTowards shifts the finger in world coordinates and runs
 * one frame, and MoveUntil repeats this until a condition holds. Some tests also set the ball or
 * the far paddle directly to reach a situation quickly.
 */
#include "Games/Separate/TableTennis/Game.h"
#include "Games/Separate/TableTennis/Pallina.h"
#include "shell/playtest/GameTest.h"

namespace PingPong {
namespace {

constexpr int FINGER = 1;
// A place that the ball never reaches.
constexpr Vec3 ASIDE{13, 0, -5};

// Plays with a finger on the red paddle.
class PingPongTest : public GameTest {
 protected:
  PingPongTest() { StartToMenu({Describe()}); }
  void Open(Difficulty difficulty) {
    Start("TableTennis", difficulty);
    driver.Wait(2.5);
    ball = World::Get().FindFirst<Pallina>();
    Input::Get().Press(FINGER, Pixel());
  }

  // The finger is kept as a point in the world and converted at each use, because Input takes
  // pixels.
  Vec2 Pixel() const { return Camera::Main()->WorldToPixel(finger).XY(); }
  Vec3 Ball() const { return ball->Object().Position(); }
  static std::int64_t Score(Player player) { return LevelController::GetPlayerScore(player); }
  static std::int64_t Points() { return Score(Player::RED) + Score(Player::BLUE); }

  // Moves the finger for one frame.
  void MoveTowards(Vec3 place, float speed) {
    // `speed` is in units per frame. The last step is cut to the distance left, so the finger
    // doesn't overshoot, and a speed of 0 just lets a frame pass.
    Vec3 way = place - finger;
    way.y = 0;
    finger += way.Normalized() * std::min(speed, way.Length());
    Input::Get().Move(FINGER, Pixel());
    app.Frame();
  }
  template <class Condition>
  void MoveUntil(Vec3 place, float speed, Condition isDone) {
    // Gives up after 1200 frames. The assertion then leaves only this helper, so the calling test
    // goes on.
    for (int frame = 0; frame < 1200 && !isDone(); ++frame) MoveTowards(place, speed);
    ASSERT_TRUE(isDone());
  }
  // Serves gently and straight.
  void Serve() {
    // Starting behind the ball in the centre keeps the push straight. At 60 frames a second, 0.2
    // units per frame give a `potenza` of about 0.2.
    MoveUntil({0, 0, -17}, 1, [&] { return finger.x == 0 && finger.z == -17; });
    MoveUntil(Ball(), 0.2f, [&] { return !ball->isServing; });
  }

  Ref<Pallina> ball;
  Vec3 finger{0, 0, -17};
};

TEST_F(PingPongTest, EachServesTwiceAndSevenPointsEndTheMatch) {
  Open(Difficulty::Hard);
  std::string servers;
  for (int point = 0; point < 7; ++point) {
    MoveUntil(ASIDE, 1, [&] { return ball->isServing; });
    servers += ball->giocatoreCheServe == Player::RED ? 'R' : 'B';
    if (servers.back() == 'R') Serve();
    // The finger rests until the ball is in the far half, and only then moves aside to miss the
    // return.
    MoveUntil(finger, 0, [&] { return Ball().z > 0; });
    // Blue wins each point here, so its score equals `point` until the rally is lost and is then
    // one higher.
    MoveUntil(ASIDE, 1, [&] { return Score(Player::BLUE) > point; });
  }
  EXPECT_EQ(servers, "RRBBRRB");
  driver.Wait(1.8);
  // After the seventh point no further serve may begin.
  EXPECT_FALSE(ball->isServing);
  EXPECT_EQ(Points(), 7);
  driver.Expect("Cards");
}

TEST_F(PingPongTest, ABallThatIsBentOffTheTableIsLostAndOneThatBouncesUntouchedIsWon) {
  Open(Difficulty::Easy);
  // Without CPU the far paddle no longer moves by itself, so it stays in the corner where it is
  // put.
  ball->racchettaNord->CPU = false;
  ball->racchettaNord->Object().SetPosition({-12, 0, 20});
  Serve();
  MoveUntil(finger, 0, [&] { return Points() == 1; });
  EXPECT_EQ(Score(Player::RED), 1);
  // The ball is out of play, so a paddle can't hit it.
  ball->racchettaNord->Object().SetPosition(Ball());
  MoveUntil(finger, 0, [&] { return ball->isServing; });
  EXPECT_EQ(Points(), 1);

  ball->modificatoreSpin = 2;
  Serve();
  MoveUntil(ASIDE, 1, [&] { return Points() == 2; });
  EXPECT_EQ(Score(Player::BLUE), 1);
}

TEST_F(PingPongTest, SevenPointsAgainstAComputerThatIsNotThereWinTheMatch) {
  Open(Difficulty::Easy);
  ball->racchettaNord->CPU = false;
  ball->racchettaNord->Object().SetPosition({-12, 0, 20});
  for (int point = 1; point <= 7; ++point) {
    MoveUntil({0, 0, -17}, 1, [&] { return ball->isServing; });
    // Red has to serve every point, as nobody moves the far paddle and a serve of blue's would
    // never be played.
    ball->Servizio(Player::RED);
    driver.Wait(0.5);
    Serve();
    MoveUntil(finger, 0, [&] { return Score(Player::RED) == point; });
  }
  driver.Expect("You win!");
}

TEST_F(PingPongTest, AFingerThatOnlyBlocksWinsOnMediumAndLosesOnHard) {
  for (Difficulty difficulty : {Difficulty::Medium, Difficulty::Hard}) {
    Open(difficulty);
    // The limit of 20000 frames ends a match that doesn't finish; the score check below then
    // fails.
    for (int frame = 0; frame < 20000 && !ball->controller->gameWon(); ++frame) {
      if (ball->isServing && ball->giocatoreCheServe == Player::RED) Serve();
      // The finger only follows the ball sideways at a fixed depth, so its shots get no strength
      // from a forward swing.
      MoveTowards({Ball().x, 0, -16.5f}, 1 / 3.f);
    }
    EXPECT_EQ(Score(difficulty == Difficulty::Medium ? Player::RED : Player::BLUE), 7);
    // The finger is lifted because the next round's Open presses it again.
    Input::Get().Release(FINGER, Pixel());
    driver.Expect("Cards");
    driver.Wait(1);
  }
}

TEST_F(PingPongTest, WhoSwingsAwayFromTheComputersPaddleCanWinOnHard) {
  Open(Difficulty::Hard);
  float before = 0;
  for (int frame = 0; frame < 20000 && !ball->controller->gameWon(); ++frame) {
    if (ball->isServing && ball->giocatoreCheServe == Player::RED) Serve();
    // Swings while the ball is near and still approaching: at -11 after -10.5 it does, at -10.5
    // after -11 it doesn't. `before` is only updated while the ball is beyond -10. The last
    // condition ends the swing once the finger has come forward to -7.
    bool swings = Ball().z < -10 && Ball().z < std::exchange(before, Ball().z) && finger.z < -7;
    // Aims at the side that the computer's paddle has left open. The step {3, 0, 5} has a length
    // of 5.83, so `direzione` becomes about 0.51.
    float aside = ball->racchettaNord->Object().Position().x > 0 ? -3 : 3;
    swings ? MoveTowards(finger + Vec3{aside, 0, 5}, 1.2f) : MoveTowards({Ball().x, 0, -16.5f}, 0.8f);
  }
  EXPECT_EQ(Score(Player::RED), 7);
}

TEST_F(PingPongTest, AFingerKeepsThePaddleHoweverLongItWaits) {
  Open(Difficulty::Easy);
  driver.Wait(2);
  // A second finger lands elsewhere in the same half; the paddle must stay with the first one at x
  // 0.
  Input::Get().Press(FINGER + 1, Camera::Main()->WorldToPixel({-6, 0, -12}).XY());
  driver.Wait(0.5);
  EXPECT_NEAR(ball->racchettaSud->Object().Position().x, 0, 0.2f);
  MoveTowards({3, 0, -17}, 5);
  driver.Wait(0.5);
  EXPECT_NEAR(ball->racchettaSud->Object().Position().x, 3, 0.2f);
}

TEST_F(PingPongTest, ASecondPersonHoldsTheFarPaddle) {
  // The setting belongs to a shared instance, so it is changed before the match opens and restored
  // at the end for the tests that follow.
  VellumoGameView::instance()->playingAgainstBot = false;
  Open(Difficulty::Easy);
  MoveTowards({3, 0, -17}, 5);
  Vec3 other{-4, 0, 12};
  auto pixel = [&] { return Camera::Main()->WorldToPixel(other).XY(); };
  Input::Get().Press(FINGER + 1, pixel());
  driver.Wait(0.5);
  EXPECT_NEAR(ball->racchettaNord->Object().Position().x, -4, 0.2f);
  EXPECT_NEAR(ball->racchettaNord->Object().Position().z, 12, 0.2f);
  EXPECT_NEAR(ball->racchettaSud->Object().Position().x, 3, 0.2f);
  Input::Get().Release(FINGER + 1, pixel());
  VellumoGameView::instance()->playingAgainstBot = true;
}

TEST_F(PingPongTest, TheQuickestSwingMeetsTheBallOnTheSlowestDisplay) {
  Open(Difficulty::Easy);
  app.frameSeconds = 1 / 30.0;
  for (float start : {-14.f, -15.f, -16.f, -17.f, -18.f, -19.f}) {
    // The first frame brings the finger to its start, and the others let the paddle catch up.
    for (int frame = 0; frame < 10; ++frame) MoveTowards({0, 0, start}, 20);
    ball->Servizio(Player::RED);
    driver.Wait(0.5);
    // From -14 the finger reaches the net in two frames, so the paddle can leap across the ball
    // between them. The various starts change where the paddle is at each frame.
    for (int frame = 0; frame < 5; ++frame) MoveTowards({0, 0, 0}, 12);
    EXPECT_FALSE(ball->isServing) << start;
  }
}

TEST_F(PingPongTest, ASwingKeepsItsAimThroughFramesInWhichTheScreenReportsNoFinger) {
  Open(Difficulty::Easy);
  app.frameSeconds = 1 / 144.0;
  // This frame records the resting finger. A shot is measured between two samples, so the first
  // movement needs one before it.
  app.Frame();
  for (int frame = 0; frame < 30; ++frame) {
    // The way from {0, 0, -17} is {30, 0, 40} with a length of 50, which gives 30 / 50 = 0.6. The
    // finger moves only in every third frame, while the average spans 0.03 seconds, more than four
    // frames at 144 per second.
    MoveTowards({30, 0, 23}, frame % 3 == 0 ? 1 : 0);
    EXPECT_NEAR(ball->racchettaSud->parametri.direzione, 0.6, 0.01) << frame;
  }
}

TEST_F(PingPongTest, APaddleAtTheNetWaitsForTheBounce) {
  Open(Difficulty::Hard);
  Serve();
  MoveUntil(finger, 0, [&] { return Ball().z > 0; });
  // The finger follows the returning ball, which must not turn before it has touched the table.
  bool wasDown = false, hasTurned = false;
  for (int frame = 0; frame < 300 && !hasTurned; ++frame) {
    float before = Ball().z;
    MoveTowards(Ball(), 2);
    // The finger may cross the net with the ball, but the paddle stays at least 5 units behind it.
    EXPECT_LE(ball->racchettaSud->Object().Position().z, -5);
    // The ball touches the table when its centre is no higher than its radius. This is noted
    // before the turn is checked, so a bounce in the same frame counts.
    wasDown |= Ball().z < 0 && Ball().y <= ball->raggioPallina;
    hasTurned = before < 0 && Ball().z > before;
  }
  EXPECT_TRUE(hasTurned && wasDown);
}

TEST_F(PingPongTest, BeforeTheFirstServeThereIsNothingToAskAbout) {
  // The base class's Open is named because the one above hides it; that one would wait for 2.5
  // seconds first.
  GameTest::Open("TableTennis", Difficulty::Easy);
  Close();
}

TEST_F(PingPongTest, TheBallHangsInTheAirBehindAQuestionAndForAMomentAfterAPause) {
  Open(Difficulty::Medium);
  Serve();
  Input::Get().Release(FINGER, Pixel());
  driver.Tap("Close");
  driver.Expect("Leave the game?");
  Vec3 place = Ball();
  driver.Wait(4);
  // The place must be exactly the same, so not even one step of flight is allowed behind the
  // question.
  EXPECT_EQ(Ball(), place);
  driver.PressKey(Key::Escape);
  driver.Wait(1.6);
  EXPECT_GT(Ball().z, place.z);

  place = Ball();
  app.SetPaused(true);
  app.SetPaused(false);
  // Still within the moment in which the ball hangs after a pause.
  driver.Wait(0.8);
  EXPECT_EQ(Ball(), place);
  EXPECT_EQ(Points(), 0);
}

}  // namespace
}  // namespace PingPong
