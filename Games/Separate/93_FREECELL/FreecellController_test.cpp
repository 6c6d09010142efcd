/*
 * Plays the game through its screen with simulated touches and compares the visible piles, the
 * deal in memory and the saved deal. Most tests store a small handmade deal in the slot for Hard,
 * open the game, which then resumes it, and act on its piles. Others have a real deal dealt, to
 * play it to its end or in haste. Because the game saves after every change, reading the slot back
 * also shows what would survive a quit.
 */
#include "Games/Separate/93_FREECELL/FreecellController.h"
#include "Games/Separate/93_FREECELL/Game.h"

#include "Games/Separate/93_FREECELL/FreecellDeal.h"
#include "Games/Separate/93_FREECELL/FreecellSolver.h"
#include "engine/core/Templates.h"
#include "shell/playtest/CardsTest.h"
#include "toolkit/cards/PlayedDeals.h"

namespace Freecell {
namespace {

constexpr PileId Cascade(int index) { return {PileType::Cascade, index}; }
constexpr PileId Cell(int index) { return {PileType::FreeCell, index}; }
constexpr PileId HEARTS{PileType::Foundation, int(Suit::HEARTS)};
constexpr Vec2 CLOSE{66, 64};

class FreecellScreen : public CardsTest, public testing::WithParamInterface<Difficulty> {
 protected:
  FreecellScreen() { StartToMenu({Describe()}); }

  // No card can be moved up automatically. The first cascade is a run of three cards, the second one is not a run.
  static SavedDeal Puzzle(int numMoves = 0) {
    // Five cells are what Hard has, with the locked bonus cell as the last one, Cell(4).
    SavedDeal deal{.table = Table(5), .numMoves = numMoves};
    deal.table[Cascade(0)] = {{9, Suit::SPADES}, {8, Suit::HEARTS}, {7, Suit::CLUBS}};
    // The ace lies under the five, so moving the five away sets off exactly one automatic move.
    // Several tests build on this.
    deal.table[Cascade(1)] = {{1, Suit::HEARTS}, {5, Suit::CLUBS}};
    deal.table[Cascade(2)] = {{10, Suit::DIAMONDS}};
    for (int i = 3; i < Table::CASCADE_COUNT; ++i) deal.table[Cascade(i)] = {{std::uint8_t(i), Suit::SPADES}};
    return deal;
  }
  // Has to be the name that the controller forms from the difficulty, or the stored deal wouldn't
  // be found.
  static StateLoader Slot() { return StateLoader("freecell_Hard"); }
  static void Store(const SavedDeal& deal) {
    Slot().SaveState([&] { return deal.SerializeState(); }, false);
  }
  static SavedDeal Stored() {
    std::optional<SavedDeal> deal;
    Slot().LoadState(
        [&](const std::string& text) { return (deal = SavedDeal::DeserializeState(text, 5)).has_value(); });
    return deal.value();
  }
  void GoOnWith(const SavedDeal& deal) {
    Store(deal);
    Open("93_FREECELL", Difficulty::Hard);
  }

  // The end of a deal: only these hearts are left, on the first cascade.
  static SavedDeal End(const std::vector<std::uint8_t>& hearts, int numMoves) {
    SavedDeal deal{.table = Table(5), .numMoves = numMoves};
    for (int suit = 0; suit < SUIT_COUNT; ++suit) {
      int left = Suit(suit) == Suit::HEARTS ? int(hearts.size()) : 0;
      // The hearts in hand must be the highest ones, as the foundation gets those below. For five
      // hearts, 9 to 13, it is filled from 1 to 8, and the other suits up to the king.
      for (std::uint8_t number = 1; number <= KING - left; ++number) {
        deal.table[{PileType::Foundation, suit}].Add({number, Suit(suit)});
      }
    }
    for (std::uint8_t number : hearts) deal.table[Cascade(0)].Add({number, Suit::HEARTS});
    return deal;
  }

  static FreecellController& Controller() { return Find<FreecellController>(); }
  static const SavedDeal& Now() { return Controller().Deal(); }
  static Pile& At(PileId pile) { return Controller().PileOf(pile); }
  static void ExpectAFailureAndANewDeal() {
    EXPECT_EQ(Stored().numMoves, 0);
    EXPECT_GE(Stored().loadedLevel, 0);
    // Needs an abandoned deal of more than five moves, since shorter ones leave this number as it
    // is.
    EXPECT_EQ(PlayedDeals("freecell").LevelsSinceSuccess(), 1);
    EXPECT_THAT(Statistics::GetStatistics("93_FREECELL", Difficulty::Hard),
                testing::Contains(Statistic("Percentage success", "0%")));
  }
  void WaitForAutomaticMoves() {
    // One frame passes before the first look, so that a touch made just before can take effect.
    driver.Wait(0);
    while (!Controller().CanRestartRightNow()) driver.Wait(0.1);
  }
};

TEST_P(FreecellScreen, IsPlayedToItsEnd) {
  Open("93_FREECELL", GetParam());
  WaitForAutomaticMoves();
  Random random(1);
  // Solved from the table as it is after the first automatic moves. If no solution is found,
  // value() throws and the test fails here.
  std::vector<CardMove> moves = Solver::SolveStubbornly(Now().table, 20, random).moves.value();
  for (int i = 0; i < int(moves.size()); ++i) {
    Drag(At(moves[i].source), At(moves[i].destination), moves[i].count);
    // Only the player's moves are counted, so the number keeps step with the solution even when
    // cards go up by themselves in between.
    ASSERT_EQ(Now().numMoves, i + 1);
    WaitForAutomaticMoves();
  }
  driver.Expect("Well done!");
  driver.Wait(1.5);
  driver.Tap("Next one");
  driver.Wait(4);
  EXPECT_EQ(Now().numMoves, 0);
  EXPECT_TRUE(Controller().canTap());
  EXPECT_THAT(Statistics::GetStatistics("93_FREECELL", GetParam()),
              testing::IsSupersetOf({Statistic("Boards solved", 1), Statistic("Percentage success", "100%")}));
}

INSTANTIATE_TEST_SUITE_P(All, FreecellScreen, testing::Values(Difficulty::Easy, Difficulty::Medium, Difficulty::Hard));

TEST_F(FreecellScreen, ANewGameIsDealtInFullSight) {
  Open("93_FREECELL", Difficulty::Medium);
  WaitForAutomaticMoves();
  driver.Tap("Restart");
  driver.Wait(1);
  driver.Tap("New");
  const VellumoGameView& frame = *VellumoGameView::instance();
  ASSERT_TRUE(frame.IsAsking());
  // The new cards may only be laid out once the question has gone, or they would be seen lying
  // there before they are dealt.
  for (; frame.IsAsking(); driver.Wait(0)) EXPECT_TRUE(At(Cascade(0)).cards.empty());
  driver.Wait(0.1);
  EXPECT_FALSE(At(Cascade(0)).cards.empty());
  Vec2 deck = Find<CardTable>().PlaceOf(Controller().undoButton->Object());
  // The deck is at the place of the undo button, so a card that still waits there with a visible
  // body covers the button.
  auto waits = [&](const Card* card) { return card->Place() == deck && card->Object().Find("Body")->IsActive(); };
  // Short frames make a gap of a single frame noticeable. The 30 frames below cover about 0.2
  // seconds.
  app.frameSeconds = 1 / 144.0;
  for (int frame = 0; frame < 30; ++frame, driver.Wait(0)) {
    EXPECT_GT(std::ranges::count_if(World::Get().FindAll<Card>(), waits), 0) << "the button would flicker through";
  }
}

TEST_F(FreecellScreen, UndoTakesBackAutomaticMovesOneByOneAlsoAfterAResume) {
  GoOnWith(Puzzle());
  // The five goes to the first cell and the ace follows by itself, which makes two entries in the
  // undo history but one counted move.
  Tap(At(Cascade(1)));
  WaitForAutomaticMoves();
  EXPECT_EQ(At(Cell(0)).cards.size(), 1u);
  EXPECT_EQ(At(HEARTS).cards.size(), 1u);
  Close();

  Open("93_FREECELL", Difficulty::Hard);
  driver.Tap("Continue");
  driver.Wait(1);
  driver.Tap("Undo");
  driver.Wait(1);
  EXPECT_TRUE(At(HEARTS).cards.empty()) << "the ace must not go up again";
  driver.Tap("Undo");
  // One tap too many: only the five's move is left to undo, so this one finds an empty history and
  // numUndos stays at 2.
  driver.Tap("Undo");
  driver.Wait(1);
  EXPECT_EQ(Stored().table.Cascade(1), Puzzle().table.Cascade(1));
  EXPECT_EQ(Stored().numUndos, 2);
  // An undo doesn't lower the number of moves.
  EXPECT_EQ(Stored().numMoves, 1);
}

TEST_F(FreecellScreen, WhereUndosAreCountedTheSecondOneCostsAnAd) {
  // Changed in the template, so that the controller created when the game opens already has it.
  Templates::Find("93_FREECELL")->Get<FreecellController>()->unlimitedUndos = false;
  GoOnWith(Puzzle());
  // Two moves, because the first undo is free and only the second one leads to the ad.
  for (int i : {0, 2}) Tap(At(Cascade(i)));
  driver.Tap("Undo");
  driver.Wait(1);
  EXPECT_EQ(Now().numUndos, 1);
  driver.Tap("Undo");
  driver.Expect("Advert");
  EXPECT_EQ(Now().numUndos, 1);
  driver.Wait(16);
  driver.PressKey(Key::Escape);
  driver.Wait(2);
  EXPECT_EQ(Now().numUndos, 2);
  EXPECT_TRUE(Now().lastMoves.empty());
  ExpectLying(At(Cascade(0)), Puzzle().table.Cascade(0));
}

TEST_F(FreecellScreen, HardLimitsARunUntilAnAdOpensTheBonusCell) {
  SavedDeal deal = Puzzle();
  // Three kings leave one open cell, which is enough for moving two cards one by one but not for
  // the run of three. The bonus cell makes it two cells, and then three cards can be moved.
  for (int i = 0; i < 3; ++i) deal.table[Cell(i)] = {{KING, Suit(i)}};
  GoOnWith(deal);
  Drag(At(Cascade(0)), At(Cascade(2)), 3);
  driver.Expect("To move a pile this large");
  EXPECT_EQ(Now().numMoves, 0);

  driver.Wait(11);
  driver.Tap(Seen(At(Cell(4)).Object().Position()));
  driver.Wait(16);
  driver.PressKey(Key::Escape);
  driver.Expect("Unlocked!");
  Drag(At(Cascade(0)), At(Cascade(2)), 3);
  // The ten that was there and the three cards of the run.
  EXPECT_EQ(Stored().table.Cascade(2).Count(), 4);
}

TEST_F(FreecellScreen, TheBonusCellIsOpenAlsoForWhoLeavesRightAfterTheAd) {
  GoOnWith(Puzzle());
  driver.Tap(Seen(At(Cell(4)).Object().Position()));
  driver.Expect("Advert");
  driver.Skip(16);
  // Checked while the ad is still on the screen: the unlocking must already be saved when it has
  // been seen, and not only when it is closed.
  EXPECT_TRUE(Stored().haveUnlockedExtraFreePile) << "it was seen to its end";
  driver.Tap("Close");
  driver.Wait(0.1);
  driver.Tap(CLOSE);
  driver.Expect("Cards");
  driver.Wait(1);
  Open("93_FREECELL", Difficulty::Hard);
  EXPECT_FALSE(Now().table.isBonusCellLocked);
}

TEST_F(FreecellScreen, QuickTapsOnUndoTakeBackOneMoveEach) {
  GoOnWith(Puzzle());
  for (int i : {0, 0, 2}) Tap(At(Cascade(i)));
  for (int tap = 0; tap < 3; ++tap) {
    driver.Tap("Undo");
    // Much shorter than the flight of a card, so the later taps come while cards are still moving.
    // Each of them has to wait for its turn and not get lost.
    driver.Wait(0.05);
  }
  driver.Wait(0.5);
  EXPECT_EQ(Now().numUndos, 3);
  EXPECT_EQ(Now().table.Cascade(0), Puzzle().table.Cascade(0));
}

TEST_F(FreecellScreen, HintsExplainWhatTheRulesRefuse) {
  GoOnWith(Puzzle());
  auto expectHint = [&](std::string_view text) {
    driver.Expect(text);
    driver.Skip(14);
  };
  Tap(At(Cascade(1)), 2);
  // The first attempt to take cards that are out of order stays without an explanation. Only
  // trying the same again brings the hint.
  driver.Wait(1);
  EXPECT_FALSE(driver.Sees("right order"));
  Tap(At(Cascade(1)), 2);
  expectHint("right order");
  Drag(At(Cascade(2)), At(HEARTS));
  expectHint("Only Aces");
  Drag(At(Cascade(2)), At(Cell(4)));
  expectHint("as it is locked");
  Drag(At(Cascade(0)), At(Cell(0)), 3);
  expectHint("Only one card");
  for (int i = 0; i < 2; ++i) Drag(At(Cascade(2)), At(Cascade(3)));
  expectHint("one less");
  EXPECT_EQ(Now().numMoves, 0);
}

TEST_F(FreecellScreen, WhoHasNoRoomLeftIsToldOfTheUndo) {
  SavedDeal deal = Puzzle();
  // The kings fill the four open cells and the fifth is locked, so no card can be put aside.
  for (int i = 0; i < 4; ++i) deal.table[Cell(i)] = {{KING, Suit(i)}};
  GoOnWith(deal);
  EXPECT_EQ(Stuckness(Now().table), 1);
  EXPECT_FALSE(driver.Sees("If you're stuck"));
  // The hint isn't shown at the start but has to appear within these twelve seconds, without a
  // touch.
  driver.Wait(12);
  driver.Expect("If you're stuck");
  Close();

  // A player who has undone a move knows how.
  deal.numUndos = 1;
  GoOnWith(deal);
  driver.Wait(60);
  EXPECT_FALSE(driver.Sees("If you're stuck"));
}

TEST_F(FreecellScreen, ReportsTellWhichDealItWasAndByWhichRules) {
  struct Case {
    Difficulty difficulty;
    int cells;
    bool wasFullyRandom;
    const char* deckId;
  };
  // Easy has no drag limit, which adds 10,000 to level 42. Hard has it, so only the 100,000 for a
  // fully random deal is added.
  for (const Case& c : {Case{Difficulty::Easy, 6, false, "10042"}, Case{Difficulty::Hard, 5, true, "100042"}}) {
    SavedDeal deal{.table = Table(DealOfLevel(42), c.cells), .numUndos = 3, .playTimeMs = 60'000, .loadedLevel = 42};
    deal.loadedLevelWasFullyRandom = c.wasFullyRandom;
    StateLoader("freecell_" + EnumName(c.difficulty)).SaveState([&] { return deal.SerializeState(); }, false);
    Open("93_FREECELL", c.difficulty);
    TrackingExtraInfo inf;
    Controller().FillTrackingInf(inf);
    EXPECT_EQ(inf.Json("deck_id"), c.deckId);
    EXPECT_EQ(inf.Json("num_moves"), "0");
    EXPECT_EQ(inf.Json("num_undos"), "3");
    EXPECT_EQ(inf.Json("num_hints_used"), "0");
    // Starts from the 60 seconds in the saved deal. The tolerance accepts 60 to 66, to leave time
    // for opening the game.
    EXPECT_NEAR(std::stof(inf.Json("play_time_total")), 63, 3);
    Close();
  }
}

TEST_F(FreecellScreen, ADamagedSavedDealGivesWayToANewOne) {
  // Cut off after 40 characters, so that reading it fails in the middle.
  Slot().SaveState([] { return Puzzle().SerializeState().substr(0, 40); }, false);
  Open("93_FREECELL", Difficulty::Hard);
  errors.Expect("Error deserializing state");
  errors.Expect("The text ends after");
  EXPECT_EQ(Now().numMoves, 0);
  EXPECT_GE(Now().loadedLevel, 0);
  // The new deal has to be in the slot at once, in place of the damaged one.
  EXPECT_EQ(Stored().loadedLevel, Now().loadedLevel);
  EXPECT_TRUE(Controller().canTap());
}

TEST_F(FreecellScreen, ANewGameInPlaceOfTheSavedOneCountsAsFailure) {
  // Six moves are the fewest that count towards the losing run.
  GoOnWith(Puzzle(6));
  driver.Tap("New");
  driver.Wait(4);
  ExpectAFailureAndANewDeal();
}

TEST_F(FreecellScreen, PointsComeWithEachCardThatIsPutAwayAndGoWhenItReturns) {
  Templates::Find("93_FREECELL")->Get<FreecellController>()->reachTargetPile = 10;
  GoOnWith(Puzzle());
  Tap(At(Cascade(1)));
  WaitForAutomaticMoves();
  EXPECT_EQ(Controller().GetScore(), 20) << "the five in its cell, and the ace";
  Drag(At(Cell(0)), At(Cascade(0)));
  // The five doesn't fit on the seven and returns to its cell. That landing counts like any other,
  // so 10 points are added without a move.
  EXPECT_EQ(Controller().GetScore(), 30) << "back in its cell";
  Controller().OnUndoButtonClick();
  WaitForCards();
  // The return to the cell left no entry in the history, so the undo takes back the ace and its 10
  // points.
  EXPECT_EQ(Controller().GetScore(), 20) << "the ace came down";
}

TEST_F(FreecellScreen, TheSavedDealSurvivesAnEarlyQuitAndCardsInTheHand) {
  Store(Puzzle());
  Start("93_FREECELL", Difficulty::Hard);
  while (!World::Get().FindFirst<FreecellController>()) driver.Wait(0);
  driver.Wait(0.1);
  // The controller exists but hasn't read the saved deal yet. Saving at this moment must leave the
  // slot alone.
  ASSERT_FALSE(Controller().inited);
  Controller().GameIsAboutToExit();
  EXPECT_EQ(Stored().table.Cascade(0).Count(), 3);

  driver.Wait(2);
  driver.Press(1, Grip(At(Cascade(0)), 3));
  driver.Move(1, {375, 900}, 0.3);
  Controller().GameIsAboutToPause();
  // Held cards still belong to their cascade in the table, which changes only when a move is made.
  EXPECT_EQ(Stored().table.Cascade(0).Count(), 3);
}

TEST_F(FreecellScreen, NobodyLosesAWinWhileTheLastCardsGoUp) {
  // The cards are moved up once the king is out of the way, or were on their way up when the app ended.
  for (bool isSaved : {false, true}) {
    // In the saved case the nine can go up at once and the rest follow. In the other the king lies
    // on the ten, so tapping it away starts the automatic moves: ten, jack, queen and then the
    // king.
    GoOnWith(isSaved ? End({13, 12, 11, 10, 9}, 6) : End({12, 11, 10, 13}, 0));
    if (!isSaved) driver.Tap(Grip(At(Cascade(0))));
    driver.Wait(0.1);
    ASSERT_FALSE(Now().table.IsWon());
    // None of these three inputs may interrupt the cards or lead to a new deal, as the win is
    // already booked.
    driver.Tap(CLOSE);
    driver.Tap("Restart");
    driver.PressKey(Key::Escape);
    EXPECT_FALSE(driver.Sees("Start a new game?"));
    driver.Expect("Well done!");
    driver.Wait(1);
    driver.Tap("Home");
    driver.Expect("Cards");
    driver.Wait(1);
  }
  // Two rounds, two wins: each was counted once, although the saved one was booked on loading.
  EXPECT_THAT(Statistics::GetStatistics("93_FREECELL", Difficulty::Hard),
              testing::IsSupersetOf({Statistic("Boards solved", 2), Statistic("Current streak", 2)}));
}

TEST_F(FreecellScreen, ARestartDropsTheHeldCardsAndCountsAsFailure) {
  GoOnWith(Puzzle(6));
  driver.Tap("Continue");
  driver.Wait(1);
  driver.Press(1, Grip(At(Cascade(2))));
  // The finger is still down here. Its later movement and release belong to a card of the old deal
  // and must not affect the new one.
  Controller().DoRestart();
  driver.Move(1, Grip(At(Cell(0))), 0.5);
  driver.Release(1);
  driver.Wait(2);
  WaitForAutomaticMoves();

  std::size_t cards = 0;
  for (PileId pile : Now().table.Piles()) cards += At(pile).cards.size();
  // A full deck on the piles shows that the held card was neither lost nor left over beside the
  // new cards.
  EXPECT_EQ(cards, 52u);
  ExpectAFailureAndANewDeal();
}

TEST_F(FreecellScreen, ADoubleTapMovesOneCard) {
  GoOnWith(Puzzle());
  // This position is also on the eight below the top card.
  Vec2 place = Grip(At(Cascade(0)));
  DoubleTap(At(Cascade(0)));
  // The second tap of the pair falls on the eight, which must not follow the seven. After a short
  // wait, a tap at the same place does move it.
  EXPECT_EQ(Now().numMoves, 1);
  driver.Wait(0.5);
  driver.Tap(place);
  EXPECT_EQ(Now().numMoves, 2);
}

TEST_F(FreecellScreen, ASlowTouchPlaysLikeAShortOne) {
  GoOnWith(Puzzle());
  int moves = 0;
  // Up to about half a second a touch still plays the card. The 0.8 seconds below count as picking
  // it up and putting it back.
  for (double seconds : {0.25, 0.4, 0.55}) {
    SlowTap(At(Cascade(0)), seconds);
    EXPECT_EQ(Now().numMoves, ++moves) << seconds;
  }
  SlowTap(At(Cascade(1)), 0.8);
  EXPECT_EQ(Now().numMoves, moves) << "picked up, thought about and put back";
}

TEST_F(FreecellScreen, ANewDealIsOfferedOnlyWhenAllCardsLie) {
  GoOnWith(Puzzle());
  driver.Press(1, Grip(At(Cascade(2))));
  driver.Move(1, Grip(At(Cell(0))), 0.3);
  driver.Tap("Restart");
  EXPECT_FALSE(driver.Sees("Start a new game?")) << "a card is in the hand";
  driver.Move(1, Grip(At(Cell(1))), 0.1);
  driver.Release(1);
  driver.Tap("Restart");
  EXPECT_FALSE(driver.Sees("Start a new game?")) << "a card is in the air";
  WaitForCards();
  driver.Tap("Restart");
  driver.Expect("Start a new game?");
}

TEST_F(FreecellScreen, HastyPlayLeavesTheCardsWhereTheRulesHaveThem) {
  Open("93_FREECELL", Difficulty::Hard);
  std::vector<Ref<Pile>> piles;
  for (PileId pile : Now().table.Piles()) piles.emplace_back(At(pile));
  // The bonus cell would show an ad.
  piles.pop_back();
  PlayInHaste(piles, [&] {
    // While any toast other than the undo hint is showing, the undo button does nothing, so toasts
    // are removed first.
    Controller().HideToast();
    Controller().OnUndoButtonClick();
  });
  driver.Wait(4);

  // These bounds make sure that the haste led to real moves and undos, as the comparison below
  // would also hold for an untouched deal.
  EXPECT_GT(Now().numMoves, 20);
  EXPECT_GT(Now().numUndos, 5);
  for (PileId pile : Now().table.Piles()) ExpectLying(At(pile), Stored().table[pile]);
}

TEST_F(FreecellScreen, TheLongestCascadeStaysAboveTheUndoButton) {
  SavedDeal deal{.table = Table(5)};
  // Gives 3 to 12 of one suit and then 3 to 11 of another. There is no ace or two among them, so
  // nothing goes up by itself and all 19 cards stay on the cascade.
  for (int i = 0; i < 19; ++i) deal.table[Cascade(3)].Add({std::uint8_t(i % 10 + 3), Suit(i / 10 * 2)});
  GoOnWith(deal);
  const auto& table = Find<CardTable>();
  for (Vec2Int window : {Vec2Int{750, 1334}, Vec2Int{480, 640}}) {
    app.GetWindow().Resize(window);
    driver.Wait(1);
    // The place of a card is its centre, so half its height is taken off to get the lower edge.
    EXPECT_GT(At(Cascade(3)).cards.back()->Place().y - table.CardSize().y / 2,
              table.PlaceOf(Controller().undoButton->Object()).y + 0.27f);
  }
}

}  // namespace
}  // namespace Freecell
