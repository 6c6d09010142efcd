/*
 * Runs the motion and follower components through simulated frames and compares the resulting
 * poses with values worked out by hand. A test builds its objects in the fixture's world, sets the
 * fields of the component, and then moves time on with Frame or Frames. Returned positions and
 * scales are compared exactly, so a rounding error left over from a cycle fails.
 */
#include "BrenvikFramework/behaviours/Motions.h"

#include "BrenvikFramework/TestWorld.h"
#include "BrenvikFramework/behaviours/Followers.h"

namespace {

struct Counter : Component {
  int count = 0;
  void Count() { ++count; }
};

}  // namespace

using MotionTest = WorldTest;

TEST_F(MotionTest, MovesOutAndBackWithRestsBetween) {
  SceneObject& object = AddObject();
  auto& muovi = object.Add<Muovi>();
  muovi.vettoreMovimento = {2, 0};
  muovi.velocita = 1;
  muovi.pausaTraAnimazioni = 0.45f;
  // Game time stands still here, yet the motion is expected to go on.
  Clock::Get().timeScale = 0;
  // Rest, way out, way back and rest follow each other: x is 0 after 5 frames, 2 after 10, 0 after
  // 16 and still 0 after 20.
  Frames(5);
  EXPECT_EQ(object.Position().x, 0);
  Frames(5);
  EXPECT_NEAR(object.Position().x, 2, 1e-4f);
  Frames(6);
  EXPECT_EQ(object.Position().x, 0);
  EXPECT_EQ(muovi.percentualeProgresso, 0);
  Frames(4);
  EXPECT_EQ(object.Position().x, 0);
}

TEST_F(MotionTest, OneShotPlaysOneCycleAndItsEvents) {
  SceneObject& object = AddObject();
  auto& counter = AddObject().Add<Counter>();
  auto& scala = object.Add<Scala>();
  scala.isPlaying = false;
  scala.velocita = 1;
  scala.eventiAnimazione.resize(2);
  scala.eventiAnimazione[1].percentualeProgresso = 1;
  for (auto& e : scala.eventiAnimazione) e.evento.Bind(&counter, &Counter::Count);
  Frames(3);
  ScalaOneShot(object);
  Frames(5);
  EXPECT_NEAR(object.LocalScale().x, 1.1f, 1e-4f);
  EXPECT_EQ(counter.count, 1);
  // A second cycle within these frames would raise the count above 2, so this also shows that the
  // one-shot stops.
  Frames(20);
  EXPECT_EQ(object.LocalScale().x, 1);
  EXPECT_EQ(counter.count, 2);
}

TEST_F(MotionTest, WhatSlidIntoItsPlaceStaysThere) {
  SceneObject& object = AddObject();
  object.SetPosition({3, 0});
  auto& muovi = object.Add<Muovi>();
  muovi.vettoreMovimento = {10, 0};
  // The curve falls from 1 to 0, so the motion begins at 3 + 10 = 13 and ends at the object's own
  // place, 3.
  muovi.curva = {{0, 1}, {1, 0}};
  muovi.velocita = 1;
  muovi.PlayOneShot();
  Frames(2);
  EXPECT_GT(object.Position().x, 8);
  Frames(20);
  EXPECT_EQ(object.Position().x, 3);
}

TEST_F(MotionTest, OneShotEndsWhenItsObjectIsHidden) {
  SceneObject& object = AddObject();
  auto& scala = object.Add<Scala>();
  scala.velocita = 1;
  scala.PlayOneShot();
  Frames(3);
  object.SetActive(false);
  EXPECT_FALSE(scala.isPlaying);
  EXPECT_EQ(object.LocalScale().x, 1);
}

TEST_F(MotionTest, HidingBeforeTheFirstFrameLeavesEverythingAsItIs) {
  SceneObject& object = AddObject();
  object.SetPosition({3, 4});
  object.Add<Scala>().PlayOneShot();
  object.Add<Muovi>().PlayOneShot();
  // No frame has run yet, so ending the one-shots must not put back a start that was never taken.
  object.SetActive(false);
  EXPECT_EQ(object.LocalScale().x, 1);
  EXPECT_EQ(object.Position(), Vec3(3, 4));
}

TEST_F(MotionTest, TurnsSwingsAndStretches) {
  SceneObject &wheel = AddObject(), &lamp = AddObject(), &ball = AddObject();
  wheel.Add<Rotazione>().rotazione = {0, 0, 1};
  lamp.SetLocalAngle(10);
  lamp.Add<Pendolo>().angolo = 40;
  auto& squash = ball.Add<SquashStretch>();
  squash.isPlaying = false;
  squash.stretch = 1;
  squash.mantieniPivotAllaBase = true;
  Frames(5, 0.05);
  EXPECT_NEAR(wheel.LocalRotation().Euler().z, 25, 0.01f);
  EXPECT_NEAR(lamp.LocalRotation().Euler().z, 50, 0.01f);
  // The volume stays the same: 3 * (1 / sqrt(3))^2 = 1. Growing from 1 to 3 around the centre
  // would sink the base by 1, so the ball moves up by 1.
  EXPECT_NEAR(ball.LocalScale().x, 1 / std::sqrt(3.f), 1e-4f);
  EXPECT_NEAR(ball.LocalScale().y, 3, 1e-4f);
  EXPECT_NEAR(ball.Position().y, 1, 1e-4f);
}

TEST_F(MotionTest, StretchesWhileItMovesAndThenNoMore) {
  SceneObject& hand = AddObject();
  SceneObject& ball = hand.AddChild("ball");
  ball.SetLocalScale({2, 2, 2});
  auto& squash = ball.Add<SquashStretch>();
  squash.modificatore = 10;
  squash.isVelocityBased = squash.mantieniPivotAllaBase = true;
  Frame(0.05);
  // Only the parent moves, so the stretch has to come from the ball's position in the world.
  hand.SetPosition({0, 1});
  Frame(0.05);
  EXPECT_NEAR(squash.stretch, 0.5f, 1e-4f);
  Frames(50, 0.05);
  EXPECT_NEAR(squash.stretch, 0, 1e-4f);
}

TEST_F(MotionTest, FollowerKeepsItsDistanceAndHidesWithItsTarget) {
  SceneObject &target = AddObject(), &object = AddObject();
  object.SetPosition({0, 1});
  auto& sprite = object.Add<Line>();
  auto& segui = object.Add<Segui>();
  segui.target = target;
  segui.bloccaAssi.y = true;
  // The follower takes its distance, here (0, 1), in this frame, before the target moves.
  Frame();
  target.SetPosition({3, 5});
  Frame();
  EXPECT_EQ(object.Position(), Vec3(3, 1));
  segui.velocitaFollow = 5;
  target.SetPosition({5, 5});
  Frame();
  // With a follow speed it covers only half of the 2 units from 3 to 5.
  EXPECT_NEAR(object.Position().x, 4, 1e-4f);
  target.SetActive(false);
  Frame();
  EXPECT_FALSE(sprite.IsEnabled());
  target.SetActive(true);
  Frame();
  EXPECT_TRUE(sprite.IsEnabled());
}

TEST_F(MotionTest, ShadowLeavesItsParentAndGoesWithItsTarget) {
  SceneObject& target = AddObject();
  Ref<SceneObject> shadow = target.AddChild("shadow");
  auto& segui = shadow->Add<Segui>();
  segui.target = target;
  segui.isShadow = true;
  Frame();
  EXPECT_FALSE(shadow->Parent());
  // As it is no longer a child, destroying the target's tree would not take it along; Segui has to
  // do that.
  target.Destroy();
  Frames(2);
  EXPECT_FALSE(shadow);
}

TEST_F(MotionTest, ChainRepeatsTheWayOfItsTarget) {
  SceneObject &target = AddObject(), &object = AddObject();
  auto& link = object.Add<SeguiCatenaFisso>();
  link.target = target;
  link.frameDiDistacco = 3;
  for (int step = 1; step <= 10; ++step) {
    target.SetPosition({float(step), 0});
    Frame(PHYSICS_STEP);
  }
  EXPECT_NEAR(object.Position().x, 7, 1);
  link.frameDiDistacco = 8;
  Frame(PHYSICS_STEP);
  // This is step 11, and 8 steps back the target was at 3.
  EXPECT_NEAR(object.Position().x, 3, 1) << "it remembers more than it needed so far";
}
