/*
 * Tests buttons, panel transitions, the sound channels and the fading of materials in a world
 * without real time. The clock is driven by hand: Frame advances it, by 0.1 seconds unless told
 * otherwise, so three frames stand for 0.3 seconds of animation. Buttons report to a Listener
 * whose methods append one word each to a log, and comparing that string checks which events came
 * and in what order. The world is cleared after each test, so each builds its own objects.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "BrenvikFramework/BButton.h"
#include "BrenvikFramework/Material.h"
#include "engine/draw/Screen.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "foundation/ThreadUtil.h"

namespace {

// Logs a button's events, to which it is bound like a listener in a scene.
struct Listener : Component {
  std::string log;
  void Tap() { log += "tap "; }
  void LongPress() { log += "long "; }
  void Press() { log += "press "; }
  void Release() { log += "release "; }
  void Exit() { log += "exit "; }
};

class PanelsTest : public testing::Test {
 protected:
  PanelsTest() {
    Clock::Get().DriveByHand(NEVER);
    // An earlier test may have left the shared clock at scale 0, so each one starts by setting it
    // back.
    Clock::Get().timeScale = 1;
    ThreadUtil::Initialize();
    BrenvikTween::Crea();
    Frame(0);
  }
  void TearDown() override { World::Get().Clear(); }
  static void Frame(double seconds = 0.1) {
    Clock::Get().Advance(seconds);
    World::Get().Frame();
  }
  static void Frames(int count) {
    for (int i = 0; i < count; ++i) Frame();
  }

  // Leaves onLongPress unbound, because a listener there turns a long hold into a long press
  // instead of a tap.
  BButton& AddButton() {
    SceneObject& object = World::Get().AddObject("button");
    auto& button = object.Add<BButton>();
    button.callback.onTap.Bind(&listener, &Listener::Tap);
    button.callback.onPress.Bind(&listener, &Listener::Press);
    button.callback.onRelease.Bind(&listener, &Listener::Release);
    button.callback.onExit.Bind(&listener, &Listener::Exit);
    return button;
  }
  Listener& listener = World::Get().AddObject("listener").Add<Listener>();
};

BButton::Element Growing(SceneObject& object) {
  BButton::Element element{.object = object};
  element.scale = {
      .pressedValue = {1.2f, 1.2f, 1.2f}, .deactivatedValue = {0.8f, 0.8f, 0.8f}, .initialValue = Vec3{1, 1, 1}};
  return element;
}

}  // namespace

TEST_F(PanelsTest, ButtonTapsAndSpringsBack) {
  BButton& button = AddButton();
  button.elements.push_back(Growing(button.Object()));
  Frame();
  button.PointerDown();
  Frames(3);
  EXPECT_NEAR(button.Object().LocalScale().x, 1.2f, 1e-4f);
  button.PointerUp();
  EXPECT_EQ(listener.log, "press tap release ");
  Frames(3);
  EXPECT_NEAR(button.Object().LocalScale().x, 1, 1e-4f);
  button.Deactivate();
  Frames(3);
  EXPECT_NEAR(button.Object().LocalScale().x, 0.8f, 1e-4f);
  listener.log.clear();
  button.Tap();
  EXPECT_EQ(listener.log, "");
}

TEST_F(PanelsTest, LongPressNeedsAListenerOfTheScene) {
  BButton& button = AddButton();
  Frame();
  // One second of holding still ends in a tap here: a listener added at run time doesn't count as
  // wanting long presses.
  button.callback.onLongPress.AddRuntimeListener([] {});
  button.PointerDown();
  Frames(10);
  button.PointerUp();
  EXPECT_EQ(listener.log, "press tap release ");
  listener.log.clear();
  button.callback.onLongPress.Bind(&listener, &Listener::LongPress);
  button.PointerDown();
  Frames(10);
  button.PointerUp();
  EXPECT_EQ(listener.log, "press long release ");
  listener.log.clear();
  button.PointerDown();
  // The copy carries the same binding to the listener, so a hold inherited from the original would
  // log a second `long`.
  Instantiate(button.Object());
  Frames(10);
  EXPECT_EQ(listener.log, "press long ") << "no finger is on the copy";
}

TEST_F(PanelsTest, SlidingOffAndHidingCancelThePress) {
  BButton& button = AddButton();
  Frame();
  button.PointerDown();
  button.PointerExit();
  button.PointerUp();
  EXPECT_EQ(listener.log, "press exit release ");
  listener.log.clear();
  button.PointerDown();
  // Hiding the button ends the press with an exit, so the later PointerUp has nothing to release.
  button.Object().SetActive(false);
  button.Object().SetActive(true);
  button.PointerUp();
  EXPECT_EQ(listener.log, "press exit ");
}

TEST_F(PanelsTest, LockTakesOneTapInItsTime) {
  BButton& button = AddButton();
  button.lockButtonAfterInteraction = true;
  Frame();
  button.Tap();
  button.Tap();
  // The first tap gives `press tap release`; the second, inside the lock, adds just a release.
  EXPECT_EQ(listener.log, "press tap release release ");
  auto& copy = *Instantiate(button.Object()).Get<BButton>();
  Frames(11);
  for (BButton* either : {&button, &copy}) {
    listener.log.clear();
    either->Tap();
    EXPECT_EQ(listener.log, "press tap release ");
  }
}

TEST_F(PanelsTest, AListScrollsUnderAFingerThatStartsOnAButton) {
  Screen::Get().SetWindow({750, 1334}, {750, 1334}, 160);
  World::Get().AddSystem(Input::Get());
  World::Get().AddSystem(EventSystem::Get());
  SceneObject& canvas = AddCanvas(World::Get().AddObject("root"), "canvas").Object();
  ScrollView& list = AddScrollView(canvas, "list", Filling());
  list.content->SetHeight(5000);
  BButton& button = AddButton();
  button.Object().SetParent(&list.content->Object());
  button.Object().Add<RectPlace>(Filling());
  button.Object().Add<Image>();
  button.avoidTapsWhenScrolling = true;
  // One touch takes seven frames of 0.02 seconds: the press, five steps and the release. With a
  // way of 300, y goes from 600 to 900 in steps of 60. Returning the log also empties it for the
  // next touch.
  auto touch = [](float way) {
    Input::Get().Press(1, {300, 600});
    Frame(0.02);
    for (int i = 1; i <= 5; ++i) {
      if (way != 0) Input::Get().Move(1, {300, 600 + way / 5 * float(i)});
      Frame(0.02);
    }
    Input::Get().Release(1, {300, 600 + way});
    Frame(0.02);
    return std::exchange(World::Get().FindFirst<Listener>()->log, "");
  };
  Frame(0.02);
  EXPECT_EQ(touch(0), "press tap release ");
  std::string dragged = touch(300);
  EXPECT_THAT(dragged, testing::HasSubstr("exit"));
  EXPECT_THAT(dragged, testing::Not(testing::HasSubstr("tap")));
  EXPECT_LT(list.VerticalPosition(), 1);
  EXPECT_GT(list.Velocity().Length(), 100);
  EXPECT_EQ(touch(0), "press release ") << "it only stops the list";
  EXPECT_EQ(touch(0), "press tap release ");
  // Both are shared by the whole program, so they are taken out again for the tests that follow.
  World::Get().RemoveSystem(Input::Get());
  World::Get().RemoveSystem(EventSystem::Get());
  Input::Get().Clear();
}

TEST_F(PanelsTest, PanelComesGoesAndTurnsBack) {
  SceneObject& object = World::Get().AddObject("panel");
  object.SetActive(false);
  auto& panel = object.Add<BTransition>();
  panel.entryAnimation.scale = {.scale = {0.5f, 0.5f, 1}};
  panel.entryAnimation.movement = {.vector = {0, -10, 0}};
  panel.exitAnimation.scale = {.scale = {0, 0, 1}};
  object.SetLocalPosition({3, 4, 0});
  std::string log;

  panel.Appear([&] { log += "shown "; });
  EXPECT_TRUE(object.IsActive());
  // The entry starts at the offset from the resting place: 4 - 10 = -6.
  EXPECT_EQ(object.LocalPosition(), (Vec3{3, -6, 0}));
  Frames(4);
  EXPECT_EQ(log, "shown ");
  EXPECT_EQ(object.LocalPosition(), (Vec3{3, 4, 0}));
  EXPECT_EQ(object.LocalScale(), (Vec3{1, 1, 1}));

  panel.Disappear([&] { log += "never "; });
  // One frame leaves the exit unfinished, so the Appear that follows cancels it together with its
  // callback.
  Frame();
  panel.Appear([&] { log += "again "; });
  Frames(4);
  EXPECT_EQ(log, "shown again ");
  EXPECT_EQ(object.LocalScale(), (Vec3{1, 1, 1}));

  // The shrinking goes on while game time stands still, but the callback and the deactivation wait
  // until it runs again.
  Clock::Get().timeScale = 0;
  panel.Disappear([&] { log += "gone "; });
  Frames(4);
  EXPECT_NEAR(object.LocalScale().x, 0, 1e-5f);
  EXPECT_TRUE(object.IsActive());
  Clock::Get().timeScale = 1;
  Frames(4);
  EXPECT_EQ(log, "shown again gone ");
  EXPECT_FALSE(object.IsActive());
}

TEST_F(PanelsTest, APanelMayComeBackFromTheEndOfItsExit) {
  auto& panel = World::Get().AddObject("panel").Add<BTransition>();
  std::string log;
  panel.Disappear([&] {
    log += "gone ";
    panel.Appear([&] { log += "back "; });
  });
  Frames(3);
  EXPECT_EQ(log, "gone back ");
  EXPECT_TRUE(panel.Object().IsActive());
}

TEST_F(PanelsTest, ATransitionMayBeRemovedWhileItRunsUnseen) {
  SceneObject& parent = World::Get().AddObject("hidden");
  // An inactive parent keeps the panel out of sight while its transition runs, and Destroy must
  // drop the callback too.
  parent.SetActive(false);
  auto& panel = parent.AddChild("panel").Add<BTransition>();
  panel.entryAnimation.scale = {.scale = {}};
  panel.Appear([] { ADD_FAILURE() << "nobody waits for it any more"; });
  panel.Destroy();
  Frames(4);
}

TEST_F(PanelsTest, SeventeenthSoundIsDropped) {
  auto& player = World::Get().AddObject("sounds").Add<AudioManager>();
  auto clip = std::make_shared<AudioClip>(std::vector<std::int16_t>(48000), 1, 48000);
  // Each clip lasts one second and no frame passes between the calls, so channels 0 to 15 are all
  // still busy when the seventeenth comes.
  for (int i = 0; i < 17; ++i) player.Play(clip);
  for (int i = 0; i < 16; ++i) EXPECT_TRUE(player.IsChannelPlaying(i)) << i;
  EXPECT_FALSE(player.IsChannelPlaying(16));

  auto& second = World::Get().AddObject("more sounds").Add<AudioManager>();
  Ref<AudioManager> doomed = second;
  // The second manager is gone after one frame, which empties the Ref; the first stays the
  // instance.
  Frame();
  EXPECT_FALSE(doomed);
  EXPECT_EQ(AudioManager::Instance(), &player);
}

TEST_F(PanelsTest, ButtonEndsInTheLookOfItsState) {
  BButton& button = AddButton();
  button.elements.push_back({.object = button.Object(), .scale = BButton::Element::Scale()});
  button.lockButtonAfterInteraction = true;
  auto scaleAtRest = [&] {
    Frames(7);
    return button.Object().LocalScale().x;
  };
  // The first press is held until its lock has ended, so the next press counts, while the next tap is still locked.
  button.PointerDown();
  Frames(11);
  button.PointerUp();
  listener.log.clear();
  button.Tap();
  // The locked tap still shows as pressed and released, so the scale must find its way back to 1.
  EXPECT_EQ(listener.log, "press release ");
  EXPECT_NEAR(scaleAtRest(), 1, 1e-4f);

  button.lockButtonAfterInteraction = false;
  // The release comes after the tap, and must not bring back the look of an active button.
  button.callback.onTap.Add([&] { button.Deactivate(); });
  button.Tap();
  EXPECT_NEAR(scaleAtRest(), 0.8f, 1e-4f);
  button.Object().SetActive(false);
  button.Object().SetActive(true);
  EXPECT_NEAR(scaleAtRest(), 0.8f, 1e-4f);
}

TEST_F(PanelsTest, InterfacePanelRestsWhereItsFirstFrameFindsIt) {
  SceneObject& object = World::Get().AddObject("line");
  object.Add<RectPlace>();
  auto& panel = object.Add<BTransition>();
  panel.entryAnimation.scale = {.scale = {0, 0, 1}};
  panel.onStart = true;
  // Set after the component was added but before the first frame, so the entry has to grow from 0
  // to 3 and not to 1.
  object.SetLocalScale(3);
  Frames(5);
  EXPECT_EQ(object.LocalScale().x, 3);
}

TEST_F(PanelsTest, APanelAtAnEdgeStaysThereWhenTheWindowChanges) {
  SceneObject& window = AddElement(World::Get().AddObject("root"), "window", {.size = {750, 1800}});
  SceneObject& object = AddElement(window, "toast", At(BOTTOM, {0, 180}, {640, 120}));
  auto& panel = object.Add<BTransition>();
  panel.entryAnimation.movement = {.vector = {0, -36, 0}};
  panel.Appear();
  Frames(3);
  panel.Disappear();
  Frames(3);
  // The window loses 466 of its height between exit and entry. Measured from its bottom edge the
  // toast still rests at 180, and its entry starts at 180 - 36 = 144.
  PlaceOf(window).SetHeight(1334);
  panel.Appear();
  EXPECT_EQ(PlaceOf(object).AnchoredPosition(), Vec2(0, 144));
  Frames(3);
  EXPECT_EQ(PlaceOf(object).AnchoredPosition(), Vec2(0, 180));
}

TEST_F(PanelsTest, CopyOfAnAppearingPanelAppearsByItself) {
  auto& panel = World::Get().AddObject("panel").Add<BTransition>();
  panel.Appear();
  Frame();
  bool isShown = false;
  // The original is one frame into its entry; the copy has to start its own and call back, rather
  // than count as already appearing.
  Instantiate(panel).Appear([&] { isShown = true; });
  Frames(3);
  EXPECT_TRUE(isShown);
}

TEST_F(PanelsTest, MaterialsFadeWithTheirPanel) {
  auto shared = std::make_shared<BrenvikFramework::Material>();
  shared->colors = {{"_Color", Hex(0xFF0000)}, {"_Edge", {}}};
  SceneObject& object = World::Get().AddObject("mesh");
  auto& renderer = object.Add<BrenvikFramework::Renderer>();
  renderer.sharedMaterials = {shared, shared};
  ElementoGrafico graphic(object);
  EXPECT_TRUE(graphic.IsRenderer());
  EXPECT_EQ(graphic.NumeroMaterialiApplicati(), 2);
  EXPECT_EQ(graphic.GetColore(), Hex(0xFF0000));

  auto& panel = object.Add<BTransition>();
  panel.exitAnimation.opacity = OpacityAnimation{.opacity = 0.5f};
  panel.Disappear(false);
  Frames(4);
  // `graphic` was made before the fade but asks the renderer for its present materials, so it sees
  // the new copies.
  EXPECT_THAT(graphic.GetAlphas(), testing::ElementsAre(0.5f, 0.5f));
  // `_Edge` isn't among the usual colours that are written when no name is given, so it keeps its
  // alpha of 1.
  EXPECT_EQ(graphic.GetAlpha("_Edge"), 1);
  EXPECT_EQ(shared->colors.at("_Color").a, 1) << "others that share it stay as they are";
}
