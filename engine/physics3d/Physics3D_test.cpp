/*
 * Runs bodies through whole frames of the world with a clock moved by hand, and checks speeds,
 * places and events against values worked out from mechanics. The fixture gives each test an empty
 * world with normal gravity; a test then adds things, changes their fields and calls Step, which
 * lets one physics step pass per frame. Ear counts what listeners are told. Fifty steps make one
 * second, so many expected numbers are simple products of steps, speeds and accelerations.
 */
#include <gtest/gtest.h>

#include "engine/physics/Physics3D.h"
#include "engine/physics3d/RigidBody3D.h"

namespace {

class BodiesInSpace : public testing::Test {
 protected:
  void SetUp() override {
    // The world and the gravity outlive a test, and several tests change the gravity, so both are
    // reset here.
    World::Get().Clear();
    Clock::Get().DriveByHand(NEVER);
    Physics3D::gravity = {0, -9.81f, 0};
  }
  void TearDown() override { World::Get().Clear(); }

  static void Step(int count = 1) {
    for (int i = 0; i < count; ++i) {
      // Slightly more than a step, so that rounding can't leave a frame without its physics step.
      // Over 500 frames the surplus is only 0.005 of a step, too little to cause an extra one.
      Clock::Get().Advance(PHYSICS_STEP * 1.00001);
      World::Get().Frame();
    }
  }
  static Collider3D& AddThing(Vec3 place, Collider3D shape) {
    SceneObject& object = World::Get().AddObject("thing");
    object.SetPosition(place);
    return object.Add<Collider3D>(shape);
  }
  // The top of the floor is at height 0.
  static Collider3D& AddFloor() { return AddThing({0, -1, 0}, Collider3D::Box({40, 2, 40})); }
  static RigidBody3D& AddBody(Vec3 place, Collider3D shape = Collider3D::Ball(0.5f)) {
    return AddThing(place, shape).Object().Add<RigidBody3D>();
  }
};

struct Ear : Component, ContactListener3D {
  int hits = 0, touches = 0, partings = 0, entries = 0, presences = 0, exits = 0;
  Vec3 hitSpeed, partingSpeed;
  // Does nothing by default, as calling an empty std::function would throw.
  std::function<void(Collider3D&)> onHit = [](Collider3D&) {};

  void OnCollisionEnter(const Contact3D& contact) override {
    ++hits;
    hitSpeed = contact.relativeVelocity;
    onHit(contact.other);
  }
  void OnCollisionStay(const Contact3D&) override { ++touches; }
  void OnCollisionExit(const Contact3D& contact) override {
    ++partings;
    partingSpeed = contact.relativeVelocity;
  }
  void OnTriggerEnter(Collider3D&) override { ++entries; }
  void OnTriggerStay(Collider3D&) override { ++presences; }
  void OnTriggerExit(Collider3D&) override { ++exits; }
};

void ExpectNear(Vec3 value, Vec3 expected, float tolerance) {
  // A value with NaN fails too, since no comparison with NaN is true.
  EXPECT_LT((value - expected).Length(), tolerance) << value.x << ", " << value.y << ", " << value.z;
}

}  // namespace

TEST_F(BodiesInSpace, FallAndRestUntilGravityChanges) {
  AddFloor();
  RigidBody3D& ball = AddBody({5, 4, 3});
  std::vector<RigidBody3D*> tower;
  // The centres are 1.1 apart and the boxes 1 high, so each starts 0.1 above what it will land on.
  for (int i = 0; i < 4; ++i) tower.push_back(&AddBody({0, 0.6f + float(i) * 1.1f, 0}, Collider3D::Box({1, 1, 1})));
  Step(25);
  EXPECT_NEAR(ball.velocity.y, -9.81f / 2, 1e-3f);
  // A step changes the speed first and then moves the ball by the new speed, so it falls a little
  // further than 9.81 / 8 = 1.226: 25 steps give 9.81 * 0.02² * 325 = 1.275. The tolerance allows
  // for that.
  EXPECT_NEAR(ball.Object().Position().y, 4 - 9.81f / 8, 0.06f);

  // A falling body that is stopped starts again from zero.
  ball.velocity = {};
  Step();
  EXPECT_NEAR(ball.velocity.y, -9.81f * PHYSICS_STEP, 1e-4f);

  Step(500);
  for (int i = 0; i < 4; ++i) ExpectNear(tower[i]->Object().Position(), {0, 0.5f + float(i), 0}, 0.03f);
  ExpectNear(ball.Object().Position(), {5, 0.5f, 3}, 0.02f);
  ExpectNear(ball.velocity, {}, 0.01f);

  // The ball has been at rest for long, so this also shows that resting bodies don't sleep through
  // a change of gravity.
  Physics3D::gravity = {0, 5, 0};
  Step(50);
  ExpectNear(ball.velocity, {0, 5, 0}, 0.05f);
}

TEST_F(BodiesInSpace, ArePushedByForcesAndImpulses) {
  Physics3D::gravity = {};
  RigidBody3D& body = AddBody({0, 0, 0}, Collider3D::Box({1, 1, 1}));
  body.mass = 2;
  body.angularDrag = 0;
  // A push also counts before the body's first step.
  body.Push(Vec3{6, 0, 0} / PHYSICS_STEP);
  // The force lasts for one step, which makes an impulse of 6 and gives a mass of 2 the speed 3.
  Step();
  ExpectNear(body.velocity, {3, 0, 0}, 1e-5f);
  // Each push adds 8 * 0.02 / 2 = 0.08 to the speed, so 50 of them add 4. With the step before,
  // the body moves sideways for 51 steps, or 1.02 seconds.
  for (int i = 0; i < 50; ++i) {
    body.Push({0, 8, 0});
    Step();
  }
  ExpectNear(body.velocity, {3, 4, 0}, 1e-4f);
  ExpectNear(body.Object().Position(), {3 * 1.02f, 2, 0}, 0.05f);
  ExpectNear(body.angularVelocity, {}, 1e-3f);

  // Pushing it off centre also rotates it: by the moment divided by the inertia of a cube, mass * side² / 6.
  Vec3 place = body.Object().Position();
  // An impulse of 1 at a distance of 0.5 has the moment 0.5. The inertia is 2 * 1 / 6, so the cube
  // turns at 1.5 radians per second, and its upward speed grows by 1 / 2.
  body.Push(Vec3{0, 1, 0} / PHYSICS_STEP, place + Vec3{0.5f, 0, 0});
  Step();
  ExpectNear(body.angularVelocity, {0, 0, 1.5f * 180 / std::numbers::pi_v<float>}, 0.1f);
  ExpectNear(body.velocity, {3, 4.5f, 0}, 1e-3f);

  body.linearDrag = 5;
  Step(100);
  ExpectNear(body.velocity, {}, 0.01f);

  body.kind = BodyKind::Kinematic;
  place = body.Object().Position();
  // A kinematic body drops its pushes and is never moved by the simulation, so its position stays
  // exactly equal.
  body.Push({100, 0, 0});
  Step(5);
  EXPECT_EQ(body.Object().Position(), place);
}

TEST_F(BodiesInSpace, TurnAboutTheMiddleOfAllTheirColliders) {
  Physics3D::gravity = {};
  RigidBody3D& hammer = AddBody({1, 0, 0}, Collider3D::Box({1, 1, 1}));
  SceneObject& head = hammer.Object().AddChild("head");
  head.SetLocalPosition({4, 0, 0});
  // Scaled by 2, the box of 0.5 becomes as large as the one at x = 1 and gets the same mass. The
  // head is at x = 5, so the middle is at x = 3.
  head.SetLocalScale(2);
  head.Add<Collider3D>(Collider3D::Box({0.5f, 0.5f, 0.5f}));
  hammer.angularDrag = 0;
  hammer.angularVelocity = {0, 0, 90};
  Step(100);
  // Half a turn about (3, 0, 0).
  ExpectNear(hammer.Object().Position(), {5, 0, 0}, 0.05f);
  ExpectNear(head.Position(), {1, 0, 0}, 0.05f);
  // The speed is that of the centre of mass, which stays in place while both ends circle around
  // it.
  ExpectNear(hammer.velocity, {}, 1e-3f);
}

TEST_F(BodiesInSpace, TellOfEveryMeetingOnce) {
  Collider3D& floor = AddFloor();
  Ear& floorEar = floor.Object().Add<Ear>();
  Collider3D& gate = AddThing({0, 3, 0}, Collider3D::Box({4, 1, 4}));
  gate.isTrigger = true;
  Ear& gateEar = gate.Object().Add<Ear>();
  RigidBody3D& ball = AddBody({0, 5.5f, 0});
  Ear& ear = ball.Object().Add<Ear>();

  // The ball overlaps the gate while its centre falls from 4 to 2. That takes about 0.29 seconds,
  // or 15 steps, which is why the presences must lie between 5 and 25.
  Step(200);
  for (const Ear* passed : {&ear, &gateEar}) {
    EXPECT_EQ(passed->entries, 1);
    EXPECT_GT(passed->presences, 5);
    EXPECT_LT(passed->presences, 25);
    EXPECT_EQ(passed->exits, 1);
  }
  EXPECT_EQ(gateEar.hits, 0);
  float impact = std::sqrt(2 * 9.81f * 5);
  // The relative velocity is that of the other collider minus the listener's own, so the ball sees
  // the floor rush upwards and the floor sees the ball come down.
  ExpectNear(ear.hitSpeed, {0, impact, 0}, 0.25f);
  ExpectNear(floorEar.hitSpeed, {0, -impact, 0}, 0.25f);
  for (const Ear* resting : {&ear, &floorEar}) {
    EXPECT_EQ(resting->hits, 1);
    EXPECT_GT(resting->touches, 80);
    EXPECT_EQ(resting->partings, 0);
  }

  ball.velocity = {0, 3, 0};
  Step(5);
  EXPECT_EQ(ear.partings, 1);
  EXPECT_EQ(floorEar.partings, 1);
  // Gravity takes about 0.2 from the speed in each step until the contact is gone, hence the wide
  // tolerance.
  ExpectNear(floorEar.partingSpeed, {0, 3, 0}, 0.5f);
  EXPECT_EQ(ear.hits, 1);
}

TEST_F(BodiesInSpace, AreOneThingHoweverManyTheirColliders) {
  AddFloor();
  SceneObject& table = World::Get().AddObject("table");
  table.SetActive(false);
  RigidBody3D& body = table.Add<RigidBody3D>();
  // A velocity that is set while it is inactive takes effect once it is active.
  body.velocity = {0, -2, 0};
  table.SetPosition({0, 1.5f, 0});
  Ear& ear = table.Add<Ear>();
  for (int i = 0; i < 8; ++i) {
    SceneObject& leg = table.AddChild("leg");
    // The integer division gives 0 or 1, so the legs stand in two rows of four, at depths 0 and 3.
    leg.SetLocalPosition({float(i % 4) - 1.5f, 0, float(i / 4 * 3)});
    leg.Add<Collider3D>(Collider3D::Box({0.2f, 2, 0.2f}));
  }
  Collider3D& reach = table.AddChild("reach").Add<Collider3D>(Collider3D::Ball(3));
  reach.isTrigger = true;
  Ear& reachEar = reach.Object().Add<Ear>();
  table.SetActive(true);
  Step(100);
  ExpectNear(table.Position(), {0, 1, 0}, 0.02f);
  // The legs form a single solid that reports one collider, so eight feet on the floor are one
  // meeting.
  EXPECT_EQ(ear.hits, 1);
  EXPECT_EQ(ear.partings, 0);
  // The floor only, not the table's own legs.
  EXPECT_EQ(reachEar.entries, 1);
}

TEST_F(BodiesInSpace, MeetWhatCodeMoves) {
  RigidBody3D& ghost = AddBody({0, 50, 0});
  ghost.Object().Get<Collider3D>()->SetEnabled(false);
  Physics3D::gravity = {};
  Collider3D& wall = AddThing({0, 0, 0}, Collider3D::Box({1, 1, 1}));
  Collider3D& sensor = AddThing({5, 0, 0}, Collider3D::Ball(1));
  sensor.isTrigger = true;
  Ear& ear = wall.Object().Add<Ear>();
  RigidBody3D& ram = AddBody({-5, 0, 0}, Collider3D::Box({1, 1, 1}));
  ram.kind = BodyKind::Kinematic;
  RigidBody3D& ball = AddBody({-4, 0, 0.1f});
  // The sensor has no body and is carried into the wall, which has none either. The ram moves 0.04
  // per step, or 2 per second, and touches the ball from the start, so the ball must reach nearly
  // that speed.
  for (int i = 0; i < 25; ++i) {
    sensor.Object().SetPosition({5 - float(i) * 0.2f, 0, 0});
    ram.Object().SetPosition({-5 + float(i) * 0.04f, 0, 0});
    Step();
  }
  EXPECT_EQ(ear.entries, 1);
  EXPECT_GT(ball.velocity.x, 1.5f);
  // Both colliders still exist, so the wall is told of the parting.
  sensor.SetEnabled(false);
  Step();
  EXPECT_EQ(ear.exits, 1);
  ghost.velocity = {0, 1, 0};
  // A body without any enabled collider still moves: 50 steps at speed 1 lift it from 50 to 51.
  Step(50);
  EXPECT_NEAR(ghost.Object().Position().y, 51, 1e-3f);
}

TEST_F(BodiesInSpace, ListenersMayDoAnything) {
  using Deed = void (*)(RigidBody3D&, Collider3D&);
  AddFloor();
  float height = 1;
  // Each ball starts 0.5 higher than the one before, so the deeds happen one after another and the
  // floor is scaled to nothing last.
  for (Deed deed : {
           Deed([](RigidBody3D&ball, Collider3D&) { ball.Object().DestroyNow(); }),
           Deed([](RigidBody3D&ball, Collider3D&) { ball.Object().SetActive(false); }),
           Deed([](RigidBody3D&ball, Collider3D&) { ball.kind = BodyKind::Kinematic; }),
           Deed([](RigidBody3D&ball, Collider3D&) {
             ball.Object().SetPosition({std::nanf(""), 0});
           }),
           Deed([](RigidBody3D&ball, Collider3D&) { ball.Object().Get<Collider3D>()->radius = std::nanf(""); }),
           Deed([](RigidBody3D&ball, Collider3D&) {
             ball.mass = -1, ball.velocity = {INFINITY, 0};
           }),
           Deed([](RigidBody3D&, Collider3D&floor) { floor.Object().SetLocalScale(0); }),
       }) {
    RigidBody3D& ball = AddBody({height * 2, height, 0});
    ball.Object().Add<Ear>().onHit = [deed, &ball](Collider3D& other) { deed(ball, other); };
    height += 0.5f;
  }
  RigidBody3D& last = AddBody({0, height, 0});
  Step(200);
  // The floor, seven balls and the last ball make nine objects, of which one was destroyed.
  EXPECT_EQ(World::Get().Roots().size(), 8u);
  // The last ball starts highest, so the floor is gone before it arrives and it falls on.
  EXPECT_LT(last.Object().Position().y, -5);
}
