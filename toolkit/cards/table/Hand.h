#pragma once

#include "toolkit/cards/table/CardTable.h"

// The top cards of a pile, from the touch that takes them until the finger is lifted. Use it in a routine:
//
//   Hand hand(table, pile, count, spacing);
//   while (hand.Follow()) co_await NextFrame();
//   if (hand.LetGo() == Hand::Release::Tap) ...
//
// However the routine ends, the cards fly back to their pile, unless they are laid on another one.
class Hand {
 public:
  // `spacing` is the vertical distance between the cards.
  Hand(CardTable& table, Pile& pile, int count, float spacing);
  Hand(const Hand&) = delete;
  ~Hand() { Open(); }

  // Moves the cards with the finger. Returns false once the finger is lifted.
  bool Follow();
  // The place of the card that was touched.
  Vec2 Place() const { return place; }

  enum class Release { Tap, Drop, Cancelled };
  Release LetGo();

 private:
  void Open();

  Ref<CardTable> table;
  std::vector<Ref<Card>> cards;
  float spacing;
  Vec2 place, grabOffset;
  double clickTime;
  // Where the touch began, in pixels and on the table.
  Vec2 clickPosition, clickPlace;
};
