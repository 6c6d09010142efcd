/*
 * Checks the rules for single cards, the order and the limit of a pile, and that the memory of
 * played deals passes from one object to the next.
 */
#include <gtest/gtest.h>

#include <unordered_map>

#include "foundation/TestStore.h"
#include "toolkit/cards/CardInfo.h"
#include "toolkit/cards/CardPile.h"
#include "toolkit/cards/PlayedDeals.h"

namespace {

constexpr CardInfo ACE_OF_HEARTS{1, Suit::HEARTS}, FIVE_OF_HEARTS{5, Suit::HEARTS}, SIX_OF_CLUBS{6, Suit::CLUBS},
    SIX_OF_DIAMONDS{6, Suit::DIAMONDS}, TEN_OF_HEARTS{10, Suit::HEARTS}, QUEEN_OF_SPADES{12, Suit::SPADES},
    KING_OF_SPADES{13, Suit::SPADES};

TEST(CardInfo, LiesOnTheNextHigherCardOfTheOtherColour) {
  EXPECT_TRUE(CanFollow(FIVE_OF_HEARTS, SIX_OF_CLUBS));
  EXPECT_FALSE(CanFollow(SIX_OF_CLUBS, FIVE_OF_HEARTS));
  EXPECT_FALSE(CanFollow(FIVE_OF_HEARTS, SIX_OF_DIAMONDS));
  // The colours differ, so only the rank decides: a king would need a 14 to lie on, and the ace
  // does not count as one.
  EXPECT_FALSE(CanFollow(KING_OF_SPADES, ACE_OF_HEARTS));
}

TEST(CardInfo, IsFoundByItsValueAndReadsLikeACard) {
  std::unordered_map<CardInfo, int> places{{QUEEN_OF_SPADES, 7}};
  EXPECT_EQ(places.at(CardInfo{12, Suit::SPADES}), 7);
  EXPECT_EQ(ACE_OF_HEARTS.GetHashCode(), 4);
  // The suit fills the lowest two bits: spades is 3, so this is 3 + 4 * 13.
  EXPECT_EQ(KING_OF_SPADES.GetHashCode(), 55);
  EXPECT_EQ(QUEEN_OF_SPADES.ToString(), "QS");
  EXPECT_EQ(TEN_OF_HEARTS.ToString(), "10H");
}

TEST(CardPile, MovesCardsInOrderAndRefusesTooMany) {
  CardPile from{KING_OF_SPADES, SIX_OF_CLUBS, FIVE_OF_HEARTS}, to{QUEEN_OF_SPADES};
  from.MoveTopTo(to, 2);
  EXPECT_EQ(from, CardPile{KING_OF_SPADES});
  EXPECT_EQ(to, (CardPile{QUEEN_OF_SPADES, SIX_OF_CLUBS, FIVE_OF_HEARTS}));

  // Pushes the six from index 1 to index 2, where RemoveAt then finds it.
  to.Insert(1, KING_OF_SPADES);
  EXPECT_EQ(to.RemoveAt(2), SIX_OF_CLUBS);
  EXPECT_EQ(to, (CardPile{QUEEN_OF_SPADES, KING_OF_SPADES, FIVE_OF_HEARTS}));

  while (to.Count() < CardPile::CAPACITY) to.Add(ACE_OF_HEARTS);
  EXPECT_THROW(to.Add(ACE_OF_HEARTS), std::length_error);
}

TEST(PlayedDeals, RemembersTheLastFifty) {
  TestStore store;
  {
    PlayedDeals deals("cards");
    EXPECT_TRUE(deals.IsFirstTimePlayingEver());
    // Goes one level past the limit: 0 to 50 are 51 levels, so 0 is dropped and the list begins
    // with 1.
    for (int level = 0; level <= PlayedDeals::MEMORY; ++level) EXPECT_TRUE(deals.Remember(level));
    EXPECT_FALSE(deals.Remember(7));
    deals.UpdateLevelsSinceSuccess(3);
  }
  // The first object is gone by now, so these values must come from what it saved.
  PlayedDeals deals("cards");
  EXPECT_FALSE(deals.IsFirstTimePlayingEver());
  EXPECT_EQ(deals.RecentLevels().size(), PlayedDeals::MEMORY);
  EXPECT_EQ(deals.RecentLevels().front(), 1);
  EXPECT_EQ(deals.LevelsSinceSuccess(), 3);
}

}  // namespace
