#pragma once

#include <vector>

#include "engine/base/Random.h"
#include "toolkit/cards/CardInfo.h"

// All 52 cards, suit by suit.
inline std::vector<CardInfo> FullDeck() {
  std::vector<CardInfo> deck;
  for (int i = 0; i < DECK_SIZE; ++i) deck.push_back({std::uint8_t(i % KING + 1), Suit(i / KING)});
  return deck;
}

// Used when no numbered deal is available. It may be impossible to win with it.
inline std::vector<CardInfo> ShuffledDeck(Random& random) {
  std::vector<CardInfo> deck = FullDeck();
  random.Shuffle(deck);
  return deck;
}
