#include "engine/ui/ScrollView.h"

#include <gtest/gtest.h>

#include "engine/draw/Screen.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"

namespace {

class ScrollViewTest : public testing::Test {
 protected:
  void SetUp() override {
    World::Get().Clear();
    Clock::Get().DriveByHand(NEVER);
    Screen::Get().SetWindow({750, 1334}, {750, 1334}, 160);
    World::Get().AddSystem(Input::Get());
    World::Get().AddSystem(EventSystem::Get());
    view = &AddScrollView(AddCanvas(World::Get().AddObject("root"), "canvas").Object(), "view", Filling());
    view->content->SetHeight(3334);
    Frame();
  }
  void TearDown() override {
    World::Get().RemoveSystem(Input::Get());
    World::Get().RemoveSystem(EventSystem::Get());
    Input::Get().Clear();
    World::Get().Clear();
  }
  static void Frame(double seconds = 1 / 60.0) {
    Clock::Get().Advance(seconds);
    World::Get().Frame();
  }
  float Offset() const { return (1 - view->VerticalPosition()) * 2000; }
  // Drags upwards by `step` pixels per frame. With 20, the speed is 1200 pixels per second.
  static void Drag(int frames, float step) {
    Input::Get().Press(1, {300, 600});
    Frame();
    for (int i = 1; i <= frames; ++i) {
      Input::Get().Move(1, {300, 600 + step * float(i)});
      Frame();
    }
  }
  static void LetGo(float step, int frames) { Input::Get().Release(1, {300, 600 + step * float(frames)}); }

  ScrollView* view = nullptr;
};

}  // namespace

TEST_F(ScrollViewTest, FollowsTheFingerAndGlidesToRest) {
  Drag(10, 20);
  // The first movement only shows that it is a drag.
  EXPECT_NEAR(Offset(), 180, 0.1f);
  LetGo(20, 10);
  Frame();
  EXPECT_NEAR(view->Velocity().y, 1200, 80);
  int frames = 0;
  while (view->Velocity() != Vec2{} && frames < 1000) {
    Frame();
    ++frames;
  }
  // It glides for half the distance of one second at that speed, and takes a little over two seconds.
  EXPECT_NEAR(Offset(), 780, 40);
  EXPECT_NEAR(frames, 144, 15);
  float rest = Offset();
  Frame();
  EXPECT_EQ(Offset(), rest);
}

TEST_F(ScrollViewTest, AFlickCountsHoweverLongAFrameIs) {
  Input::Get().Press(1, {300, 600});
  Input::Get().Move(1, {300, 750});
  Input::Get().Release(1, {300, 900});
  for (int i = 0; i < 40; ++i) Frame(0.125);
  // The content glides as after a drag at 2400 pixels per second.
  EXPECT_NEAR(Offset(), 1500, 100);

  // The press arrives in the long frame, and everything else in a short one.
  view->SetVerticalPosition(1);
  Input::Get().Press(1, {300, 600});
  Input::Get().Release(1, {300, 900});
  Frame(0.3);
  for (int i = 0; i < 200; ++i) Frame();
  EXPECT_NEAR(Offset(), 1300, 100);
}

TEST_F(ScrollViewTest, HardlyMovesWhenATapSlips) {
  Drag(1, 20);
  LetGo(25, 1);
  for (int i = 0; i < 60; ++i) Frame();
  EXPECT_NEAR(Offset(), 5, 0.1f);
}

TEST_F(ScrollViewTest, GivesWayAtItsEndAndComesBack) {
  Drag(20, -20);
  EXPECT_GT(Offset(), -230);
  EXPECT_LT(Offset(), -150);
  LetGo(-20, 20);
  for (int i = 0; i < 60; ++i) Frame();
  EXPECT_EQ(Offset(), 0);
  EXPECT_EQ(view->VerticalPosition(), 1);

  // If flicked towards the other end, it arrives there as well.
  view->SetVerticalPosition(0.02f);
  Drag(10, 40);
  LetGo(40, 10);
  for (int i = 0; i < 90; ++i) Frame();
  EXPECT_EQ(view->VerticalPosition(), 0);
}

TEST_F(ScrollViewTest, WheelHandleAndReveal) {
  SceneObject& track = AddElement(view->Object(), "track", At(RIGHT, {-10, 0}, {10, 1000}));
  view->handle = PlaceOf(AddElement(track, "handle", Filling()));
  Input::Get().TurnWheel({0, -2});
  for (int i = 0; i < 60; ++i) Frame();
  EXPECT_NEAR(Offset(), 260, 0.01f);
  EXPECT_NEAR(view->handle->Size().y, 400, 1);
  EXPECT_NEAR(view->handle->AnchoredPosition().y, 0, 0.01f);

  SceneObject& last = AddElement(view->content->Object(), "last", At(BOTTOM, {0, 50}, {100, 100}));
  view->Reveal(PlaceOf(last));
  EXPECT_EQ(view->VerticalPosition(), 0);
  view->content->SetHeight(100);
  for (int i = 0; i < 90; ++i) Frame();
  EXPECT_EQ(Offset(), 0);
}
