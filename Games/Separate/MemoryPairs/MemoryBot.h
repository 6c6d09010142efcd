#pragma once

#include <array>
#include <map>
#include <optional>

#include "engine/base/Random.h"

// Memory pairs: the cards lie face down, and each picture exists twice. A player who turns over two equal cards keeps
// them and plays again. The player with the most pairs wins.
namespace Memory {

// The number of the picture on each card that is still on the table, by card ID.
using Cards = std::map<int, int>;
// The IDs of the cards of one turn.
using Pair = std::array<int, 2>;

// Returns `cardCount` cards, in pairs with randomly chosen pictures.
Cards DealCards(int cardCount, int pictureCount, Random& random);

// The computer player. It never forgets a card, but doesn't always use its memory.
class MemoryBot {
 public:
  // In each turn, it uses its memory if a random number from 0 to 1 is between the two values of `difficulty`.
  explicit MemoryBot(Vec2 difficulty) : difficulty(difficulty) {}

  // Call this for every turn, whoever made it.
  void AddAllCards(Pair turned, const Cards& table);
  void RemoveAll(Pair won);
  // Returns two different cards. The table must not be empty.
  Pair GetBotCards(const Cards& table, Random& random) const;

  // A pair of which it has seen both cards.
  std::optional<Pair> GetMemorizedPair() const;

 private:
  std::optional<int> SearchMatchingCard(int id, int picture) const;

  Vec2 difficulty;
  Cards memorizedCards;
};

}  // namespace Memory
