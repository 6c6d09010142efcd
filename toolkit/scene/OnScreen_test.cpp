/*
 * Runs the scene helpers in a real world of objects whose clock is moved by hand, usually in steps
 * of 0.1 seconds. A typical test builds objects below `root`, lets some frames pass and compares
 * exact values. World, screen and clock are shared by all tests, so the fixture sets them up and
 * removes the objects and the notch afterwards. The stack of allowed buttons is shared too but
 * isn't reset here, so a test that disables buttons must restore them as often.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "engine/draw/Particles.h"
#include "engine/draw/Screen.h"
#include "foundation/TestStore.h"
#include "toolkit/scene/Animator.h"
#include "toolkit/scene/ButtonExtension.h"
#include "toolkit/scene/CanvasExtensions.h"
#include "toolkit/scene/GameObjectUtil.h"
#include "toolkit/scene/GameScaler.h"
#include "toolkit/scene/GrayableButton.h"
#include "toolkit/scene/KeepInSafeArea.h"
#include "toolkit/scene/Shadows.h"
#include "toolkit/scene/SingletonBaseView.h"
#include "toolkit/scene/SpriteGroup2.h"
#include "toolkit/scene/TransformExtensions.h"

namespace {

// Does nothing itself; the tests need a component to start routines on.
struct Worker : Component {};

// How things fade, move, take presses and find their places on the screen.
class OnScreenTest : public testing::Test {
 protected:
  OnScreenTest() {
    Clock::Get().DriveByHand(NEVER);
    Screen::Get().SetWindow({750, 1334}, {750, 1334}, 160);
    Frame();
  }
  void TearDown() override {
    Screen::Get().simulatedNotch = {};
    World::Get().Clear();
  }
  static void Frame(double seconds = 0.1) {
    // The clock moves first, so everything that runs in the frame already sees the new time.
    Clock::Get().Advance(seconds);
    World::Get().Frame();
  }
  static void Frames(int count) {
    for (int i = 0; i < count; ++i) Frame();
  }

  // As a member with an initialiser, it is created before the constructor's body sets the clock
  // and the screen.
  SceneObject& root = World::Get().AddObject("root");
};

}  // namespace

// ---- Fading and naming ----

TEST_F(OnScreenTest, AFadeReachesItsEnd) {
  auto& sprite = root.AddChild("sprite").Add<Sprite>();
  // The fade must reach inactive sprites too.
  sprite.Object().SetActive(false);
  auto& worker = World::Get().AddObject("worker").Add<Worker>();
  worker.Start(GameObjectUtil::CrossFadeAlphaCo(&root, 1, 0.5f, 0));
  EXPECT_EQ(sprite.color.a, 0.5f) << "at once when it takes no time";

  // The fade takes 0.35 seconds. Two frames reach 0.2, so it still runs; the fourth reaches 0.4
  // and sets the end value exactly.
  auto fade = worker.Start(GameObjectUtil::CrossFadeAlphaCo(&root, 1, 0.2f, 0.35f));
  EXPECT_EQ(sprite.color.a, 1);
  Frames(2);
  EXPECT_TRUE(fade.IsRunning());
  Frames(2);
  EXPECT_EQ(sprite.color.a, 0.2f);
  EXPECT_FALSE(fade.IsRunning());
}

TEST_F(OnScreenTest, AnElementFollowsItsLatestFade) {
  auto& image = AddImage(AddCanvas(root, "canvas").Object(), "image", Filling(), "kit/disc-flat");
  GameObjectUtil::CrossFadeAlpha(image, 0, 1, 1);
  Frames(5);
  // The second fade starts halfway through the first and needs 0.3 seconds. The 8 frames also run
  // past the planned end of the first, which would have left an opacity of 1 if it had not been
  // replaced.
  GameObjectUtil::CrossFadeAlpha(image, image.tint.a, 0, 0.3f);
  Frames(8);
  EXPECT_EQ(image.tint.a, 0);
}

TEST_F(OnScreenTest, ParticlesVanishWhenTheRestFades) {
  auto& particles = root.AddChild("effect").Add<Particles>();
  Frame(0.01);
  // The limit itself still keeps the particles; only a value below it clears them.
  GameObjectUtil::SetAlpha(root, 0.8f);
  EXPECT_TRUE(particles.IsPlaying());
  GameObjectUtil::SetAlpha(root, 0.79f);
  EXPECT_FALSE(particles.IsPlaying());
}

TEST_F(OnScreenTest, PopupsAreLiftedAsAWhole) {
  auto& canvas = AddCanvas(root, "Canvas");
  canvas.order = 10;
  // The canvas holds nothing on the popups' layer yet, so there is no highest order to return.
  EXPECT_EQ(GameObjectUtil::UpdateLayerOrder(canvas.Object(), 100), -1);
  for (int order : {0, 5}) {
    auto& sprite = canvas.Object().AddChild("sprite").Add<Sprite>();
    sprite.sortingLayer = SortingLayer::Popups;
    sprite.order = order;
  }
  // The canvas has order 10, so the shift is 90, and the sprites go from 0 and 5 to 90 and 95.
  EXPECT_EQ(GameObjectUtil::UpdateLayerOrder(canvas.Object(), 100), 95);
  EXPECT_EQ(canvas.order, 10);
  EXPECT_EQ(GameObjectUtil::GetPath(&canvas.Object().Child(1)), "root/Canvas/sprite");
}

TEST_F(OnScreenTest, AChildMayClearItsParentInItsFarewell) {
  struct Last : Component {
    void OnDestroy() override { GameObjectUtil::DeleteAllChildren(*Object().Parent()); }
  };
  for (int i = 0; i < 3; ++i) root.AddChild("tile").Add<Last>();
  // The last tile is destroyed first, and its OnDestroy removes the others. The outer loop then
  // meets indexes beyond the end and has to skip them.
  GameObjectUtil::DeleteAllChildren(root);
  EXPECT_EQ(root.ChildCount(), 0);
}

TEST_F(OnScreenTest, SpritesFadeFromTheirOwnColours) {
  auto& group = root.Add<SpriteGroup2>();
  auto& sprite = root.AddChild("sprite").Add<Sprite>();
  // The colour is set after the group was added, and the group must still take it as the initial
  // one. Its opacity multiplies the sprite's own: 0.5 * 0.5 = 0.25.
  sprite.color = Hex(0xFF0000, 0.5f);
  group.SetAlpha(0.5f);
  EXPECT_EQ(sprite.color, Hex(0xFF0000, 0.25f));
  group.FadeOut(0.2f);
  Frames(4);
  EXPECT_EQ(sprite.color.a, 0);
  // A colour for the group replaces the sprite's colour and opacity, while the initial values are
  // kept for the reset.
  group.SetColore(Hex(0x00FF00));
  EXPECT_EQ(sprite.color, Hex(0x00FF00));
  group.ResetInitialValues();
  EXPECT_EQ(sprite.color, Hex(0xFF0000, 0.5f));

  auto& hidden = root.AddChild("hidden").Add<Sprite>();
  hidden.Object().SetActive(false);
  // Unlike GameObjectUtil::SetAlpha, the group leaves out inactive sprites, so this one stays
  // opaque.
  group.FetchChildren();
  group.SetAlpha(0);
  EXPECT_EQ(hidden.color.a, 1);
}

TEST_F(OnScreenTest, ShadowsTurnWithTheirCasters) {
  SceneObject& caster = World::Get().AddObject("caster");
  root.SetPosition({1, 0});
  root.Add<ShadowBehaviour>().parentTransform = caster;
  SceneObject& turned = World::Get().AddObject("shadow");
  turned.Add<ShadowPositioner>().parentTransform = caster;
  Frame();
  caster.SetPosition({5, 5});
  caster.SetLocalAngle(90);
  Frame();
  // The distance of (1, 0) is kept but not turned with the caster, which would give (5, 6). The
  // ShadowPositioner takes over only the rotation and stays where it was.
  EXPECT_EQ(root.Position(), Vec3(6, 5));
  EXPECT_EQ(root.Rotation(), caster.Rotation());
  EXPECT_EQ(turned.Position(), Vec3());
  EXPECT_EQ(turned.Rotation(), caster.Rotation());
}

// ---- Movements by name ----

TEST_F(OnScreenTest, AnimatorPlaysToTheEnd) {
  auto& animator = root.Add<Animator>();
  auto slide = [](SceneObject& object, float t) { object.SetLocalPosition({t, 0, 0}); };
  animator.AddState("Base Layer", "Slide", {.seconds = 0.5f, .apply = slide});
  animator.AddState("Base Layer", "Idle", {.seconds = 0.2f, .apply = nullptr, .loops = true});
  auto& worker = World::Get().AddObject("worker").Add<Worker>();

  auto whole = worker.Start(AnimatorUtil::PlayUntilFinishedCo(&animator, "Base Layer", "Slide"));
  auto nearly = worker.Start(AnimatorUtil::WaitPreLastFrameCo(&animator, "Base Layer", "Slide"));
  // Three frames are 0.3 of 0.5 seconds, so `t` is 0.6. The fifth frame reaches the end: by then
  // the wait for the last frame but one is over, while the wait for the whole state is only
  // checked after a sixth.
  Frames(3);
  EXPECT_NEAR(root.LocalPosition().x, 0.6f, 1e-4f);
  EXPECT_TRUE(nearly.IsRunning());
  Frames(2);
  EXPECT_FALSE(nearly.IsRunning());
  Frame();
  EXPECT_FALSE(whole.IsRunning());
  EXPECT_EQ(root.LocalPosition().x, 1);

  auto interrupted = worker.Start(AnimatorUtil::PlayUntilFinishedCo(&animator, "Base Layer", "Slide"));
  Frame();
  // Another state takes over, which must end the wait as well. The 5 frames last 0.5 seconds, or
  // 2.5 rounds of the 0.2 second loop.
  animator.Play("Idle");
  Frames(5);
  EXPECT_FALSE(interrupted.IsRunning());
  EXPECT_NEAR(animator.NormalizedTime(), 2.5f, 1e-3f) << "loops are counted";

  // Idle is still playing here, and that must not be taken for the end of Slide.
  auto early = worker.Start(AnimatorUtil::WaitUntilFinishedCo(&animator, "Base Layer", "Slide"));
  animator.Play("Slide");
  Frames(3);
  EXPECT_TRUE(early.IsRunning()) << "it may begin to wait before the state begins";

  TestStore log;
  // Unknown names are logged and otherwise do no harm: the current state goes on, a wait for a
  // missing layer ends instead of lasting forever, and the hash is -1. The three lines are
  // expected in the order of these calls.
  AnimatorUtil::Play(animator, "Base Layer", "Fly");
  EXPECT_EQ(animator.CurrentState(), "Slide");
  auto lost = worker.Start(AnimatorUtil::WaitUntilStartedCo(&animator, "Wings", "Slide"));
  Frame();
  EXPECT_FALSE(lost.IsRunning());
  EXPECT_EQ(AnimatorUtil::GetStateNameHash(animator, 0, "Fly"), -1);
  EXPECT_THAT(log.lines,
              testing::ElementsAre("E No state Fly in Base Layer at root", "E Cannot find layer Wings at root",
                                   "E No state Fly in Base Layer at root"));
}

TEST_F(OnScreenTest, ShadowsKeepTheirDistance) {
  auto& shadow = root.AddChild("shadow").Add<ShadowBehaviour>();
  shadow.Object().SetPosition({1, -1, 0});
  SceneObject& caster = root.AddChild("caster");
  shadow.parentTransform = &caster;
  Frame();
  caster.SetPosition({5, 5, 0});
  caster.SetLocalAngle(90);
  // The copy is made after the caster moved but before the shadow followed, so it starts at (1,
  // -1). If it took over the original's distance, it would jump to (6, 4).
  SceneObject& copy = Instantiate(shadow.Object());
  Frame();
  EXPECT_EQ(shadow.Object().Position(), (Vec3{6, 4, 0}));
  EXPECT_EQ(shadow.Object().Rotation(), caster.Rotation());
  EXPECT_EQ(copy.Position(), (Vec3{1, -1, 0})) << "measured when it was made";
}

// ---- Buttons ----

TEST_F(OnScreenTest, ButtonsTakeNoDoubleTap) {
  auto& button = root.Add<Button>();
  auto& extension = root.Add<ButtonExtension>();
  int presses = 0;
  extension.OnPressed.Add([&] { ++presses; });
  // The extension subscribes to the button in its first frame, so an earlier click would not be
  // counted.
  Frame();
  button.onClick();
  // This click comes 0.1 seconds after the first, within the guard of 0.2. The next one comes 0.3
  // seconds later and counts.
  Frame();
  button.onClick();
  EXPECT_EQ(presses, 1);
  Frames(3);
  button.onClick();
  EXPECT_EQ(presses, 2);
  extension.allowFastClicks = true;
  // The flag only prevents new guards. The one from the last press must still run out before both
  // quick clicks can count.
  Frames(3);
  button.onClick();
  button.onClick();
  EXPECT_EQ(presses, 4);
}

TEST_F(OnScreenTest, GrayButtonsArePaleAndTheLastWordCounts) {
  auto& button = root.Add<GrayableButton>();
  button.bButton = root.Add<BButton>();
  button.normalBackground = root.AddChild("normal");
  button.grayBackground = root.AddChild("gray");
  button.content = root.AddChild("content");
  auto& group = button.content->Add<CanvasGroup>();
  button.SetActive(false);
  Frames(4);
  EXPECT_FALSE(button.bButton->IsInteractable() || button.normalBackground->IsActive());
  EXPECT_EQ(group.opacity, 0.5f);
  // Both calls fall between two frames, so the fade to the pale look has just begun when the
  // second call must replace it. Four frames outlast the 0.2 seconds of a fade.
  button.SetActive(false);
  button.SetActive(true);
  Frames(4);
  EXPECT_FALSE(button.grayBackground->IsActive());
  EXPECT_EQ(group.opacity, 1);
}

TEST_F(OnScreenTest, ButtonsAndTextsChangeTheirColours) {
  auto& button = root.AddChild("button").Add<Button>();
  ButtonExtensions::SetColors(button, Hex(0xFF0000));
  EXPECT_EQ(button.Colors().pressed, Hex(0xFF0000));
  // The colour for the disabled state must stay at its default.
  EXPECT_EQ(button.Colors().disabled, ButtonColors().disabled);

  Label& label = AddLabel(root, "text", {}, "text", {});
  label.color = Hex(0x00FF00);
  TweenLibraryExtensions::TweenAlphaText(label, 0.5f, 0.2f);
  Frames(4);
  EXPECT_EQ(label.color, Hex(0x00FF00, 0.5f));
}

TEST_F(OnScreenTest, TutorialsLeaveOnlySomeButtonsOn) {
  auto add = [&](const char* name) -> Button& {
    SceneObject& object = root.AddChild(name);
    auto& button = object.Add<Button>();
    object.Add<ButtonExtension>();
    return button;
  };
  Button &inside = add("inside"), &outside = add("outside");
  auto enabled = [&] {
    // The stack is only applied in OnFrame, so the buttons follow after a frame.
    Frame();
    return std::pair(inside.IsEnabled(), outside.IsEnabled());
  };
  ButtonExtension::DisableButtons();
  EXPECT_EQ(enabled(), std::pair(false, false));
  // This covers the earlier call without removing it, so the first restore leads back to all
  // buttons being off and only the second switches them on.
  ButtonExtension::WhitelistButton(inside);
  EXPECT_EQ(enabled(), std::pair(true, false));
  ButtonExtension::RestoreButtons();
  EXPECT_EQ(enabled(), std::pair(false, false));
  ButtonExtension::RestoreButtons();
  EXPECT_EQ(enabled(), std::pair(true, true));
  EXPECT_THROW(ButtonExtension::RestoreButtons(), std::logic_error);
}

// ---- Views ----

TEST_F(OnScreenTest, TheFirstViewStaysTheOne) {
  struct View : SingletonBaseView<View> {};
  auto& first = root.Add<View>();
  auto& second = root.AddChild("second").Add<View>();
  EXPECT_FALSE(second.IsEnabled());
  // The second view is not the instance, so its end must not clear the instance. Only the end of
  // the first does.
  second.Object().Destroy();
  Frame();
  EXPECT_EQ(View::Instance(), &first);
  root.Destroy();
  Frame();
  EXPECT_EQ(View::Instance(), nullptr);
}

// ---- Places ----

TEST_F(OnScreenTest, TheCameraSeesTheWholeWidth) {
  auto& camera = root.Add<Camera>();
  auto& scaler = root.Add<GameScaler>();
  scaler.MinCameraAspect = 0.45f;
  struct Case {
    Vec2 screen;
    float halfHeight;
  };
  // The first screen has an aspect of 0.5625, and 5 / 0.5625 / 2 = 4.444. The second has 0.429,
  // which is raised to 0.45 and gives 5.556, so less than the full 5 units are seen across, about
  // 4.76.
  for (auto [screen, halfHeight] : {Case{{720, 1280}, 4.444f}, Case{{900, 2100}, 5.556f}}) {
    Screen::Get().SetWindow(screen, screen, 160);
    Frame();
    EXPECT_NEAR(camera.halfHeight, halfHeight, 1e-3f);
  }
  EXPECT_NEAR(scaler.CameraWidth(), 2 * 5.556f * 900 / 2100, 1e-2f);

  // A game can zoom in until something changes.
  camera.halfHeight = 2;
  // Nothing that the scaler compares has changed, so the zoom must survive these frames. Doubling
  // the width then doubles the half height.
  Frames(3);
  EXPECT_EQ(camera.halfHeight, 2);
  scaler.CameraTargetWidth = 10;
  Frame();
  EXPECT_NEAR(camera.halfHeight, 2 * 5.556f, 1e-2f);
}

TEST_F(OnScreenTest, PanelsStayClearOfTheNotch) {
  Screen::Get().SetWindow({1080, 2400}, {1080, 2400}, 160);
  Screen::Get().simulatedNotch = {.top = 80};
  auto& canvas = AddCanvas(root, "canvas");
  SceneObject& panel = AddElement(canvas.Object(), "panel", Filling());
  panel.Add<KeepInSafeArea>();
  Frame();
  EXPECT_FLOAT_EQ(PlaceOf(panel).GetPlacement().anchorMax.y, 2320.f / 2400);
  // No call tells the panel about this; the next frame must stretch it over the whole canvas
  // again.
  Screen::Get().simulatedNotch = {};
  Frame();
  EXPECT_EQ(PlaceOf(panel).GetPlacement().anchorMax, (Vec2{1, 1}));
}

TEST_F(OnScreenTest, PointsInAndBesideElements) {
  root.Add<Camera>();
  auto& canvas = AddCanvas(World::Get().AddObject("ui"), "canvas");
  const RectPlace& place = PlaceOf(AddElement(canvas.Object(), "tile", At(CENTER, {}, {200, 100})));
  float unit = canvas.UnitInWorld();
  // The tile reaches 100 units to each side and 50 up and down. A leniency of 0.1 adds 20 and 10,
  // so the limits become 120 and 60: 110 to the left is inside, 61 upwards is not.
  EXPECT_TRUE(CanvasExtensions::ContainsPoint(place, Vec2{99.9f, 0} * unit));
  EXPECT_FALSE(CanvasExtensions::ContainsPoint(place, Vec2{-110, 0} * unit));
  EXPECT_TRUE(CanvasExtensions::ContainsPointWithLeniency(place, Vec2{-110, 0} * unit, 0.1f));
  EXPECT_FALSE(CanvasExtensions::ContainsPointWithLeniency(place, Vec2{0, 61} * unit, 0.1f));
  EXPECT_NEAR(CanvasExtensions::WorldToCanvasPosition(canvas, Vec2{30, 40} * unit).y, 40, 1e-2f);

  // This has to come last, because `root` holds the camera that the check above looks through.
  // Facing (1, 0) means that the object's own upward axis points to the right.
  TransformExtensions::FaceDir(root, {1, 0});
  Vec3 up = root.Rotation() * Vec3{0, 1, 0};
  EXPECT_NEAR(up.x, 1, 1e-5f);
}
