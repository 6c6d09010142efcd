/*
 * Plays real, mouse and scripted fingers on a small world and checks the exact order of the events
 * that a touchable raises. The fixture sets up a camera, a two-by-two board and a listener that
 * appends a word to one log for each event it hears. A test feeds Input, runs a frame in which the
 * touchable reads its fingers, and then takes the log, which empties it for the next step. The
 * tests at the end give a body a Draggable and look at its place, speed and drag.
 */
#include "BrenvikFramework/input/BTouchable.h"

#include "BrenvikFramework/TestWorld.h"
#include "BrenvikFramework/input/Draggable.h"
#include "BrenvikFramework/input/ToccoVirtuale.h"
#include "engine/core/Layers.h"
#include "engine/input/Input.h"
#include "engine/physics3d/RigidBody3D.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

namespace {

// Counts calls of both replaced forms of operator new, from anywhere in the program, so a test
// sets it to 0 right before the stretch that it measures.
int allocations = 0;

}  // namespace

// Replaces the global operator, so that allocations made outside this file count as well. The
// memory comes from malloc, which is why both forms of delete below must hand it to free.
void* operator new(std::size_t size) {
  ++allocations;
  if (void* memory = std::malloc(size)) return memory;
  throw std::bad_alloc();
}
void* operator new(std::size_t size, const std::nothrow_t&) noexcept {
  ++allocations;
  return std::malloc(size);
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, std::size_t) noexcept { std::free(memory); }

namespace {

struct TouchListener : Component {
  std::string log;
  void Hear(std::string what) { log += what + " "; }
  // Empties the log as it returns it, so each expectation sees only the events since the last one.
  std::string Taken() { return std::exchange(log, ""); }
};

class TouchableTest : public WorldTest {
 protected:
  // The board spans -1 to 1 on both axes, so a test that wants a finger beside it uses a
  // coordinate such as 2. Only the basic events are bound here. The rarer ones are raised only
  // when bound, so a test that binds one may change what else it hears.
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
  // Input outlives the test. It leaves the world and is cleared, or fingers that are still down
  // would show up in the next test.
  void TearDown() override {
    WorldTest::TearDown();
    World::Get().RemoveSystem(Input::Get());
    Input::Get().Clear();
  }

  template <class Argument>
  void Listen(Event<Argument&>& event, std::string what) {
    // The word is stored with the binding and handed to Hear in place of the event's own argument,
    // so one method serves touches and gestures alike.
    event.Bind(&listener, &TouchListener::Hear, std::move(what));
  }
  // Takes a point on the plane z = 0 and needs a main camera, so the fixture adds the camera
  // first.
  static Vec2 Pixel(Vec2 world) { return Camera::Main()->WorldToPixel(world).XY(); }
  // Each of these three runs one frame after the input, so its events are in the log on return. To
  // get two inputs into one frame, a test calls Input directly for the first.
  static void Press(int finger, Vec2 world) { Input::Get().Press(finger, Pixel(world)), Frame(); }
  static void Move(int finger, Vec2 world) { Input::Get().Move(finger, Pixel(world)), Frame(); }
  static void Release(int finger, Vec2 world) { Input::Get().Release(finger, Pixel(world)), Frame(); }

  // Made before the constructor's body runs, which already binds events to it.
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
  // The second tap falls within the time and distance for a pair, so it is reported as a double
  // tap instead of a tap.
  EXPECT_EQ(listener.Taken(), "enter press release double ");
  Press(1, {0.5f, 0.5f});
  Frames(8);
  Release(1, {0.5f, 0.5f});
  // A press that has become a long press ends without a tap.
  EXPECT_EQ(listener.Taken(), "enter press long release ");
  Press(1, {0.5f, 0.5f});
  Move(1, {-0.5f, 0.5f});
  Frame();
  Release(1, {-0.5f, 0.5f});
  // The finger has moved one unit, beyond the drag threshold, so its release is no tap either.
  EXPECT_EQ(listener.Taken(), "enter press begin drag release ");
}

TEST_F(TouchableTest, KeepsTheLastPlaceOnTheObject) {
  Press(1, {0.5f, 0.25f});
  BTouch* touch = touchable->FindTouchWithFingerId(0);
  ASSERT_TRUE(touch);
  EXPECT_NEAR(touch->positionWorld.x, 0.5f, 1e-3f);
  EXPECT_NEAR(touch->positionWorld.y, 0.25f, 1e-3f);
  Move(1, {-0.5f, 0.25f});
  // From 0.5 to -0.5 is a step of -1.
  EXPECT_NEAR(touch->deltaPositionWorld.x, -1, 1e-3f);
  Move(1, {-2, 0.25f});
  // At -2 the finger is off the board, and the position stays at the last place on it. The touch
  // itself goes on, so the pointer remains valid after the exit.
  EXPECT_NEAR(touch->positionWorld.x, -0.5f, 1e-3f);
  EXPECT_EQ(listener.Taken(), "enter press exit ");
}

TEST_F(TouchableTest, FingerFromOutsideDoesNotPress) {
  Press(1, {2, 0});
  Move(1, {0, 0});
  Release(1, {0, 0});
  // Without a press on the object, its release isn't reported either.
  EXPECT_EQ(listener.Taken(), "enter ");
  touchable->onEnterCountsAsPressed = true;
  Press(1, {2, 0});
  Move(1, {0, 0});
  Release(1, {0, 0});
  // Sliding on now counts as a press, so the release is heard, although onPress itself is not
  // raised.
  EXPECT_EQ(listener.Taken(), "enter release ");  // it has slid too far for a tap
  touchable->dontRequirePressesToBeOnGameObject = true;
  Press(1, {2, 3});
  Release(1, {2, 3});
  EXPECT_EQ(listener.Taken(), "enter press release tap ");
}

TEST_F(TouchableTest, InterfaceCoversTheBoard) {
  // The panel fills the whole canvas and so lies over the board wherever the finger goes down.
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
  Frames(10);
  Press(2, {0.2f, 0});
  // A third finger exceeds the limit of two and must not disturb the gesture. The events up to
  // here are thrown away.
  Press(3, {0, 0.5f});
  listener.Taken();
  Move(2, {0.8f, 0});
  EXPECT_EQ(listener.Taken(), "pinch ");
  // The fingers are now at -0.2 and 0.8, so their distance has grown from 0.4 to 1.
  EXPECT_NEAR(touchable->ActiveGesture()->now.distanzaTocchiWorld, 1, 1e-3f);
  Move(2, {0.5f, 0.7f});
  // From the first finger at (-0.2, 0) to (0.5, 0.7) is 0.7 both ways, which is 45 degrees, where
  // the gesture began at 0. The distance stays at about 0.99, so the turn is tested almost alone.
  EXPECT_NEAR(touchable->ActiveGesture()->now.rotazione - touchable->ActiveGesture()->initial.rotazione, 45, 0.1f);
  // Input's finger 2 has the id 1 here, as its finger 1 has the id 0.
  EXPECT_EQ(touchable->ActiveGesture()->touch_2->fingerId, 1);
  EXPECT_EQ(listener.Taken(), "rotate ");
  touchable->SetEnabled(false);
  // Cancelling the first touch leaves too few for a gesture, so the gesture ends before the second
  // touch is cancelled.
  EXPECT_EQ(listener.Taken(), "cancel end cancel ");
}

TEST_F(TouchableTest, WhileEventsAreLoggedTapsPairUpWithoutAListener) {
  touchable->debug_log = true;
  for (int i = 0; i < 2; ++i) {
    Press(1, {0, 0});
    Release(1, {0, 0});
  }
  // With the log on, the second tap is taken for a double tap. No tap is heard for it, though
  // nothing is bound to onDoubleTap.
  EXPECT_EQ(listener.Taken(), "enter press release tap enter press release ");
}

TEST_F(TouchableTest, WhatTheSystemTakesAwayIsNoMove) {
  Press(1, {0, 0});
  Input::Get().CancelTouches();
  Frame();
  // Listeners hear a cancel and no release, so they can put back what was dragged.
  EXPECT_EQ(listener.Taken(), "enter press cancel ");
  EXPECT_TRUE(touchable->TouchesList().empty());
}

TEST_F(TouchableTest, OtherMouseButtonsAreFingersOnlyWhenAskedFor) {
  Press(Input::RIGHT_BUTTON, {0, 0});
  Release(Input::RIGHT_BUTTON, {0, 0});
  // Input doesn't list the button among its touches; it is the touchable that turns it into a
  // finger.
  EXPECT_TRUE(Input::Get().Touches().empty());
  EXPECT_EQ(listener.Taken(), "");

  touchable->allMouseButtons = true;
  Press(Input::RIGHT_BUTTON, {0, 0});
  BTouch* touch = touchable->FindTouchWithFingerId(-2);
  ASSERT_TRUE(touch);
  EXPECT_EQ(touch->touchType, BTouch::TouchType::Mouse);
  // The mouse has one pointer, so moving it moves the finger of the button that is held.
  Move(Input::MOUSE, {0.5f, 0});
  EXPECT_NEAR(touch->positionWorld.x, 0.5f, 1e-3f);
  Release(Input::RIGHT_BUTTON, {0.5f, 0});
  EXPECT_EQ(listener.Taken(), "enter press release ");
}

TEST_F(TouchableTest, TheRightMouseButtonIsALongPressAtOnce) {
  // This binding is what makes the right button count, since allMouseButtons is off. The same
  // press without it raises nothing, as the test before shows, and the middle button stays silent
  // even so.
  Listen(touchable->touchEvents.onLongPress, "long");
  Press(Input::RIGHT_BUTTON, {0, 0});
  EXPECT_EQ(listener.Taken(), "enter press long ");
  Release(Input::RIGHT_BUTTON, {0, 0});
  EXPECT_EQ(listener.Taken(), "release ") << "and no tap";
  Press(Input::MIDDLE_BUTTON, {0, 0});
  Release(Input::MIDDLE_BUTTON, {0, 0});
  EXPECT_EQ(listener.Taken(), "");
}

TEST_F(TouchableTest, AHeldFingerCostsNoMemory) {
  Listen(touchable->touchEvents.onKeep, "");
  touchable->touchEvents.onKeep.Add([](BTouch&) {});
  Press(1, {0, 0});
  // The press and this frame come before the count, so what is allocated once for a new finger is
  // left out.
  Frame();
  // The listener writes to its log at each keep event; with room reserved, the log's own growth
  // isn't counted.
  listener.log.reserve(100);
  allocations = 0;
  // Calls the touchable directly, as a whole frame would also count what the rest of the world
  // allocates.
  for (int i = 0; i < 10; ++i) touchable->OnFrame();
  EXPECT_EQ(allocations, 0);
}

TEST_F(TouchableTest, HandlerMayDestroyTheObject) {
  touchable->touchEvents.onRelease.Bind(&touchable->Object(), &SceneObject::DestroyNow);
  Press(1, {0, 0});
  Release(1, {0, 0});
  EXPECT_FALSE(touchable);
  // One more frame shows that nothing still uses the object that is gone.
  Frame();
}

TEST_F(TouchableTest, AnObjectThatIsGoneTakesNoSecondFinger) {
  touchable->touchEvents.onPress.Bind(&touchable->Object(), &SceneObject::DestroyNow);
  // No frame runs here, so both fingers arrive in the same one. The handler of the first destroys
  // the board before the second has its turn.
  Input::Get().Press(1, Pixel({0, 0}));
  Press(2, {0.5f, 0});
  EXPECT_FALSE(touchable);
  EXPECT_EQ(listener.Taken(), "enter press cancel ");
}

TEST_F(TouchableTest, HandlersMayAskWhatHappensToThem) {
  struct Asker : Component {
    std::string log;
    // Asks during the event itself, when the answer must already be settled: "first" in onTap,
    // "second" in onDoubleTap.
    void Tap(BTouch& touch) { log += touch.CheckDoubleTap() ? "second " : "first "; }
    void End(Gesture& gesture) { log += gesture.touch_1 && gesture.touch_2 ? "both " : "one "; }
  };
  auto& asker = AddObject().Add<Asker>();
  touchable->touchEvents.onTap.Bind(&asker, &Asker::Tap);
  touchable->touchEvents.onDoubleTap.Bind(&asker, &Asker::Tap);
  touchable->gestureEvents.onGestureEnd.Bind(&asker, &Asker::End);
  for (int i = 0; i < 2; ++i) {
    Press(1, {0, 0});
    Release(1, {0, 0});
  }
  Press(1, {0, 0});
  Press(2, {0.5f, 0});
  Release(2, {0.5f, 0});
  // The third tap, in another place, counts as a first one again. The gesture ends after it and
  // still knows both touches, although one of them is being released.
  EXPECT_EQ(asker.log, "first second first both ");
}

TEST_F(TouchableTest, AGestureMayBeCancelledWhileItBegins) {
  // Bound before the watcher, so the gesture is already cancelled when the watcher reads it. It
  // must stay alive until all handlers have run.
  touchable->gestureEvents.onGestureBegin.Bind(&*touchable, &BTouchable::CancelGesture);
  struct Watcher : Component {
    int finger = -1;
    void See(Gesture& gesture) { finger = gesture.touch_2->fingerId; }
  };
  auto& watcher = AddObject().Add<Watcher>();
  touchable->gestureEvents.onGestureBegin.Bind(&watcher, &Watcher::See);
  Press(1, {0, 0});
  Press(2, {0.5f, 0});
  EXPECT_EQ(watcher.finger, 1);
  EXPECT_EQ(touchable->NumGestures(), 0);
}

TEST_F(TouchableTest, BallInSpaceIsTouchedToo) {
  SceneObject& ball = AddObject("ball");
  ball.SetPosition({2, 2, 3});
  ball.Add<Collider3D>(Collider3D::Ball(0.5f));
  auto& touchBall = ball.Add<BTouchable>();
  Listen(touchBall.touchEvents.onTap, "ball");
  Press(1, {2, 2});
  // The ray runs straight along z and meets the ball in front of its centre: 3 - 0.5 = 2.5.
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
  // Eight frames of 0.05 s make 0.4 s, in which only the double tap is heard; the Tap called
  // meanwhile adds nothing.
  EXPECT_EQ(listener.Taken(), "enter press release tap enter press release double ");
  finger.specificaTouchable = true;
  finger.Press();
  // With specificaTouchable set and its list still empty, the finger reaches no object.
  EXPECT_EQ(listener.Taken(), "");
  finger.Cancel();
  finger.listaTouchable = {touchable};
  finger.Press();
  finger.Object().SetPosition({0.5f, 0});
  Frames(2);
  EXPECT_NEAR(touchable->FindTouchWithFingerId(-11)->positionWorld.x, 0.5f, 1e-3f);
  finger.Object().SetActive(false);
  // Switching off the finger's object cancels the touch at once, without a frame and without a
  // release.
  EXPECT_EQ(listener.Taken(), "enter press cancel ");
}

TEST_F(TouchableTest, AFingerOfTheScenesOwnOutlivesWhatItTouches) {
  auto& finger = AddObject("finger").Add<ToccoVirtuale>();
  touchable->SetEnabled(false);
  // A touchable that is off accepts no touch, so the finger holds nothing when the board is
  // destroyed and it is released.
  finger.Press();
  touchable->Object().DestroyNow();
  finger.Release();
  EXPECT_EQ(listener.Taken(), "");

  // When the app ends, the younger object goes first.
  SceneObject& board = AddObject("younger board");
  board.Add<Collider2D>(Shape2D::Box({2, 2}));
  auto& younger = board.Add<BTouchable>();
  finger.Press();
  EXPECT_EQ(younger.NumTouches(), 1);
  World::Get().Quit();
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
  // The finger jumps off the board, whose edge is at 1. It keeps its hold, because the pull
  // depends on the touch and not on staying over the object.
  Move(1, {3, 0});
  Move(2, {3, 0.5f});
  Frames(20);
  EXPECT_NEAR(board.Position().x, 3, 0.2f);
  EXPECT_EQ(body.linearDrag, 5);
  Release(1, {3, 0});
  // One finger still holds, so the drag is restored only after the second release.
  EXPECT_EQ(draggable.NumeroVincoli(), 1);
  Release(2, {3, 0.5f});
  EXPECT_EQ(body.linearDrag, 0);
  // The log has the board's own events as well, so the pattern asks only for a begin with an end
  // after it.
  EXPECT_THAT(listener.Taken(), testing::MatchesRegex(".*begin [^b]*end .*"));
}

TEST_F(TouchableTest, APulledBodyStaysAwayFromWhatBlocksTheFinger) {
  SceneObject &board = touchable->Object(), &wall = AddObject("wall");
  board.Add<Body2D>().gravityScale = 0;
  wall.layer = Layer("Wall");
  wall.SetPosition({0, 4});
  // As a trigger the wall can't stop the board physically, so only the mask can be what holds it
  // back.
  wall.Add<Collider2D>(Shape2D::Box({1, 1})).isTrigger = true;
  auto& draggable = board.Add<Draggable>();
  draggable.layerMaskBloccaRaycast = LayerMask(1) << wall.layer;
  touchable->touchEvents.onPress.Bind(&draggable, &Draggable::OnPress);
  touchable->touchEvents.onKeep.Bind(&draggable, &Draggable::OnKeep);
  Press(1, {0, 0});
  Move(1, {0, 4});
  Frames(20);
  // While the finger is on the wall its new place is ignored, and the target stays where the board
  // was grabbed.
  EXPECT_NEAR(board.Position().y, 0, 0.01f);
  Move(1, {0, -2});
  Frames(20);
  EXPECT_NEAR(board.Position().y, -2, 0.2f);
}

TEST_F(TouchableTest, ABodyIsPulledNoHarderThanItsLimitsAllow) {
  SceneObject& board = touchable->Object();
  board.Add<Body2D>().gravityScale = 0;
  auto& draggable = board.Add<Draggable>();
  draggable.opzioniDistanzaMassima = {.distanzaMassimaVincolo = 2};
  Press(1, {0, 0});
  // Creates the hold by hand. No handler is bound, so OnKeep can't overwrite the positions that
  // the test sets.
  Draggable::Vincolo& hold = draggable.CreaVincolo(*touchable->FindTouchWithFingerId(0));
  hold.SetPosizione({6, 8, 0});
  // The target is 10 away and the limit is 2, so a fifth of the way remains: (1.2, 1.6).
  EXPECT_NEAR(hold.posizione.x, 1.2f, 1e-4f);
  EXPECT_NEAR(hold.posizione.y, 1.6f, 1e-4f);
  draggable.opzioniDistanzaMassima->asseDaEscluderePerIlCalcoloDellaDistanza = Asse::Y;
  // The axis without a limit counts only while a collider mask is set. The length is still
  // measured along all axes, so x stays at 1.2 while y gets its full 8 back.
  draggable.layerMaskCollider = ALL_LAYERS;
  hold.SetPosizione({6, 8, 0});
  EXPECT_NEAR(hold.posizione.x, 1.2f, 1e-4f);
  EXPECT_EQ(hold.posizione.y, 8);

  // Written directly, as SetPosizione would cut the distance to 2.
  hold.posizione = {4, 0, 0};
  Frame(0.02);
  // For 4 units at 50 each, the force would be 200, but its limit is 100. Within 0.02 s, that gives a mass of 1 a speed
  // of 2 units a second, less the drag.
  float byForce = board.Get<Body2D>()->velocity.x;
  EXPECT_NEAR(byForce, 2, 0.3f);
  draggable.tipoForza2D = Draggable::TipoForza::Impulse;
  Frame(0.02);
  // An impulse of 100 gives a mass of 1 a speed of about 100 at once, some fifty times what the
  // force gave. The factor of 20 leaves room for drag.
  EXPECT_GT(board.Get<Body2D>()->velocity.x, 20 * byForce);
}

TEST_F(TouchableTest, FingersPullABodyThroughSpace) {
  Physics3D::gravity = {};
  SceneObject &ball = AddObject("ball"), &wall = AddObject("wall");
  ball.SetPosition({2, 2, 3});
  ball.Add<Collider3D>(Collider3D::Ball(0.5f));
  auto& body = ball.Add<RigidBody3D>();
  auto& touchBall = ball.Add<BTouchable>();
  auto& draggable = ball.Add<Draggable>();
  touchBall.touchEvents.onPress.Bind(&draggable, &Draggable::OnPress);
  touchBall.touchEvents.onKeep.Bind(&draggable, &Draggable::OnKeep);
  touchBall.touchEvents.onRelease.Bind(&draggable, &Draggable::OnRelease);
  draggable.centerOfMass = true;
  draggable.modificatorePotenzaThrow = 0;

  Press(1, {2, 2});
  Move(1, {-2, 3});
  Frames(20);
  // The ball keeps its depth of 3, since by default it moves along a plane that faces the camera.
  EXPECT_LT((ball.Position() - Vec3{-2, 3, 3}).Length(), 0.2f);
  EXPECT_EQ(body.linearDrag, 5);

  // With the wall as the collider to follow, the body is pulled to where the finger meets it.
  wall.layer = Layer("Wall");
  wall.SetPosition({0, 0, 8});
  wall.Add<Collider3D>(Collider3D::Box({20, 20, 2}));
  draggable.layerMaskCollider = LayerMask(1) << wall.layer;
  Move(1, {-2, 2});
  // The wall is 2 thick around z = 8, so its near face, where the ray meets it, is at 7. The ball
  // in front isn't in the mask and doesn't stop the ray.
  EXPECT_LT((draggable.TrovaVincoloConToccoAssociato(*touchBall.FindTouchWithFingerId(0))->posizione - Vec3{-2, 2, 7})
                .Length(),
            1e-3f);
  body.velocity = {1, 0, 0};
  Release(1, {-2, 2});
  // The throw factor of 0 stops the body, and with the hold gone nothing pulls it any more.
  EXPECT_EQ(body.velocity, Vec3());
  EXPECT_EQ(body.linearDrag, 0);
}
