/*
 * Checks how components react to the screen, to physics, to passing time and to scene changes by
 * building small scenes and stepping them frame by frame. The fixture supplies a tall window, a
 * camera and a counter that can be bound to events, so that a test can compare the number of calls
 * with what it expects. Settings are made between adding a component and the next frame, because
 * components such as the shakers and volumes act on them in their first frame. Where a duration
 * matters, the step is passed to the frame call explicitly.
 */
#include "engine/draw/Screen.h"
#include "BrenvikFramework/CaricatoreSceneAsync.h"
#include "BrenvikFramework/Scritta.h"
#include "BrenvikFramework/TestWorld.h"
#include "BrenvikFramework/behaviours/PhysicsEvents.h"
#include "BrenvikFramework/behaviours/SceneContent.h"
#include "BrenvikFramework/behaviours/ScreenFitters.h"
#include "BrenvikFramework/behaviours/Shaker.h"
#include "BrenvikFramework/helpers/SceneHelpers.h"
#include "engine/base/Platform.h"

namespace {

// Hear takes no arguments, yet it can be bound to events that pass some, such as
// eventoTriggerStay2D. Being a component, it can also be handed to CaricaScenaAsync.
struct Hearer : Component {
  int count = 0;
  void Hear() { ++count; }
};

class ScreenTest : public WorldTest {
 protected:
  ScreenTest() {
    // The view is half as wide as it is high: with a half height of 5 its edges lie at x = -2.5
    // and 2.5 and at y = -5 and 5. The positions expected below depend on this.
    Screen::Get().SetWindow({500, 1000}, {500, 1000}, 160);
    camera = AddObject("camera").Add<Camera>();
    camera->Object().SetPosition({0, 0, -10});
  }
  Ref<Camera> camera;
  // This initialiser runs before the constructor's body, so the hearer is added before the camera.
  // It has an object of its own, which lets tests deactivate or destroy theirs without touching
  // the counter.
  Hearer& hearer = AddObject("hearer").Add<Hearer>();
};

}  // namespace

TEST_F(ScreenTest, ThingsStickToEdgesAndBoardsFitIn) {
  SceneObject& corner = AddObject();
  auto& anchor = corner.Add<AncoraAiBordi>();
  anchor.left = anchor.right = anchor.up = true;
  anchor.offset = {1, 0};
  anchor.Posiziona();
  // The left edge at -2.5 plus the offset of 1 gives -1.5.
  EXPECT_NEAR(corner.Position().x, -1.5f, 1e-4f);
  EXPECT_NEAR(corner.Position().y, 5, 1e-4f);

  auto& board = AddObject().Add<Sprite>();
  board.size = {4, 2};
  auto& fitter = AddObject().Add<AspectRatioFitter3D>();
  fitter.telecamera = camera;
  fitter.quadratoDaTenereNellaVista = board;
  Frame();
  // The board is 4 wide, so half of the view's width must be 2; at an aspect ratio of 0.5 that
  // takes a half height of 2 / 0.5 = 4.
  EXPECT_NEAR(camera->halfHeight, 4, 1e-4f);
}

TEST_F(ScreenTest, ShakesWithinItsReachAndComesToRest) {
  SceneObject& object = AddObject();
  // The place is set before the shaker is added, since OnCreate records it as the place of rest.
  object.SetPosition({3, 0});
  auto& shaker = object.Add<Shaker>();
  Frames(5, 0.02);
  EXPECT_EQ(object.Position(), Vec3(3, 0));
  shaker.OneShot(0.5f, 0.3f);
  float farthest = 0;
  for (int i = 0; i < 10; ++i) {
    Frame(0.02);
    farthest = std::max(farthest, (object.Position() - Vec3(3, 0)).Length());
  }
  EXPECT_GT(farthest, 0.05f);
  // The offset is a unit vector times the intensity, so 0.5 is the limit; the rest is tolerance
  // for rounding.
  EXPECT_LE(farthest, 0.501f);
  // Another 0.4 seconds outlast the shake of 0.3 seconds. The last point drawn while it ran is
  // still reached, and the next one is the place of rest itself.
  Frames(20, 0.02);
  EXPECT_NEAR((object.Position() - Vec3(3, 0)).Length(), 0, 1e-4f);

  auto own = std::make_shared<OneShotShake>();
  shaker.AggiungiOneShot(own);
  Frame(0.02);
  EXPECT_GT(own->GetIntensitaCorrente(), 0);
  // With no constant intensity and no volumes, this shake is the whole sum, so the two values are
  // exactly equal.
  EXPECT_EQ(shaker.intensita, own->GetIntensitaCorrente());
  shaker.RimuoviOneShot(own);
  Frames(3, 0.02);
  EXPECT_EQ(shaker.intensita, 0);

  auto& volume = AddObject().Add<VolumeShaker>();
  volume.Object().SetPosition({3, 0});
  shaker.usaVolumi = true;
  // The method must be Observer before the volume's first frame, because that is when the volume
  // registers itself and other shakers ignore the call.
  shaker.metodoRicercaVolumi = Shaker::TipoRicercaVolumi::Observer;
  volume.mandaEventiObserver = true;
  Frames(5, 0.02);
  EXPECT_GT((object.Position() - Vec3(3, 0)).Length(), 0.01f);
  shaker.Disattiva();
  Frames(5, 0.02);
  // Switching off starts a tween of tempoMovimento, 0.01 seconds, that brings the object back.
  EXPECT_NEAR((object.Position() - Vec3(3, 0)).Length(), 0, 1e-4f);
}

TEST_F(ScreenTest, ShakersFindLateVolumesEachInItsOwnWay) {
  using enum Shaker::TipoRicercaVolumi;
  auto add = [](Shaker::TipoRicercaVolumi way) -> Shaker& {
    auto& shaker = AddObject().Add<Shaker>();
    shaker.usaVolumi = true;
    shaker.metodoRicercaVolumi = way;
    return shaker;
  };
  Shaker &byHand = add(Manuale), &searching = add(Continua), &observing = add(Observer);
  // The shakers get their first frame before the volume exists, so it can't be found at the start.
  Frame();
  auto& volume = AddObject().Add<VolumeShaker>();
  volume.mandaEventiObserver = true;
  // The searching shaker looks again once its timer reaches 1 second, so these frames have to add
  // up to that.
  Frames(15);
  EXPECT_EQ(byHand.listaVolumi.size(), 0u);
  EXPECT_EQ(searching.listaVolumi.size(), 1u);
  EXPECT_EQ(observing.listaVolumi.size(), 1u);
  volume.Object().Destroy();
  Frame();
  // By default a volume unregisters itself when it is destroyed, which removes the entry and
  // doesn't just leave an empty reference.
  EXPECT_EQ(observing.listaVolumi.size(), 0u);
}

TEST_F(ScreenTest, PunchOnEnableEndsAsItBegan) {
  SceneObject& object = AddObject();
  object.SetActive(false);
  object.SetLocalScale(2);
  // Set while the object is inactive, because OnEnable reads the flag at the moment of activation.
  object.Add<Punch>().onEnable = true;
  object.SetActive(true);
  // A tenth of a second is about half of the punch's 0.2 seconds, so the scale is still away from
  // 2.
  Frames(2, 0.05);
  EXPECT_NE(object.LocalScale().x, 2);
  Frames(10);
  EXPECT_EQ(object.LocalScale().x, 2);

  // An object that is scaled after the component was added keeps that scale.
  auto& late = AddObject().Add<Punch>();
  late.Object().SetLocalScale(3);
  Frame();
  late.Play();
  Frames(10);
  EXPECT_EQ(late.Object().LocalScale().x, 3);
}

TEST_F(ScreenTest, TellsWhatIsSeenAndShowsLateEffects) {
  SceneObject& object = AddObject();
  object.Add<Sprite>().size = {1, 1};
  auto& visible = object.Add<VisibileCallback>();
  visible.eventoOnVisible.Bind(&hearer, &Hearer::Hear);
  object.SetPosition({20, 0});
  Frames(2);
  EXPECT_EQ(hearer.count, 0);
  object.layer = 3;
  // Clears the bit of layer 3, so the object now stands in the middle of the view but on a layer
  // that this camera leaves out.
  camera->layers = ~(1u << 3);
  object.SetPosition({0, 0});
  Frames(2);
  EXPECT_EQ(hearer.count, 0) << "this camera does not draw it";
  auto& second = AddObject().Add<Camera>();
  second.Object().SetPosition({0, 0, -10});
  // A further camera that draws nothing must not undo what the second one sees.
  AddObject().Add<Camera>().layers = 0;
  Frames(2);
  EXPECT_EQ(hearer.count, 1);

  // The sprite covers the middle of a view that is turned by 45 degrees, though only one of its corners is inside.
  object.SetPosition({50, 0});
  // The object has to be out of view for a frame, or coming back would not count as a new
  // sighting.
  Frame();
  object.Get<Sprite>()->size = {10, 10};
  // The sprite now spans x from -0.5 to 9.5 and y from -9.5 to 0.5. Its corner at (-0.5, 0.5) is
  // the one inside the turned view.
  object.SetPosition({4.5f, -4.5f});
  second.Object().SetLocalAngle(45);
  Frames(2);
  EXPECT_EQ(hearer.count, 2);

  visible.eventoOnInvisible.Bind(&hearer, &Hearer::Hear);
  object.SetActive(false);
  // Deactivating raises the event at once, without waiting for a frame.
  EXPECT_EQ(hearer.count, 3);
  object.SetActive(true);
  Frame();
  EXPECT_EQ(hearer.count, 4);
  Instantiate(object);
  Frame();
  EXPECT_EQ(hearer.count, 5) << "the copy is seen for the first time";

  auto& effect = AddObject().Add<DelayedEffect>();
  // The effect's target is its own object, so the wait has to go on while that object is inactive.
  effect.effectPrefab = effect.Object();
  Frames(3);
  EXPECT_FALSE(effect.Object().IsActive());
  Frames(5);
  EXPECT_TRUE(effect.Object().IsActive());
}

TEST_F(ScreenTest, OnlyFastHitsByListedThingsCount) {
  SceneObject &floor = AddObject(), &ball = AddObject();
  floor.Add<Collider2D>(Shape2D::Box({10, 1}));
  auto& callback = floor.Add<TriggerCollisionCallback>();
  callback.eventoCollisionEnter2D.Bind(&hearer, &Hearer::Hear);
  callback.compareTag = {"ball"};
  callback.sogliaImpatto = 2;
  auto& partings = AddObject().Add<Hearer>();
  // Staying and leaving share a second counter, which keeps them apart from the hits counted by
  // the hearer.
  for (auto* event : {&callback.eventoCollisionStay2D, &callback.eventoCollisionExit2D}) {
    event->Bind(&partings, &Hearer::Hear);
  }
  ball.SetPosition({0, 3});
  ball.Add<Collider2D>(Shape2D::Circle(0.5f));
  auto& body = ball.Add<Body2D>();
  Frames(50, 0.02);
  // The ball has fallen to the floor but has no tag yet, so the hit doesn't count.
  EXPECT_EQ(hearer.count, 0);
  ball.tag = "ball";
  ball.SetPosition({0, 3});
  Frames(50, 0.02);
  EXPECT_EQ(hearer.count, 1);
  partings.count = 0;
  // From this low start and without speed the ball meets the floor below the threshold of 2, so
  // neither a hit nor a stay is told.
  ball.SetPosition({0, 1.05f});
  body.velocity = {};
  Frames(50, 0.02);
  EXPECT_EQ(hearer.count, 1);
  EXPECT_EQ(partings.count, 0) << "lying still is no hit";
  body.velocity = {0, 5};
  Frames(5, 0.02);
  EXPECT_GT(partings.count, 0) << "it leaves fast";
}

TEST_F(ScreenTest, WhatLiesInATriggerIsToldOfUntilItLeaves) {
  SceneObject &zone = AddObject(), &thing = AddObject();
  zone.Add<Collider2D>(Shape2D::Box({2, 2})).isTrigger = true;
  auto& callback = zone.Add<TriggerCollisionCallback>();
  callback.eventoTriggerStay2D.Bind(&hearer, &Hearer::Hear);
  thing.Add<Collider2D>(Shape2D::Circle(0.5f));
  Frames(6, 0.02);
  EXPECT_GE(hearer.count, 3);
  callback.SetEnabled(false);
  Frames(3, 0.02);
  callback.SetEnabled(true);
  hearer.count = 0;
  Frames(6, 0.02);
  EXPECT_GE(hearer.count, 3) << "it still lies there";
  thing.SetPosition({9, 0});
  // Gives the callback time to notice that the thing has left before the counter is reset.
  Frames(3, 0.02);
  hearer.count = 0;
  Frames(3, 0.02);
  EXPECT_EQ(hearer.count, 0);
}

TEST_F(ScreenTest, ACoinCanVanishAtOnceWhenItIsTaken) {
  SceneObject& coin = AddObject();
  coin.Add<Collider2D>(Shape2D::Circle(0.5f)).isTrigger = true;
  int taken = 0;
  coin.Add<TriggerCollisionCallback>().eventoTriggerStay2D.Add([&](Collider2D&) {
    ++taken;
    // Destroys the object in the middle of its own event. Two players overlap the coin, so the
    // callback must not go on to the second one.
    coin.DestroyNow();
  });
  for (int player = 0; player < 2; ++player) AddObject().Add<Collider2D>(Shape2D::Circle(0.5f));
  Frames(6, 0.02);
  EXPECT_EQ(taken, 1);
}

TEST_F(ScreenTest, CameraJoltsAndSeesWhatItSawBefore) {
  // No camera is given, so the fixture's camera is expected to be jolted.
  BrenvikTween::CameraHitPOV(nullptr, 0, 0, 3, 0.2f);
  float widest = 0;
  for (int i = 0; i < 20; ++i) {
    Frame(0.05);
    widest = std::max(widest, camera->halfHeight);
  }
  EXPECT_NEAR(widest, 5.5f, 0.1f);
  EXPECT_NEAR(camera->halfHeight, 5, 1e-4f);
  camera->isPerspective = true;
  BrenvikTween::CameraHitPOV(camera.Get(), 0, 0, 1, 0.2f);
  // Half of the 0.2 seconds, when the jolt is expected at its height. A perspective camera changes
  // its field of view instead of its half height.
  Frame(0.1);
  EXPECT_NEAR(camera->fieldOfView, 65, 0.1f);
}

TEST_F(ScreenTest, TextsAreTranslatedWhereverTheyStand) {
  FakePlatform platform;
  platform.locale = "it-IT";
  SceneObject& object = AddObject();
  object.Add<WorldText>("?");
  auto& translation = object.Add<Traduzione_UI>();
  translation.assetTraduzione = {"Yes", "Ja", "Oui", "Sì", "Sí", "Sim"};
  translation.toUpperCase = true;
  translation.assetTraduzione.resize.italian = 17;
  Frame();
  EXPECT_EQ(Scritta(object).GetText(), "SÌ");
  EXPECT_EQ(object.Get<WorldText>()->block.style.size, 17);
  translation.assetTraduzione = InEveryLanguage("");
  translation.listaTraduzioni = {{"en", "No"}, {"nl", "Nee"}, {"tr", "iyi"}, {"bg", "да"}, {"el", "ναι"}};
  // Swedish is not in the list and gets the English text. Turkish needs its own capitals: "iyi"
  // becomes "İYİ", with dots.
  for (auto [language, text] : {std::pair("sv", "NO"), {"nl", "NEE"}, {"tr", "İYİ"}, {"bg", "ДА"}, {"el", "ΝΑΙ"}}) {
    translation.lingua = language;
    translation.Traduci();
    EXPECT_EQ(Scritta(object).GetText(), text);
  }
}

TEST_F(ScreenTest, SceneWaitsUntilItIsWanted) {
  using namespace BrenvikFramework;
  RegistraScena("old", [](SceneObject& root) { root.AddChild("old thing"); });
  RegistraScena("new", [](SceneObject& root) { root.AddChild("new thing"); });
  CaricaScena("old");
  int successes = 0, failures = 0;
  auto loader = CaricaScenaAsync("new", hearer);
  auto show = [&] { loader->AttivaScena([&] { ++successes; }, [&] { ++failures; }); };
  // Asked for before a frame has passed, the scene isn't ready and just the failure is reported.
  show();
  EXPECT_EQ(failures, 1);
  Frame();
  // The progress stays at 0.9 while the scene is ready but not shown, and the old scene remains
  // until then.
  EXPECT_EQ(loader->Progresso(), 0.9f);
  EXPECT_THAT(World::Get().SceneNames(), testing::ElementsAre("old"));
  show();
  EXPECT_EQ(successes, 1);
  EXPECT_THAT(World::Get().SceneNames(), testing::ElementsAre("new"));
}

TEST_F(ScreenTest, APathIsDrawnAsALineAndFollowsItsEnds) {
  SceneObject &end = AddObject(), &object = AddObject();
  auto& line = AddObject().Add<Line>();
  auto& renderer = object.Add<BezierRenderer>();
  renderer.curva = CurvaBezier({0, 0, 0}, {0, 1, 0}, {1, 1, 0}, {});
  // The linked object replaces the fourth point, so the curve ends wherever that object is.
  renderer.curva.transforms[3] = end;
  renderer.lineRenderer = line;
  end.SetPosition({4, 0, 0});
  Frame();
  ASSERT_EQ(line.points.size(), 30u);
  EXPECT_EQ(line.points.back(), (Vec3{4, 0, 0}));
  renderer.onUpdate = false;
  end.SetPosition({5, 0, 0});
  Frame();
  EXPECT_EQ(line.points.back(), (Vec3{4, 0, 0}));
}

TEST_F(ScreenTest, SceneThatNobodyKnowsIsAnError) {
  // The count covers earlier faults too, so the test compares it with its value at the start.
  int errors = EngineLog::FaultCount();
  auto loader = BrenvikFramework::CaricaScenaAsync("nowhere", hearer, {.attivaScenaAlCompletamento = true});
  Frames(2);
  EXPECT_FALSE(loader->ScenaCaricata());
  EXPECT_EQ(EngineLog::FaultCount(), errors + 1);
  World::Get().LoadScene("present", [](SceneObject&) {});
  // Loading directly throws, whereas the asynchronous way logs one fault. Either way the present
  // scene stays.
  EXPECT_THROW(BrenvikFramework::CaricaScena("nowhere"), std::invalid_argument);
  EXPECT_THAT(World::Get().SceneNames(), testing::ElementsAre("present"));
}
