#include "engine/ui/EventSystem.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/input/Input.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Overlay.h"
#include "engine/ui/Slider.h"

namespace {

std::string heard;

// Adds the events that it gets to `heard`, with the name of its object.
struct Ear : Component {
  void Hear(const char* what) const { heard += Object().name + " " + what + "; "; }
};
struct DownEar : Ear, PointerDownHandler, PointerUpHandler, PointerExitHandler {
  void OnPointerDown(PointerEvent&) override { Hear("down"); }
  void OnPointerUp(PointerEvent&) override { Hear("up"); }
  void OnPointerExit(PointerEvent&) override { Hear("exit"); }
};
struct ClickEar : Ear, ClickHandler {
  void OnClick(PointerEvent&) override { Hear("click"); }
};
struct DragEar : Ear, DragHandler {
  void OnPotentialDrag(PointerEvent&) override { Hear("maybe"); }
  void OnBeginDrag(PointerEvent&) override { Hear("begin"); }
  void OnDrag(PointerEvent&) override { Hear("drag"); }
  void OnEndDrag(PointerEvent&) override { Hear("end"); }
};

class EventSystemTest : public testing::Test {
 protected:
  void SetUp() override {
    World::Get().Clear();
    Clock::Get().DriveByHand(NEVER);
    Screen::Get().SetWindow({750, 1334}, {750, 1334}, 160);
    World::Get().AddSystem(Input::Get());
    World::Get().AddSystem(EventSystem::Get());
    heard.clear();
  }
  void TearDown() override {
    World::Get().RemoveSystem(Input::Get());
    World::Get().RemoveSystem(EventSystem::Get());
    Input::Get().Clear();
    World::Get().Clear();
  }

  // A list that fills the screen, with a key of 100 x 100 units in its centre. The key has a face.
  struct Scene {
    Canvas& canvas = AddCanvas(World::Get().AddObject("root"), "canvas");
    SceneObject& list = AddBox(canvas.Object(), "list", Filling(), {}).Object();
    SceneObject& key = AddElement(list, "key", At(CENTER, {}, {100, 100}));
    SceneObject& face = AddBox(key, "face", Filling(), {}).Object();
  };

  // p, r and m press, release and move at a position: c is the centre, n near it, f far from it. x cancels the touch,
  // and "/" is a frame.
  static std::string Play(std::string_view steps) {
    heard.clear();
    Input& input = Input::Get();
    auto place = [](char c) { return Vec2{375, 667} + (c == 'c' ? Vec2{} : c == 'n' ? Vec2{30, 0} : Vec2{0, 300}); };
    for (std::size_t i = 0; i < steps.size(); ++i) {
      switch (steps[i]) {
        case '/':
          World::Get().Frame();
          break;
        case 'p':
          input.Press(1, place(steps[++i]));
          break;
        case 'm':
          input.Move(1, place(steps[++i]));
          break;
        case 'r':
          input.Release(1, place(steps[++i]));
          break;
        case 'x':
          input.CancelTouches();
          break;
      }
    }
    return heard;
  }
};

}  // namespace

TEST_F(EventSystemTest, EventsComeInTheirOrder) {
  Scene scene;
  scene.key.Add<DownEar>();
  scene.key.Add<ClickEar>();
  EXPECT_EQ(Play("pc/rc//"), "key down; key up; key click; key exit; ");
  EXPECT_EQ(Play("pc/mf/rf//"), "key down; key exit; key up; ");
  // It is still a click if the finger returns to the key before the release.
  EXPECT_EQ(Play("pc/mf/mc/rc//"), "key down; key exit; key up; key click; key exit; ");
  EXPECT_EQ(Play("pc/x//"), "key down; key exit; key up; ");

  // If the finger moves, the list takes over; if it only trembles, it is still a click.
  scene.list.Add<DragEar>();
  EXPECT_EQ(Play("pc/mn/rn//"), "key down; list maybe; key up; list begin; list drag; list end; key exit; ");
  EventSystem::Get().dragThreshold = 40;
  EXPECT_EQ(Play("pc/mn/rn//"), "key down; list maybe; key up; key click; key exit; ");
  EventSystem::Get().dragThreshold = EventSystem::DRAG_THRESHOLD;

  // A key that handles drags itself keeps its press.
  scene.key.Add<DragEar>();
  EXPECT_EQ(Play("pc/mn/rn//"), "key down; key maybe; key begin; key drag; key up; key click; key end; key exit; ");
}

TEST_F(EventSystemTest, HandlersMayThrowAndVanish) {
  struct Bomb : Component, PointerDownHandler, PointerUpHandler {
    void OnPointerDown(PointerEvent&) override { throw std::runtime_error("boom"); }
    void OnPointerUp(PointerEvent&) override { Object().DestroyNow(); }
  };
  Scene scene;
  scene.key.Add<Bomb>();
  scene.key.Add<DownEar>();
  scene.key.Add<ClickEar>();
  EXPECT_EQ(Play("pc/rc//"), "key down; ");
}

TEST_F(EventSystemTest, TheTopmostCatchesTheTouch) {
  Scene scene;
  auto top = [] {
    auto under = EventSystem::Get().ObjectsUnder({375, 667});
    return under.empty() ? "none" : under[0]->name;
  };
  EXPECT_EQ(top(), "face");
  EXPECT_TRUE(EventSystem::Get().IsOverUI("UI", {375, 667}));
  EXPECT_TRUE(EventSystem::Get().IsOver({375, 667}, scene.key));
  EXPECT_FALSE(EventSystem::Get().IsOver({375, 900}, scene.key));

  Canvas& popups = AddCanvas(World::Get().AddObject("popups"), "popups");
  CanvasGroup& group = popups.Object().Add<CanvasGroup>();
  AddBox(popups.Object(), "dim", Filling(), {});
  EXPECT_EQ(top(), "dim");
  popups.order = -1;
  EXPECT_EQ(top(), "face");
  popups.sortingLayer = SortingLayer::Popups;
  EXPECT_EQ(top(), "dim");
  group.catchesTouches = false;
  EXPECT_EQ(top(), "face");

  // A key with a canvas of its own can be raised above its neighbours, and closed to touches.
  Canvas& raised = scene.key.Add<Canvas>();
  AddBox(scene.list, "neighbour", Filling(), {});
  EXPECT_EQ(top(), "neighbour");
  raised.order = 1;
  EXPECT_EQ(top(), "face");
  raised.catchesTouches = false;
  EXPECT_EQ(top(), "neighbour");

  // Masked parts can't be touched.
  scene.canvas.Object().Find("list/neighbour")->DestroyNow();
  SceneObject& window = AddElement(scene.list, "window", At(TOP, {0, -50}, {100, 100}));
  window.Add<Mask>();
  AddBox(window, "below", At(CENTER, {0, -567}, {100, 100}), {});
  EXPECT_EQ(top(), "list");
}

TEST_F(EventSystemTest, PlainButton) {
  Scene scene;
  Button& button = scene.face.Add<Button>();
  int clicks = 0;
  button.onClick.Add([&] { ++clicks; });
  Play("pcrc///");
  EXPECT_EQ(clicks, 1);
  EXPECT_EQ(EventSystem::Get().Selected(), &scene.face);
  button.SetInteractable(false);
  Play("pcrc///");
  EXPECT_EQ(clicks, 1);
  EXPECT_EQ(EventSystem::Get().Selected(), nullptr);
}

TEST_F(EventSystemTest, WhatComesUpOverAPressedButtonTakesItsTapAway) {
  Scene scene;
  scene.key.Add<DownEar>();
  scene.key.Add<ClickEar>();
  EXPECT_EQ(Play("pc/"), "key down; ");
  SceneObject& popup = AddBox(scene.canvas.Object(), "popup", Filling(), {}).Object();
  popup.Add<Overlay>();
  EXPECT_EQ(Play("/"), "key exit; key up; ");
  // As if another finger had answered the popup in the meantime.
  popup.SetActive(false);
  EXPECT_EQ(Play("rc//"), "");
}

TEST_F(EventSystemTest, SliderFollowsTheFinger) {
  Scene scene;
  Slider& slider = scene.key.Add<Slider>();
  slider.handle = PlaceOf(AddBox(scene.key, "handle", At(LEFT, {}, {20, 20}), {}).Object());
  std::string values;
  slider.onChanged.Add([&](float value) { values += fmt::format("{:.1f} ", value); });
  slider.Show(1);
  EXPECT_EQ(Play("pc/mn/mf/rf//"), "");
  EXPECT_EQ(values, "0.5 0.8 0.5 ");
  EXPECT_NEAR(slider.handle->Object().LocalPosition().x, 0, 0.01f);
  // The handle doesn't jump when it is gripped off centre.
  slider.Show(0.41f);
  Play("pc/mn/rn//");
  EXPECT_EQ(values, "0.5 0.8 0.5 0.7 ");
}

TEST_F(EventSystemTest, CanvasStandsWhereTheCameraSeesIt) {
  Scene scene;
  auto corner = [&] { return PlaceOf(scene.canvas.Object()).WorldCorners()[2]; };
  auto expectNear = [](Vec3 a, Vec3 b) { EXPECT_LT((a - b).Length(), 1e-3f) << a.x << " " << a.y << " " << a.z; };
  // Without a camera, the canvas fills the default view.
  expectNear(corner(), {5 * 750 / 1334.f, 5, 0});

  SceneObject& object = World::Get().AddObject("camera");
  Camera& camera = object.Add<Camera>();
  camera.halfHeight = 16;
  object.SetPosition({100, 0, -10});
  World::Get().Frame();
  expectNear(corner(), {100 + 16 * 750 / 1334.f, 16, 0});
  // Higher and wider screens show more units; the reference always fits.
  Screen::Get().SetWindow({375, 1000}, {375, 1000}, 160);
  World::Get().Frame();
  EXPECT_EQ(PlaceOf(scene.canvas.Object()).Size(), (Vec2{750, 2000}));
  expectNear(corner(), {100 + 6, 16, 0});
  expectNear(PixelToLocal(scene.list, {0, 1000}), {-375, 1000});

  // Seen from above, with y as depth.
  object.SetRotation(Quaternion::FromEuler({90, 0, 0}));
  object.SetPosition({0, 20, 0});
  World::Get().Frame();
  expectNear(corner(), {6, 10, 16});

  Canvas& pixels = AddCanvas(object, "pixels", Canvas::Unit::Pixel);
  EXPECT_EQ(PlaceOf(pixels.Object()).Size(), (Vec2{375, 1000}));
}
