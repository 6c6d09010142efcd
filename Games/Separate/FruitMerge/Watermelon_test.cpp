/*
 * Tests the game on three levels. The push functions are checked as plain calculations, the game
 * itself runs in a fake frame that records calls and the end of the game, and the last tests go
 * through the app's menu with a driver. In the fake frame, Begin opens a game, Drop and Add bring
 * in fruits, and Play advances time in fixed steps. Calling Begin again closes the game and opens
 * it anew, which is how the tests for saved games leave and come back.
 */
#include "Games/Separate/FruitMerge/Game.h"
#include "Games/Separate/FruitMerge/WatermelonGame.h"
#include "engine/draw/Screen.h"
#include "foundation/ThreadUtil.h"
#include "shell/playtest/FakeFrameTest.h"
#include "shell/playtest/GameTest.h"

namespace Watermelon {
namespace {

// ---- Pushes ----

TEST(PushesTest, NeighboursMoveTheFartherTheDeeperTheyOverlap) {
  // The expected distances below belong to the default tuning, so changing a default can change
  // them.
  Tuning tuning;
  struct Case {
    Overlap overlap;
    PushCounters pusher;
    Vec2 move;
  };
  Vec2 right{1, 0}, up{0, 2};
  // The distance grows with the depth, but not in proportion: 0.1 moves nothing, 0.3 moves 0.1 and
  // 0.8 moves 0.225. Along up the same 0.8 gives 0.3375, which is 1.5 times as much although the
  // vector is twice as long. Counters matter as well: with pushedNeighbours at 45, a depth of 0.3
  // moves 0.121 instead of 0.1.
  for (const Case& c : {Case{{0.1f, right}, {}, {}},
                        {{0.3f, right}, {}, {0.1f, 0}},
                        {{0.8f, right}, {}, {0.225f, 0}},
                        {{0.8f, up}, {}, {0, 0.3375f}},
                        {{0.3f, right, false, true}, {}, {}},
                        {{0.5f, right, true}, {.sinceSpawn = 3}, {0.65f, 0}},
                        {{0.15f, right}, {.pushedNeighbours = 11}, {}},
                        {{0.3f, right}, {.pushedNeighbours = 45}, {0.121f, 0}}}) {
    Vec2 move = PushNeighbour(c.overlap, c.pusher, tuning);
    EXPECT_NEAR(move.x, c.move.x, 1e-5f) << c.overlap.depth;
    EXPECT_NEAR(move.y, c.move.y, 1e-5f) << c.overlap.depth;
  }
}

TEST(PushesTest, WallsPushBackIntoTheBox) {
  EXPECT_NEAR(PushFromWall({0, 0.3f}, {}, 1).move.y, 0.16f, 1e-5f);
  EXPECT_NEAR(PushFromWall({-0.5f, 0}, {}, 1).move.x, -0.15f, 1e-5f);
  EXPECT_NEAR(PushFromWall({0.05f, 0}, {}, 1).move.x, 0.05f, 1e-5f) << "never beyond the edge";
  EXPECT_FALSE(PushFromWall({0.03f, 0}, {}, 9).isPushed) << "a calm pile is left alone";
  // Being pushed and being moved are separate results: with fromWall at 11 the fruit still counts
  // as pushed, but the move is zero.
  WallPush pause = PushFromWall({0.5f, 0}, {.fromWall = 11}, 1);
  EXPECT_TRUE(pause.isPushed);
  EXPECT_EQ(pause.move, Vec2{});
  // These pairs pin both sides of a limit: 0.05 is close enough from a count of 21 on, and the
  // mass jumps from 0 to 6.5 between 14 and 15.
  EXPECT_TRUE(IsCloseEnough({0.05f, 0}, {.fromWall = 21}));
  EXPECT_FALSE(IsCloseEnough({0.05f, 0}, {.fromWall = 20}));
  EXPECT_EQ(MassAgainstWall({.fromWallGradual = 14}, 3), 0);
  EXPECT_EQ(MassAgainstWall({.fromWallGradual = 15}, 3), 6.5f);
}

// ---- The game ----

class WatermelonTest : public FakeFrameTest<WatermelonGame> {
 protected:
  // GoogleTest makes a new fixture for each test, so each one starts from seed 1, whatever ran
  // before it.
  WatermelonTest() : FakeFrameTest(Describe(), Difficulty::Medium) {
    ThreadUtil::Initialize();
    Random::Get().Seed(1);
  }

  // Keeps the stored games, so a second call with the same difficulty can resume what the first
  // one left. The recorded calls are cleared before Open, so calls made while opening can be
  // checked. The box belongs to the game just opened and has to be fetched again each time.
  void Begin(Difficulty difficulty = Difficulty::Medium) {
    if (game) Close();
    frame.calls.clear();
    frame.ended.reset();
    frame.difficulty = difficulty;
    Open();
    box = game->box;
  }
  // Runs 50 frames per second of play, so 0.9 seconds are 45 frames. Rounding keeps a product that
  // lands just below a whole number from losing a frame.
  static void Play(double seconds) { Frames(int(std::lround(seconds * 50)), 0.02); }
  // Taps at a world x, taking 0.08 seconds of play. The press and the release each get two frames.
  // It does not promise a new fruit: nothing falls if the next one is not ready yet.
  void Drop(float x) {
    frame.HideToast();
    Vec2 pixel = game->mainCamera->WorldToPixel({x, 0, 0}).XY();
    Input::Get().Press(Input::MOUSE, pixel);
    Play(0.04);
    Input::Get().Release(Input::MOUSE, pixel);
    Play(0.04);
  }
  // Puts a fruit straight into the box, without a tap and without using up the one in the holder.
  Fruit& Add(int kind, Vec2 place) {
    Fruit& fruit = box->CreateFruit(place, kind);
    box->Drop(fruit);
    return fruit;
  }
  // Keeps the order of AllBalls, which the checks with ElementsAre depend on.
  std::vector<int> Kinds() const {
    std::vector<int> kinds;
    for (const Ref<Fruit>& fruit : box->AllBalls()) kinds.push_back(fruit->index);
    return kinds;
  }
  float Fastest() const {
    float fastest = 0;
    for (const Ref<Fruit>& fruit : box->AllBalls()) fastest = std::max(fastest, fruit->Velocity().Length());
    return fastest;
  }
  // The depth of the deepest overlap between two fruits, or between a fruit and the box.
  float DeepestOverlap() const {
    // Starting at 0 means that gaps between fruits, which give negative values, never count. Two
    // fruits of radius 1 whose centres are 1.9 apart overlap by 0.1. For the box, the depth is how
    // far the fruit would have to move to be inside.
    float deepest = 0;
    for (const Ref<Fruit>& a : box->AllBalls()) {
      deepest = std::max(deepest, (box->GetClampedPos(a->Pos(), a->Radius()) - a->Pos()).Length());
      for (const Ref<Fruit>& b : box->AllBalls()) {
        if (a != b) deepest = std::max(deepest, a->Radius() + b->Radius() - (a->Pos() - b->Pos()).Length());
      }
    }
    return deepest;
  }

  Ref<FruitBox> box;
};

using testing::ElementsAre;
using testing::IsEmpty;

TEST_F(WatermelonTest, FingersDropOneFruitAfterTheOther) {
  Begin();
  Drop(3);
  ASSERT_EQ(box->AllBalls().size(), 1u);
  EXPECT_NEAR(box->AllBalls()[0]->Pos().x, 3, 0.1f);
  Drop(-3);
  Play(1);
  EXPECT_EQ(box->AllBalls().size(), 1u) << "the next one was not there yet";
  // The tap is far outside the box, so the fruit has to end up against the right wall, one radius
  // away from it.
  Drop(100);
  ASSERT_EQ(box->AllBalls().size(), 2u);
  EXPECT_NEAR(box->AllBalls()[1]->Pos().x, box->MaxX() - box->AllBalls()[1]->Radius(), 0.1f);
}

// Without something that tips the pile over, 45 fruits falling at x 0 could stand on each other
// and reach the line.
TEST_F(WatermelonTest, FruitsDroppedAtTheSamePlaceDoNotBalanceAsATower) {
  Begin();
  for (int drop = 0; drop < 45; ++drop) {
    Drop(0);
    Play(0.9);
  }
  EXPECT_EQ(frame.ended, std::nullopt);
}

TEST_F(WatermelonTest, FingersThatComeFromElsewhereDropNothing) {
  Begin();
  // The press begins while taps are not allowed. Allowing them before the release must not turn it
  // into a drop, but the next complete tap has to work.
  game->SetCanTap(false);
  Vec2 pixel = game->mainCamera->WorldToPixel({0, 0, 0}).XY();
  Input::Get().Press(Input::MOUSE, pixel);
  Play(0.1);
  game->SetCanTap(true);
  Play(0.1);
  Input::Get().Release(Input::MOUSE, pixel);
  Play(0.1);
  EXPECT_THAT(Kinds(), IsEmpty());
  Drop(0);
  EXPECT_EQ(Kinds().size(), 1u);
}

TEST_F(WatermelonTest, NewGamesBeginAtAnyMoment) {
  Begin();
  box->settings.numPreviewFruits = 3;
  Drop(5);
  game->Restart();
  Play(0.1);
  EXPECT_THAT(Kinds(), IsEmpty());
  EXPECT_EQ(game->verticalDottedLine->Alpha, 1);
  Drop(-5);
  EXPECT_EQ(Kinds().size(), 1u);
  for (int kind : {0, 1, 2, 3}) Add(kind, {float(kind) * 2 - 3, -5});
  Play(1);
  game->OnSweepSmallFruitsClick();
  Play(0.2);
  game->Restart();
  Play(1);
  // Looks through the whole world rather than AllBalls, so it also finds the held fruit, the
  // previews and leftovers of the interrupted sweep. Only the held one may be larger than its
  // preview size.
  auto isLarge = [&](const Fruit* fruit) { return fruit->Object().LocalScale().x > box->PreviewSize(fruit->index); };
  EXPECT_EQ(std::ranges::count_if(World::Get().FindAll<Fruit>(), isLarge), 1) << "those to come have little room";
  EXPECT_TRUE(game->canTap());
  Drop(0);
  EXPECT_EQ(Kinds().size(), 1u);
}

TEST_F(WatermelonTest, EqualFruitsBecomeALargerOne) {
  Begin();
  Add(0, {0, 0});
  Play(2);
  Add(0, {0, 0});
  Play(2);
  EXPECT_THAT(Kinds(), ElementsAre(1));
  EXPECT_EQ(game->GetScore(), 1);
  EXPECT_TRUE(box->AllBalls()[0]->IsPhysicsEnabled());
  box->Clear();
  // Kind 10 is the last one, so two of them vanish together and still bring points.
  Add(10, {-3, -8});
  Add(10, {3, -8});
  Play(3);
  EXPECT_THAT(Kinds(), IsEmpty()) << "there is nothing larger";
  EXPECT_EQ(game->GetScore(), 135);
}

TEST_F(WatermelonTest, SomeKindsStayRoundThoughTheyHaveAShape) {
  Begin();
  for (int kind : {PEACH, 5}) {
    Fruit& fruit = box->CreateFruit({}, kind);
    // The second shape is added after the fruit was created, so it can only be chosen when the
    // fruit comes back from the pool. Exactly one of the two colliders may be enabled then.
    fruit.altCollider = fruit.Object().Add<Collider2D>(Shape2D::Box({1, 0.8f}));
    box->DestroyFruit(fruit);
    Play(0.1);
    ASSERT_EQ(&box->CreateFruit({}, kind), &fruit) << "from the pool";
    EXPECT_EQ(fruit.altCollider->IsEnabled(), kind == 5);
    EXPECT_NE(fruit.altCollider->IsEnabled(), fruit.collider->IsEnabled());
  }
}

TEST_F(WatermelonTest, UndoBringsTheLastMomentBack) {
  Begin();
  Drop(-4);
  Play(2);
  std::vector<int> kinds = Kinds();
  // Noted after two seconds, when the fruit has had time to settle, so the undo has to restore the
  // resting place and not the point of the drop.
  Vec2 place = box->AllBalls()[0]->Pos();
  Drop(4);
  Play(1.5);
  game->OnUndoButtonClick();
  Play(0.5);
  EXPECT_EQ(Kinds(), kinds);
  EXPECT_NEAR((box->AllBalls()[0]->Pos() - place).Length(), 0, 0.1f);
  game->OnUndoButtonClick();
  Play(1);
  EXPECT_THAT(Kinds(), IsEmpty());
  EXPECT_THAT(frame.calls, testing::Contains("ShowRewardedAd Undo")) << "only the first one is free";
}

TEST_F(WatermelonTest, SweepTakesTheSmallFruits) {
  Begin();
  for (int kind : {5, 0, 3, 6, 1}) Add(kind, {float(kind) * 2 - 6, -5});
  Play(2);
  game->OnSweepSmallFruitsClick();
  Play(2);
  // Kinds 0, 1 and 3 are gone. The others keep the order in which they were added.
  EXPECT_THAT(Kinds(), ElementsAre(5, 6));
  EXPECT_TRUE(game->canTap());
}

TEST_F(WatermelonTest, ASweepIsDoneForWhoLeavesMeanwhile) {
  Begin();
  for (int i = 0; i < 16; ++i) Add(i % 4, {float(i % 8) * 2 - 7, float(i / 8) * 3 - 8});
  Add(6, {0, 2});
  Play(2);
  game->OnSweepSmallFruitsClick();
  Play(1);
  // Makes sure the sweep is still under way. Otherwise leaving now would not test an interrupted
  // one.
  ASSERT_GT(Kinds().size(), 5u);
  Begin();
  for (int kind : Kinds()) EXPECT_GE(kind, SMALL_KINDS);
  EXPECT_FALSE(Kinds().empty());
  game->OnResumeYes();
  Play(1);
}

TEST_F(WatermelonTest, FurtherSweepsAreEarned) {
  Begin();
  auto ad = testing::Contains("ShowRewardedAd RemoveObjects");
  // The second round checks again before its sweep, which shows that the first sweep asked for no
  // ad. The restart in between does not bring the free sweep back.
  for (int round = 0; round < 2; ++round) {
    EXPECT_THAT(frame.calls, testing::Not(ad)) << "the first one is free";
    for (int kind : {5, 0, 3, 6, 1}) Add(kind, {float(kind) * 2 - 6, -5});
    Play(2);
    game->OnSweepSmallFruitsClick();
    Play(3);
    EXPECT_THAT(Kinds(), ElementsAre(5, 6));
    game->DoRestart();
  }
  EXPECT_THAT(frame.calls, ad);
}

TEST_F(WatermelonTest, GamesGoOnWhereTheyWereLeft) {
  Begin(Difficulty::Hard);
  for (float x : {-4.f, 0.f, 4.f}) {
    Drop(x);
    Play(1.2);
  }
  std::vector<int> kinds = Kinds();
  std::vector<Vec2> places;
  for (const Ref<Fruit>& fruit : box->AllBalls()) places.push_back(fruit->Pos());
  game->GameIsAboutToPause();

  Begin(Difficulty::Hard);
  EXPECT_THAT(frame.calls, testing::Contains("ShowResumePopup"));
  EXPECT_EQ(Kinds(), kinds);
  // Nothing may move before OnResumeYes, hence the tiny tolerance although fruits could still be
  // settling.
  for (std::size_t i = 0; i < places.size(); ++i) {
    EXPECT_NEAR((box->AllBalls()[i]->Pos() - places[i]).Length(), 0, 1e-4f) << "it waits for the player";
  }
  game->OnResumeYes();
  Play(1);
  EXPECT_LT(DeepestOverlap(), 0.03f);
  Begin(Difficulty::Easy);
  EXPECT_THAT(Kinds(), IsEmpty()) << "each difficulty has its own game";
}

// The fruits merge in the corner, where the new one has the least room.
TEST_F(WatermelonTest, AGameThatIsLeftWhileFruitsMergeComesBackCalmly) {
  Begin(Difficulty::Hard);
  constexpr int KIND = 9;
  // The first fruit touches both the left wall and the floor, with one smaller fruit on top of it
  // and another beside that one. The second fruit of the same kind is added two radii to the
  // right, so they touch and merge into kind 10.
  float radius = box->fruitSizes[KIND] / 2, left = box->MinX() + radius, ground = box->BottomY() + radius;
  Add(KIND, {left, ground});
  Add(KIND - 1, {left, ground + 2 * radius});
  Add(KIND - 2, {left + 1.6f * radius, ground + 2 * radius});
  Play(1.5);
  Add(KIND, {left + 2 * radius, ground});
  // Goes on frame by frame, for at most a second, and stops as soon as the new fruit exists. The
  // game is then closed while that fruit is at its newest.
  for (int step = 0; step < 50 && !std::ranges::count(Kinds(), KIND + 1); ++step) Play(0.02);
  ASSERT_EQ(Kinds().size(), 3u);

  Begin(Difficulty::Hard);
  game->OnResumeYes();
  for (int step = 0; step < 100; ++step) {
    std::vector<Vec2> places;
    for (const Ref<Fruit>& fruit : box->AllBalls()) places.push_back(fruit->Pos());
    Play(0.02);
    // Compares each fruit with its own place one frame earlier. The indices stay valid because the
    // three fruits are of different kinds and cannot merge.
    for (std::size_t i = 0; i < places.size(); ++i) {
      EXPECT_LT((box->AllBalls()[i]->Pos() - places[i]).Length(), 1.2f) << step;
    }
  }
}

TEST_F(WatermelonTest, AnUndoAndANewGameAreKeptAtOnce) {
  auto saved = [] {
    std::string state;
    StateLoader("watermelon_Medium").LoadState([&](const std::string& text) {
      state = text;
      return true;
    });
    return state;
  };
  // The stored text is read before the pause, which saves too. If both texts are equal, the action
  // had already saved everything by itself.
  auto expectToBeKept = [&] {
    std::string kept = saved();
    game->GameIsAboutToPause();
    EXPECT_EQ(kept, saved());
  };
  Begin();
  Drop(0);
  Play(2);
  game->OnUndoButtonClick();
  expectToBeKept();
  game->DoRestart();
  expectToBeKept();
}

TEST_F(WatermelonTest, TheWaitBeforeGoingOnIsNoTimeAboveTheLine) {
  Begin();
  Drop(-5);
  Play(2);
  // Set up as if this fruit had long been dropped and its time out of bounds had just started. The
  // 8 seconds before OnResumeYes must not be added to that time.
  Fruit& high = Add(5, {0, 9});
  high.timeSinceDropped.reset();
  high.timeOutOfBounds.emplace();
  high.Velocity() = {};
  game->GameIsAboutToPause();
  Begin();
  Play(8);
  game->OnResumeYes();
  Play(5);
  EXPECT_FALSE(frame.ended);
}

TEST_F(WatermelonTest, AFullBoxEndsItsOwnGameOnly) {
  for (bool restarts : {false, true}) {
    Begin();
    for (int i = 0; i < 6; ++i) Add(10 - i % 3, {float(i % 2) * 6 - 3, float(i) * 10 - 8});
    // Writes a save first, so that finding none after the end proves that the end removed it.
    game->GameIsAboutToPause();
    for (int second = 0; second < 30 && !box->IsFrozen(); ++second) Play(1);
    ASSERT_TRUE(game->boardFull->IsActive());
    EXPECT_FALSE(StateLoader("watermelon_Medium").LoadState([](const std::string&) { return true; }));
    if (restarts) game->DoRestart();
    Play(4);
    // The end is reported some time after the box freezes. A restart in between has to cancel it.
    EXPECT_EQ(frame.ended.has_value(), !restarts);
  }
}

TEST_F(WatermelonTest, AnUndoEarnedJustBeforeARestartTakesNothingFromTheNewGame) {
  Begin();
  for (int undo = 0; undo < 2; ++undo) {
    Play(1);
    Drop(0);
    Play(1);
    // The second undo is the one that has to be earned. The restart follows at once, so whatever
    // arrives late must leave the first fruit of the new game alone.
    game->OnUndoButtonClick();
  }
  game->DoRestart();
  Play(1);
  Drop(0);
  EXPECT_EQ(Kinds().size(), 1u);
}

TEST_F(WatermelonTest, TheBoxMakesRoomForABanner) {
  Begin();
  auto floorPixel = [&] { return game->mainCamera->WorldToPixel({0, box->BottomY(), 0}).y; };
  // The banner takes the lowest tenth of the screen, and pixel heights count from the bottom, so
  // the floor has to appear above that value.
  float plain = floorPixel(), banner = Screen::Get().Size().y / 10;
  game->OnBannerHeight(banner);
  Play(0.1);
  EXPECT_GT(floorPixel(), banner);
  game->OnBannerHeight(0);
  Play(0.1);
  EXPECT_FLOAT_EQ(floorPixel(), plain);
}

// Players have saved games in this form.
TEST(WatermelonSaves, StoredFormStays) {
  SavedBoard board;
  board.currentFruit.index = 1;
  board.nextPreviewFruits.resize(1);
  // The fields are set by position, so their order matters. This fruit has the id 6, which
  // newlySpawnedFruits and lastDroppedFruitId refer to.
  board.allBalls = {{3, {0.5f, -1.25f, 0}, {0, 0, 0.6f, 0.8f}, {0.25f, -2}, 30, 6, 40, 3, 2, 1, {}, {}}};
  board.numMoves = 12;
  board.ballN = 7;
  board.newlySpawnedFruits = {6};
  board.score = 345;
  board.currentHighestIndex = 5;
  board.dropX = -0.75f;
  board.lastDropFruitCollisionPoint = Vec2{0.5f, 2};
  board.lastDroppedFruitId = 6;
  // Both directions are checked. If this fails after a change to SavedBoard, adapting the text
  // would only hide that games already stored can no longer be read.
  std::string text =
      "BAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAg/AAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAQAAAAAAAAAAAAAAAAAAAAAAAAAAAA"
      "AAAAAAAAA4PAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAEAAMAAAA8DAAA6vAAAAAAAAAAAAAAAAamZG/0MzM9DAAAoPAAAAADAAw"
      "HkBAAAQUAwBAQBAwAAAMAAAAHAAAABAAGAAAAZFAAAKAAAg+NAAAwPAAAAA1AAAAQWeIAA";
  EXPECT_EQ(board.ToText(), text);
  EXPECT_EQ(SavedBoard::FromText(text)->ToText(), text);

  // This text was saved after half a minute of play.
  std::optional<SavedCounters> counters = SavedCounters::FromText("CADAAAABAAAABAA4DC");
  ASSERT_TRUE(counters);
  EXPECT_EQ(std::tuple(counters->numUndosRemaining, counters->numUndos, counters->numSweeps), std::tuple(2, 3, 1));
  EXPECT_NEAR(double(counters->timeSoFarOnThisGame->Ms()), 30000, 5000);

  // A missing state is written as null rather than left out, and reading the text and writing it
  // again must give the same characters.
  std::string whole = R"({"mainState":"main","extraState":"extra","prevState":{"state":"before","dropX":0.5,)"
                      R"("newNextPreviewIndex":3},"prevPrevState":null})";
  EXPECT_EQ(ToJson(SaveStateInf{"main", "extra", StateInf{"before", 0.5f, 3}}), whole);
  EXPECT_EQ(ToJson(FromJson<SaveStateInf>(whole)), whole);
}

TEST_F(WatermelonTest, DamagedGamesAreNotLoaded) {
  SavedBoard board;
  EXPECT_FALSE(SavedBoard::FromText(board.ToText())) << "the first drop would leave no fruit to hold";
  board.nextPreviewFruits.resize(1);
  board.allBalls.resize(1);
  board.allBalls[0].ballId = 4;
  board.newlySpawnedFruits = {4};
  std::string text = board.ToText();
  // The board has to load once before it is damaged, so that each rejection below comes from the
  // one thing that was changed.
  ASSERT_TRUE(SavedBoard::FromText(text));
  EXPECT_EQ(SavedBoard::FromText(text)->ToText(), text);
  EXPECT_FALSE(SavedBoard::FromText(text.substr(0, text.size() / 2)));
  board.allBalls[0].velocity.x = std::nanf("");
  EXPECT_FALSE(SavedBoard::FromText(board.ToText()));
  // Repairs the velocity, so that the id 5, which no fruit on the board has, is the only fault
  // left.
  board.allBalls[0].velocity.x = 1;
  board.newlySpawnedFruits = {5};
  EXPECT_FALSE(SavedBoard::FromText(board.ToText()));
  // What was logged before the first frame is only written now.
  Frame();
  for (auto reason : {"no fruit to come", "fruit that is nowhere", "not on the board", "#DESERIALIZE"}) {
    errors.Expect(reason);
  }
}

TEST_F(WatermelonTest, PlaysByItself) {
  Begin();
  game->AutoDropBalls(5);
  Play(2);
  EXPECT_FALSE(game->doingVirtualPlaying);
  // Each merge removes fruits but adds to the score, so the sum shows that five were dropped even
  // if some have merged already.
  EXPECT_GE(box->AllBalls().size() + std::size_t(game->GetScore()), 5u);
  game->AutoPlayTillJiggle(2, 0, true);
  for (int minute = 0; minute < 60 && game->doingVirtualPlaying; ++minute) Play(60);
  EXPECT_FALSE(game->doingVirtualPlaying);
  EXPECT_GT(game->GetScore(), 100);
}

TEST_F(WatermelonTest, ASeedRepeatsAGame) {
  std::vector<Vec2> before;
  for (int round = 0; round < 3; ++round) {
    // A stored game would be resumed and spoil the comparison. The seed is set before Begin
    // because the game may draw numbers while it opens, and the drops below draw from the same
    // source.
    Store::Get().DeleteAll();
    Random::Get().Seed(7);
    Begin();
    for (int drop = 0; drop < 20; ++drop) {
      Drop(Random::Get().Range(-7.5f, 7.5f));
      Play(0.8);
    }
    std::vector<Vec2> places;
    for (const Ref<Fruit>& fruit : box->AllBalls()) places.push_back(fruit->Pos());
    if (round > 0) {
      // Compared exactly, without a tolerance: the smallest difference in the simulation makes
      // this fail. The first round only records.
      EXPECT_EQ(places, before);
    }
    before = places;
  }
}

// Plays whole games, each with different variants of the tuning, and sometimes lets the pile come to rest.
TEST_F(WatermelonTest, FruitsSettleInFullBoxes) {
  constexpr float STILL = 0.1f;
  float deepest = 0, longest = 0, total = 0;
  int drops = 0, rests = 0;
  for (int round = 0; round < 6; ++round) {
    Store::Get().DeleteAll();
    Random::Get().Seed(round);
    Begin(Difficulty(round % 3));
    for (int drop = 1; !game->gameWon() && drop < 600; ++drop, ++drops) {
      Drop(Random::Get().Range(-7.5f, 7.5f));
      Play(0.7);
      // The pile is measured after each 20th drop only, so in between it is hit again before it
      // has to be at rest.
      if (drop % 20 != 0) continue;
      float seconds = 0;
      // Waits in steps of 0.1 seconds and gives up after 30. Giving up still fails the test, since
      // the longest wait has to stay below 15.
      for (; seconds < 30 && Fastest() > STILL; seconds += 0.1f) Play(0.1);
      // A fruit that was just created by a merge is fixed while it grows.
      Play(0.5);
      // A box that filled up during the wait ends the round without being measured.
      if (box->IsFrozen()) break;
      ++rests;
      total += seconds;
      longest = std::max(longest, seconds);
      deepest = std::max(deepest, DeepestOverlap());
    }
    std::printf("round %d: %d fruits, score %d, jumps %d, large overlaps %d, heavier %d\n", round,
                int(box->AllBalls().size()), int(game->GetScore()), box->diagnostics.jumpingCount,
                box->diagnostics.largeOverlappingCount, box->diagnostics.timesMadeLowerBallsHeavier);
  }
  std::printf("%d drops, %d rests after %.1f s, at most %.1f s; deepest overlap %.3f\n", drops, rests,
              total / float(rests), longest, deepest);
  // Without enough rests the two limits below would pass while proving nothing.
  EXPECT_GT(rests, 20);
  EXPECT_LT(longest, 15);
  EXPECT_LT(deepest, 0.1f);
}

TEST_F(WatermelonTest, RedoDropsTheFruitWhereItFellOnce) {
  Begin();
  Drop(3);
  Play(2);
  std::vector<int> kinds = Kinds();
  float x = box->AllBalls()[0]->Pos().x;
  game->OnUndoButtonClick();
  Play(1);
  ASSERT_THAT(Kinds(), IsEmpty());
  // The first click brings the fruit back. The second one has nothing left to redo and must not
  // add another.
  for (int click = 0; click < 2; ++click) {
    game->OnRedoButtonClick();
    Play(2);
    ASSERT_EQ(Kinds(), kinds);
  }
  EXPECT_NEAR(box->AllBalls()[0]->Pos().x, x, 0.3f);
}

TEST_F(GameTest, FruitMergeEndsWhenTheBoxIsFull) {
  StartToMenu({Describe()});
  Open("FruitMerge", Difficulty::Easy);
  driver.Tap({375, 700});
  driver.Wait(1);
  // The reference is used again after PlayAgain, since the same box is emptied for the new game.
  FruitBox& box = *World::Get().FindFirst<FruitBox>();
  for (int i = 0; i < 6; ++i) box.Drop(box.CreateFruit({float(i % 2) * 6 - 3, float(i) * 10 - 8}, 10 - i % 3));
  // True as long as at least one of the two buttons does not show its inactive look. Once the box
  // is full, both have to show it.
  auto canUseHelp = [&game = Find<WatermelonGame>()] {
    return !game.undoButton->inactive->IsActive() || !game.sweepButton->inactive->IsActive();
  };
  EXPECT_TRUE(canUseHelp());
  driver.Expect("The box is full!");
  EXPECT_TRUE(Hears("sounds/failure"));
  EXPECT_FALSE(canUseHelp());
  driver.Expect("Game over");
  driver.Tap("PlayAgain");
  driver.Wait(1);
  EXPECT_TRUE(box.AllBalls().empty());
}

TEST_F(GameTest, FruitMergeKeepsTheScoreInSightWhenADropIsTakenBack) {
  StartToMenu({Describe()});
  Open("FruitMerge", Difficulty::Easy);
  Find<WatermelonGame>().SetScore(194);
  driver.Tap({375, 700});
  driver.Wait(1);
  driver.Tap("Undo");
  driver.Wait(0.1);
  // Checked 0.1 seconds after the undo, while the drop is still being taken back, to catch a score
  // that disappears for a moment.
  EXPECT_EQ(VellumoGameView::instance()->gameScore->scoreText->Text(), "194");
  driver.Wait(1);
  EXPECT_TRUE(Find<FruitBox>().AllBalls().empty());
}

TEST_F(GameTest, FruitMergeRestsWhileThePlayerThinks) {
  StartToMenu({Describe()});
  Open("FruitMerge", Difficulty::Easy);
  for (int drop = 0; drop < 24; ++drop) {
    // The taps move from x 115 to 621 in steps of 22, spreading the fruits over the box.
    driver.Tap({115 + 22 * float(drop), 700});
    driver.Wait(1.2);
  }
  driver.Wait(12);
  // Hardly anything changes on the screen.
  EXPECT_LT(PicturesIn(app, 3), 6);
}

}  // namespace
}  // namespace Watermelon
