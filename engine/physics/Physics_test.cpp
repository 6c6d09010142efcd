/*
 * Runs the 2D simulation, the shape geometry and the 3D queries on small scenes, and checks
 * positions, speeds, reported contacts and query results against values worked out by hand. The
 * fixture empties the shared world around each test and drives the clock by hand, so that time
 * passes only when a test advances it. Tests place colliders and bodies with the helpers, change
 * them like game code would, and let frames run the physics. A listener component counts the
 * contact events that reach an object. The last tests play whole scenes, a pool shot and a full
 * box of fruit, and check limits instead of exact values.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/base/Random.h"
#include "engine/physics/Physics2D.h"
#include "engine/physics/Physics3D.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class PhysicsTest : public testing::Test {
 protected:
  void SetUp() override {
    World::Get().Clear();
    Clock::Get().DriveByHand(NEVER);
    // The physics object is shared by all tests and some of them change its gravity, so it is set
    // anew for each.
    physics.gravity = {0, -9.81f};
  }
  void TearDown() override {
    World::Get().Clear();
    // Undoes the one change to the layer table that a test here makes; clearing the world is not
    // relied on to do so.
    physics.SetLayersCollide(0, 3, true);
  }
  static void Step(int count = 1) {
    for (int i = 0; i < count; ++i) {
      // Slightly more than one step, so that rounding in the clock can't leave a frame just short
      // of a whole step. Over 300 steps the surplus adds up to only 0.003 of a step.
      Clock::Get().Advance(PHYSICS_STEP * 1.00001);
      World::Get().Frame();
    }
  }
  // Without a Body2D the collider stands still in the simulation, so this alone makes floors and
  // walls. The shape is relative to the place.
  static Collider2D& AddThing(Vec3 place, Shape2D shape) {
    SceneObject& object = World::Get().AddObject("thing");
    object.SetPosition(place);
    return object.Add<Collider2D>(std::move(shape));
  }
  static Body2D& AddBall(Vec2 place, float radius = 0.5f) {
    return AddThing(place, Shape2D::Circle(radius)).Object().Add<Body2D>();
  }

  Physics2D& physics = Physics2D::Get();
};

// Counts events per object. It has to sit on the object whose contacts it should hear, and `onHit`
// runs after the count and the speed have been stored, so a handler may already read them.
struct Ear : Component, ContactListener2D {
  int hits = 0, partings = 0, entries = 0, exits = 0;
  Vec2 speed;
  std::function<void(Collider2D&)> onHit = [](Collider2D&) {};
  void OnCollisionEnter(const Contact2D& contact) override {
    ++hits;
    speed = contact.relativeVelocity;
    onHit(contact.other);
  }
  void OnCollisionExit(Collider2D&) override { ++partings; }
  void OnTriggerEnter(Collider2D&) override { ++entries; }
  void OnTriggerExit(Collider2D&) override { ++exits; }
};

}  // namespace

// No step runs in this test, so each query must see the latest position, turn, scale, layer and
// flags by itself.
TEST_F(PhysicsTest, QuestionsAreAnsweredForThePresentPlace) {
  Collider2D& card = AddThing({0, 0, 1}, Shape2D::Box({2, 3}));
  Collider2D& tile = AddThing({0.5f, 0}, Shape2D::Circle(1));
  // The tile comes first although it was added second: it has z 0 and the card z 1.
  EXPECT_THAT(physics.At({0.5f, 0}), ElementsAre(&tile, &card));
  EXPECT_THAT(physics.At({-0.9f, 1.4f}), ElementsAre(&card));

  // The card is 2 wide and 3 high, so it reaches to 1 and 1.5 from its centre. After a quarter
  // turn these are swapped, which puts (-0.9, 1.4) outside and (-1.4, 0.9) inside.
  card.Object().SetLocalAngle(90);
  EXPECT_THAT(physics.At({-0.9f, 1.4f}), IsEmpty());
  EXPECT_THAT(physics.At({-1.4f, 0.9f}), ElementsAre(&card));
  // A negative scale mirrors the corners and so reverses their order, which the shape must put
  // right. The turned card now reaches to 2 along y, and the z scale of 0 must not matter.
  card.Object().SetLocalScale({-2, 1, 0});
  EXPECT_THAT(physics.At({-1.4f, 1.9f}), ElementsAre(&card));
  card.Object().SetLocalScale(0);
  EXPECT_THAT(physics.At({0, 0}), ElementsAre(&tile));

  tile.Object().layer = 5;
  // `layers` is a mask with one bit per layer, so 1 admits layer 0 and leaves out the tile on
  // layer 5.
  EXPECT_THAT(physics.At({0, 0}, {.layers = 1}), IsEmpty());
  tile.isTrigger = true;
  EXPECT_THAT(physics.At({0, 0}, {.triggers = false}), IsEmpty());
  tile.SetEnabled(false);
  EXPECT_THAT(physics.At({0, 0}), IsEmpty());
}

// The colliders are added from far to near, so the order of the hits can't come from the order of
// creation.
TEST_F(PhysicsTest, RaysFindEveryColliderInOrder) {
  Collider2D& far = AddThing({10, 0}, Shape2D::Capsule({0, -2}, {0, 2}, 0.5f));
  Collider2D& near = AddThing({4, 0}, Shape2D::Polygon({{1, 0}, {0, 1}, {-1, 0}, {0, -1}}));
  Collider2D& around = AddThing({0, 0}, Shape2D::Circle(1));
  // The direction has length 5, but distances are expected in units. At height 0.25 the diamond's
  // left edge from (3, 0) to (4, 1) is met at x = 3.25, and the capsule's side at 10 - 0.5 = 9.5.
  // The ray starts inside the circle, which counts as a hit at 0.
  std::vector<RayHit2D> hits = physics.RaycastAll({0, 0.25f}, {5, 0});
  ASSERT_EQ(hits.size(), 3u);
  EXPECT_EQ(hits[0].collider, &around);
  EXPECT_EQ(hits[0].distance, 0);
  EXPECT_EQ(hits[1].collider, &near);
  EXPECT_NEAR(hits[1].distance, 3.25f, 1e-5f);
  EXPECT_NEAR(hits[1].normal.x, -std::sqrt(0.5f), 1e-5f);
  EXPECT_EQ(hits[2].collider, &far);
  EXPECT_NEAR(hits[2].distance, 9.5f, 1e-5f);
  EXPECT_EQ(physics.RaycastAll({0, 0.25f}, {5, 0}, 5).size(), 2u);
  // A ray without a direction still finds what its start lies in, and nothing elsewhere.
  EXPECT_EQ(physics.Raycast({0, 0}, {0, 0})->collider, &around);
  EXPECT_FALSE(physics.Raycast({2, 3}, {0, 0}));
  // This crosses the line on which the capsule's side lies, but only beyond its end.
  EXPECT_FALSE(physics.Raycast({9, 2.49f}, {0.1f, 1}));
}

TEST_F(PhysicsTest, OverlapsOfAllKindsOfShapes) {
  struct Case {
    Shape2D a, b;
    bool overlap;
  };
  Shape2D square = Shape2D::Box({1, 1});
  // The square's corner at (0.5, 0.5) is 0.566 from (0.9, 0.9), so a radius of 0.5 misses it and
  // 0.6 reaches it, although the bounding boxes overlap in both cases. In the last case the
  // capsule's end at (2, 0) is 0.424 from the circle's centre, more than the two radii of 0.2
  // together.
  for (const auto& [a, b, overlap] : {
           Case{square, Shape2D::Box({1, 1}, {1, 0}), false},  // neighbours on a board
           Case{square, Shape2D::Box({1, 1}, {0.99f, 0}), true},
           Case{Shape2D::Box({3, 0.2f}), Shape2D::Box({0.2f, 3}), true},  // crossed, no corner inside the other
           Case{square, Shape2D::Circle(0.5f, {0.9f, 0.9f}), false},      // round at the corner
           Case{square, Shape2D::Circle(0.6f, {0.9f, 0.9f}), true},
           Case{square, Shape2D::Circle(0.1f), true},
           Case{Shape2D::Circle(1), Shape2D::Circle(1), true},
           Case{Shape2D::Capsule({-2, 0}, {2, 0}, 0.2f), Shape2D::Capsule({0, -2}, {0, 2}, 0.2f), true},
           Case{Shape2D::Capsule({-2, 0}, {2, 0}, 0.2f), Shape2D::Circle(0.2f, {2.3f, 0.3f}), false},
       }) {
    EXPECT_EQ(a.Overlaps(b), overlap);
    // The answer must not depend on which shape is asked.
    EXPECT_EQ(b.Overlaps(a), overlap);
  }
}

TEST_F(PhysicsTest, BodiesFallHitAndRest) {
  Collider2D& floor = AddThing({0, -1}, Shape2D::Box({20, 2}));
  Body2D& ball = AddBall({0, 5});
  Ear& ear = ball.Object().Add<Ear>();
  Ear& floorEar = floor.Object().Add<Ear>();
  Step(49);
  EXPECT_EQ(ear.hits, 1);
  EXPECT_EQ(floorEar.hits, 1);
  // The floor's top is at 0 and the ball's lowest point starts at 4.5, so it lands with a speed of
  // about sqrt(2 * 9.81 * 4.5) = 9.4. The listener must get the speed from before the bounce.
  EXPECT_NEAR(ear.speed.Length(), std::sqrt(2 * 9.81f * 4.5f), 0.3f);
  Step(100);
  EXPECT_FALSE(ball.IsAwake());
  EXPECT_NEAR(floor.Bounds().Max().y, ball.Object().Position().y - 0.5f, 0.02f);

  // The floor moves down, and the ball must follow it. Then gravity turns round, and the ball must rise.
  floor.Object().SetPosition({0, -2});
  // The ball is asleep, and would hang in the air if moving a collider without a body didn't wake
  // the others.
  Step(2);
  EXPECT_TRUE(ball.IsAwake());
  EXPECT_EQ(ear.partings, 1);
  Step(200);
  // The floor's top is now at -1, and the ball's centre rests 0.5 above it.
  EXPECT_NEAR(ball.Object().Position().y, -0.5f, 0.02f);
  physics.gravity = {0, 5};
  Step(5);
  EXPECT_GT(ball.velocity.y, 0.3f);
}

// The upper ball overlaps the lower one by 0.05 from the start, so a dynamic body would be pushed
// away at once. A kinematic one must keep its place exactly, and its velocity is a stored value
// that doesn't move it.
TEST_F(PhysicsTest, KinematicBodiesKeepTheirPlaceMassAndSpeed) {
  AddThing({0, -1}, Shape2D::Box({20, 2}));
  Body2D& lower = AddBall({0, 0.5f});
  Body2D& upper = AddBall({0, 1.45f});
  upper.kind = BodyKind::Kinematic;
  upper.mass = 7.3f;
  upper.velocity = {0, 3};
  Ear& ear = upper.Object().Add<Ear>();
  Step(20);
  EXPECT_EQ(upper.Object().Position(), (Vec3{0, 1.45f}));
  EXPECT_EQ(upper.velocity, (Vec2{0, 3}));

  // Although the balls touch already, the upper one must be told about the lower one when it becomes dynamic.
  ear.hits = 0;
  // Cleared first, or the ball would take off with its stored speed once it is dynamic.
  upper.velocity = {};
  upper.kind = BodyKind::Dynamic;
  Step();
  EXPECT_EQ(ear.hits, 1);
  EXPECT_EQ(upper.mass, 7.3f);
  Step(30);
  EXPECT_GT(upper.Object().Position().y, lower.Object().Position().y + 0.3f);
  upper.velocity = {4, 4};
  upper.angularVelocity = 50;
  upper.Object().SetActive(false);
  // Switching the object off is expected to clear both speeds at once, without a step.
  EXPECT_EQ(upper.velocity, Vec2{});
  EXPECT_EQ(upper.angularVelocity, 0);
}

// Within the precision of a float, a tiny part that is far from its body has the inertia of a point.
TEST_F(PhysicsTest, ABodyMayHaveATinyPartFarAway) {
  // Without gravity or neighbours nothing may change the speed, so a deviation can only come from
  // a bad mass or inertia.
  physics.gravity = {};
  SceneObject& object = World::Get().AddObject("body");
  auto& body = object.Add<Body2D>();
  SceneObject& part = object.AddChild("part");
  auto& collider = part.Add<Collider2D>(Shape2D::Circle(0.5f));
  for (float distance : {1.f, 20.f, 100.f, 3000.f}) {
    part.SetLocalPosition({distance, distance / 3});
    for (const Shape2D& shape : {Shape2D::Circle(0.5f), Shape2D::Box({0.7f, 1})}) {
      collider.SetShapes({shape});
      // At distance 3000 the centre is at (3000, 1000), whose squared length is 10,000,000. Floats
      // of that size are 1 apart, so the part's own inertia, 0.125 per unit of mass for the
      // full-size circle, is lost entirely. The scale shrinks until the part is too thin to be
      // simulated at all.
      for (float scale = 1; scale > 1e-3f; scale *= 0.9f) {
        part.SetLocalScale(scale);
        body.velocity = {1, 0};
        Step();
        EXPECT_NEAR(body.velocity.x, 1, 1e-3f) << distance << " " << scale;
      }
    }
  }
}

TEST_F(PhysicsTest, ListenersMayDoAnything) {
  AddThing({0, -1}, Shape2D::Box({40, 2}));
  for (int i = 0; i < 12; ++i) {
    // The balls are 1.05 apart with a diameter of 1, so they meet the floor and not each other.
    // Their heights of 1, 2 and 3 make them land at different times.
    Body2D& ball = AddBall({float(i) * 1.05f, float(1 + i % 3)});
    // Capturing the reference `ball` by reference binds to the body itself, so the handler stays
    // valid after this round of the loop. The index must be copied.
    ball.Object().Add<Ear>().onHit = [i, &ball](Collider2D& other) {
      switch (i % 6) {
        case 0:
          return ball.Object().DestroyNow();
        case 1:
          return ball.Object().SetActive(false);
        case 2:
          return void(ball.kind = BodyKind::Kinematic);
        // The next step puts the body back to its last valid position and logs an error.
        case 3:
          return ball.Object().SetPosition({std::nanf(""), 0});
        // Three corners on one line have no thickness, so the collider is left without any
        // fixture.
        case 4:
          return ball.Object().Get<Collider2D>()->SetShapes({Shape2D::Polygon({{0, 0}, {1, 0}, {2, 0}})});
        // The mass is raised to the least one allowed, the infinite speed is simulated as 0, and
        // the floor, squeezed to nothing, stops carrying the balls.
        case 5:
          return void((ball.mass = -1, ball.velocity = {INFINITY, 0}, other.Object().SetLocalScale(0)));
      }
    };
  }
  Step(100);
  // One floor and twelve balls, less balls 0 and 6, which destroy themselves. Both fall from
  // height 1 and land before balls 5 and 11, from height 3, take the floor away.
  EXPECT_EQ(World::Get().Roots().size(), 11u);
}

TEST_F(PhysicsTest, LayersMaterialsAndScalesCountAtOnce) {
  Collider2D& floor = AddThing({0, -1}, Shape2D::Box({20, 2}));
  Body2D& ball = AddBall({0, 0.5f});
  // The ball must be asleep, so that the changes below also show that they wake it.
  Step(60);
  EXPECT_FALSE(ball.IsAwake());

  // The growing ball lifts itself, and doesn't report a new contact with the floor in every step.
  Ear& ear = ball.Object().Add<Ear>();
  for (int i = 1; i <= 10; ++i) {
    ball.Object().SetLocalScale(1 + float(i) * 0.1f);
    Step();
  }
  Step(50);
  // At scale 2 the radius is 1, so the centre rests at 1.
  EXPECT_NEAR(ball.Object().Position().y, 1, 0.03f);
  EXPECT_LE(ear.hits, 2);

  // The material is changed in place, so the simulation must notice the new value without a new
  // material being assigned. The ball drops 3 units, lands at about 7.7 and leaves at about 6.1.
  floor.material->bounciness = 0.8f;
  ball.Object().SetPosition({0, 4});
  Step(50);
  EXPECT_GT(ball.velocity.y, 2);

  physics.SetLayersCollide(0, 3, false);
  // The ball lies within reach of the floor, which stays on layer 0, so a contact that exists
  // already must be dropped too.
  ball.Object().layer = 3;
  Step(100);
  EXPECT_LT(ball.Object().Position().y, -5);
}

TEST_F(PhysicsTest, TriggersNeedNoBodies) {
  Collider2D& food = AddThing({3, 0}, Shape2D::Box({1, 1}));
  food.isTrigger = true;
  Collider2D& head = AddThing({0, 0}, Shape2D::Box({1, 1}));
  Ear& ear = head.Object().Add<Ear>();
  Ear& foodEar = food.Object().Add<Ear>();
  // At x = 2 the head's right edge and the food's left edge are both at 2.5, which is touching and
  // not overlapping. So the entry comes at 3, and the exit at 4, where the edges meet at 3.5.
  for (int x = 0; x < 6; ++x) {
    head.Object().SetPosition({float(x), 0});
    Step(2);
    // The comparison with a bool also demands that the count is exactly 1 from then on, so staying
    // inside for two steps must not count twice.
    EXPECT_EQ(ear.entries, x >= 3) << x;
    EXPECT_EQ(ear.exits, x >= 4) << x;
  }
  EXPECT_EQ(foodEar.entries, 1);
}

TEST_F(PhysicsTest, DrawingShowsPlacesBetweenSteps) {
  struct Viewer : FrameSystem {
    float x = 0;
    Body2D* ball;
    void Draw() override { x = ball->Object().Position().x; }
  } viewer;
  physics.gravity = {};
  // Must be set before the viewer is added to the world, as drawing follows the pointer.
  viewer.ball = &AddBall({0, 0});
  viewer.ball->velocity = {50, 0};
  World::Get().AddSystem(viewer);
  float shown = 0;
  for (int i = 0; i < 12; ++i) {
    // The ball covers one unit per step, so four frames per step should each show it 0.25 further
    // on.
    Clock::Get().Advance(PHYSICS_STEP / 4);
    World::Get().Frame();
    // Outside of drawing the object must be back at its true place, which is a whole number after
    // each step.
    EXPECT_EQ(std::fmod(viewer.ball->Object().Position().x, 1.f), 0);
    // The first frames are left out, as nothing moves before the first step.
    if (i > 4) {
      EXPECT_NEAR(viewer.x - shown, 0.25f, 1e-3f);
    }
    shown = viewer.x;
  }
  // The viewer is a local variable, so it must leave the world before the function ends.
  World::Get().RemoveSystem(viewer);
}

TEST_F(PhysicsTest, RaysAndBallsInSpace) {
  SceneObject& paddle = World::Get().AddObject("paddle");
  Collider3D& box = paddle.Add<Collider3D>(Collider3D::Box({2, 1, 4}));
  paddle.SetPosition({0, 0, 5});
  SceneObject& table = World::Get().AddObject("table");
  table.layer = 2;
  Collider3D& ball = table.Add<Collider3D>(Collider3D::Ball(1, {0, 0, 20}));

  // The box's top is at 0.5, which is 9.5 below the start. The direction has length 2, which must
  // not halve the distance; a limit of 9 is too short.
  std::optional<RayHit3D> hit = Physics3D::Raycast({0.5f, 10, 5}, {0, -2, 0}, 100);
  ASSERT_TRUE(hit);
  EXPECT_EQ(hit->collider, &box);
  EXPECT_EQ(hit->distance, 9.5f);
  EXPECT_EQ(hit->normal, (Vec3{0, 1, 0}));
  EXPECT_FALSE(Physics3D::Raycast({0.5f, 10, 5}, {0, -1, 0}, 9));
  EXPECT_FALSE(Physics3D::Raycast({0.5f, 10, 5}, {0, 1, 0}, 100));
  // The mask leaves out the paddle in between, so the ray reaches the ball's surface at 20 - 1 =
  // 19.
  EXPECT_EQ(Physics3D::Raycast({0, 0, 0}, {0, 0, 1}, 100, 1 << 2)->distance, 19);
  EXPECT_EQ(Physics3D::Raycast({0, 0, 20}, {0, 0, 1}, 100)->distance, 0);

  // The quarter turn swaps the paddle's 2 and 4, so it now spans -2 to 2 along x and 4 to 6 along
  // z. The first ball reaches in to x = 1.9, the second only to z = 6.1.
  paddle.SetRotation(Quaternion::AroundAxis({0, 1, 0}, 90));
  EXPECT_THAT(Physics3D::OverlappingBall({2.3f, 0, 5}, 0.4f), ElementsAre(&box));
  EXPECT_THAT(Physics3D::OverlappingBall({0, 0, 6.5f}, 0.4f), IsEmpty());
  EXPECT_THAT(Physics3D::OverlappingBall({0, 1.3f, 20}, 0.4f), ElementsAre(&ball));
}

TEST_F(PhysicsTest, BulletsDoNotPassThroughOthers) {
  physics.gravity = {};
  // At 95 the ball moves 1.9 units per step. The starts are spread over about that distance, so
  // that the steps end at many different places relative to the target.
  for (float start = 0; start < 2; start += 0.1f) {
    Body2D& target = AddBall({10, 0});
    Body2D& ball = AddBall({start, 0});
    ball.isBullet = true;
    ball.velocity = {95, 0};
    Step(12);
    EXPECT_LT(ball.Object().Position().x, target.Object().Position().x) << start;
    EXPECT_GT(target.velocity.x, 40) << start;
    // Both are removed so that the next round begins without leftovers in the way.
    target.Object().DestroyNow();
    ball.Object().DestroyNow();
  }
}

// A pool table: small, fast, bouncing balls that neither pass through each other nor leave.
TEST_F(PhysicsTest, HardShotStaysOnTheTable) {
  physics.gravity = {};
  auto ivory =
      std::make_shared<PhysicsMaterial>(PhysicsMaterial{.friction = 0.05f, .bounciness = 0.95f, .slowestBounce = 0.1f});
  // The inner faces of the walls are at 13 and 7 from the centre.
  for (float side : {-1.f, 1.f}) {
    AddThing({side * 15, 0}, Shape2D::Box({4, 30})).material = ivory;
    AddThing({0, side * 9}, Shape2D::Box({40, 4})).material = ivory;
  }
  std::vector<Body2D*> balls;
  auto add = [&](Vec2 place) {
    Body2D& ball = AddBall(place, 0.65f);
    ball.Object().Get<Collider2D>()->material = ivory;
    ball.linearDrag = 0.5f;
    ball.isBullet = true;
    balls.push_back(&ball);
  };
  // The cue ball must be added first, as `balls[0]` is the one that gets the shot. It is slightly
  // off the centre line, so the break isn't symmetrical.
  add({-9, 0.1f});
  for (int row = 0; row < 5; ++row) {
    // Neighbours in a row are 1.32 apart and those in adjacent rows 1.317, just over the diameter
    // of 1.3, so the rack starts without overlaps.
    for (int i = 0; i <= row; ++i) add({3 + float(row) * 1.14f, (float(i) - float(row) / 2) * 1.32f});
  }
  balls[0]->velocity = {95, 0};
  // The sum of the squared speeds stands for the energy, as the balls have equal masses. Each step
  // may exceed the one before by 2% at most, which catches collisions that create energy.
  float energy = 95 * 95 * 1.02f;
  for (int step = 0; step < 300; ++step) {
    Step();
    float now = 0;
    for (Body2D* ball : balls) now += ball->velocity.LengthSquared();
    EXPECT_LE(now, energy) << step;
    energy = now * 1.02f;
  }
  for (Body2D* ball : balls) {
    Vec2 place = ball->Object().Position().XY();
    // A ball that touches the wall has its centre at 13 - 0.65 = 12.35, or 6.35 along y, so 0.05
    // is left for overlap.
    EXPECT_LT(std::abs(place.x), 12.4f);
    EXPECT_LT(std::abs(place.y), 6.4f);
  }
  EXPECT_LT(energy, 16);
}

// A full board of the fruit game: a hundred fruits dropped one after the other into a box.
TEST_F(PhysicsTest, FullBoardComesToRest) {
  constexpr float DIAMETERS[] = {1.19f, 1.53f, 2.24f, 2.65f};
  constexpr float HALF_WIDTH = 8.35f, FLOOR = -13.6f;
  AddThing({0, FLOOR - 1}, Shape2D::Box({30, 2}));
  AddThing({-HALF_WIDTH - 1, 10}, Shape2D::Box({2, 60}));
  AddThing({HALF_WIDTH + 1, 10}, Shape2D::Box({2, 60}));
  auto slippery = std::make_shared<PhysicsMaterial>(PhysicsMaterial{.friction = 0.18f, .bounciness = 0.05f});
  ::Random random(7);
  std::vector<Body2D*> fruits;
  auto started = std::chrono::steady_clock::now();
  for (int i = 0; i < 100; ++i) {
    int kind = random.Below(int(std::size(DIAMETERS)));
    Body2D& fruit = AddBall({random.Range(-6.f, 6.f), 16}, DIAMETERS[kind] / 2);
    fruit.Object().Get<Collider2D>()->material = slippery;
    fruit.mass = 1.2f + float(kind) * 0.8f;
    fruit.gravityScale = 2;
    fruit.linearDrag = 0.1f;
    fruit.velocity = {0, -6};
    fruit.isBullet = true;
    fruits.push_back(&fruit);
    // Gives the fruit time to leave the place where the next one appears. A hundred times 15 makes
    // the 1500 steps that are added when the time per step is printed.
    Step(15);
  }
  // The limit turns a pile that doesn't settle into a failed check instead of an endless loop.
  int steps = 0;
  while (steps < 500 && std::ranges::any_of(fruits, &Body2D::IsAwake)) Step(), ++steps;
  double seconds = std::chrono::duration<double>(std::chrono::steady_clock::now() - started).count();

  float deepest = 0;
  for (Body2D* fruit : fruits) {
    Rect box = fruit->Object().Get<Collider2D>()->Bounds();
    // Positive values are depths beyond the floor or a wall; `box.x` and `box.y` are the lower
    // left corner.
    deepest = std::max({deepest, FLOOR - box.y, -HALF_WIDTH - box.x, box.Max().x - HALF_WIDTH});
    for (Body2D* other : fruits) {
      if (other == fruit) continue;
      float apart = (other->Object().Position() - fruit->Object().Position()).Length();
      // The width of a circle's bounds is its diameter, so half the sum of two widths is the
      // distance at which they just touch.
      deepest = std::max(deepest, (box.width + other->Object().Get<Collider2D>()->Bounds().width) / 2 - apart);
    }
  }
  std::printf("at rest after %.1f s, deepest overlap %.4f, %.3f ms a step\n", float(steps) * PHYSICS_STEP, deepest,
              seconds * 1000 / (steps + 1500));
  EXPECT_LT(steps, 500);
  EXPECT_LT(deepest, 0.02f);
}
