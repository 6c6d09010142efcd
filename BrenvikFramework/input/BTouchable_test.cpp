#include "BrenvikFramework/input/BTouchable.h"

#include "BrenvikFramework/TestWorld.h"
#include "BrenvikFramework/input/Draggable.h"
#include "BrenvikFramework/input/ToccoVirtuale.h"
#include "engine/core/Layers.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Graphic.h"

namespace {

struct TouchListener : Component {
  std::string log;
  void Hear(std::string what) { log += what + " "; }
  std::string Taken() { return std::exchange(log, ""); }
};

class TouchableTest : public WorldTest {
 protected:
  TouchableTest() {
    World::Get().AddSystem(Input::Get());
    AddObject("camera").Add<Camera>().Object().SetPosition({0, 0, -10});
    SceneObject& board = AddObject("board");
    board.Add<Collider2D>(Shape2D::Box({2, 2}));
    touchable = board.Add<BTouchable>();
    Listen(touchable->touchEvents.onPress, "press");
    Listen(touchable->touchEvents.onEnter, "enter");
    Listen(touchable->touchEvents.onExit, "exit");
    Listen(touchable->touchEvents.onRelease, "release");
    Listen(touchable->touchEvents.onTap, "tap");
    Listen(touchable->touchEvents.onCancel, "cancel");
  }
  void TearDown() override {
    WorldTest::TearDown();
    World::Get().RemoveSystem(Input::Get());
    Input::Get().Clear();
  }

  template <class Argument>
  void Listen(Event<Argument&>& event, std::string what) {
    event.Bind(&listener, &TouchListener::Hear, std::move(what));
  }
  static Vec2 Pixel(Vec2 world) { return Camera::Main()->WorldToPixel(world).XY(); }
  static void Press(int finger, Vec2 world) { Input::Get().Press(finger, Pixel(world)), Frame(); }
  static void Move(int finger, Vec2 world) { Input::Get().Move(finger, Pixel(world)), Frame(); }
  static void Release(int finger, Vec2 world) { Input::Get().Release(finger, Pixel(world)), Frame(); }

  TouchListener& listener = AddObject("listener").Add<TouchListener>();
  Ref<BTouchable> touchable;
};

}  // namespace

TEST_F(TouchableTest, TellsTapsDoubleTapsLongPressesAndDragsApart) {
  Listen(touchable->touchEvents.onDoubleTap, "double");
  Listen(touchable->touchEvents.onLongPress, "long");
  Listen(touchable->touchEvents.onBeginDrag, "begin");
  Listen(touchable->touchEvents.onDrag, "drag");
  Press(1, {0.5f, 0.5f});
  Release(1, {0.5f, 0.5f});
  EXPECT_EQ(listener.Taken(), "enter press release tap ");
  Press(1, {0.5f, 0.5f});
  Release(1, {0.5f, 0.5f});
  EXPECT_EQ(listener.Taken(), "enter press release double ");
  Press(1, {0.5f, 0.5f});
  Frames(8);
  Release(1, {0.5f, 0.5f});
  EXPECT_EQ(listener.Taken(), "enter press long release ");
  Press(1, {0.5f, 0.5f});
  Move(1, {-0.5f, 0.5f});
  Frame();
  Release(1, {-0.5f, 0.5f});
  EXPECT_EQ(listener.Taken(), "enter press begin drag release ");
}

TEST_F(TouchableTest, KeepsTheLastPlaceOnTheObject) {
  Press(1, {0.5f, 0.25f});
  BTouch* touch = touchable->FindTouchWithFingerId(0);
  ASSERT_TRUE(touch);
  EXPECT_NEAR(touch->positionWorld.x, 0.5f, 1e-3f);
  EXPECT_NEAR(touch->positionWorld.y, 0.25f, 1e-3f);
  Move(1, {-0.5f, 0.25f});
  EXPECT_NEAR(touch->deltaPositionWorld.x, -1, 1e-3f);
  Move(1, {-2, 0.25f});
  EXPECT_NEAR(touch->positionWorld.x, -0.5f, 1e-3f);
  EXPECT_EQ(listener.Taken(), "enter press exit ");
}

TEST_F(TouchableTest, FingerFromOutsideDoesNotPress) {
  Press(1, {2, 0});
  Move(1, {0, 0});
  Release(1, {0, 0});
  EXPECT_EQ(listener.Taken(), "enter ");
  touchable->onEnterCountsAsPressed = true;
  Press(1, {2, 0});
  Move(1, {0, 0});
  Release(1, {0, 0});
  EXPECT_EQ(listener.Taken(), "enter release ");  // it has slid too far for a tap
  touchable->dontRequirePressesToBeOnGameObject = true;
  Press(1, {2, 3});
  Release(1, {2, 3});
  EXPECT_EQ(listener.Taken(), "enter press release tap ");
}

TEST_F(TouchableTest, InterfaceCoversTheBoard) {
  AddBox(AddCanvas(AddObject(), "canvas").Object(), "panel", Filling(), {});
  Press(1, {0, 0});
  Release(1, {0, 0});
  EXPECT_EQ(listener.Taken(), "");
  touchable->canPassThroughUI = true;
  Press(1, {0, 0});
  Release(1, {0, 0});
  EXPECT_EQ(listener.Taken(), "enter press release tap ");
}

TEST_F(TouchableTest, TwoFingersMakeAGestureAndDisablingCancelsAll) {
  Listen(touchable->gestureEvents.onGestureBegin, "gesture");
  Listen(touchable->gestureEvents.onPinchBegin, "pinch");
  Listen(touchable->gestureEvents.onRotateBegin, "rotate");
  Listen(touchable->gestureEvents.onGestureEnd, "end");
  Press(1, {-0.2f, 0});
  Press(2, {0.2f, 0});
  Press(3, {0, 0.5f});
  listener.Taken();
  Move(2, {0.8f, 0});
  EXPECT_EQ(listener.Taken(), "pinch ");
  EXPECT_NEAR(touchable->ActiveGesture()->now.distanceWorld, 1, 1e-3f);
  Move(2, {0.5f, 0.7f});
  EXPECT_NEAR(touchable->ActiveGesture()->now.rotation - touchable->ActiveGesture()->initial.rotation, 45, 0.1f);
  EXPECT_EQ(listener.Taken(), "rotate ");
  touchable->SetEnabled(false);
  EXPECT_EQ(listener.Taken(), "cancel end cancel ");
}

TEST_F(TouchableTest, HandlerMayDestroyTheObject) {
  touchable->touchEvents.onRelease.Bind(&touchable->Object(), &SceneObject::DestroyNow);
  Press(1, {0, 0});
  Release(1, {0, 0});
  EXPECT_FALSE(touchable);
  Frame();
}

TEST_F(TouchableTest, BallInSpaceIsTouchedToo) {
  SceneObject& ball = AddObject("ball");
  ball.SetPosition({2, 2, 3});
  ball.Add<Collider3D>(Collider3D::Ball(0.5f));
  auto& touchBall = ball.Add<BTouchable>();
  Listen(touchBall.touchEvents.onTap, "ball");
  Press(1, {2, 2});
  EXPECT_NEAR(touchBall.FindTouchWithFingerId(0)->positionWorld.z, 2.5f, 1e-3f);
  Release(1, {2, 2});
  EXPECT_EQ(listener.Taken(), "ball ");
}

TEST_F(TouchableTest, SceneTapsWithAFingerOfItsOwn) {
  Listen(touchable->touchEvents.onDoubleTap, "double");
  auto& finger = AddObject("finger").Add<ToccoVirtuale>();
  finger.DoubleTap();
  finger.Tap();
  Frames(8, 0.05);
  EXPECT_EQ(listener.Taken(), "enter press release tap enter press release double ");
  finger.Press();
  finger.Object().SetPosition({0.5f, 0});
  Frames(2);
  EXPECT_NEAR(touchable->FindTouchWithFingerId(-11)->positionWorld.x, 0.5f, 1e-3f);
  finger.Object().SetActive(false);
  EXPECT_EQ(listener.Taken(), "enter press cancel ");
}

TEST_F(TouchableTest, FingersPullABody) {
  SceneObject& board = touchable->Object();
  auto& body = board.Add<Body2D>();
  body.gravityScale = 0;
  auto& draggable = board.Add<Draggable>();
  touchable->touchEvents.onPress.Bind(&draggable, &Draggable::OnPress);
  touchable->touchEvents.onKeep.Bind(&draggable, &Draggable::OnKeep);
  touchable->touchEvents.onRelease.Bind(&draggable, &Draggable::OnRelease);
  Listen(draggable.eventoOnBeginDrag, "begin");
  Listen(draggable.eventoOnEndDrag, "end");
  Press(1, {0, 0});
  Press(2, {0, 0.5f});
  Move(1, {3, 0});
  Move(2, {3, 0.5f});
  Frames(20);
  EXPECT_NEAR(board.Position().x, 3, 0.2f);
  EXPECT_EQ(body.linearDrag, 5);
  Release(1, {3, 0});
  EXPECT_EQ(draggable.NumeroVincoli(), 1);
  Release(2, {3, 0.5f});
  EXPECT_EQ(body.linearDrag, 0);
  EXPECT_THAT(listener.Taken(), testing::MatchesRegex(".*begin [^b]*end .*"));
}

TEST_F(TouchableTest, APulledBodyStaysAwayFromWhatBlocksTheFinger) {
  SceneObject &board = touchable->Object(), &wall = AddObject("wall");
  board.Add<Body2D>().gravityScale = 0;
  wall.layer = Layer("Wall");
  wall.SetPosition({0, 4});
  wall.Add<Collider2D>(Shape2D::Box({1, 1})).isTrigger = true;
  auto& draggable = board.Add<Draggable>();
  draggable.layerMaskBloccaRaycast = LayerMask(1) << wall.layer;
  touchable->touchEvents.onPress.Bind(&draggable, &Draggable::OnPress);
  touchable->touchEvents.onKeep.Bind(&draggable, &Draggable::OnKeep);
  Press(1, {0, 0});
  Move(1, {0, 4});
  Frames(20);
  EXPECT_NEAR(board.Position().y, 0, 0.01f);
  Move(1, {0, -2});
  Frames(20);
  EXPECT_NEAR(board.Position().y, -2, 0.2f);
}
