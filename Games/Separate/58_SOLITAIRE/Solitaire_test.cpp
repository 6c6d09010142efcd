/*
 * Checks the rules of the table, the simulated player, the level files and the choice of deals.
 * The deals come from ShuffleGreenFelt by number and the random generators have fixed seeds, so
 * each run gives the same results. Many expected values are cards of deal 1, which the first test
 * spells out: its columns and its stock are the key to reading the table tests. Several of those
 * make moves that the rules forbid, which works because Apply doesn't check them.
 */
#include <gtest/gtest.h>

#include "Games/Separate/58_SOLITAIRE/SolitaireDeal.h"
#include "Games/Separate/58_SOLITAIRE/SolitaireLevels.h"
#include "Games/Separate/58_SOLITAIRE/SolitairePlayer.h"

namespace Solitaire {
namespace {

// The cast is needed because braces don't accept an int for a narrower type.
CardInfo Card(int number, Suit suit) { return {std::uint8_t(number), suit}; }
PileId Column(int index) { return {PileType::Tableau, index}; }
PileId Foundation(Suit suit) { return {PileType::Foundation, int(suit)}; }
constexpr PileId STOCK{PileType::Stock, 0};

// Lists the cards from the first to the last, so the top card of a column is at the end.
template <class Cards>
std::string Text(const Cards& cards) {
  std::string text;
  for (CardInfo card : cards) text += (text.empty() ? "" : " ") + card.ToString();
  return text;
}

// The level files store their rates by deal number, so a shuffle that gave other cards for a
// number would make them describe the wrong deals. That is why the cards are written out here.
TEST(SolitaireDeal, IsTheSameForTheSameNumber) {
  Table table(ShuffleGreenFelt(1), 1);
  std::string columns;
  for (int i = 0; i < Table::COLUMN_COUNT; ++i) columns += Text(table.Column(i)) + ", ";
  EXPECT_EQ(columns, "6S, 9H 5C, 6D JD 4C, 2D 8C 5D AS, 7S 10H 3S KD KC, 7H KS 2H JC 2S 8D, 5S QH 6H 4D QS 10C 3D, ");
  EXPECT_EQ(Text(table.Stock()), "QD AC KH 3H 8S 2C 10D 5H JS 3C JH AH 9S 4H 7C 6C 8H 9C 10S AD 4S QC 9D 7D");
  Table zero(ShuffleGreenFelt(0), 1);
  EXPECT_EQ(Text(zero.Column(0)) + ", " + Text(zero.Column(1)) + ", " + Text(zero.Column(2)), "6S, 5S QH, 4S JH 6H");
}

TEST(SolitaireTable, ColumnsTakeKingsAndDescendingColours) {
  Table table(ShuffleGreenFelt(1), 1);
  EXPECT_TRUE(table.CanPlaceHere(Card(5, Suit::HEARTS), Column(0)));
  EXPECT_FALSE(table.CanPlaceHere(Card(5, Suit::SPADES), Column(0)));
  EXPECT_FALSE(table.CanPlaceHere(Card(2, Suit::SPADES), Foundation(Suit::SPADES)));

  // The ace uncovers the five of diamonds, which goes on the six of spades and uncovers the eight of clubs.
  EXPECT_EQ(table.HiddenCount(3), 3);
  EXPECT_EQ(table.Apply({Column(3), Foundation(Suit::SPADES)}), Card(5, Suit::DIAMONDS));
  EXPECT_EQ(table.Apply({Column(3), Column(0)}), Card(8, Suit::CLUBS));
  EXPECT_EQ(table.HiddenCount(3), 1);
  EXPECT_TRUE(table.CanPlaceHere(Card(2, Suit::SPADES), Foundation(Suit::SPADES)));

  // The four of clubs follows, and all three cards move as one.
  table.Apply({Column(2), Column(0)});
  EXPECT_EQ(Text(table.Column(0)), "6S 5D 4C");
  // A six doesn't fit on the king of clubs, but this is a quick way to empty the column. Nothing
  // is revealed, since column 0 has no hidden cards.
  EXPECT_EQ(table.Apply({Column(0), Column(4), 3}), std::nullopt);
  EXPECT_TRUE(table.CanPlaceHere(Card(13, Suit::CLUBS), Column(0)));
  EXPECT_FALSE(table.CanPlaceHere(Card(12, Suit::CLUBS), Column(0)));
}

struct Window {
  int start, end;
  bool operator==(const Window&) const = default;
};
Window WindowOf(const Table& table) { return {table.WindowStart(), table.WindowEnd()}; }

TEST(SolitaireTable, ShowsTheLastThreeCardsDrawn) {
  Table easy(ShuffleGreenFelt(1), 1);
  easy.Draw();
  EXPECT_EQ(WindowOf(easy), (Window{0, 0}));
  // Four draws reach index 3, and the window keeps the last three cards, 1 to 3.
  for (int i = 0; i < 3; ++i) easy.Draw();
  EXPECT_EQ(WindowOf(easy), (Window{1, 3}));

  Table medium(ShuffleGreenFelt(1), 2);
  // Eleven draws of two cards end at index 21. The twelfth reaches 23, the last of the 24 cards.
  for (int i = 0; i < 11; ++i) medium.Draw();
  EXPECT_EQ(WindowOf(medium), (Window{19, 21}));
  medium.Draw();
  EXPECT_EQ(WindowOf(medium), (Window{21, 23}));
  EXPECT_TRUE(medium.IsEverythingDrawn());
  std::string before = Text(medium.Stock());
  medium.Recycle();
  EXPECT_EQ(medium.OpenStockCard(), std::nullopt);
  EXPECT_EQ(Text(medium.Stock()), before);
}

TEST(SolitaireTable, TakingFromTheWindowShowsTheCardBelow) {
  Table table(ShuffleGreenFelt(1), 1);
  // The fifth card of the stock is the eight of spades, at index 4. Once it is taken, the window
  // slides back to 1 to 3 instead of shrinking.
  for (int i = 0; i < 5; ++i) table.Draw();
  ASSERT_EQ(table.OpenStockCard(), Card(8, Suit::SPADES));
  CardMove move{STOCK, Column(1)};
  table.Apply(move);
  EXPECT_EQ(table.OpenStockCard(), Card(3, Suit::HEARTS));
  EXPECT_EQ(WindowOf(table), (Window{1, 3}));
  table.Undo(move, {});
  EXPECT_EQ(table.OpenStockCard(), Card(8, Suit::SPADES));
  EXPECT_EQ(WindowOf(table), (Window{2, 4}));
  EXPECT_EQ(Text(table.Column(1)), "9H 5C");

  // Taking the only open card empties the window, and the next draw fills it again.
  table.Recycle();
  table.Draw();
  table.Apply(move);
  EXPECT_EQ(WindowOf(table), (Window{-1, -1}));
  table.Draw();
  EXPECT_EQ(WindowOf(table), (Window{0, 0}));
}

TEST(SolitaireTable, UndoTurnsCardsDownAgain) {
  Table table(ShuffleGreenFelt(1), 3);
  CardMove move{Column(3), Foundation(Suit::SPADES)};
  // The argument is evaluated before Undo runs, so the move is made first and its revealed card is
  // handed straight to the undo.
  table.Undo(move, table.Apply(move));
  EXPECT_EQ(table.HiddenCount(3), 3);
  EXPECT_EQ(Text(table.Column(3)), "2D 8C 5D AS");

  // Taking back a draw returns three cards.
  table.Draw();
  table.Apply({STOCK, Column(0)});
  // The first draw ends at index 2, and taking a card steps back to 1. Seven draws of three then
  // lead to 22, the last of the 23 cards left, and taking one back gives 19.
  for (int i = 0; i < 7; ++i) table.Draw();
  ASSERT_EQ(table.WindowEnd(), 22);
  table.UndoDeal();
  EXPECT_EQ(table.WindowEnd(), 19);
}

TEST(SolitairePlayer, WinsMoreOftenWhenTheStockIsOpenedCardByCard) {
  auto wins = [](int drawCount) {
    // Both draw counts start from the same seed and play the same 400 deals, so the difference
    // comes from the stock. The limits are wide and only check that the player is neither hopeless
    // nor unbeatable.
    Random random(5);
    int wins = 0;
    for (int level = 0; level < 400; ++level)
      wins += PlayLikeAPerson(Table(ShuffleGreenFelt(level), drawCount), random);
    return wins;
  };
  int easy = wins(1), hard = wins(3);
  EXPECT_GT(hard, 4);
  EXPECT_GT(easy, 2 * hard);
  EXPECT_LT(easy, 300);
}

TEST(SolitaireLevels, SurviveTheirFileAndRefuseDamage) {
  // These are the edges of the range: no wins, which becomes NEVER, and a share of 1, which takes
  // up the largest 16-bit value in the file.
  auto bytes = SolitaireLevels::FromRatios(std::vector<double>{0, 1, 0.5}).Bytes();
  auto levels = SolitaireLevels::Read(bytes);
  EXPECT_EQ(levels.SuccessRate(0), SolitaireLevels::NEVER);
  EXPECT_EQ(levels.SuccessRate(1), 65534);
  EXPECT_EQ(levels.SuccessRate(2), 32767);
  // The file has 10 bytes, four for the count and two for each of three rates, so this cuts the
  // last rate in half. The next line has a count of -1 and no rates.
  EXPECT_THROW(SolitaireLevels::Read(bytes.substr(0, 9)), std::out_of_range);
  EXPECT_THROW(SolitaireLevels::Read("\xff\xff\xff\xff"), std::out_of_range);
}

// The levels that come with the game.
TEST(SolitaireLevels, TellHowOftenDealsAreWon) {
  for (Difficulty difficulty : {Difficulty::Easy, Difficulty::Medium, Difficulty::Hard}) {
    SCOPED_TRACE(int(difficulty));
    auto levels = SolitaireLevels::Load(difficulty);
    ASSERT_TRUE(levels);
    ASSERT_EQ(levels->Count(), 10'000);

    // A choice gives up after 200 draws, so deals for the most demanding players must not be rare.
    int most = LeastRate({.difficulty = difficulty, .leastRateVariant = 12}), fitting = 0;
    for (int level = 0; level < levels->Count(); ++level) fitting += levels->SuccessRate(level) >= most;
    // If one deal in twenty fits, 200 draws all miss with a chance of 0.95 to the power of 200, or
    // about 0.004 percent.
    EXPECT_GE(fitting, levels->Count() / 20);

    Random random(9);
    double told = 0, seen = 0;
    // Every fiftieth of the 10,000 deals makes 200 deals, each played 20 times. Their average win
    // rate must be within three percentage points of the one in the file, so a change to the
    // player that shifts its results shows up here.
    constexpr int step = 50, games = 20;
    for (int level = 0; level < levels->Count(); level += step) {
      // NEVER is -1 and has to count as no wins.
      told += std::max(levels->SuccessRate(level), 0) / double(SolitaireLevels::RATE_SCALE);
      Table table(ShuffleGreenFelt(level), DrawCount(difficulty));
      for (int game = 0; game < games; ++game) seen += double(PlayLikeAPerson(table, random)) / games;
    }
    EXPECT_NEAR(told / 200, seen / 200, 0.03);
  }
}

TEST(SolitaireLevelChoice, TakesDealsThatAreWonOftenEnough) {
  EXPECT_EQ(LeastRate({}), 0);
  // 0.001 of 65534 is 65.5, which is cut to 65.
  EXPECT_EQ(LeastRate({.leastRateVariant = 1}), 65);
  EXPECT_EQ(LeastRate({.difficulty = Difficulty::Hard, .leastRateVariant = 12}), 2621);

  // The number of each deal is its success rate in thousandths.
  std::vector<double> ratios(1000);
  // Deal 0 has no wins and so is never chosen.
  for (int i = 0; i < 1000; ++i) ratios[i] = i / 1000.;
  auto levels = SolitaireLevels::FromRatios(ratios);
  Random random(2);
  auto average = [&](const Player& player) {
    double sum = 0;
    for (int i = 0; i < 3000; ++i) {
      int level = *ChooseLevel(levels, player, random);
      EXPECT_GE(levels.SuccessRate(level), LeastRate(player));
      EXPECT_NE(level, 999);
      sum += level / 1000.;
    }
    return sum / 3000;
  };
  // Deals 220 to 998 remain, and their average is 0.609.
  EXPECT_NEAR(average({.recentLevels = {999}, .leastRateVariant = 11}), 0.61, 0.02);
  // The larger of two even draws from 0 to 1 averages 2/3, and the largest of three averages 3/4.
  // A fourth loss brings the third candidate.
  EXPECT_NEAR(average({.levelsSinceSuccess = 3, .recentLevels = {999}, .helpVariant = 2}), 2. / 3, 0.02);
  EXPECT_NEAR(average({.levelsSinceSuccess = 4, .recentLevels = {999}, .helpVariant = 2}), 3. / 4, 0.02);
  EXPECT_FALSE(ChooseLevel(SolitaireLevels::FromRatios({}), {}, random));
}

}  // namespace
}  // namespace Solitaire
