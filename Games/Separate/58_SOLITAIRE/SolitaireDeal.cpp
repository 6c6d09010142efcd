#include "Games/Separate/58_SOLITAIRE/SolitaireDeal.h"

#include <algorithm>
#include <utility>

namespace Solitaire {

std::vector<CardInfo> ShuffleGreenFelt(std::uint32_t seed) {
  std::vector<CardInfo> deck;
  for (Suit suit : {Suit::CLUBS, Suit::DIAMONDS, Suit::HEARTS, Suit::SPADES}) {
    for (int number = 1; number <= KING; ++number) deck.push_back({std::uint8_t(number), suit});
  }

  GreenRandom random{seed};
  for (int pass = 0; pass < 7; ++pass) {
    for (CardInfo& card : deck) std::swap(card, deck[random.Next() % DECK_SIZE]);
  }

  // The table deals the deck column by column. These steps reorder it, so that the result is the same as if it were
  // dealt row by row from its last card on.
  std::rotate(deck.begin(), deck.begin() + 24, deck.end());
  constexpr std::pair<int, int> swaps[] = {{0, 27}, {1, 26}, {3, 25}, {6, 24},  {10, 23}, {15, 22},
                                           {2, 20}, {4, 19}, {7, 18}, {11, 17}, {5, 14},  {8, 13}};
  for (auto [a, b] : swaps) std::swap(deck[a], deck[b]);
  return deck;
}

}  // namespace Solitaire
