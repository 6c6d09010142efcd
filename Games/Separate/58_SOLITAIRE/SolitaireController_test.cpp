/*
 * Checks the scoring and move rules on a bare Game, and the controller by playing in the running
 * app. The screen tests open a game with Begin, act through simulated fingers, and compare the
 * piles on screen with the table of the Game. WayToWin finds a winning list of steps for the
 * current deal, and Play carries out one of them. Timing matters in many tests: WaitForCards lets
 * the cards come to rest, and where it is left out the cards are meant to be still in motion.
 */
#include "Games/Separate/58_SOLITAIRE/SolitaireController.h"
#include "Games/Separate/58_SOLITAIRE/Game.h"

#include "Games/Separate/58_SOLITAIRE/SolitaireDeal.h"
#include "Games/Separate/58_SOLITAIRE/SolitairePlayer.h"
#include "foundation/TemporalHighscores.h"
#include "shell/playtest/CardsTest.h"
#include "toolkit/cards/PlayedDeals.h"

namespace Solitaire {
namespace {

using Steps = std::vector<std::optional<CardMove>>;

constexpr PileId STOCK{PileType::Stock}, SPADES{PileType::Foundation, int(Suit::SPADES)};
constexpr PileId Column(int index) { return {PileType::Tableau, index}; }
bool NoneIsLocked(PileId) { return false; }

// Deal 1 has the ace of spades on its fourth column, and the queen of diamonds on top of its stock.
TEST(SolitaireGame, ScoresWhereCardsLandAndNeverFallsBelowZero) {
  Game game(ShuffleGreenFelt(1), 1,
            {.reachGamePile = 5, .reachTargetPile = 10, .revealCard = -1, .resetBigPile = {-100}});
  game.TapStock();
  game.MoveCards({STOCK, Column(4)});
  game.Undo();
  EXPECT_EQ(game.Score(), 5) << "the points of a card from the stock stay";

  // Gives 10 points for the foundation on top of the 5. It also turns over the five of diamonds,
  // which matters for the undo below.
  game.MoveCards({Column(3), SPADES});
  EXPECT_EQ(game.LastMove()->ToString(), "type:NormalMove, movedCards:[AS], sourcePile:g3, destPile:t3, revealed:5D");
  EXPECT_EQ(game.Score(), 15);
  // A card that returns to its own pile neither scores nor counts as a move.
  game.MoveCards({SPADES, SPADES});
  EXPECT_EQ(game.Score(), 15);
  // The draw and two moves. The undo has neither added nor removed one.
  EXPECT_EQ(game.NumMoves(), 3);
  game.Undo();
  // The undo takes back the 10 points and charges 1 for the card that had been revealed: 15 - 10 -
  // 1 = 4.
  EXPECT_EQ(game.Score(), 4);
  EXPECT_FALSE(game.CanUndo());

  while (!game.GetTable().IsEverythingDrawn()) game.TapStock();
  EXPECT_TRUE(game.CanUndo());
  // Starting over costs at least 100 points, far more than the 4 that are left, so the score stops
  // at 0.
  game.TapStock();
  EXPECT_FALSE(game.CanUndo());
  EXPECT_EQ(game.Score(), 0);
}

TEST(SolitaireGame, ATapPrefersTheFoundationAndPassesOverBusyPiles) {
  Game game(ShuffleGreenFelt(1), 1, {});
  CardInfo ace{1, Suit::SPADES}, three{3, Suit::DIAMONDS};
  EXPECT_EQ(game.GetFirstAvailablePosition(Column(3), ace, 1, NoneIsLocked), SPADES);
  // With its foundation locked the ace has nowhere to go, as no column of this deal takes it.
  EXPECT_EQ(game.GetFirstAvailablePosition(Column(3), ace, 1, [](PileId pile) { return pile == SPADES; }),
            std::nullopt);
  // The foundation of diamonds is empty and refuses a three, so the search goes on to the columns.
  EXPECT_EQ(game.GetFirstAvailablePosition(Column(6), three, 1, NoneIsLocked), Column(2));
}

class SolitaireScreen : public CardsTest, public testing::WithParamInterface<Difficulty> {
 protected:
  void Begin(Difficulty difficulty) {
    StartToMenu({Describe()});
    Open("58_SOLITAIRE", difficulty);
  }

  static SolitaireController& Controller() { return Find<SolitaireController>(); }
  // Refers to the game of the current screen, so it has to be called again after another game is
  // opened.
  static const Game& Now() { return Controller().GetGame(); }

  // A single attempt may give up, so it tries until one wins. All attempts share one random
  // sequence with a fixed seed, which makes the result repeatable for a given deal. An empty step
  // stands for a tap on the stock.
  static Steps WayToWin() {
    Random random(1);
    for (int attempt = 0; attempt < 100'000; ++attempt) {
      Steps steps;
      if (PlayLikeAPerson(Now().GetTable(), random, [&](auto step) { steps.push_back(step); })) return steps;
    }
    throw std::logic_error("The deal can't be won");
  }
  void Play(const std::optional<CardMove>& step) {
    if (!step) return TapStock();
    Drag(Controller().PileOf(step->source), Controller().PileOf(step->destination), step->count);
  }
  void TapStock() { Tap(*Controller().bigPile); }

  // Works on its own copy of the game, so trying the moves leaves the real one untouched. Each
  // round plays the card that the one before has uncovered.
  static bool CanTapAway(Game game, PileId pile, int count) {
    for (; count > 0; --count) {
      std::optional<CardInfo> card = game.GetTable().TopCard(pile);
      std::optional<PileId> to = card ? game.GetFirstAvailablePosition(pile, *card, 1, NoneIsLocked) : std::nullopt;
      if (!to) return false;
      game.MoveCards({pile, *to});
    }
    return true;
  }
  // Returns a pile from which this many taps would play a card each. Draws cards until there is one.
  const Pile& PlayablePile(int taps = 1) {
    std::vector<PileId> piles{STOCK};
    for (int i = 0; i < Table::COLUMN_COUNT; ++i) piles.push_back(Column(i));
    // Each draw is a real tap and counts as a move, so callers read NumMoves after this search.
    // The limit makes a deal without playable cards fail instead of looping forever.
    for (int draw = 0; draw < 50; ++draw, TapStock()) {
      auto found = std::ranges::find_if(piles, [&](PileId pile) { return CanTapAway(Now(), pile, taps); });
      if (found != piles.end()) return Controller().PileOf(*found);
    }
    throw std::logic_error("No card can be played");
  }
};

TEST_P(SolitaireScreen, IsPlayedToItsEnd) {
  // Starts at 2, so that the 0 at the end proves that the win has reset it.
  PlayedDeals("solitaire").UpdateLevelsSinceSuccess(2);
  Begin(GetParam());
  int moves = 0;
  for (const auto& step : WayToWin()) {
    Play(step);
    // A step that the screen refuses or plays twice is caught here at once, rather than as a game
    // that doesn't end.
    ASSERT_EQ(Now().NumMoves(), ++moves);
  }
  // Gives the last cards time to go up.
  driver.Wait(5);
  driver.Expect("Well done!");
  for (const Ref<Pile>& foundation : Controller().targetPiles) EXPECT_EQ(foundation->cards.size(), 13u);
  EXPECT_EQ(Controller().GetScore(), Now().Score());
  EXPECT_EQ(PlayedDeals("solitaire").LevelsSinceSuccess(), 0);

  driver.Wait(1);
  driver.Tap("Play again");
  driver.Wait(4);
  EXPECT_EQ(Now().NumMoves(), 0);
  // The finished deal and the one that was just dealt.
  EXPECT_EQ(PlayedDeals("solitaire").RecentLevels().size(), 2u);
}

INSTANTIATE_TEST_SUITE_P(All, SolitaireScreen, testing::Values(Difficulty::Easy, Difficulty::Medium, Difficulty::Hard));

TEST_F(SolitaireScreen, TheLastMoveBringsTheWinAndAllItsPoints) {
  PlayedDeals("solitaire").UpdateLevelsSinceSuccess(2);
  Begin(Difficulty::Easy);
  Steps steps = WayToWin();
  // A game is won by moving a card, so the last step can't be an empty one.
  CardMove last = steps.back().value();
  steps.pop_back();
  for (const auto& step : steps) Play(step);
  // Drags through the driver without waiting afterwards, so that the checks below see the win
  // before the cards have landed.
  driver.Drag(Grip(Controller().PileOf(last.source), last.count), Grip(Controller().PileOf(last.destination)), 0.22);
  ASSERT_TRUE(Find<CardTable>().IsLocked()) << "the cards are still in the air";
  // Read before the remaining cards go up. It must already equal the score that the game has at
  // the end.
  std::int64_t stored = TemporalHighscores("58_SOLITAIRE", int(Difficulty::Easy)).GetAllTime();
  EXPECT_EQ(PlayedDeals("solitaire").LevelsSinceSuccess(), 0);
  driver.PressKey(Key::Escape);
  driver.Expect("Well done!");
  EXPECT_EQ(stored, Now().Score());
}

TEST_F(SolitaireScreen, AQuestionTakesTheCardsOutOfTheHand) {
  Begin(Difficulty::Easy);
  TapStock();
  WaitForCards();
  const Pile& column = *Controller().gamePiles[2];
  // Finger 1 keeps holding the card while another one taps the button.
  driver.Press(1, Grip(column));
  driver.Move(1, Grip(*Controller().window), 0.3);
  driver.Tap("Close");
  driver.Expect("Leave");
  driver.Release(1);
  WaitForCards();
  // The card was over the drawn cards when the question came up. It must be back in its column,
  // where the table still has it.
  ExpectLying(column, Now().GetTable().Column(2));
}

TEST_F(SolitaireScreen, ASlowTouchAndADoubleTapPlayOneCard) {
  Begin(Difficulty::Easy);
  for (double seconds : {0.25, 0.4, 0.55}) {
    const Pile& pile = PlayablePile();
    int moves = Now().NumMoves();
    SlowTap(pile, seconds);
    EXPECT_EQ(Now().NumMoves(), moves + 1) << seconds;
  }
  // Two taps here could play a card each, so a second tap that got through would show in the
  // number of moves.
  const Pile& pile = PlayablePile(2);
  int moves = Now().NumMoves();
  DoubleTap(pile);
  EXPECT_EQ(Now().NumMoves(), moves + 1);
}

TEST_F(SolitaireScreen, ACardThatIsDraggedOntoAColumnIsHeard) {
  Begin(Difficulty::Easy);
  auto goesOntoAColumn = [](const auto& step) { return step && step->destination.type == PileType::Tableau; };
  Steps steps = WayToWin();
  auto drop = std::ranges::find_if(steps, goesOntoAColumn);
  // Plays up to and including the first step that ends on a column.
  for (auto step = steps.begin(); step <= drop; ++step) Play(*step);
  auto hasPlayed = [](const AudioSource* source) { return source->clip == FindClip("sounds/card-settle"); };
  EXPECT_TRUE(std::ranges::any_of(World::Get().FindAll<AudioSource>(), hasPlayed));
}

TEST_F(SolitaireScreen, ACardThatFliesBackToItsFoundationScoresNothing) {
  Begin(Difficulty::Easy);
  const auto& foundations = Controller().targetPiles;
  // The first foundation that holds a card, looked up afresh with each call.
  auto filled = [&] { return std::ranges::find_if(foundations, [](auto& pile) { return !pile->cards.empty(); }); };
  Steps steps = WayToWin();
  // Stops as soon as a foundation has its first card, which is why one card is expected there at
  // the end.
  for (auto step = steps.begin(); filled() == foundations.end(); ++step) Play(*step);
  const Pile& foundation = **filled();
  int score = Now().Score();
  EXPECT_GT(score, 0);
  for (int drop = 0; drop < 3; ++drop) {
    // Pulls the card away and lets go where it can only return. Repeating it would show points
    // that add up.
    driver.Drag(Grip(foundation), {375, 1100}, 0.22);
    WaitForCards();
  }
  EXPECT_EQ(foundation.cards.size(), 1u);
  EXPECT_EQ(Controller().GetScore(), score);
}

TEST_F(SolitaireScreen, UndoWaitsForTheCardsAndIsFreeOnce) {
  Begin(Difficulty::Easy);
  driver.Tap(Grip(*Controller().bigPile));
  // Calls the handler directly while the drawn card is still flying. The undo must be ignored and
  // remain possible.
  Controller().OnUndoButtonClick();
  EXPECT_TRUE(Now().CanUndo()) << "a card is in the air";
  WaitForCards();
  driver.Press(1, Grip(*Controller().window));
  driver.Tap("Undo");
  driver.Wait(0.3);
  EXPECT_TRUE(Now().CanUndo()) << "a card is in the hand";
  driver.Release(1);
  driver.Wait(0.6);

  // With the cards at rest and none in the hand, the free undo works.
  driver.Tap("Undo");
  EXPECT_TRUE(Controller().window->cards.empty());
  driver.Wait(0.6);
  TapStock();
  // The free undo is spent and none has been earned, so this one has to be paid for with an
  // advert.
  driver.Tap("Undo");
  driver.Expect("Advert");
  driver.Wait(1);
  TapStock();
  EXPECT_EQ(Controller().window->cards.size(), 1u) << "touches on a popup don't reach the table";
  driver.Wait(15);
  driver.PressKey(Key::Escape);
  driver.Wait(0.5);
  // This tap comes too early and is ignored. Otherwise the undo that the advert has earned would undo this draw
  // instead.
  TapStock();
  driver.Wait(1.5);
  EXPECT_TRUE(Controller().window->cards.empty());
}

TEST_F(SolitaireScreen, TheStockKeepsUpWithQuickTapsButStartsOverOnlyAtRest) {
  Begin(Difficulty::Hard);
  // Eight taps draw the 24 cards, three at a time. The ninth would start over, but the last cards
  // are still moving, so it does nothing.
  for (int tap = 0; tap < 9; ++tap) driver.Tap(Grip(*Controller().bigPile));
  EXPECT_EQ(Controller().window->cards.size(), 24u);
  WaitForCards();
  // Keeps the card itself, not its place, as the next press sends it back to the stock.
  const Card& top = *Controller().window->cards.back();
  driver.Press(1, Grip(*Controller().bigPile));
  // As the cards go back, none may be drawn above the one that was on top until now.
  for (const Ref<Card>& card : Controller().bigPile->cards) {
    EXPECT_LE(card->Order(), top.Order()) << "no other face flashes up";
  }
  driver.Release(1);
  WaitForCards();
  EXPECT_EQ(Controller().bigPile->cards.size(), 24u);
  driver.Tap("Undo");
  // The undo of a recycled stock is refused with a warning in the log.
  EXPECT_THAT(store.lines, testing::Contains("W DoUndo() - Can't undo this"));
}

TEST_F(SolitaireScreen, HastyPlayLeavesTheCardsWhereTheRulesHaveThem) {
  Begin(Difficulty::Medium);
  SolitaireController& game = Controller();
  std::vector<Ref<Pile>> piles{game.bigPile, game.window, game.window, game.window, game.targetPiles[0]};
  piles.insert(piles.end(), game.gamePiles.begin(), game.gamePiles.end());
  PlayInHaste(piles, [] {});
  WaitForCards();

  // Shows that the hasty touches really led to moves, as otherwise the comparisons below would
  // prove little.
  EXPECT_GT(Now().NumMoves(), 20);
  const Table& table = Now().GetTable();
  // The table keeps the stock in one list, and its cards up to WindowEnd are the drawn ones.
  ExpectLying(*game.window, std::span(table.Stock()).first(table.WindowEnd() + 1));
  for (int i = 0; i < SUIT_COUNT; ++i) ExpectLying(*game.targetPiles[i], table.Foundation(Suit(i)));
  for (int i = 0; i < Table::COLUMN_COUNT; ++i) ExpectLying(*game.gamePiles[i], table.Column(i));
}

TEST_F(SolitaireScreen, ColumnsAreLongerAsSoonAsTheWindowIs) {
  Begin(Difficulty::Easy);
  const Pile& column = *Controller().gamePiles.back();
  // Measured from the place of the pile down to its last card. As y grows upwards, the result is
  // positive.
  auto length = [&] { return column.Place().y - column.cards.back()->Place().y; };
  float before = length();
  // No move follows, so the column has to be laid out again on account of the new size alone.
  app.GetWindow().Resize({375, 900});
  driver.Wait(1);
  EXPECT_GT(length(), before);
}

TEST_F(SolitaireScreen, APlayerWhoIsStuckGetsANewDeal) {
  Begin(Difficulty::Easy);
  for (int games = 1; games <= 2; ++games) {
    // 14 moves are just enough for the game to count as failed.
    for (int i = 0; i < 14; ++i) TapStock();
    driver.Tap("Close");
    driver.Tap("Leave");
    driver.Wait(2);
    Open("58_SOLITAIRE", Difficulty::Easy);
    EXPECT_EQ(Now().NumMoves(), 0);
    EXPECT_EQ(PlayedDeals("solitaire").LevelsSinceSuccess(), games);
    // One more than the games that were left, because the new deal is remembered as soon as it is
    // chosen.
    EXPECT_EQ(int(PlayedDeals("solitaire").RecentLevels().size()), games + 1);
  }
}

TEST_F(SolitaireScreen, ReportsTellWhichDealItWas) {
  Begin(Difficulty::Easy);
  TrackingExtraInfo inf;
  Controller().FillTrackingInf(inf);
  // The deal on the screen is the last one that was remembered.
  EXPECT_EQ(inf.Json("deck_id"), std::to_string(PlayedDeals("solitaire").RecentLevels().back()));
}

TEST_F(SolitaireScreen, AHintTellsWhatEmptyFoundationsTake) {
  Begin(Difficulty::Easy);
  // An ace would be accepted by its foundation, and no hint would appear. At the start the
  // foundations are empty, as the hint requires.
  auto isNoAce = [](const Ref<Pile>& column) { return column->cards.back()->info.number > 1; };
  Drag(**std::ranges::find_if(Controller().gamePiles, isNoAce), *Controller().targetPiles[0]);
  driver.Expect("Only Aces can be placed on an empty top square!");
  EXPECT_EQ(Now().NumMoves(), 0);
}

TEST_F(SolitaireScreen, OnlyAGameThatWasReallyTriedCountsAsFailed) {
  Begin(Difficulty::Easy);
  for (int moves : {13, 14}) {
    for (int i = 0; i < moves; ++i) TapStock();
    driver.Tap("Close");
    driver.Tap("Leave");
    driver.Wait(2);
    // Leaving after 13 moves keeps the count at 0, and leaving after 14 raises it to 1.
    EXPECT_EQ(PlayedDeals("solitaire").LevelsSinceSuccess(), moves - 13);
    Open("58_SOLITAIRE", Difficulty::Easy);
  }
}

}  // namespace
}  // namespace Solitaire
