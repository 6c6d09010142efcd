/*
 * Checks the rules of the table, the saved form of a deal, the solver, the graded levels and the
 * choice of a level. The tables are mostly filled by hand, past the placing rules, so that a test
 * can set up just the position it needs. The solver also serves as a source of real moves for a
 * saved deal and as a measure of whether the grades are right. Random numbers start from fixed
 * seeds, so a failure can be repeated.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Games/Separate/93_FREECELL/FreecellDeal.h"
#include "Games/Separate/93_FREECELL/FreecellLevelChoice.h"
#include "Games/Separate/93_FREECELL/FreecellSolver.h"
#include "Games/Separate/93_FREECELL/SavedDeal.h"

namespace Freecell {
namespace {

using testing::ElementsAre;

// The cast is needed because braces do not allow an int to be narrowed to the card's smaller
// number type.
CardInfo Card(int number, Suit suit) { return {std::uint8_t(number), suit}; }
PileId Cascade(int index) { return {PileType::Cascade, index}; }
// The index of a foundation is the number of its suit, so the order of the suits also decides
// which pile is meant.
PileId Foundation(Suit suit) { return {PileType::Foundation, int(suit)}; }
PileId FreeCell(int index) { return {PileType::FreeCell, index}; }

std::string Text(const CardPile& pile) {
  std::string text;
  for (CardInfo card : pile) text += (text.empty() ? "" : " ") + card.ToString();
  return text;
}

// Adds the cards without asking CanPlaceHere, so the foundation should be empty before. With 0 as
// the limit nothing is added.
void FillFoundation(Table& table, Suit suit, int upTo) {
  for (int number = 1; number <= upTo; ++number) table[Foundation(suit)].Add(Card(number, suit));
}

TEST(FreecellDeal, IsTheSameForTheSameNumber) {
  Table table(DealOfLevel(1), 4);
  std::string bottom;
  for (int i = 0; i < Table::CASCADE_COUNT; ++i) bottom += table.Cascade(i)[0].ToString() + " ";
  EXPECT_EQ(bottom, "JD 2D 9H JC 5D 7H 7C 5H ");
  EXPECT_EQ(Text(table.Cascade(0)), "JD KD 2S 4C 3S 6D 6S");
  // Eight cascades share 52 cards as four of seven and four of six (28 + 24), so the height
  // changes between cascades 3 and 4.
  EXPECT_EQ(table.Cascade(3).Count(), 7);
  EXPECT_EQ(table.Cascade(4).Count(), 6);
}

TEST(FreecellTable, EachKindOfPileHasItsRule) {
  Table table(5);
  // With five cells and the bonus cell locked, the cell with index 4 takes no card even though it
  // is empty. The last expectation of this test relies on that.
  table.isBonusCellLocked = true;
  table[Cascade(0)] = {Card(6, Suit::CLUBS)};
  table[FreeCell(1)] = {Card(9, Suit::CLUBS)};
  FillFoundation(table, Suit::HEARTS, 3);

  EXPECT_TRUE(table.CanPlaceHere(Card(5, Suit::HEARTS), Cascade(0)));
  EXPECT_FALSE(table.CanPlaceHere(Card(5, Suit::SPADES), Cascade(0)));
  // The same five of spades that the black six refuses may go to an empty cascade, which has no
  // card to match.
  EXPECT_TRUE(table.CanPlaceHere(Card(5, Suit::SPADES), Cascade(1)));
  EXPECT_TRUE(table.CanPlaceHere(Card(4, Suit::HEARTS), Foundation(Suit::HEARTS)));
  EXPECT_FALSE(table.CanPlaceHere(Card(5, Suit::HEARTS), Foundation(Suit::HEARTS)));
  EXPECT_FALSE(table.CanPlaceHere(Card(4, Suit::SPADES), Foundation(Suit::HEARTS)));
  EXPECT_TRUE(table.CanPlaceHere(Card(1, Suit::SPADES), Foundation(Suit::SPADES)));
  EXPECT_TRUE(table.CanPlaceHere(Card(4, Suit::SPADES), FreeCell(0)));
  EXPECT_FALSE(table.CanPlaceHere(Card(4, Suit::SPADES), FreeCell(1)));
  EXPECT_FALSE(table.CanPlaceHere(Card(4, Suit::SPADES), FreeCell(4)));
}

TEST(FreecellTable, EmptyPlacesCarryLongRuns) {
  Table table(5);
  table.isBonusCellLocked = true;
  table[FreeCell(0)] = {Card(9, Suit::CLUBS)};
  for (int i = 0; i < 5; ++i) table[Cascade(i)] = {Card(13, Suit::CLUBS)};
  // There are three free cells, and two empty cascades in addition to the destination.
  EXPECT_EQ(table.LongestRun(Cascade(7)), 16);
  // Three empty cells carry 3 + 1 = 4 cards, and each empty cascade that can be used on the way
  // doubles that. Here cascades 5, 6 and 7 all help, giving 4 * 2 * 2 * 2 = 32; when cascade 7 is
  // the destination, it drops out and 16 remain.
  EXPECT_EQ(table.LongestRun(Cascade(0)), 32);
  EXPECT_EQ(table.LongestRun(), 32);
}

TEST(FreecellTable, ATapPrefersFoundationsThenFilledCascades) {
  Table table(4);
  table[Cascade(2)] = {Card(2, Suit::HEARTS)};
  table[Cascade(5)] = {Card(3, Suit::SPADES)};
  FillFoundation(table, Suit::HEARTS, 1);
  auto tap = [&](PileId source) { return table.TapDestination(source, 1, DragLimit::On); };
  EXPECT_EQ(tap(Cascade(2)), Foundation(Suit::HEARTS));
  // Without the ace on its foundation the two of hearts can't go up, so the next choice is the
  // black three on cascade 5, ahead of the empty cascade 0.
  table[Foundation(Suit::HEARTS)].Clear();
  EXPECT_EQ(tap(Cascade(2)), Cascade(5));
  EXPECT_EQ(tap(Cascade(5)), Cascade(0));
  // Busy piles are skipped.
  auto isCascade = [](PileId pile) { return pile.type == PileType::Cascade; };
  // The predicate names the piles to leave out. With all cascades excluded only the cells remain,
  // and once these are full there is no destination at all.
  EXPECT_EQ(table.TapDestination(Cascade(5), 1, DragLimit::On, isCascade), FreeCell(0));
  for (int i = 0; i < 4; ++i) table[FreeCell(i)] = {Card(9, Suit::CLUBS)};
  EXPECT_EQ(table.TapDestination(Cascade(5), 1, DragLimit::On, isCascade), std::nullopt);
}

TEST(FreecellTable, OnlyCardsThatNobodyNeedsGoUpByThemselves) {
  Table table(4);
  FillFoundation(table, Suit::HEARTS, 2);
  table[Cascade(0)] = {Card(3, Suit::HEARTS)};
  // The three of hearts would fit on its foundation, but it stays down while the other suits have
  // not begun, as lower black cards might still need it.
  EXPECT_TRUE(table.PlanAutomaticMoves().empty());

  // Now the three other foundations reach 1, and the suits alternate.
  table[Cascade(1)] = {Card(2, Suit::CLUBS), Card(1, Suit::CLUBS)};
  table[Cascade(2)] = {Card(1, Suit::SPADES)};
  table[FreeCell(3)] = {Card(1, Suit::DIAMONDS)};
  std::string order;
  for (const CardMove& move : table.PlanAutomaticMoves()) {
    // The top card is read before the move is applied, so the plan must hold step by step: the two
    // of clubs only becomes the top of its cascade after the ace has left.
    order += table[move.source].Top().ToString() + " ";
    table.Apply(move);
  }
  EXPECT_EQ(order, "AC AS AD 2C 3H ");
  // Only seven cards are on the foundations, yet the table counts as won because no card is left
  // elsewhere.
  EXPECT_TRUE(table.IsWon());
}

TEST(SavedDeal, ComesBackAsItWas) {
  // The play time of 2^40 does not fit in 32 bits, so a field cut to an int would show up here.
  SavedDeal deal{
      .table = Table(DealOfLevel(1), 5), .numMoves = 2, .numUndos = 1, .playTimeMs = 1LL << 40, .loadedLevel = 1};
  Random random(1);
  auto moves = Solver::Solve(deal.table, {}, random).moves;
  for (const CardMove& move : *moves) {
    const CardPile& source = deal.table[move.source];
    // The moved cards must be copied before Play, which takes them off the source pile that this
    // reference looks at. The range keeps the bottommost card first, as the history expects.
    deal.lastMoves.push_back({{source.end() - move.count, source.end()}, move.source, move.destination});
    Play(deal.table, move);
    if (deal.lastMoves.size() == 20) break;
  }
  std::string text = deal.SerializeState();
  auto back = SavedDeal::DeserializeState(text, 5);
  ASSERT_TRUE(back);
  EXPECT_EQ(back->SerializeState(), text);
  EXPECT_EQ(back->lastMoves, deal.lastMoves);
  EXPECT_EQ(back->playTimeMs, deal.playTimeMs);
  EXPECT_EQ(back->loadedLevel, 1);

  // Another number of cells gives an empty result, whereas a text that ends too early makes the
  // reader throw. Callers have to handle both.
  EXPECT_FALSE(SavedDeal::DeserializeState(text, 4));
  EXPECT_ANY_THROW(SavedDeal::DeserializeState(text.substr(0, text.size() - 30), 5));
}

// Players have saved deals in this form.
TEST(SavedDeal, StoredFormStays) {
  SavedDeal deal{.table = Table(5),
                 .lastMoves = {{{Card(9, Suit::HEARTS), Card(8, Suit::SPADES)}, Cascade(1), Cascade(6)}},
                 .haveUnlockedExtraFreePile = true,
                 .numMoves = 70,
                 .numUndos = 3,
                 .playTimeMs = 123'456,
                 .loadedLevel = 617};
  FillFoundation(deal.table, Suit::CLUBS, 2);
  deal.table[Cascade(6)] = {Card(9, Suit::HEARTS), Card(8, Suit::SPADES)};
  deal.table[FreeCell(4)] = {Card(13, Suit::DIAMONDS)};
  // A mismatch with this text means that the stored form has changed; renewing the text would hide
  // that old deals can no longer be read.
  std::string text = "BAFAJChiNAAAEAIAMAQAUAYCJ4cACAGAKAOASBdBAACJ4EYNCAAAGAAAAAS8AAAAAAAUTAA";
  EXPECT_EQ(deal.SerializeState(), text);
  auto back = SavedDeal::DeserializeState(text, 5);
  ASSERT_TRUE(back);
  EXPECT_EQ(back->SerializeState(), text);
}

TEST(SavedDeal, ForgetsTheOldestMovesOfAnEndlessGame) {
  SavedDeal deal{.table = Table(DealOfLevel(1), 4)};
  for (int i = 0; i < 10'005; ++i) deal.lastMoves.push_back({{Card(6, Suit::SPADES)}, Cascade(i % 8), FreeCell(i % 4)});
  auto back = SavedDeal::DeserializeState(deal.SerializeState(), 4);
  ASSERT_TRUE(back);
  EXPECT_EQ(back->lastMoves.size(), 9999u);
  EXPECT_EQ(back->lastMoves.back(), deal.lastMoves.back());
  // The last of the 10,005 moves has i = 10,004, so its cascade is 10,004 % 8 = 4 and its cell
  // 10,004 % 4 = 0.
  EXPECT_EQ(back->lastMoves.back().ToString(), "movedCards:[6S], sourcePile:g4, destPile:f0");
}

TEST(SavedDeal, RefusesWhatIsNoDeal) {
  auto isAccepted = [](CardPile cascade, CardPile foundation) {
    SavedDeal deal{.table = Table(4)};
    deal.table[Cascade(3)] = cascade;
    deal.table[Foundation(Suit::CLUBS)] = foundation;
    return SavedDeal::DeserializeState(deal.SerializeState(), 4).has_value();
  };
  CardInfo ace = Card(1, Suit::CLUBS), two = Card(2, Suit::CLUBS);
  // A deal need not contain the whole pack: two cards are enough if they are distinct and the
  // foundation starts with its ace.
  EXPECT_TRUE(isAccepted({two}, {ace}));
  EXPECT_FALSE(isAccepted({two, two}, {ace}));
  EXPECT_FALSE(isAccepted({ace}, {two}));
  // Both 14 and 0 fit in the four bits of a card number and survive the writing, so it is the
  // range check on reading that refuses them.
  EXPECT_FALSE(isAccepted({Card(14, Suit::CLUBS)}, {ace}));
  EXPECT_FALSE(isAccepted({Card(0, Suit::CLUBS)}, {ace}));
  // An empty table would count as won.
  EXPECT_FALSE(isAccepted({}, {}));
}

TEST(FreecellSolver, WinsByLegalMovesOnly) {
  Random random(1);
  for (int level : {0, 1, 617, 9998}) {
    Table start(DealOfLevel(level), 4);
    auto result = Solver::SolveStubbornly(start, 40, random);
    ASSERT_TRUE(result.moves) << level;
    EXPECT_TRUE(IsWonBy(start, *result.moves)) << level;
    // Without its last move the solution must fail, which shows that the win comes with that move
    // and not earlier.
    result.moves->pop_back();
    EXPECT_FALSE(IsWonBy(start, *result.moves)) << level;
  }
}

TEST(FreecellLevels, SurviveTheirFileAndRefuseDamage) {
  std::vector<double> grades{5, 1, 3, 3, 9, 2, 2, 2, 2};
  auto levels = FreecellLevels::FromGrades(grades);
  auto bytes = levels.Bytes();
  // Four bytes come first, then two for each of the nine levels, then one bit per level for open
  // aces, which takes two bytes for nine bits.
  ASSERT_EQ(bytes.size(), 4 + 2 * 9 + 2);

  auto read = FreecellLevels::Read(bytes);
  std::vector<int> order;
  for (const LevelInf& level : read.LevelsOrdered()) order.push_back(level.index);
  // Levels are sorted by grade, and equal grades keep the order of their indices: the grade 2
  // levels come as 5, 6, 7, 8 and those of grade 3 as 2, 3.
  EXPECT_THAT(order, ElementsAre(1, 5, 6, 7, 8, 2, 3, 0, 4));
  EXPECT_EQ(read.Difficulty(4), 0xffff);

  // If the last section is truncated, the file can be loaded, but contains no information about aces.
  EXPECT_THROW(FreecellLevels::Read(bytes.substr(0, 4 + 2 * 9)).LevelsOrdered(), std::out_of_range);
  // One byte less cuts into the difficulties themselves, so here Read already throws, before the
  // levels are ordered.
  EXPECT_THROW(FreecellLevels::Read(bytes.substr(0, 4 + 2 * 9 - 1)), std::out_of_range);
  bytes[3] = char(0x80);
  EXPECT_THROW(FreecellLevels::Read(bytes), std::out_of_range);
}

// The levels that come with the game.
TEST(FreecellLevels, EveryNumberedDealIsGradedAndCanBeWon) {
  auto levels = FreecellLevels::Load();
  ASSERT_TRUE(levels);
  // Tracking only has room for four digits.
  ASSERT_EQ(levels->Count(), 9999);
  auto ordered = levels->LevelsOrdered();
  EXPECT_EQ(ordered.front().diff, 0);
  EXPECT_EQ(ordered.back().diff, 0xffff);

  Random random(1);
  int effortOfEasy = 0, effortOfHard = 0;
  // Solving all deals would take long, so every 61st is tried: 164 of the 9,999, with 82 in each
  // half of the order.
  for (std::size_t i = 0; i < ordered.size(); i += 61) {
    const LevelInf& level = ordered[i];
    auto deal = DealOfLevel(level.index);
    // Cards are dealt in rows across the eight cascades, so the last eight of the deal are the
    // uncovered ones.
    bool hasOpenAce = std::any_of(deal.end() - 8, deal.end(), [](CardInfo card) { return card.number == 1; });
    EXPECT_EQ(level.aceExposed, hasOpenAce) << level.index;

    auto result = Solver::SolveStubbornly(Table(deal, 4), 40, random);
    ASSERT_TRUE(result.moves) << level.index;
    EXPECT_TRUE(IsWonBy(Table(deal, 4), *result.moves)) << level.index;
    (i < ordered.size() / 2 ? effortOfEasy : effortOfHard) += result.positionsSeen;
  }
  // The grades are checked against the solver: the harder half must cost it more than twice as
  // many positions.
  EXPECT_GT(effortOfHard, 2 * effortOfEasy);
}

// The higher the number of a deal, the harder it is.
FreecellLevels RisingLevels() {
  std::vector<double> grades(1000);
  for (int i = 0; i < 1000; ++i) grades[i] = i;
  return FreecellLevels::FromGrades(grades);
}

TEST(FreecellLevelChoice, FollowsDifficultyAndVariant) {
  auto levels = RisingLevels();
  auto average = [&](const Player& player) {
    // Each average starts from the same seed, so its result does not depend on which averages were
    // taken before.
    Random random(7);
    double sum = 0;
    for (int i = 0; i < 4000; ++i) sum += ChooseLevel(levels, player, random)->level;
    return sum / 4000 / 1000;
  };
  // The k-th of n random numbers is k / (n + 1) on average; one choice in ten is fully random.
  auto expected = [](double k, double n) { return 0.9 * k / (n + 1) + 0.05; };
  // The easiest of four draws gives 0.9 * 1 / 5 + 0.05 = 0.23. The 0.05 is the random tenth of the
  // choices, whose mean is one half.
  EXPECT_NEAR(average({.difficulty = Difficulty::Easy}), expected(1, 4), 0.02);
  EXPECT_NEAR(average({.difficulty = Difficulty::Medium}), expected(2, 4), 0.02);
  EXPECT_NEAR(average({.difficulty = Difficulty::Hard}), expected(3, 3), 0.02);
  EXPECT_NEAR(average({.difficulty = Difficulty::Medium, .abSettings = {0, 0, 3}}), expected(1, 5), 0.02);
  EXPECT_NEAR(average({.difficulty = Difficulty::Easy, .levelsSinceSuccess = 4, .abSettings = {2}}), expected(1, 6),
              0.02);
}

TEST(FreecellLevelChoice, LeavesOutRecentOnesAndStartsWithAnOpenAce) {
  auto levels = RisingLevels();
  Random random(3);
  Player player{.abSettings = {0, 0, 0, 0, 0, 1, 2}};
  // Both products are cut to whole numbers in turn: 9999 * 0.9 gives 8999, and 8999 * 0.6 gives
  // 5399.
  EXPECT_EQ(PoolSize(player, 9999), int(int(9999 * 0.9) * 0.6));
  player.isFirstTimePlayingEver = true;
  for (int i = 0; i < 500; ++i) {
    EXPECT_TRUE(levels.IsAnyAceExposedAtStart(ChooseLevel(levels, player, random)->level));
  }
  player.isFirstTimePlayingEver = false;
  // The recent levels are the 400 easiest, which the choice would otherwise favour, so leaving
  // them out must show.
  for (int level = 0; level < 400; ++level) player.recentLevels.push_back(level);
  for (int i = 0; i < 500; ++i) EXPECT_GE(ChooseLevel(levels, player, random)->level, 400);
  EXPECT_FALSE(ChooseLevel(FreecellLevels::FromGrades({}), player, random));
}

TEST(FreecellLevelChoice, DevelopersChooseForThemselves) {
  auto levels = RisingLevels();
  Random random(5);
  auto average = [&](const Player& player) {
    double sum = 0;
    for (int i = 0; i < 1000; ++i) sum += ChooseLevel(levels, player, random)->level;
    return sum / 1000;
  };
  // The forced setting is paired with the opposite difficulty, to show that it wins over the
  // player's own choice.
  EXPECT_LT(average({.difficulty = Difficulty::Hard, .forceLoadExtraEasy = true}), 200);
  EXPECT_GT(average({.difficulty = Difficulty::Easy, .forceLoadExtraHard = true}), 800);
  EXPECT_EQ(ChooseLevel(levels, {.levelNToLoad = 617}, random)->level, 617);
  // Indices end at 999, so 1000 names no level and an ordinary choice takes its place.
  EXPECT_LT(ChooseLevel(levels, {.levelNToLoad = 1000}, random)->level, 1000);
}

}  // namespace
}  // namespace Freecell
