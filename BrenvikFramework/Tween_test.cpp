/*
 * Checks curves, tweens and sequences by running a world through frames of chosen length and
 * comparing places, scales, colours and callback logs with values worked out by hand. The fixture
 * takes over the clock, creates the tween manager and puts one object into the world; a test then
 * starts tweens on it and calls Frame, which moves the clock before the world runs. Clock and
 * world are shared by the tests, so the fixture sets the clock anew before a test and clears the
 * world after it. A frame lasts 0.1 seconds unless a test passes another length, and the expected
 * numbers rest on that.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "BrenvikFramework/BrenvikTween.h"
#include "BrenvikFramework/Material.h"
#include "BrenvikFramework/Sequence.h"

namespace {

class TweenTest : public testing::Test {
 protected:
  // Member initialisers run before this body, so the card is already in the world when the clock
  // is taken over. The time scale is set again because the clock is shared and one test below
  // stops it.
  TweenTest() {
    Clock::Get().DriveByHand(NEVER);
    Clock::Get().timeScale = 1;
    BrenvikTween::Crea();
    Frame(0);
  }
  void TearDown() override { World::Get().Clear(); }
  static void Frame(double seconds = 0.1) {
    Clock::Get().Advance(seconds);
    World::Get().Frame();
  }

  SceneObject& object = World::Get().AddObject("card");
};

}  // namespace

TEST(AnimationCurve, FollowsItsKeys) {
  struct Case {
    TipoCurvaAnimazione tipo;
    float time, value;
  };
  // Smooth follows 3t² - 2t³, so 0.25 gives 0.1875 - 0.03125 = 0.15625. The last case casts a bare
  // number to the enum and expects the value of Smooth, the fallback for an unknown kind.
  for (const Case& c : {Case{TipoCurvaAnimazione::Lineare, 0.3f, 0.3f},
                        {TipoCurvaAnimazione::LineareInversa, 0.3f, 0.7f},
                        {TipoCurvaAnimazione::Smooth, 0.25f, 0.15625f},
                        {TipoCurvaAnimazione::Esponenziale, 0.5f, 0.25f},
                        {TipoCurvaAnimazione::Logaritmica, 0.5f, 0.75f},
                        {TipoCurvaAnimazione::LogaritmicaInversa, 0.5f, 0.75f},
                        {TipoCurvaAnimazione::BackOut, 0.7727f, 1.1994f},
                        {TipoCurvaAnimazione::BackIn, 0.2273f, -0.1994f},
                        {TipoCurvaAnimazione::Pulse, 0.1f, 0.3125f},
                        {TipoCurvaAnimazione::Pulse, 0.25f, 0.6745f},
                        {TipoCurvaAnimazione::Pulse, 0.9f, 0.3125f},
                        {TipoCurvaAnimazione(42), 0.25f, 0.15625f}}) {
    EXPECT_NEAR(CurvaAnimazione::TipoCurva(c.tipo).Evaluate(c.time), c.value, 1e-3f) << int(c.tipo) << " at " << c.time;
  }
  // Both curves rise from 0 to 2 in 2 seconds. Loop wraps the time into that span: 2.5 reads as
  // 0.5 and -0.5 as 1.5. PingPong runs backwards in the second round, so 2.5 reads as 2 - 0.5 =
  // 1.5, and 4.5 is in a forward round again.
  AnimationCurve loop({{0, 0, 1, 1}, {2, 2, 1, 1}}, AnimationCurve::Wrap::Loop);
  AnimationCurve pingPong({{0, 0, 1, 1}, {2, 2, 1, 1}}, AnimationCurve::Wrap::PingPong);
  EXPECT_FLOAT_EQ(loop.Evaluate(2.5f), 0.5f);
  EXPECT_FLOAT_EQ(loop.Evaluate(-0.5f), 1.5f);
  EXPECT_FLOAT_EQ(pingPong.Evaluate(2.5f), 1.5f);
  EXPECT_FLOAT_EQ(pingPong.Evaluate(4.5f), 0.5f);
}

TEST_F(TweenTest, ReachesItsEndAndCompletesOneFrameLater) {
  int completed = 0;
  // With no curve set, progress is linear: 0.1 of 0.3 seconds is a third of the way from 1 to 2,
  // hence 1.3333 below.
  TweenPtr tween = BrenvikTween::Scala(object, 2, 0.3f)->SetOnComplete([&] { ++completed; });
  Frame();
  EXPECT_NEAR(object.LocalScale().x, 1.3333f, 1e-3f);
  Frame();
  Frame();
  // Three steps of 0.1 may round to slightly less than 0.3, so a fourth frame makes sure that the
  // end is reached.
  Frame();
  EXPECT_EQ(object.LocalScale(), (Vec3{2, 2, 2}));
  // The same rounding shifts the frame of completion, so up to two more are allowed.
  for (int i = 0; i < 2 && !completed; ++i) Frame();
  EXPECT_EQ(completed, 1);
  EXPECT_FALSE(BrenvikTween::IsTweening(&object));
  EXPECT_FALSE(BrenvikTween::IsTweening(tween));
}

TEST_F(TweenTest, DelayedTweenLeavesFromWhereItWasFirstSeen) {
  // The start (0, 0, 0) is read in the first frame, while the delay still runs. The second frame
  // uses up the delay without moving the object, and its surplus of 0.05 is not carried over. The
  // third is half of the move, so x is 5 and y returns to 0; a start read after the delay would
  // give (7.5, 2.5).
  BrenvikTween::Muovi(object, {10, 0, 0}, 0.1f)->SetDelay(0.15f);
  Frame();
  object.SetPosition({5, 5, 0});
  Frame();
  EXPECT_EQ(object.Position(), (Vec3{5, 5, 0}));
  Frame(0.05);
  EXPECT_NEAR(object.Position().x, 5, 1e-4f);
  EXPECT_NEAR(object.Position().y, 0, 1e-4f);
}

TEST_F(TweenTest, StandsStillWithTheTimeScaleUnlessToldToIgnoreIt) {
  Clock::Get().timeScale = 0;
  // Starting from -1 shows that the stopped tween still reported its start value 0. Even with a
  // length of 0 it doesn't reach its end until time runs again.
  float game = -1, real = -1;
  BrenvikTween::Valore(object, 0, 1, 0)->SetOnUpdate([&](float v) { game = v; });
  BrenvikTween::Valore(object, 0, 1, 0.1f)->SetIgnoreTimeScale()->SetOnUpdate([&](float v) { real = v; });
  Frame();
  EXPECT_EQ(game, 0);
  EXPECT_EQ(real, 1);
  Clock::Get().timeScale = 1;
  Frame();
  EXPECT_EQ(game, 1);
}

TEST_F(TweenTest, EndingSomeNeitherSkipsNorRepeatsOthers) {
  std::string log;
  SceneObject& other = World::Get().AddObject("other");
  // A delayed call completes right after its action, so "A" follows "a" before the next tween has
  // its turn.
  BrenvikTween::DelayedCall(
      object, [&] { log += "a"; }, 0)
      ->SetOnComplete([&] { log += "A"; });
  BrenvikTween::DelayedCall(
      object,
      [&] {
        log += "b";
        // Cancelling by object removes the third call before its turn comes, and does so without
        // its OnCancel.
        BrenvikTween::Cancella(&other);
        // Registered while the tweens are being run, it still gets its turn in this same frame,
        // after "c".
        BrenvikTween::DelayedCall(
            object, [&] { log += "new"; }, 0);
        // The exception must not leave the frame or keep the later tweens from running.
        throw std::runtime_error("in a callback");
      },
      0);
  BrenvikTween::DelayedCall(
      other, [&] { log += "never"; }, 0)
      ->SetOnCancel([&] { log += "nor this"; });
  BrenvikTween::DelayedCall(
      object, [&] { log += "c"; }, 0);
  Frame();
  EXPECT_EQ(log, "aAbcnew");
  EXPECT_FALSE(BrenvikTween::IsTweening(&object));
}

TEST_F(TweenTest, GoesWithItsObjectButNotWithItsActivity) {
  std::string log;
  BrenvikTween::Muovi(object, {1, 0, 0}, 0.2f)->SetOnCancel([&] { log += "cancelled"; })->SetOnComplete([&] {
    log += "completed";
  });
  // An inactive object is still moved: half of 0.2 seconds brings x to 0.5. Destroying it ends the
  // tween through OnCancel, and OnComplete stays silent.
  object.SetActive(false);
  Frame();
  EXPECT_NEAR(object.Position().x, 0.5f, 1e-4f);
  object.DestroyNow();
  Frame();
  EXPECT_EQ(log, "cancelled");
}

TEST_F(TweenTest, PunchComesBackAndShakeEndsWhereItBegan) {
  object.SetLocalScale(2);
  // The punch multiplies the scale and peaks at half its time: 2 * 1.5 = 3 after 0.1 of 0.2
  // seconds.
  BrenvikTween::Punch(object, {1.5f, 1.5f, 1}, 0.2f);
  BrenvikTween::Shake(object, 0.3f, 1);
  Frame();
  EXPECT_NEAR(object.LocalScale().x, 3, 1e-3f);
  // The final checks alone would also pass for a shake that did nothing, so the loop notes whether
  // the object left its place on the way.
  bool moved = false;
  for (int i = 0; i < 30; ++i) {
    Frame(0.02);
    moved |= object.LocalPosition().Length() > 0.1f;
  }
  EXPECT_TRUE(moved);
  EXPECT_LT((object.LocalScale() - Vec3{2, 2, 2}).Length(), 1e-4f);
  EXPECT_LT(object.LocalPosition().Length(), 1e-4f);
}

TEST_F(TweenTest, SequenceRunsItsPartsInARowAndSideBySide) {
  std::string log;
  Sequence sequence(object);
  sequence.Wait(0.1f)
      .Call([&] { log += "a"; })
      .ScaleTo(object, {3, 3}, 0.2f, Ease::Linear)
      .At(0)
      .Value(0, 4, 0.4f,
             [&](float v) {
               object.SetPosition({v, 0, 0});
             })
      .Call([&] { log += "b"; })
      .OnComplete([&] { log += "c"; });
  Frame();
  EXPECT_EQ(log, "a");
  Frame();
  EXPECT_NEAR(object.LocalScale().x, 2, 1e-4f);
  EXPECT_NEAR(object.Position().x, 2, 1e-4f);
  Frame();
  Frame();
  EXPECT_EQ(object.LocalScale(), (Vec3{3, 3, 1}));
  EXPECT_EQ(object.Position().x, 4);
  EXPECT_EQ(log, "abc");
  EXPECT_FALSE(sequence.IsRunning());
}

TEST_F(TweenTest, SequenceGoesThereAndBackAndDiesWithItsOwner) {
  int completed = 0;
  // The handle is a temporary, yet the sequence runs on without it. Two repeats are one pass there
  // and one back, 0.4 seconds in total, and completion is reported once, not per pass.
  Sequence(object).ScaleTo(object, {2, 2}, 0.2f, Ease::Linear).Repeat(2, true).OnComplete([&] { ++completed; });
  for (float expected : {1.5f, 2.f, 1.5f, 1.f}) {
    Frame();
    EXPECT_NEAR(object.LocalScale().x, expected, 1e-4f);
  }
  EXPECT_EQ(completed, 1);

  SceneObject& child = object.AddChild("child");
  Sequence(child).Wait(0.1f).OnComplete([&] { ++completed; });
  Sequence(object).OnComplete([&] { ++completed; });
  // Ends the waiting sequence of the child without calling its OnComplete. The parent's empty
  // sequence is left alone and brings the count to 2.
  Sequence::KillAllWithin(child);
  Frame();
  Frame();
  EXPECT_EQ(completed, 2);

  // One frame of 0.5 seconds covers both waits, so the sequence must notice between two steps that
  // its owner is gone.
  Sequence(child).Wait(0.1f).Call([&] { child.DestroyNow(); }).Wait(0.1f).Call([&] { ++completed; });
  Frame(0.5);
  EXPECT_EQ(completed, 2) << "however long a frame is";
}

TEST_F(TweenTest, SequenceOfSeveralStepsComesBackToItsBeginning) {
  // A pass lasts 0.2 seconds, less than one frame of 0.25. On the way back the second move must be
  // undone before the first, or x would end at 1 instead of 0.
  Sequence(object).MoveTo(object, {1, 0}, 0.1f).MoveTo(object, {5, 0}, 0.1f).Repeat(2, true);
  for (int i = 0; i < 3; ++i) Frame(0.25);
  EXPECT_EQ(object.Position().x, 0);
}

TEST_F(TweenTest, CallbacksMayEndTheirOwnTweenOrObject) {
  int cancels = 0;
  TweenPtr tween = BrenvikTween::MuoviX(object, 1, 1);
  // Cancelling through the pointer does call OnCancel. The nested cancel must find the tween
  // already ended, otherwise the callback would call itself without end. The pointer is captured
  // by reference, so the tween doesn't own itself.
  tween->SetOnCancel([&] {
    ++cancels;
    BrenvikTween::Cancella(tween);
  });
  BrenvikTween::Cancella(tween);
  EXPECT_EQ(cancels, 1);
  // The object disappears in the middle of the tween's first frame; the second frame shows that
  // nothing still reaches for it.
  tween = BrenvikTween::MuoviX(object, 1, 1)->SetOnStart([&] { object.DestroyNow(); });
  Frame();
  Frame();
  EXPECT_FALSE(BrenvikTween::IsTweening(tween));
}

TEST_F(TweenTest, FadingTheOwnMaterialLeavesTheSharedOne) {
  auto shared = std::make_shared<BrenvikFramework::Material>();
  shared->colors = {{"_TintColor", Hex(0x00FF00)}, {"_Color", Hex(0xFF0000)}, {"_Edge", {}}};
  auto& renderer = object.Add<BrenvikFramework::Renderer>();
  renderer.sharedMaterials = {shared};
  auto own = renderer.GetMaterials()[0];
  // With no property named, the fade changes the opacity of both "_Color" and "_TintColor" in the
  // renderer's own copy and leaves "_Edge" alone.
  BrenvikTween::Alpha(renderer, 0.5f, 0.05f);
  Frame();
  EXPECT_EQ(GetColore(*own), Hex(0xFF0000, 0.5f));
  EXPECT_EQ(GetColore(*own, "_TintColor"), Hex(0x00FF00, 0.5f));
  EXPECT_EQ(GetAlpha(*own, "_Edge"), 1);
  EXPECT_EQ(GetAlpha(*shared), 1);
}

TEST_F(TweenTest, EveryMaterialLeavesFromItsOwnColour) {
  auto material = [](Color color) {
    auto made = std::make_shared<BrenvikFramework::Material>();
    made->colors = {{"_Color", color}, {"_Edge", {}}};
    return made;
  };
  auto& renderer = object.Add<BrenvikFramework::Renderer>();
  // The second red is fully transparent. Halfway its opacity must be 0.5, on its way from 0 to 1;
  // starting from the first material's colour would give 1.
  renderer.sharedMaterials = {material(Hex(0xFF0000)), material(Hex(0xFF0000, 0))};
  BrenvikTween::Colore(renderer, Hex(0x0000FF), 0.2f)->SetSharedMaterial();
  Frame();
  EXPECT_EQ(renderer.color, Color());
  EXPECT_NEAR(GetColore(*renderer.sharedMaterials[0]).b, 0.5f, 1e-4f);
  EXPECT_NEAR(GetColore(*renderer.sharedMaterials[1]).a, 0.5f, 1e-4f);
  Frame();
  EXPECT_EQ(GetColore(*renderer.sharedMaterials[1]), Hex(0x0000FF));
  // Naming a property limits the fade to it, so the opacity of "_Color" stays 1.
  BrenvikTween::Alpha(renderer, 0, 0.05f, "_Edge");
  Frame();
  EXPECT_EQ(GetAlpha(*renderer.GetMaterials()[0], "_Edge"), 0);
  EXPECT_EQ(GetAlpha(*renderer.GetMaterials()[0]), 1);
}

TEST_F(TweenTest, AFadeThatWaitsLeavesTheOneBeforeItAlone) {
  auto& sprite = object.Add<Sprite>();
  BrenvikTween::Alpha(sprite, 0, 0.5f);
  // If SetFrom took effect during the delay, it would overwrite the first fade's 0.5 with 1. After
  // 0.75 seconds the second fade is halfway from 1 to 0.5, at 0.75.
  BrenvikTween::Alpha(sprite, 0.5f, 0.5f)->SetFrom(1)->SetDelay(0.5f);
  Frame(0.25);
  EXPECT_EQ(sprite.color.a, 0.5f);
  for (int i = 0; i < 2; ++i) Frame(0.25);
  EXPECT_EQ(sprite.color.a, 0.75f);
}

TEST_F(TweenTest, OnlyPlacesScalesAndTurnsAreAddedToTheStart) {
  object.SetPosition({1, 2, 3});
  object.SetLocalAngle(30);
  float value = 0;
  BrenvikTween::MuoviX(object, 5, 0.05f)->SetAdditivo();
  BrenvikTween::RuotaZ(object, 45, 0.05f)->SetAdditivo();
  BrenvikTween::Scala(object, 2, 0.05f)->SetAdditivo();
  // A plain number ignores the additive setting: it ends at 20, not at 10 + 20. The three others
  // add to their start: 1 + 5, 30 + 45 degrees and 1 + 2.
  BrenvikTween::Valore(object, 10, 20, 0.05f)->SetAdditivo()->SetOnUpdate([&](float v) { value = v; });
  Frame();
  EXPECT_EQ(object.Position(), (Vec3{6, 2, 3}));
  EXPECT_NEAR(object.LocalRotation().Euler().z, 75, 0.01f);
  EXPECT_EQ(object.LocalScale(), (Vec3{3, 3, 3}));
  EXPECT_EQ(value, 20);
}

TEST_F(TweenTest, AMoveAlongOneAxisLeavesTheOthersAlone) {
  BrenvikTween::MuoviY(object, 10, 0.2f);
  BrenvikTween::MuoviX(object, 10, 0.2f)->SetFrom(6);
  Frame();
  // A change of z from outside, between two frames. A move that wrote back the whole position
  // would undo it.
  object.SetPosition(object.Position() + Vec3{0, 0, 4});
  EXPECT_EQ(object.Position(), (Vec3{8, 5, 4}));
  Frame();
  EXPECT_EQ(object.Position(), (Vec3{10, 10, 4}));
}

TEST_F(TweenTest, ATweenOfAnyKindCanBeMadeByHandAndRead) {
  // Tweens are numbered across the whole run, so the expected id is relative to this count.
  int before = BrenvikTween::TweenGenerati();
  auto tween =
      BrenvikTween::AggiungiTween(std::make_shared<Tween>(object, Tween::TipoTween::Muovi, 0.2f, Vec3{4, 0, 0}));
  tween->SetRunOnFixedUpdate();
  EXPECT_EQ(tween->Id(), before);
  EXPECT_EQ(BrenvikTween::TweenAttivi(), 1);
  Frame();
  // Physics steps need not line up with the frame, so the value may be off the exact half of 4.
  EXPECT_NEAR(tween->ValoreVector3Tweening().x, 2, 0.5f);
  EXPECT_EQ(tween->ValoreVector3Tweening(), object.Position());
  BrenvikTween::DelayedCall(object, nullptr, 1)->SetNonCancellabile();
  BrenvikTween::CancellaTutti();
  EXPECT_EQ(BrenvikTween::TweenAttivi(), 1) << "what cannot be cancelled stays";
  // Cancelling by object also removes a tween that withstood CancellaTutti.
  BrenvikTween::Cancella(&object);
  EXPECT_EQ(BrenvikTween::TweenAttivi(), 0);
}

TEST_F(TweenTest, APathIsFollowedFromEndToEnd) {
  SceneObject& end = World::Get().AddObject("end");
  end.SetPosition({3, 0, 0});
  CurvaBezier path({0, 0, 0}, {0, 4, 0}, {3, 4, 0}, {});
  // The fourth point is taken from the object's position, which is read again while the tween
  // runs. Halfway, x is (3 * 3 + 3) / 8 = 1.5 and y is (3 * 4 + 3 * 4) / 8 = 3; after the object
  // has moved, the path ends at 5.
  path.transforms[3] = end;
  BrenvikTween::Muovi(object, path, 0.2f);
  Frame();
  EXPECT_EQ(object.Position(), (Vec3{1.5f, 3, 0}));
  end.SetPosition({5, 0, 0});
  Frame();
  EXPECT_EQ(object.Position(), (Vec3{5, 0, 0}));
}
