#pragma once

#include "shell/startup/GameTest.h"
#include "toolkit/cards/table/CardTable.h"

// For tests of the solitaires.
class CardsTest : public GameTest {
 protected:
  // A card is touched where those on it leave it free.
  static Vec2 Grip(Vec2 place) {
    const auto& table = Find<CardTable>();
    return Seen(table.Object().ToWorld(place + Vec2{0, 0.42f * table.CardSize().y}));
  }
  // Of the lowest of a pile's top cards.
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
  void Drag(const Pile& from, const Pile& to, int count = 1) {
    driver.Drag(Grip(from, count), Grip(to), 0.22);
    WaitForCards();
  }
};
