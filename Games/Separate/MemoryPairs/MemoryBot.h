#pragma once

#include <array>
#include <map>
#include <optional>

#include "engine/base/Random.h"

// Memory pairs: cards lie face down, each picture twice. Who turns up two equal ones keeps them and goes again; the
// most pairs win.
namespace Memory {

// The number of the picture on each card that is still on the table, by the card's ID.
using Cards = std::map<int, int>;
// The IDs of the cards of one turn.
using Pair = std::array<int, 2>;

// So many cards with some of so many pictures.
Cards DealCards(int cardCount, int pictureCount, Random& random);

// The computer's player. It never forgets a card, but it does not always pay attention.
class MemoryBot {
 public:
  // It uses its memory in a turn for which a number drawn from 0 to 1 lies between these two.
  explicit MemoryBot(Vec2 difficulty) : difficulty(difficulty) {}

  // Both were turned up, by whomever.
  void AddAllCards(Pair turned, const Cards& table);
  void RemoveAll(Pair won);
  // Two different cards of a table that has some left.
  Pair GetBotCards(const Cards& table, Random& random) const;

  // Of which it has seen both.
  std::optional<Pair> GetMemorizedPair() const;

 private:
  std::optional<int> SearchMatchingCard(int id, int picture) const;

  Vec2 difficulty;
  Cards memorizedCards;
};

}  // namespace Memory
