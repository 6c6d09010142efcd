/*
 * Plays levels through the screen, with taps and keys from the driver, and checks what the player
 * sees together with the state of the level, the user and the powers. The first fixture opens the
 * game from the menu at a chosen level; its helpers solve a level, lose it, or put another one in
 * its place. The second runs the game in a fake frame whose rewarded ads can be made ready or not,
 * and succeed or fail. Several tests act while tiles are still flying, so the short waits between
 * steps are part of what they check.
 */
#include "Games/Separate/64_TAPMATCH/Game.h"
#include "Games/Separate/64_TAPMATCH/LevelLoader.h"
#include "Games/Separate/64_TAPMATCH/TapMatchUser.h"
#include "Games/Separate/64_TAPMATCH/View/PowerView.h"
#include "Games/Separate/64_TAPMATCH/View/TapMatchController.h"
#include "foundation/GameUser.h"
#include "foundation/ThreadUtil.h"
#include "services/ads/AdNetwork.h"
#include "shell/playtest/FakeFrameTest.h"
#include "shell/playtest/GameTest.h"

namespace TapMatch {
namespace {

class TapMatchScreen : public GameTest {
 protected:
  // The user and the powers outlive a single test, so they are loaded again before the menu opens.
  TapMatchScreen() {
    TapMatchUser::Instance().Load();
    for (Power& power : Power::FindAll()) power.Load();
    StartToMenu({Describe()});
  }

  void Open(int levelNumber, Difficulty difficulty = Difficulty::Easy) {
    // Has to be set before the start, because the controller reads the level number in its first
    // frame.
    GameUser::FindOrInitialize(TapMatchUser::GAME_ID).levelNumber = levelNumber;
    Start(TapMatchUser::GAME_ID, difficulty);
    WaitForTheGame();
  }
  void WaitForTheGame() {
    // Long enough for the tiles to fly in and for input to be unblocked. The controller is looked
    // up each time, since every game has a new one.
    driver.Wait(3.5);
    game = World::Get().FindFirst<TapMatchController>();
  }

  LevelView& Board() const { return *game->levelView; }
  Level& Now() const { return *Board().level; }
  Vec2 PlaceOf(const Tile& tile) const { return Seen(Board().FindTileView(tile)->Object().Position()); }
  // Tapping the tiles in the reverse order of dealing clears the level.
  void Solve() {
    std::vector<Tile*> order = Now().levelInitializer->DealingOrder();
    for (auto tile = order.rbegin(); tile != order.rend(); ++tile) driver.Tap(PlaceOf(**tile));
  }
  // Taps the tile that helps least.
  void TapBadly() {
    // Counts for each accessible tile how many unsolved tiles in the tray share its icon, and taps
    // one with the lowest count. With icons 4, 4 and 7 in the tray, a 4 counts 2, a 7 counts 1 and
    // any other icon 0. At least one tile must be accessible, as min needs a range that is not
    // empty.
    std::vector<Tile*> inTray = Now().stack.UnsolvedTiles();
    auto matches = [&](const Tile* tile) { return std::ranges::count(inTray, tile->iconNumber, &Tile::iconNumber); };
    driver.Tap(PlaceOf(*std::ranges::min(Now().accessibleTiles, {}, matches)));
  }
  void Lose() {
    while (!Now().stack.IsFull()) TapBadly();
    driver.Expect("No room left!");
    // The popup does not take an answer right after it has appeared.
    driver.Wait(1);
  }
  // Replaces the current level with another one, and starts it.
  std::unique_ptr<Level> Bring(int levelNumber) {
    // The board must let go of the old level before it gets the new one.
    Board().ClearLevel();
    TileSetView& tiles = game->tileSetsView->GetTileSetView(LevelLoader::Configs().GetLevelPath(levelNumber));
    auto next = LevelLoader::LoadLevel(levelNumber, std::make_shared<GameLevelInitializer>(tiles.tileSet));
    Board().Initialize(*next, tiles);
    // Starts the board directly and not through the controller, so OnBeforePlay is not raised and
    // no powers are granted. The caller owns the returned level and must keep it for as long as
    // the board shows it.
    Board().Start(Board().AddTileViewsCo(LevelView::Arrival::AtOnce));
    Board().Start(Board().PlayCo());
    driver.Wait(0.1);
    return next;
  }
  static int Amount(Power::Type type) { return Power::FindByType(type).Amount(); }
  static int Reached() { return TapMatchUser::Instance().CurrentLevelNumberUncapped(); }

  Ref<TapMatchController> game;
};

TEST_F(TapMatchScreen, ANewPlayerIsShownATripleAndWinsTwoLevels) {
  Open(0);
  driver.Expect("Tap three matching tiles");
  std::vector<Tile*> shown = Board().whitelistedTiles;
  ASSERT_EQ(shown.size(), 3u);
  // A tile outside the triple that the lesson shows must not react.
  driver.Tap(PlaceOf(*std::ranges::max(Now().allTiles, {}, &Tile::iconNumber)));
  EXPECT_TRUE(Now().stack.NotYetUsed());
  EXPECT_EQ(LevelController::GetPlayerScore(Player::RED), 9) << "as is reported when the game is left now";

  for (const Tile* tile : shown) driver.Tap(PlaceOf(*tile));
  driver.Wait(1);
  EXPECT_FALSE(driver.Sees("Tap three matching tiles"));
  // The level starts with 9 tiles, and the triple leaves 6.
  EXPECT_TRUE(driver.Sees("6"));
  while (!Now().allTiles.empty()) TapBadly();
  driver.Expect("Well done!");
  // The stored 0 became 1 at the start, and the win made it 2.
  EXPECT_EQ(Reached(), 2);

  driver.Tap("PlayAgain");
  WaitForTheGame();
  Solve();
  driver.Expect("Well done!");
  EXPECT_EQ(Reached(), 3);
}

TEST_F(TapMatchScreen, TheFirstLessonCanBeLeftWithTheKeys) {
  // Leaves once with an untouched tray and once in the middle of the triple.
  for (int taken : {0, 2}) {
    Open(0);
    driver.Expect("Tap three matching tiles");
    driver.Wait(0.5);
    std::vector<Tile*> shown = Board().whitelistedTiles;
    for (int i = 0; i < taken; ++i) driver.Tap(PlaceOf(*shown.at(i)));
    driver.PressKey(Key::Escape);
    driver.PressKey(Key::Escape);
    driver.Expect("Cards");
    driver.Wait(1);
  }
}

TEST_F(TapMatchScreen, ATileFliesIntoTheTray) {
  Open(30);
  const Tile& tile = *Now().accessibleTiles.front();
  SceneObject& view = Board().FindTileView(tile)->Object();
  Vec2 start = view.Position().XY(), last = start;
  float longestStep = 0;
  driver.Tap(PlaceOf(tile));
  for (bool isLanding = false; !isLanding; driver.Wait(0)) {
    // The landing frame is still measured, so a jump at the very end would count as well.
    isLanding = !tile.stacking;
    longestStep = std::max(longestStep, (view.Position().XY() - std::exchange(last, view.Position().XY())).Length());
  }
  // If each step is shorter than a quarter of the way, the flight takes at least five frames.
  EXPECT_LT(longestStep, (last - start).Length() / 4);

  auto& tray = Find<LevelStackView>();
  // The window changes its shape while the tile is on its way to another slot, so the target
  // itself moves.
  tray.GetTileView(tile)->MoveToSlotPosition(tray.GetSlotPosition(6));
  app.GetWindow().Resize({375, 900});
  driver.Wait(1);
  EXPECT_LT((view.Position() - tray.GetSlotPosition(6)).XY().Length(), 0.01f) << "it slides along with the window";
}

TEST_F(TapMatchScreen, ATileWhosePlaceMovesAsItLandsSlidesThere) {
  Open(30);
  auto& tray = Find<LevelStackView>();
  Tile& first = *Now().accessibleTiles.front();
  driver.Tap(PlaceOf(first));
  driver.Wait(1);
  const Tile& tile = *Now().accessibleTiles.front();
  SceneObject& view = Board().FindTileView(tile)->Object();
  driver.Tap(PlaceOf(tile));
  while (view.Position().y > tray.GetSlotPosition(0).y + 0.01f) driver.Wait(0);
  float before = view.Position().x;
  // Removing the first tile moves the place of the second from slot 1 to slot 0 just as it arrives
  // there.
  Now().stack.Remove(first);
  driver.Wait(0);
  float way = before - tray.GetSlotPosition(0).x;
  // One frame may cover less than 70 percent of the way; a tile that jumped would cover all of it.
  EXPECT_LT(before - view.Position().x, 0.7f * way);
  driver.Wait(1);
  EXPECT_NEAR(view.Position().x, tray.GetSlotPosition(0).x, 0.01f);
}

TEST_F(TapMatchScreen, ALevelIsWonWithItsLastTileHoweverThePlayerLeaves) {
  Open(2);
  Solve();
  // The win is booked when the last tile is taken, before the level counts as finished.
  EXPECT_FALSE(Now().finished) << "tiles are still flying";
  EXPECT_EQ(GameUser(TapMatchUser::GAME_ID).levelNumber, 3) << "as it is stored";
  driver.PressKey(Key::Escape);
  driver.Expect("Well done!");
  EXPECT_EQ(Reached(), 3);
}

// Many flights and triples are under way at once.
TEST_F(TapMatchScreen, TheLargestLevelIsWonByAVeryQuickFinger) {
  Open(505);
  Solve();
  driver.Expect("Well done!");
  EXPECT_EQ(Reached(), 506);
}

TEST_F(TapMatchScreen, ADoubleTapTakesOneTile) {
  Open(60);
  std::size_t tiles = Now().allTiles.size();
  for (int i = 0; i < 6; ++i) {
    // The second tap falls on the same spot 0.2 seconds later and must not take a tile that lay
    // beneath the first. Each round therefore lowers the count by exactly one.
    Vec2 place = PlaceOf(*Now().accessibleTiles.at(i));
    driver.Tap(place);
    driver.Wait(0.2);
    driver.Tap(place);
    EXPECT_EQ(Now().allTiles.size(), --tiles);
  }
}

TEST_F(TapMatchScreen, AFullTrayIsEasedForAnAdOrGivenUp) {
  Open(200, Difficulty::Hard);
  Lose();
  driver.Tap("Go on");
  // The house ad runs for 10 seconds, and Escape must not end it early. Only after the skipped 12
  // seconds is it closed.
  driver.PressKey(Key::Escape);
  driver.Skip(12);
  driver.Tap("Close");
  std::size_t mostTiles = 0;
  float farthest = 0;
  for (int frame = 0; frame < 120; ++frame, driver.Wait(0)) {
    mostTiles = std::max(mostTiles, Now().stack.entries.size());
    for (const auto& tile : Find<LevelStackView>().itemHolderChild->Children()) {
      farthest = std::max(farthest, Seen(tile->Position()).x);
    }
  }
  // Going on completes a triple from a full tray, so for some frames it holds more than its seven
  // tiles, and afterwards fewer.
  EXPECT_GT(mostTiles, 7u);
  // The tray is 690 wide around the middle at 375 and ends at 720, so the extra tiles must not
  // stick out on the right.
  EXPECT_LT(farthest, 700) << "beside the tray";
  EXPECT_FALSE(Board().IsInputBlocked());
  EXPECT_EQ(Now().continuedCount, 1);
  EXPECT_LT(Now().stack.entries.size(), 7u);

  Lose();
  driver.Tap("Give up");
  driver.Expect("Game over");
  EXPECT_EQ(Reached(), 200);
  EXPECT_TRUE(TapMatchUser::Instance().GetPrefBool("hasEverLost", false));
}

TEST_F(TapMatchScreen, WhoStillTapsTilesDoesNotAnswerThatTheTrayIsFull) {
  // These are the places where the popup's buttons will appear. They are tapped by position,
  // because the popup is not there yet at the first taps.
  constexpr Vec2 GO_ON{375, 885}, GIVE_UP{375, 1000};
  Open(200, Difficulty::Hard);
  while (!Now().stack.IsFull()) TapBadly();
  // Sees adds 1 only while the popup is visible, so the tapping goes on until it has met the popup
  // four times.
  for (int tapsOnIt = 0; tapsOnIt < 4; tapsOnIt += driver.Sees("No room left!")) {
    driver.Tap(GO_ON);
    driver.Tap(GIVE_UP);
    driver.PressKey(Key::Escape);
    driver.Wait(0.05);
  }
  driver.Wait(0.7);
  EXPECT_FALSE(driver.Sees("Advert"));
  EXPECT_TRUE(driver.Sees("No room left!"));
  driver.PressKey(Key::Escape);
  driver.Expect("Game over");
}

TEST_F(TapMatchScreen, WhatTheGameShowsWaitsForTheQuestionWhetherToLeave) {
  // Taps a tile and opens the question while it flies. What the landing would bring up must stay
  // hidden until Escape has closed the question.
  auto askWhileATileFlies = [&](std::string_view waiting) {
    TapBadly();
    driver.Tap("Close");
    driver.Wait(2);
    EXPECT_FALSE(driver.Sees(waiting));
    driver.Expect("Leave the game?");
    driver.PressKey(Key::Escape);
    driver.Expect(waiting);
    EXPECT_FALSE(driver.Sees("Leave the game?"));
  };
  Open(200, Difficulty::Hard);
  while (Now().stack.entries.size() < 6) TapBadly();
  askWhileATileFlies("No room left!");
  driver.Tap("Give up");
  driver.Tap("Home");
  driver.Wait(2);

  Open(9, Difficulty::Hard);
  askWhileATileFlies("Completes a triple");
}

TEST_F(TapMatchScreen, PowersInQuickSuccessionLeaveEveryTileInPlay) {
  Open(60);
  std::size_t tiles = Now().allTiles.size();
  TapBadly();
  TapBadly();
  driver.Wait(0.6);
  driver.Tap("BackPower");
  // The tile is still on its way.
  driver.Tap("CompletePower");
  // The amount is still 1, so a tap during the flight back does not spend the power.
  EXPECT_EQ(Amount(Power::Type::Complete), 1);
  driver.Tap("ReshufflePower");
  driver.Wait(1.5);
  // Two tiles were taken and one came back.
  EXPECT_EQ(Now().allTiles.size(), tiles - 1);
  EXPECT_FALSE(Board().IsInputBlocked());

  driver.Tap("CompletePower");
  driver.Wait(1.5);
  // The power adds two tiles to the one in the tray, and the triple vanishes, which leaves three
  // views fewer than at the start.
  EXPECT_EQ(Board().contentChild->ChildCount(), int(tiles) - 3);
  EXPECT_TRUE(Now().stack.entries.empty());
  for (const Power& power : Power::FindAll()) EXPECT_EQ(power.Amount(), 0);
}

TEST_F(TapMatchScreen, ADoubleTapUsesAPowerOnce) {
  Open(60);
  for (int i = 0; i < 3; ++i) TapBadly();
  for (auto power : {"BackPower", "CompletePower", "ReshufflePower"}) {
    driver.Wait(1);
    driver.Tap(power);
    driver.Wait(0.25);
    driver.Tap(power);
    driver.Wait(0.5);
    // One use empties the power, so a second tap that counted would bring up an ad.
    EXPECT_FALSE(driver.Sees("Advert")) << power;
  }
  for (const Power& power : Power::FindAll()) EXPECT_EQ(power.usedCount, 1);
}

TEST_F(TapMatchScreen, WithoutAnAdNetworkAnEmptyPowerIsEarnedWithTheHouseAd) {
  Open(60, Difficulty::Hard);
  std::size_t tiles = Now().allTiles.size();
  // The second time the player is in no hurry to close the ad.
  for (double seconds : {17, 200}) {
    driver.Tap("CompletePower");
    driver.Expect("Advert");
    driver.Skip(seconds);
    driver.Tap("Close");
    driver.Wait(2);
    EXPECT_FALSE(Board().IsInputBlocked());
    // Both rounds expect the same number: the first ad's power acts at once and takes three tiles,
    // while the second one is kept and makes up the amount of 1 checked at the end.
    EXPECT_EQ(Now().allTiles.size(), tiles - 3);
  }
  EXPECT_EQ(Amount(Power::Type::Complete), 1);
}

TEST_F(TapMatchScreen, APowerIsTaughtAndFreeOnItsLevel) {
  Open(9, Difficulty::Hard);
  TapBadly();
  driver.Expect("Completes a triple");
  driver.Wait(0.5);
  // 205 is 375 - 170, the button to the left of the middle one. If it reacted, the tile would
  // leave the tray.
  driver.Tap({205, 1254});
  EXPECT_EQ(Now().stack.entries.size(), 1u) << "the other buttons are covered";
  // The first use takes two tiles to join the one in the tray, and the second a whole triple, so
  // 21 becomes 18.
  for (std::size_t left : {21, 18}) {
    driver.Tap("CompletePower");
    driver.Wait(1.5);
    EXPECT_EQ(Now().allTiles.size(), left);
  }
  EXPECT_EQ(Amount(Power::Type::Complete), 0);
  EXPECT_EQ(Amount(Power::Type::Back), 1);
}

TEST_F(TapMatchScreen, ATripleOfThreeFingersLeavesNothingToTakeBackYet) {
  Open(5);
  std::map<int, std::vector<Tile*>> byIcon;
  for (Tile* tile : Now().accessibleTiles) byIcon[tile->iconNumber].push_back(tile);
  auto triple = std::ranges::find_if(byIcon, [](const auto& entry) { return entry.second.size() >= 3; });
  ASSERT_NE(triple, byIcon.end());
  // All three fingers are down before the first is lifted, so the triple is taken almost at once.
  for (int finger : {0, 1, 2}) driver.Press(finger, PlaceOf(*triple->second[finger]));
  for (const Touch& touch : Input::Get().Touches()) Input::Get().Release(touch.source, touch.position);
  driver.Wait(2);
  // The solved triple leaves the tray as if unused, so the lesson on taking back has to wait for a
  // tile that stays.
  EXPECT_TRUE(Now().stack.NotYetUsed());
  EXPECT_FALSE(driver.Sees("Takes your last tile back"));

  TapBadly();
  driver.Expect("Takes your last tile back");
  driver.Wait(0.5);
  driver.Tap("BackPower");
  driver.Wait(1);
  EXPECT_TRUE(Now().stack.NotYetUsed());
  EXPECT_FALSE(Board().IsInputBlocked());
}

TEST_F(TapMatchScreen, OnlyAFingerThatStaysOnAnOpenBoardTakesATile) {
  Open(30);
  Vec2 first = PlaceOf(*Now().accessibleTiles.front()), last = PlaceOf(*Now().accessibleTiles.back());
  driver.Drag(first, last);
  EXPECT_FALSE(game->GameHasDoneSomething());
  driver.Tap(PlaceOf(*Now().accessibleTiles.at(1)));
  EXPECT_TRUE(game->GameHasDoneSomething());
  driver.Tap("Close");
  // The question whether to leave now lies over the board, so the next tap must not take a second
  // tile.
  driver.Wait(0.5);
  driver.Tap(first);
  EXPECT_EQ(Now().stack.entries.size(), 1u);

  driver.PressKey(Key::Escape);
  driver.Wait(0.5);
  // Two fingers share one tile and the third has another, so only two tiles join the one already
  // in the tray, which makes 3.
  driver.Press(1, first);
  driver.Press(2, first);
  driver.Press(3, last);
  for (int finger : {1, 2, 3}) driver.Release(finger);
  driver.Wait(0.05);
  EXPECT_EQ(Now().stack.entries.size(), 3u);

  // The tiles are still flying.
  VellumoGameView::instance()->OnConfirmCloseYes();
  driver.Wait(2);
  EXPECT_FALSE(game);
}

TEST_F(TapMatchScreen, TheBoardTakesAnotherLevel) {
  Open(30);
  TapBadly();
  Board().ClearLevel();
  EXPECT_TRUE(Board().IsInputBlocked());
  driver.Wait(0.5);
  EXPECT_EQ(Board().Object().GetAllInChildren<TileView>().size(), 0u);

  std::unique_ptr<Level> next = Bring(2);
  Solve();
  EXPECT_TRUE(next->remainingTiles.empty());
  // The board still refers to the level that next owns, so it is cleared before next goes.
  Board().ClearLevel();
}

TEST_F(TapMatchScreen, ALevelMayGoInTheMiddleOfAMove) {
  Open(60);
  TapBadly();
  driver.Wait(0.6);
  driver.Tap("BackPower");
  EXPECT_EQ(Amount(Power::Type::Back), 0);
  // The tile is still flying back, which must not affect the next level.
  std::unique_ptr<Level> second = Bring(61);
  std::size_t tiles = second->allTiles.size();
  driver.Tap("CompletePower");
  driver.Wait(0.45);
  // The power left over from the first level works on the second, and takes a whole triple because
  // its tray is empty.
  EXPECT_EQ(second->allTiles.size(), tiles - 3);
  // The triple is still vanishing.
  std::unique_ptr<Level> third = Bring(2);
  // Bring has already taken the second level off the board, so it can go while its triple is still
  // vanishing. The wait that follows gives any leftover movement time to touch it.
  second.reset();
  driver.Wait(2);
  EXPECT_TRUE(World::Get().FindAll<PowerView>().empty()) << "the first levels have no powers";
  EXPECT_EQ(Board().contentChild->ChildCount(), int(third->allTiles.size()));
  Board().ClearLevel();
}

TEST_F(TapMatchScreen, ALevelMayGoWhileItStillArrives) {
  // Open is not used here, because its wait would last until the tiles have arrived.
  Start(TapMatchUser::GAME_ID, Difficulty::Easy);
  // Polls for up to 5 seconds until the first tile is on the board.
  for (int tries = 0; tries < 50 && (!game || Board().contentChild->ChildCount() == 0); ++tries) {
    driver.Wait(0.1);
    game = World::Get().FindFirst<TapMatchController>();
  }
  ASSERT_EQ(Now().state, Level::State::Initializing);
  Board().ClearLevel();
  driver.Wait(2);
  EXPECT_EQ(Board().contentChild->ChildCount(), 0);
}

TEST_F(TapMatchScreen, ALevelMayGoWhileItIsTaught) {
  Open(9);
  TapBadly();
  driver.Expect("Completes a triple");
  // The lesson must go with its level, and the power has to work in the next one.
  std::unique_ptr<Level> next = Bring(30);
  driver.Wait(1);
  EXPECT_FALSE(driver.Sees("Completes a triple"));
  TapBadly();
  driver.Wait(1);
  driver.Tap("BackPower");
  driver.Wait(1);
  EXPECT_TRUE(next->stack.IsEmpty());
  Board().ClearLevel();
}

TEST_F(TapMatchScreen, TileSetsHaveNamesThatLevelsLookFor) {
  Open(30);
  EXPECT_NO_THROW(game->tileSetsView->AddTileSetView("Chapter03-Level07"));
  // Chapter and level both need two digits, and neither part may be missing.
  for (auto name : {"Chapter3", "Chapter03-Level7", "Chapter03", "Fruit"}) {
    EXPECT_THROW(game->tileSetsView->AddTileSetView(name), std::invalid_argument) << name;
  }
}

// Uses an ad network that has no ads yet.
class TapMatchAds : public FakeFrameTest<TapMatchController>, AdNetwork {
 protected:
  // The network is in place and the level number set before the game opens. The powers start empty
  // here, so each use has to be earned.
  TapMatchAds() : FakeFrameTest(Describe(), Difficulty::Hard) {
    ThreadUtil::Initialize();
    AdNetwork::Use(this);
    for (Power& power : Power::FindAll()) power.Load();
    GameUser::FindOrInitialize(TapMatchUser::GAME_ID).levelNumber = 60;
    Open();
    Frames(20);
  }
  // The network is this object itself, so it is withdrawn before it is destroyed.
  ~TapMatchAds() override { AdNetwork::Use(nullptr); }

  void Initialize(std::function<void(const std::vector<Adapter>&)>) override {}
  void SetConsent(bool) override {}
  void SetVolume(float) override {}
  // The callback is never called, so no ad ever finishes loading.
  void Load(const AdRequest&, std::function<void(std::unique_ptr<LoadedAd>, const std::string&)>) override {}
};

TEST_F(TapMatchAds, AnEmptyPowerActsOnlyForAnAdThatWasWatched) {
  const Level& level = *game->levelView->level;
  std::size_t tiles = level.allTiles.size();
  // AddPowers adds the completing power second, hence index 1.
  PowerView& complete = *game->Object().GetAllInChildren<PowerView>().at(1);
  EXPECT_TRUE(complete.availableAddChild->IsActive());

  frame.rewardedAdsAreReady = false;
  // The view needs a frame to exchange its badges.
  Frames(1);
  EXPECT_TRUE(complete.availableAddNoVideoChild->IsActive());
  EXPECT_FALSE(complete.availableAddChild->IsActive());
  complete.button->Tap();
  Frames(20);
  EXPECT_EQ(level.allTiles.size(), tiles);

  frame.rewardedAdsAreReady = true;
  frame.rewardedAdsSucceed = false;
  Frames(1);
  complete.button->Tap();
  Frames(20);
  EXPECT_EQ(level.allTiles.size(), tiles);
  frame.rewardedAdsSucceed = true;
  complete.button->Tap();
  // An impatient second tap asks for nothing more.
  complete.button->Tap();
  Frames(20);
  // Two taps still give one ad and one triple.
  EXPECT_EQ(level.allTiles.size(), tiles - 3);
  EXPECT_EQ(complete.GetPower().Amount(), 0);
}

TEST_F(TapMatchAds, ALostLevelGoesOnOnlyForAnAdThatWasWatched) {
  TapMatchGameOver& gameOver = *game->gameOver;
  gameOver.Open();
  for (bool isWatched : {false, true}) {
    frame.rewardedAdsSucceed = isWatched;
    gameOver.SaveMePressed();
    Frames(20);
    // An ad that was not watched leaves the popup open and the level as it was, so the player can
    // try again in the second round.
    EXPECT_EQ(gameOver.Object().IsActiveSelf(), !isWatched);
    EXPECT_EQ(game->levelView->level->continuedCount, int(isWatched));
  }
}

TEST_F(GameTest, TileMatchRestsWhileThePlayerThinks) {
  StartToMenu({Describe()});
  // The first level shows the pointer of its tutorial.
  Open(TapMatchUser::GAME_ID, Difficulty::Easy);
  driver.Wait(10);
  // The screen may change a few times, but nothing may move steadily.
  EXPECT_LT(PicturesIn(app, 3), 6);
}

}  // namespace
}  // namespace TapMatch
