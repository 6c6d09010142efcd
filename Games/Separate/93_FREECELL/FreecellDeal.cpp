/*
 * Shuffles a sorted deck with a generator seeded only by the level number, so the same number
 * gives the same deal every time.
 */
#include "Games/Separate/93_FREECELL/FreecellDeal.h"

#include <algorithm>

namespace Freecell {

std::vector<CardInfo> DealOfLevel(std::uint32_t levelNumber) {
  std::vector<CardInfo> deck;
  for (int number = 1; number <= KING; ++number) {
    for (Suit suit : {Suit::CLUBS, Suit::DIAMONDS, Suit::HEARTS, Suit::SPADES}) {
      deck.push_back({std::uint8_t(number), suit});
    }
  }
  std::ranges::reverse(deck);

  std::uint32_t seed = levelNumber;
  for (int i = 0; i < DECK_SIZE; ++i) {
    seed = seed * 214013 + 2531011;
    int random = int(seed >> 16 & 0x7fff);
    // The second index stays between i and the end, so cards already placed are not moved again.
    std::swap(deck[i], deck[DECK_SIZE - 1 - random % (DECK_SIZE - i)]);
    seed &= 0x7fffffff;
  }
  return deck;
}

}  // namespace Freecell
