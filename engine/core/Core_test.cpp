/*
 * Checks in what order the engine calls components, what copying an object does to their members,
 * how positions follow parents, and when routines go on or end. The world and the clock are shared
 * by the tests, so the fixture empties the world before and after each and drives the clock by
 * hand: Frame moves it on, by 0.02 seconds unless told otherwise. Witness writes its callbacks to
 * a common list, routines of Player write letters to its log, and the tests compare these traces
 * between frames.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/World.h"

using testing::ElementsAre;

namespace {

std::vector<std::string> calls;

struct Witness : Component {
  Witness() = default;
  explicit Witness(std::string name) : name(std::move(name)) {}
  std::string name = "w";
  void Say(const char* what) const { calls.push_back(name + " " + what); }
  void OnCreate() override { Say("create"); }
  void OnEnable() override { Say("enable"); }
  void OnFirstFrame() override { Say("first"); }
  void OnFrame() override { Say("frame"); }
  void OnDisable() override { Say("disable"); }
  void OnDestroy() override { Say("destroy"); }
};

struct Tile : Component {
  Ref<Tile> left;
  Ref<Tile> outside;
  std::vector<Ref<Tile>> all;
  Event<int> onTap;
  Transient<int> flights;
  int taps = 0;
  void Tap(int times) { taps += times; }
  void TapSeven() { taps += 7; }
};

class WorldTest : public testing::Test {
 protected:
  void SetUp() override {
    World::Get().Clear();
    calls.clear();
    Clock::Get().DriveByHand(NEVER);
  }
  void TearDown() override { World::Get().Clear(); }
  static void Frame(double seconds = 0.02) {
    Clock::Get().Advance(seconds);
    World::Get().Frame();
  }
};

}  // namespace

TEST_F(WorldTest, CallbacksComeInTheirOrder) {
  World::Get().LoadScene("Main", [](SceneObject& scene) {
    SceneObject& parent = scene.AddChild("parent");
    parent.Add<Witness>("parent");
    parent.AddChild("child").Add<Witness>("child");
    SceneObject& late = parent.AddChild("late");
    late.Add<Witness>("late");
    // The object gets no create, although its witness was added before this: the callbacks wait
    // until the function that builds the scene has returned.
    late.SetActive(false);
  });
  EXPECT_THAT(calls, ElementsAre("parent create", "parent enable", "child create", "child enable"));
  calls.clear();
  Frame();
  EXPECT_THAT(calls, ElementsAre("parent first", "child first", "parent frame", "child frame"));
  calls.clear();

  SceneObject* parent = World::Get().Roots("Main")[0];
  parent->Find("late")->SetActive(true);
  EXPECT_THAT(calls, ElementsAre("late create", "late enable"));
  calls.clear();
  parent->Find("child")->Get<Witness>()->SetEnabled(false);
  Frame();
  EXPECT_THAT(calls, ElementsAre("child disable", "late first", "parent frame", "late frame"));
  calls.clear();

  Ref<SceneObject> held = parent;
  // The parent lives until the frame ends and still gets that frame's call. Then the whole tree is
  // disabled before anything in it is destroyed; child was disabled earlier and only gets its
  // destroy.
  parent->Destroy();
  EXPECT_TRUE(held);
  Frame();
  EXPECT_FALSE(held);
  EXPECT_THAT(calls, ElementsAre("parent frame", "late frame", "parent disable", "late disable", "parent destroy",
                                 "child destroy", "late destroy"));
}

TEST_F(WorldTest, ACopyGoesWithItsScene) {
  World::Get().LoadScene("Match", [](SceneObject& scene) { scene.AddChild("board").AddChild("piece"); });
  // The copy has no parent, so it isn't the board that takes it along when the scene is unloaded,
  // but its membership of that scene.
  Ref<SceneObject> copy = Instantiate(World::Get().Roots("Match")[0]->Child(0));
  World::Get().UnloadScene("Match");
  EXPECT_TRUE(copy);
  Frame();
  EXPECT_FALSE(copy);
}

TEST_F(WorldTest, CopyLeadsIntoItself) {
  SceneObject outside("outside");
  SceneObject board("board");
  Tile& stranger = outside.Add<Tile>();
  Tile* first = nullptr;
  for (int i = 0; i < 3; ++i) {
    Tile& tile = board.AddChild("tile").Add<Tile>();
    tile.left = first;
    tile.outside = stranger;
    tile.onTap.Bind(&tile, &Tile::Tap);
    tile.onTap.Bind(&tile, &Tile::TapSeven);
    tile.onTap.Bind(&tile, &Tile::Tap, 100);
    // A plain function, which the copy doesn't take over: called from there, it would raise the
    // taps of stranger.
    tile.onTap.Add([&](int) { ++stranger.taps; });
    *tile.flights = 3;
    if (!first) first = &tile;
    first->all.emplace_back(tile);
  }
  SceneObject& copy = Instantiate(board);
  Tile* tile = copy.Child(2).Get<Tile>();
  tile->onTap.Raise(1);
  // The bound listeners of the copy call the copy: 1 from Tap, 7 from TapSeven and 100 from the
  // Tap with a fixed argument.
  EXPECT_EQ(tile->taps, 108);
  EXPECT_EQ(board.Child(2).Get<Tile>()->taps, 0);
  EXPECT_EQ(stranger.taps, 0);
  EXPECT_EQ(*tile->flights, 0);
  EXPECT_EQ(tile->left, copy.Child(0).Get<Tile>());
  EXPECT_EQ(copy.Child(0).Get<Tile>()->all[2], tile);
  EXPECT_EQ(tile->outside, &stranger);

  Tile& twin = Instantiate(*tile, &copy);
  EXPECT_EQ(&twin.Object(), &copy.Child(3));
  EXPECT_EQ(twin.taps, 108);
}

TEST_F(WorldTest, PlacesSurviveTurnsFlatScalesAndNewParents) {
  SceneObject& a = World::Get().AddObject("a");
  SceneObject& b = a.AddChild("b");
  a.SetLocalPosition({1, 2, 3});
  a.SetLocalAngle(90);
  a.SetLocalScale({2, 2, 0});
  b.SetLocalPosition({1, 0, 5});
  // (1, 0, 5) scaled is (2, 0, 0), turned by 90 degrees (0, 2, 0), and moved by the position of a
  // (1, 4, 3).
  EXPECT_LT((b.Position() - Vec3{1, 4, 3}).Length(), 1e-5f);
  // A scale of 0 can't be undone, so the z of 5 is lost and 0 comes back.
  EXPECT_LT((a.ToLocal({1, 4, 3}) - Vec3{1, 0, 0}).Length(), 1e-5f);
  b.SetParent(nullptr);
  EXPECT_LT((b.Position() - Vec3{1, 4, 3}).Length(), 1e-5f);
  b.SetParent(&a, Keep::LocalPlace);
  a.SetLocalPosition({0, 0, 0});
  EXPECT_LT((b.Position() - a.ToWorld(b.LocalPosition())).Length(), 1e-5f);
  // b is a child of a, so this would close a circle and is refused.
  a.SetParent(&b);
  EXPECT_EQ(a.Parent(), nullptr);
}

namespace {

struct Player : Component {
  std::string log;
  RoutineHandle inner;

  Routine Inner() {
    log += "a";
    co_await NextFrame();
    log += "b";
  }
  Routine Fails() {
    co_await NextFrame();
    throw std::runtime_error("lost a card");
  }
  Routine Outer() {
    co_await Inner();
    log += "c";
    try {
      co_await Fails();
    } catch (const std::runtime_error&) {
      log += "d";
    }
    co_await Seconds(0.1f);
    log += "e";
    bool met = co_await UntilOrAfter(0.1f, [] { return false; });
    log += met ? "!" : "f";
  }
  Routine WaitFor(RoutineHandle other) {
    co_await other;
    log += "z";
  }
  Routine SwitchOff(bool atOnce) {
    // Its destructor shows when the routine's locals are gone, even if the routine is dropped at a
    // wait.
    struct Guard {
      std::string& log;
      ~Guard() { log += "~"; }
    } guard{log};
    if (!atOnce) co_await NextFrame();
    // The routine isn't cut off here, in the middle of its own code, but at its next wait.
    Object().SetActive(false);
    log += "g";
    co_await NextFrame();
    log += "never";
  }
};

}  // namespace

TEST_F(WorldTest, RoutinesWaitFailAndEnd) {
  Player& player = World::Get().AddObject("player").Add<Player>();
  player.Start(player.Outer());
  EXPECT_EQ(player.log, "a");
  Frame();
  EXPECT_EQ(player.log, "abc");
  Frame();
  EXPECT_EQ(player.log, "abcd");
  // Five frames make 0.1 seconds only up to rounding, so the log is checked after four and after
  // six.
  for (int i = 0; i < 4; ++i) Frame();
  EXPECT_EQ(player.log, "abcd");
  for (int i = 0; i < 2; ++i) Frame();
  EXPECT_EQ(player.log, "abcde");
  for (int i = 0; i < 6; ++i) Frame();
  EXPECT_EQ(player.log, "abcdef");
}

TEST_F(WorldTest, ARoutineBeginsAtOnceWhateverNumbersItGets) {
  static int got = 0;
  struct Free {
    static Routine Get(int number, double) {
      got = number;
      co_return;
    }
  };
  World::Get().AddObject("player").Add<Player>().Start(Free::Get(3, 1e9));
  EXPECT_EQ(got, 3);
}

TEST_F(WorldTest, RoutineGoesOnInTheFrameInWhichAnotherFails) {
  Player& player = World::Get().AddObject("player").Add<Player>();
  Player& other = World::Get().AddObject("other").Add<Player>();
  // In every frame the waiting routine runs before the one that it waits for.
  RoutineHandle outer = player.Start([](Player* p, Player* o) -> Routine {
    // The players are parameters, which are copied into the routine. Captures would be gone by the
    // time it goes on, as they belong to the temporary lambda.
    co_await NextFrame();
    RoutineHandle failing = o->Start(o->Fails());
    co_await failing;
    p->log += "after";
  }(&player, &other));
  Frame();
  EXPECT_EQ(player.log, "");
  // The waiting routine finds the other still running, then that one throws. The first must go on
  // in this same frame, and without getting the exception.
  Frame();
  EXPECT_EQ(player.log, "after");
  EXPECT_FALSE(outer.IsRunning());
}

TEST_F(WorldTest, RoutineEndsWithItsObjectsActivity) {
  for (bool atOnce : {false, true}) {
    Player& player = World::Get().AddObject("player").Add<Player>();
    RoutineHandle routine = player.Start(player.SwitchOff(atOnce));
    Frame();
    EXPECT_EQ(player.log, "g~");
    EXPECT_FALSE(routine.IsRunning());
    player.Object().SetActive(true);
    Frame();
    EXPECT_EQ(player.log, "g~");
  }
}

TEST_F(WorldTest, RoutineOfAFarewellEndsWithIt) {
  struct Leaving : Component {
    explicit Leaving(int* steps) : steps(steps) {}
    void OnDestroy() override { Start(Count(steps)); }
    static Routine Count(int* steps) {
      // Counts once before the first wait. The object stays active, so it is the end of the
      // component that must stop the routine.
      for (;; co_await NextFrame()) ++*steps;
    }
    int* steps;
  };
  int steps = 0;
  World::Get().AddObject("object").Add<Leaving>(&steps).Destroy();
  for (int i = 0; i < 3; ++i) Frame();
  EXPECT_EQ(steps, 1);
}

TEST_F(WorldTest, ExceptionsAndDestructionInCallbacksLeaveTheRestRunning) {
  struct Bomb : Component {
    void OnFrame() override {
      // Destroys the component inside its own callback, so nothing after this may touch its
      // members.
      Object().DestroyNow();
      throw std::runtime_error("boom");
    }
  };
  World::Get().AddObject("bomb").Add<Bomb>();
  World::Get().AddObject("witness").Add<Witness>();
  Frame();
  Frame();
  EXPECT_EQ(std::ranges::count(calls, "w frame"), 2);
  EXPECT_EQ(World::Get().Roots().size(), 1u);
}

// A second copy of a singleton disables itself, and must still know that when it is destroyed.
TEST_F(WorldTest, AComponentKeepsItsSwitchUntilItIsGone) {
  struct Single : Component {
    explicit Single(bool* wasEnabled) : wasEnabled(wasEnabled) {}
    void OnDestroy() override { *wasEnabled = IsEnabled(); }
    bool* wasEnabled;
  };
  // The starting values are the opposite of the expected ones, so a missing OnDestroy is noticed.
  bool first = false, second = true;
  SceneObject& object = World::Get().AddObject("object");
  Ref<Single> single = object.Add<Single>(&first);
  Single& other = object.Add<Single>(&second);
  other.SetEnabled(false);
  single->Destroy();
  other.Destroy();
  EXPECT_TRUE(single);
  Frame();
  EXPECT_FALSE(single);
  EXPECT_TRUE(first);
  EXPECT_FALSE(second);
}

TEST_F(WorldTest, ChildrenThatLeaveAtTheEndTakeNobodysFarewell) {
  struct Saved : Component {
    void OnDestroy() override {
      calls.push_back("saved");
      // Changes the parent's list of children while they are being destroyed, which mustn't make a
      // or b be skipped.
      Object().SetParent(nullptr);
    }
  };
  SceneObject& parent = World::Get().AddObject("parent");
  parent.AddChild("pooled").Add<Saved>();
  parent.AddChild("a").Add<Witness>("a");
  SceneObject& b = parent.AddChild("b");
  b.Add<Witness>("b");
  b.AddChild("c").Add<Witness>("c");
  calls.clear();
  parent.DestroyNow();
  EXPECT_THAT(calls,
              ElementsAre("a disable", "b disable", "c disable", "saved", "a destroy", "b destroy", "c destroy"));
  // The root that is left is pooled, which moved out in time.
  EXPECT_EQ(World::Get().Roots().size(), 1u);
}
