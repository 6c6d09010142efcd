/*
 * Tests the reuse of pooled objects, movements, sets of children, drawing orders, haptics and the
 * report of a missing sound. The tests act on objects in the one shared World, let frames pass
 * where a delay matters, and check what is active, how many children exist or what was logged. The
 * fixture clears the World after each of its tests, while the haptic test has no fixture and
 * cleans up itself.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/base/Platform.h"
#include "engine/core/World.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/Canvas.h"
#include "foundation/Container.h"
#include "foundation/TestStore.h"
#include "foundation/User.h"
#include "toolkit/scene/AnimUtils.h"
#include "toolkit/scene/BehaviourExtensions.h"
#include "toolkit/scene/Children.h"
#include "toolkit/scene/ParticleSystemPool.h"
#include "toolkit/scene/SortingOrder.h"

namespace {

struct Piece : Component {
  int uses = 0;
};

// Time passes only through Frame, by 0.1 seconds unless told otherwise, so Frames(9) ends just
// before a delay of 1 second is over.
class SceneTest : public testing::Test {
 protected:
  SceneTest() { Clock::Get().DriveByHand(NEVER); }
  void TearDown() override { World::Get().Clear(); }
  static void Frame(double seconds = 0.1) {
    Clock::Get().Advance(seconds);
    World::Get().Frame();
  }
  static void Frames(int count) {
    for (int i = 0; i < count; ++i) Frame();
  }

  SceneObject& root = World::Get().AddObject("root");
};

// The template stands outside `root` and the copies go below it, so root.ChildCount() is the
// number of copies that exist. The template must be declared before `pool`, which is built from
// it.
class PoolTest : public SceneTest {
 protected:
  SceneObject templateObject{"piece"};
  Piece& original = templateObject.Add<Piece>();
  Pool<Piece> pool{root.Add<Piece>(), original};
};

}  // namespace

// ---- Pools ----

TEST_F(PoolTest, LastInFirstOut) {
  Piece& a = pool.Instantiate({1, 0, 0});
  Piece& b = pool.Instantiate();
  pool.Destroy(a);
  pool.Destroy(b);
  EXPECT_FALSE(a.Object().IsActive());

  auto countUse = [](Piece& piece) { ++piece.uses; };
  EXPECT_EQ(&pool.Instantiate(Vec3{1, 2, 0}, {.doIfReusing = countUse}), &b);
  EXPECT_EQ(b.Object().Position(), (Vec3{1, 2, 0}));
  EXPECT_TRUE(b.Object().IsActive());
  EXPECT_EQ(b.uses, 1);
  EXPECT_EQ(&pool.Instantiate(), &a);
  // Both copies are in use again, so this makes a new one, for which countUse isn't called.
  EXPECT_EQ(pool.Instantiate(Vec3{}, {.doIfReusing = countUse}).uses, 0);
}

TEST_F(PoolTest, ReturnsAfterATime) {
  Piece& shown = pool.Instantiate({}, {.autoDestroyAfter = 1});
  Piece& hidden = pool.Instantiate();
  pool.DestroyAndReturnAfterDelay(hidden, 1);
  EXPECT_FALSE(hidden.Object().IsActive());
  Frames(9);
  EXPECT_TRUE(shown.Object().IsActive());
  EXPECT_EQ(root.ChildCount(), 2);
  // `hidden` is still waiting, so the free list is empty and a third copy is made. After 1.2
  // seconds both others are back, and the last two calls need no new copy.
  pool.Instantiate();
  EXPECT_EQ(root.ChildCount(), 3) << "hidden, but not free yet";
  Frames(3);
  EXPECT_FALSE(shown.Object().IsActive());
  pool.Instantiate();
  pool.Instantiate();
  EXPECT_EQ(root.ChildCount(), 3);
}

TEST_F(PoolTest, NobodySharesAnObject) {
  TestStore log;
  Piece& piece = pool.Instantiate({}, {.autoDestroyAfter = 1});
  // Giving it back early stops the return that was due after 1 second, which would otherwise hide
  // the object during its second use.
  pool.Destroy(piece);
  pool.Instantiate();
  Frames(15);
  EXPECT_TRUE(piece.Object().IsActive()) << "the return of its first use is forgotten";

  pool.Destroy(piece);
  // This adds a line to the log, but no second entry to the free list. With two entries, both
  // calls below would hand out the same object.
  pool.Destroy(piece);
  EXPECT_EQ(log.lines.size(), 1);
  EXPECT_NE(&pool.Instantiate(), &pool.Instantiate());

  pool.Destroy(piece);
  // The piece is already free, so the delayed return is refused at once and nothing is left that
  // could hide it in its next use.
  pool.Destroy(piece, 0.5f);
  EXPECT_EQ(&pool.Instantiate(), &piece);
  Frames(10);
  EXPECT_TRUE(piece.Object().IsActive()) << "it is in use again";
}

TEST_F(PoolTest, OutlivesItsObjects) {
  Piece& inUse = pool.Instantiate();
  Piece& lost = pool.Instantiate();
  Ref free = pool.Instantiate();
  pool.Destroy(*free);
  pool.TrulyDestroyAll();
  // The free list now refers to an object that is destroyed without the pool's knowledge. The last
  // Instantiate finds that reference empty and makes a new copy.
  pool.Destroy(lost);
  lost.Object().Destroy();
  Frame();
  EXPECT_FALSE(free);
  EXPECT_EQ(root.ChildCount(), 1);
  EXPECT_NE(&pool.Instantiate(), &inUse);
}

TEST_F(SceneTest, EffectsPlayAgain) {
  SceneObject templateObject("effect");
  Particles& effect = templateObject.Add<Particles>();
  ParticleSystemPool pool(root.Add<Piece>(), effect);
  Particles& first = pool.PlayEffect({}, 1);
  Frames(15);
  EXPECT_EQ(&pool.PlayEffect({}, 1), &first);
  EXPECT_TRUE(first.IsPlaying());
}

// ---- Movements ----

TEST_F(SceneTest, BulgesComeBackToWhereTheyBegan) {
  root.SetLocalScale({2, 2, 1});
  Frame(0);
  Bulger bulger;
  bulger.Bulge(root, {}, 1);
  Frames(2);
  EXPECT_EQ(root.LocalScale().x, 2) << "too early";
  Frames(9);
  // Each bulge begins while the last one is still showing, but is measured from the scale of 2. If
  // it were measured from the scale it finds, the second would reach 2.88 * 1.44, or about 4.15.
  for (int i = 0; i < 3; ++i) {
    bulger.Bulge(root);
    Frames(4);
    EXPECT_NEAR(root.LocalScale().x, 2 * 1.44f, 1e-4f);
  }
  Frames(10);
  EXPECT_FLOAT_EQ(root.LocalScale().x, 2);
}

// ---- Sets of children ----

TEST_F(SceneTest, ChildrenComeAndGo) {
  SceneObject& pattern = root.AddChild("dot");
  pattern.Add<Piece>().uses = 7;
  auto dots = Utils::SetNumChildren<Piece>(root, 3);
  ASSERT_EQ(dots.size(), 3);
  EXPECT_EQ(dots[2]->uses, 7);
  // Surplus children are deactivated and kept, so asking for 2 afterwards brings back the same
  // object.
  EXPECT_EQ(Utils::SetNumChildren<Piece>(root, 1).size(), 1);
  EXPECT_EQ(root.ChildCount(), 3);
  EXPECT_FALSE(dots[1]->Object().IsActive());
  EXPECT_EQ(Utils::SetNumChildren<Piece>(root, 2)[1], dots[1]);
  // One dot now has two pieces and another dot is inactive, yet each of the three objects counts
  // once.
  pattern.Add<Piece>();
  EXPECT_EQ(Utils::GetChildrenOfType<Piece>(root, true).size(), 3) << "one for each object";
}

TEST_F(SceneTest, SortingOrderGoesThereAndBack) {
  auto& canvas = AddCanvas(root, "canvas");
  auto& sprite = canvas.Object().AddChild("sprite").Add<Sprite>();
  canvas.order = 10;
  sprite.order = 3;
  // The canvas moves by 5, but the sprite by twice that: 3 + 2 * 5 = 13.
  Utils::AdjustSortingOrder(root, 5);
  EXPECT_EQ(canvas.order, 15);
  EXPECT_EQ(sprite.order, 13);
  Utils::AdjustSortingOrder(root, -5);
  EXPECT_EQ(sprite.order, 3);
}

// ---- Haptics ----

TEST(Haptic, PulsesOnlyWhenThePlayerWantsThem) {
  TestStore store;
  FakePlatform platform;
  Container::instance().RegisterSingleton<User, VellumoUser>();
  auto all = [] {
    Haptic::HeavyFeedback();
    Haptic::MediumFeedback();
    Haptic::LightFeedback();
    Haptic::TrulyLightFeedback();
  };
  all();
  EXPECT_THAT(platform.pulses, testing::ElementsAre(Pulse::Heavy, Pulse::Medium, Pulse::KeyTap, Pulse::Light));
  VellumoUser::instance().hapticFeedbackEnabled = false;
  all();
  EXPECT_EQ(platform.pulses.size(), 4);
  VellumoUser::instance().hapticFeedbackEnabled = true;

  auto& owner = World::Get().AddObject("owner").Add<Piece>();
  BehaviourExtensions::DoLightHaptic(owner);
  EXPECT_EQ(platform.pulses.size(), 5);
  BehaviourExtensions::DoLightHaptic(owner, 0.2f);
  // This drops the pulse that was due after 0.2 seconds, so the count is still 5 a whole second
  // later.
  owner.Object().SetActive(false);
  Clock::Get().Advance(1);
  World::Get().Frame();
  EXPECT_EQ(platform.pulses.size(), 5);
  World::Get().Clear();
  Container::instance().Clear();
}

TEST_F(SceneTest, MissingSoundNamesWhoWantedIt) {
  TestStore log;
  auto& owner = World::Get().AddObject("owner").Add<Piece>();
  // A null sound must not stop the caller. It leaves exactly one line in the log.
  BehaviourExtensions::PlayAudio(owner, nullptr);
  EXPECT_THAT(log.lines, testing::ElementsAre(testing::EndsWith("caller: PlayAudio")));
}
