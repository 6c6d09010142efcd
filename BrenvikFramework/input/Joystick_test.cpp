/*
 * Drives the joystick, the touch markers and the key component with simulated input, and checks
 * their state after whole frames. The fixture adds Input and EventSystem to the shared world and
 * takes them out again after each test. Touches are given in pixels of a 750 by 1334 window. Tests
 * that send input run a frame first, so that the components are set up before it arrives.
 */
#include "BrenvikFramework/BTransition.h"
#include "BrenvikFramework/TestWorld.h"
#include "BrenvikFramework/input/InputAids.h"
#include "BrenvikFramework/input/JoystickMobile.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

namespace {

struct StickListener : Component {
  int begins = 0, releases = 0;
  void Begin() { ++begins; }
  void Release() { ++releases; }
};

class JoystickTest : public WorldTest {
 protected:
  JoystickTest() {
    Screen::Get().SetWindow({750, 1334}, {750, 1334}, 160);
    World::Get().AddSystem(Input::Get());
    World::Get().AddSystem(EventSystem::Get());
  }
  void TearDown() override {
    // The base teardown runs while both systems are still part of the world; clearing the input
    // last keeps pressed fingers out of the next test.
    WorldTest::TearDown();
    World::Get().RemoveSystem(Input::Get());
    World::Get().RemoveSystem(EventSystem::Get());
    Input::Get().Clear();
  }
  SceneObject& canvas = AddCanvas(AddObject("root"), "canvas").Object();
};

}  // namespace

TEST_F(JoystickTest, GivesTheDirectionOfTheFinger) {
  SceneObject& area = AddBox(canvas, "area", At(CENTER, {}, {400, 400}), {}).Object();
  auto& listener = AddObject().Add<StickListener>();
  // On the area itself, so that its pointer events reach the joystick.
  auto& stick = area.Add<JoystickMobile>();
  stick.triggerJoystick = area;
  stick.graficaJoystick = AddElement(canvas, "base", At(CENTER, {}, {100, 100}));
  stick.manopola = AddElement(*stick.graficaJoystick, "knob", At(CENTER, {}, {40, 40}));
  stick.tipoJoystick = JoystickMobile::TipoJoystick::Dinamico;
  stick.eventoOnBeginDrag.Bind(&listener, &StickListener::Begin);
  stick.eventoOnRelease.Bind(&listener, &StickListener::Release);
  Frame();
  EXPECT_FALSE(stick.graficaJoystick->IsActive());
  Input::Get().Press(1, {400, 700});
  Frame();
  EXPECT_TRUE(stick.graficaJoystick->IsActive());
  // The finger has just landed on the centre of the base, so there is no direction yet.
  EXPECT_EQ(stick.Direzione(), Vec2());
  Input::Get().Move(1, {400, 725});
  // A step reads the knob before moving it, so the new position counts from the second frame.
  Frames(2);
  EXPECT_NEAR(stick.Direzione().x, 0, 1e-4f);
  // 25 pixels are half the reach of 50; less the dead zone that is 0.45 of the remaining 0.95.
  EXPECT_NEAR(stick.Direzione().y, AnimationCurve({{0, 0, 3, 3}, {1, 1}}).Evaluate(0.45f / 0.95f), 1e-3f);
  // 500 pixels are far beyond the reach, so the length is cut to 1, where the curve ends at 1.
  Input::Get().Move(1, {900, 700});
  Frames(2);
  EXPECT_NEAR(stick.Direzione().x, 1, 1e-3f);
  Input::Get().Release(1, {900, 700});
  Frame();
  EXPECT_EQ(stick.Direzione(), Vec2());
  EXPECT_FALSE(stick.graficaJoystick->IsActive());
  EXPECT_EQ(listener.begins, 1);
  EXPECT_EQ(listener.releases, 1);
}

TEST_F(JoystickTest, FingersAreShown) {
  auto& viewer = AddObject().Add<VisualizzatoreTocchi>();
  viewer.prefabDito = AddElement(canvas, "finger", At(CENTER, {}, {40, 40}));
  viewer.prefabAlone = AddElement(canvas, "halo", At(CENTER, {}, {40, 40}));
  auto shown = [&] {
    return std::ranges::count_if(canvas.Children(), [](const auto& child) { return child->IsActive(); });
  };
  Frame();
  Input::Get().Press(1, {100, 100});
  Frame();
  EXPECT_EQ(shown(), 1);
  EXPECT_TRUE(viewer.prefabDito->IsActive());
  Input::Get().Press(2, {200, 100});
  Input::Get().Press(3, {300, 100});
  Frame();
  EXPECT_EQ(shown(), 3);
  EXPECT_FALSE(viewer.prefabDito->IsActive());
  for (int finger : {1, 2, 3}) Input::Get().Release(finger, {});
  Frames(2);
  EXPECT_EQ(shown(), 0);
}

// A finger that comes back while its pointer still fades is pointed at again.
TEST_F(JoystickTest, FingersAreShownAgainWhileTheyFade) {
  auto& viewer = AddObject().Add<VisualizzatoreTocchi>();
  auto addFading = [&](std::string name) -> SceneObject& {
    SceneObject& shown = AddElement(canvas, std::move(name), At(CENTER, {}, {40, 40}));
    shown.Add<BTransition>().exitAnimation.scale = {.scale = {}};
    return shown;
  };
  viewer.prefabDito = addFading("finger");
  viewer.prefabAlone = addFading("halo");
  // A container of their own makes a halo's child index equal its touch index.
  viewer.containerAloni = AddElement(canvas, "halos", Filling());
  Frame();
  // Without others the finger is tested; with two, touch 9 is the third and uses halo 2.
  for (int others : {0, 2}) {
    for (int finger = 1; finger <= others; ++finger) Input::Get().Press(finger, {100, 100});
    Frames(2, 0.02);
    Input::Get().Press(9, {200, 100});
    Frames(3);
    Input::Get().Release(9, {200, 100});
    // Three frames of 0.02 s leave the exit animation unfinished when touch 9 returns.
    Frames(3, 0.02);
    Input::Get().Press(9, {200, 100});
    Frame();
    const SceneObject& pointer = others ? viewer.containerAloni->Child(others) : *viewer.prefabDito;
    EXPECT_TRUE(pointer.IsActive()) << others;
    EXPECT_EQ(pointer.LocalScale(), (Vec3{1, 1, 1})) << others;
    Input::Get().Release(9, {200, 100});
    Frames(5);
  }
}

TEST_F(JoystickTest, AKeyRaisesItsEventOnce) {
  auto& listener = AddObject().Add<StickListener>();
  AddObject().Add<InputFromKeyboard>().callback.Bind(&listener, &StickListener::Begin);
  Frame();
  Input::Get().KeyDown(Key::Enter);
  // Escape is the default key. It stays down for three frames and still counts once, and Enter
  // does not count.
  Input::Get().KeyDown(Key::Escape);
  Frames(3);
  EXPECT_EQ(listener.begins, 1);
}

TEST_F(JoystickTest, CodeMovesTheKnobAndSwitchesItOff) {
  SceneObject& area = AddBox(canvas, "area", At(CENTER, {}, {400, 400}), {}).Object();
  auto& stick = AddObject().Add<JoystickMobile>();
  stick.triggerJoystick = area;
  stick.graficaJoystick = AddElement(canvas, "base", At(CENTER, {}, {100, 100}));
  stick.manopola = AddElement(*stick.graficaJoystick, "knob", At(CENTER, {}, {40, 40}));
  stick.onFixedUpdate = true;
  // Cut to (0, 1), which sends the knob to the full reach.
  stick.SetDirezione({0, 3});
  Frames(30);
  EXPECT_NEAR(stick.manopola->LocalPosition().y, stick.distanzaMassima, 0.1f);
  // At 80 units from the base, this replaces the reach of 50.
  SceneObject& marker = AddElement(*stick.graficaJoystick, "marker", At(CENTER, {0, 80}, {}));
  stick.limitatoreDistanzaMassima = marker;
  Frames(30);
  EXPECT_NEAR(stick.manopola->LocalPosition().y, 80, 0.1f);
  stick.DisattivaCompletamente();
  EXPECT_FALSE(stick.IsInteractable() || stick.graficaJoystick->IsActive());
  stick.AttivaCompletamente();
  EXPECT_TRUE(stick.IsInteractable() && stick.graficaJoystick->IsActive());
}
