/*
 * Drives a SwipeDetector through frames that are made by hand, and compares the step that each
 * asked frame returns with the expected one. The helpers of the fixture put a touch event into
 * Input, advance the clock, run a frame of the World and then call GetSwipe. Running a frame
 * without that last call stands for a game that is busy with something else. Clock, Input and
 * World are shared by all tests, so the fixture sets them up anew and clears Input and World
 * afterwards.
 */
#include "toolkit/touch/SwipeDetector.h"

#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "engine/draw/Screen.h"

namespace {

using SwipeType = SwipeDetector::SwipeType;
using Planes = SwipeDetector::AllowedPlanes;

constexpr Vec2Int RIGHT_STEP{1, 0}, LEFT_STEP{-1, 0}, UP_STEP{0, 1}, DOWN_STEP{0, -1}, NONE{};
// Half of the 1242 x 2688 window that the fixture sets. Taps are judged by their direction from
// here.
constexpr Vec2 MIDDLE{621, 1344};

class SwipeTest : public testing::Test {
 protected:
  SwipeTest() {
    Clock::Get().DriveByHand(NEVER);
    Clock::Get().Advance(10);
    // A pixel is the unit of the thresholds.
    Screen::Get().SetWindow({1242, 2688}, {1242, 2688}, 160);
    World::Get().AddSystem(Input::Get());
  }
  void TearDown() override {
    World::Get().RemoveSystem(Input::Get());
    Input::Get().Clear();
    World::Get().Clear();
  }

  // The order matters: the clock moves first, so that the events are read at the new time, and
  // GetSwipe is asked last, when the frame's touches are known.
  Vec2Int Frame(double seconds = 0.02) {
    Clock::Get().Advance(seconds);
    World::Get().Frame();
    return detector.GetSwipe(planes, options);
  }
  // Press, Move and Release are always finger 1. Tests with a second finger talk to Input directly
  // and then call Frame.
  Vec2Int Press(Vec2 at) {
    Input::Get().Press(1, at);
    return Frame();
  }
  Vec2Int Move(Vec2 to, double seconds = 0.02) {
    Input::Get().Move(1, to);
    return Frame(seconds);
  }
  Vec2Int Release(Vec2 at, double seconds = 0.02) {
    Input::Get().Release(1, at);
    return Frame(seconds);
  }

  // Initialised before the constructor's body runs, so the detector is already in the World when
  // the clock is first set by hand.
  SwipeDetector& detector = World::Get().AddObject("detector").Add<SwipeDetector>();
  Planes planes = Planes::Both;
  SwipeOptions options;
};

}  // namespace

TEST_F(SwipeTest, OneStrokeIsOneStep) {
  struct Case {
    Vec2 way;
    double seconds;
    Vec2Int step;
  };
  // With the default threshold, a way of exactly 40 is not enough. The way {50, 34} is about 1.47
  // times as wide as high and gives nothing, while {60, 40} has a ratio of 1.5 and passes. The
  // last stroke is long, but its 0.4 s exceed the 0.3 s of swipeTimeThreshold.
  for (const Case& c : std::initializer_list<Case>{{{60, 10}, 0.1, RIGHT_STEP},
                                                   {{-60, 10}, 0.1, LEFT_STEP},
                                                   {{0, 50}, 0.1, UP_STEP},
                                                   {{5, -50}, 0.1, DOWN_STEP},
                                                   {{40, 0}, 0.1, NONE},
                                                   {{50, 34}, 0.1, NONE},
                                                   {{60, 40}, 0.1, RIGHT_STEP},  // hardly straighter, but longer
                                                   {{500, 0}, 0.4, NONE}}) {
    // The long pause keeps the strokes from being in quick succession, which would demand longer
    // ways.
    Frame(10);
    Press(MIDDLE);
    EXPECT_EQ(Move(MIDDLE + c.way, c.seconds), c.step) << c.way.x << " " << c.way.y;
    if (c.step != NONE) {
      // The finger goes on to three times the distance without being lifted, and by default a
      // touch gives only one swipe.
      EXPECT_EQ(Move(MIDDLE + c.way * 3), NONE);
    }
    Release(MIDDLE + c.way * 3, 0.5);
  }
}

TEST_F(SwipeTest, AFingerThatStaysDownTurnsAgain) {
  detector.requireFingerUpBetweenSwipes = false;
  Press(MIDDLE);
  EXPECT_EQ(Move(MIDDLE + Vec2{60, 0}), RIGHT_STEP);
  Vec2Int step;
  Vec2 at = MIDDLE + Vec2{60, 0};
  // At most 12 moves of 0.02 s, together 144 up and 24 to the right. The loop ends at the first
  // step, which must be upwards although the touch began with a swipe to the right.
  for (int i = 0; i < 12 && step == NONE; ++i) step = Move(at += {2, 12});
  EXPECT_EQ(step, UP_STEP);
}

TEST_F(SwipeTest, ATouchThatBeganWhileNobodyAskedGivesNothing) {
  // A frame in which the game doesn't ask for swipes.
  auto pass = [] {
    Clock::Get().Advance(0.02);
    World::Get().Frame();
  };
  for (auto type : {SwipeType::Swipe, SwipeType::SwipeOrTap}) {
    detector.swipeType = type;
    Frame();
    Input::Get().Press(1, MIDDLE + Vec2{400, 0});
    pass();
    Input::Get().Move(1, MIDDLE + Vec2{430, 0});
    pass();
    // The finger is 100 from where it began and far to the right of the middle, so neither a swipe
    // nor, in the second round, a tap may come of it.
    EXPECT_EQ(Move(MIDDLE + Vec2{500, 0}), NONE);
    EXPECT_EQ(Release(MIDDLE + Vec2{500, 0}), NONE);

    Press(MIDDLE);
    pass();
    // This touch began in an asked frame, but a single frame without a question is enough to lose
    // it. The next press starts afresh.
    EXPECT_EQ(Move(MIDDLE + Vec2{90, 0}), NONE) << "a question came in between";
    Release(MIDDLE + Vec2{90, 0});
    Press(MIDDLE);
    EXPECT_EQ(Move(MIDDLE + Vec2{90, 0}), RIGHT_STEP);
    Release(MIDDLE + Vec2{90, 0});
    Frame(1);
  }
}

TEST_F(SwipeTest, OfTwoThumbsTheOneThatWentDownLastSwipes) {
  constexpr Vec2 LEFT{250, 1800}, RIGHT{1000, 1800};
  detector.requireFingerUpBetweenSwipes = false;
  Input& input = Input::Get();
  Press(LEFT);
  EXPECT_EQ(Move(LEFT + Vec2{0, 90}), UP_STEP);
  input.Press(2, RIGHT);
  EXPECT_EQ(Frame(), NONE);
  // Finger 1 is now the older one. Neither its movement nor its release may give a step or take
  // the lead from finger 2.
  EXPECT_EQ(Move(LEFT + Vec2{1, 90}), NONE);
  EXPECT_EQ(Release(LEFT + Vec2{1, 90}), NONE);
  input.Move(2, RIGHT - Vec2{0, 90});
  EXPECT_EQ(Frame(), DOWN_STEP);

  // The next finger goes down in the frame in which this one swipes.
  Frame(1);
  // Both events fall into the frame that Press runs. Its result is not checked. What counts is
  // that finger 1 leads afterwards.
  input.Move(2, RIGHT + Vec2{0, 90});
  Press(LEFT);
  EXPECT_EQ(Move(LEFT + Vec2{90, 0}), RIGHT_STEP);
}

TEST_F(SwipeTest, ArrowKeysSwipe) {
  auto press = [](std::initializer_list<Key> keys) {
    for (Key key : keys) Input::Get().KeyDown(key);
  };
  Frame();
  // The letter gives no step, and the two arrows come out one per frame in the order in which they
  // went down.
  press({Key::Left, Key('a'), Key::Up});
  EXPECT_EQ(Frame(), LEFT_STEP);
  EXPECT_EQ(Frame(), UP_STEP);
  EXPECT_EQ(Frame(), NONE);

  press({Key::Right, Key::Down});
  EXPECT_EQ(Frame(), RIGHT_STEP);
  // Down is still waiting when these frames pass without a question, so it is dropped instead of
  // arriving late.
  for (int i = 0; i < 2; ++i) {
    Clock::Get().Advance(0.02);
    World::Get().Frame();
  }
  EXPECT_EQ(Frame(), NONE) << "a question came in between";
}

TEST_F(SwipeTest, HarderDirectionsNeedALongerWay) {
  options.incThreshForDir1 = RIGHT_STEP;
  Press(MIDDLE);
  // A way of 50 is enough upwards in OneStrokeIsOneStep, but not in a direction with an increased
  // threshold.
  EXPECT_EQ(Move(MIDDLE + Vec2{50, 0}), NONE);
  EXPECT_EQ(Move(MIDDLE + Vec2{60, 0}), RIGHT_STEP);
}

TEST_F(SwipeTest, DiagonalStrokesAreToldOnce) {
  int told = 0;
  options.onDiagonalSwipe = [&] { ++told; };
  detector.requireFingerUpBetweenSwipes = false;
  Press(MIDDLE);
  for (int i = 1; i < 6; ++i) Move(MIDDLE + Vec2{20, 20} * float(i));
  EXPECT_EQ(Release(MIDDLE + Vec2{120, 120}), NONE);
  EXPECT_EQ(told, 1);
  Press(MIDDLE);
  Release(MIDDLE + Vec2{15, 15});
  EXPECT_EQ(told, 1) << "a tap is no stroke";
  Press(MIDDLE);
  // 24 moves of 0.02 s take 0.48 s, longer than swipeTimeThreshold, and the stroke must still be
  // told.
  for (int i = 1; i < 25; ++i) Move(MIDDLE + Vec2{8, 8} * float(i));
  Release(MIDDLE + Vec2{192, 192});
  EXPECT_EQ(told, 2) << "slowly";
}

TEST_F(SwipeTest, TapsGiveTheirSideOfTheScreen) {
  detector.swipeType = SwipeType::SwipeOrTap;
  auto tap = [&](Vec2 at, double seconds = 0.1) {
    Frame(1);
    Press(at);
    return Release(at, seconds);
  };
  EXPECT_EQ(tap(MIDDLE + Vec2{400, 300}), RIGHT_STEP);
  EXPECT_EQ(tap(MIDDLE + Vec2{100, -800}), DOWN_STEP);
  // Equally far to the side and up, so no direction wins.
  EXPECT_EQ(tap(MIDDLE + Vec2{50, 50}), NONE);
  EXPECT_EQ(tap(MIDDLE + Vec2{400, 300}, 0.5), NONE);
  planes = Planes::Vertical;
  // Only 3 above the middle and 400 beside it, but with vertical steps alone the side counts for
  // nothing.
  EXPECT_EQ(tap(MIDDLE + Vec2{400, 3}), UP_STEP);
}

TEST_F(SwipeTest, WhoAlwaysSwipesDoesNotTapByChance) {
  detector.swipeType = SwipeType::SwipeOrTap;
  Vec2 place = MIDDLE + Vec2{300, 0};
  for (int i = 0; i < 15; ++i) {
    Press(place);
    EXPECT_EQ(Move(place + Vec2{80, 0}), RIGHT_STEP);
    Release(place + Vec2{80, 0});
    Frame(0.5);
  }
  // 300 to the right of the middle would be a tap to the right, but after 15 swipes a touch near
  // the last one counts as an accident.
  Press(place);
  EXPECT_EQ(Release(place), NONE);
  Frame(1);
  Press(place + Vec2{0, 900});
  EXPECT_EQ(Release(place + Vec2{0, 900}), UP_STEP) << "far from the last swipe it is meant";
}

TEST_F(SwipeTest, ATapDetectorAnswersAtOnce) {
  detector.swipeType = SwipeType::Tap;
  EXPECT_EQ(Press(MIDDLE - Vec2{400, 0}), LEFT_STEP);
  // The step was given on pressing, so the 800 that the finger then travels must not add a swipe.
  EXPECT_EQ(Move(MIDDLE + Vec2{400, 0}), NONE);
  EXPECT_EQ(Release(MIDDLE + Vec2{400, 0}), NONE);
}

TEST_F(SwipeTest, PlacesAndTimesHaveTexts) {
  using namespace std::chrono_literals;
  // The hours run from 12 to 11 without a mark for the half of the day: 14 becomes 02, and half
  // past midnight 12:30.
  EXPECT_EQ(SwipeDetector::TimeToString(std::chrono::local_days{} + 14h + 7min + 9s + 5ms), "02:07:09.005");
  EXPECT_EQ(SwipeDetector::TimeToString(std::chrono::local_days{} + 30min), "12:30:00.000");
  // The extra parentheses keep the macro from splitting its argument at the commas within the
  // braces.
  EXPECT_EQ((SwipeDetector::PosAndTime{{1, 2.5f}, 3}.ToString()), "PosAndTime { pos = (1, 2.5), time = 3 }");
}
