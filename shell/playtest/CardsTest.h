#pragma once

#include "engine/base/Random.h"
#include "shell/playtest/GameTest.h"
#include "toolkit/cards/table/CardTable.h"

// For tests of the solitaires.
class CardsTest : public GameTest {
 protected:
  // Where to touch a card so that the cards on top of it are not in the way.
  static Vec2 Grip(Vec2 place) {
    const auto& table = Find<CardTable>();
    return Seen(table.Object().ToWorld(place + Vec2{0, 0.42f * table.CardSize().y}));
  }
  // The same for the lowest of a pile's `count` top cards.
  static Vec2 Grip(const Pile& pile, int count = 1) {
    return Grip(pile.cards.empty() ? pile.Place() : pile.Top(count).front()->Place());
  }

  void WaitForCards() {
    for (int frame = 0; frame < 600 && Find<CardTable>().IsLocked(); ++frame) driver.Wait(0);
  }
  void Tap(const Pile& pile, int count = 1) {
    driver.Tap(Grip(pile, count));
    WaitForCards();
  }
  // The finger rests on the card for a while, and slips a little.
  void SlowTap(const Pile& pile, double seconds) {
    driver.Press(1, Grip(pile));
    driver.Move(1, Grip(pile) + Vec2{25, 25}, seconds);
    driver.Release(1);
    WaitForCards();
  }
  void DoubleTap(const Pile& pile) {
    Vec2 place = Grip(pile);
    driver.Tap(place);
    driver.Wait(0.25);
    driver.Tap(place);
    WaitForCards();
  }
  void Drag(const Pile& from, const Pile& to, int count = 1) {
    driver.Drag(Grip(from, count), Grip(to), 0.22);
    WaitForCards();
  }

  // Taps and flicks top cards without waiting, sometimes with a second finger on the table.
  void PlayInHaste(const std::vector<Ref<Pile>>& piles, const std::function<void()>& undo) {
    Random random(1);
    for (int step = 0; step < 400; ++step) {
      driver.Press(1, Grip(*random.Element(piles)));
      if (random.Below(8) == 0) driver.Tap(Grip(*random.Element(piles)));
      if (random.Below(3) == 0) driver.Move(1, Grip(*random.Element(piles)), 0.04);
      if (random.Below(8) == 0) undo();
      driver.Release(1);
      if (random.Below(4) == 0) undo();
    }
  }
  // Expects exactly these cards at rest on the pile, each on top of the previous one.
  static void ExpectLying(const Pile& pile, std::span<const CardInfo> cards) {
    ASSERT_EQ(pile.cards.size(), cards.size());
    EXPECT_FALSE(pile.IsLocked());
    for (std::size_t i = 0; i < cards.size(); ++i) {
      const Card& card = *pile.cards[i];
      EXPECT_EQ(card.info, cards[i]);
      EXPECT_TRUE(card.Place().x == pile.Place().x || card.Place().y == pile.Place().y) << card.info.ToString();
      EXPECT_TRUE(i == 0 || card.Order() > pile.cards[i - 1]->Order()) << card.info.ToString();
    }
  }
};
