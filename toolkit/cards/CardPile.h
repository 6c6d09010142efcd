#pragma once

#include <algorithm>
#include <array>
#include <initializer_list>
#include <stdexcept>

#include "toolkit/cards/CardInfo.h"

// The cards of one pile, bottom card first. It allocates no memory, so that solvers can copy whole tables cheaply.
class CardPile {
 public:
  // The longest pile of either solitaire: Klondike's stock. A column has 19 cards at most.
  static constexpr int CAPACITY = 24;

  constexpr CardPile() = default;
  CardPile(std::initializer_list<CardInfo> cards) {
    for (CardInfo card : cards) Add(card);
  }

  int Count() const { return count; }
  bool IsEmpty() const { return count == 0; }
  CardInfo Top() const { return cards[count - 1]; }
  CardInfo operator[](int index) const { return cards[index]; }
  const CardInfo* begin() const { return cards.data(); }
  const CardInfo* end() const { return cards.data() + count; }
  bool operator==(const CardPile& other) const { return std::equal(begin(), end(), other.begin(), other.end()); }

  void Add(CardInfo card) {
    if (count == CAPACITY) throw std::length_error("A pile can't hold that many cards");
    cards[count++] = card;
  }
  CardInfo RemoveTop() { return cards[--count]; }
  void Insert(int index, CardInfo card) {
    Add(card);
    std::rotate(cards.begin() + index, cards.begin() + count - 1, cards.begin() + count);
  }
  CardInfo RemoveAt(int index) {
    CardInfo card = cards[index];
    std::copy(cards.begin() + index + 1, cards.begin() + count, cards.begin() + index);
    --count;
    return card;
  }
  // Puts the top `number` cards of this pile on another one, in the same order.
  void MoveTopTo(CardPile& target, int number) {
    for (int i = count - number; i < count; ++i) target.Add(cards[i]);
    count -= std::uint8_t(number);
  }
  void Clear() { count = 0; }

 private:
  std::array<CardInfo, CAPACITY> cards;
  std::uint8_t count = 0;
};
