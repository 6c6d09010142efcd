/*
 * Deals the cards and chooses the computer's two cards for a turn. AddAllCards collects what was
 * turned up, and RemoveAll must follow each won pair, or GetBotCards could return cards that have
 * left the table.
 */
#include "Games/Separate/MemoryPairs/MemoryBot.h"

#include <numeric>
#include <vector>

namespace Memory {

Cards DealCards(int cardCount, int pictureCount, Random& random) {
  std::vector<int> pictures(pictureCount), places(cardCount);
  std::iota(pictures.begin(), pictures.end(), 0);
  std::iota(places.begin(), places.end(), 0);
  random.Shuffle(pictures);
  random.Shuffle(places);
  Cards cards;
  // Places 2 * n and 2 * n + 1 of the shuffled list share picture n, so 12 cards need at least 6
  // pictures.
  for (int i = 0; i < cardCount; ++i) cards[places[i]] = pictures.at(i / 2);
  return cards;
}

void MemoryBot::AddAllCards(Pair turned, const Cards& table) {
  for (int id : turned) memorizedCards[id] = table.at(id);
}

void MemoryBot::RemoveAll(Pair won) {
  for (int id : won) memorizedCards.erase(id);
}

Pair MemoryBot::GetBotCards(const Cards& table, Random& random) const {
  std::vector<int> ids;
  for (auto [id, picture] : table) ids.push_back(id);
  random.Shuffle(ids);
  float drawn = random.Value();
  if (drawn < difficulty.x || drawn > difficulty.y) return {ids[0], ids[1]};

  if (std::optional<Pair> known = GetMemorizedPair()) return *known;
  // The first card is random. Its picture may be used, as it is seen before the second card is
  // chosen.
  return {ids[0], SearchMatchingCard(ids[0], table.at(ids[0])).value_or(ids[1])};
}

std::optional<Pair> MemoryBot::GetMemorizedPair() const {
  for (auto [id, picture] : memorizedCards) {
    if (std::optional<int> partner = SearchMatchingCard(id, picture)) return Pair{id, *partner};
  }
  return {};
}

std::optional<int> MemoryBot::SearchMatchingCard(int id, int picture) const {
  for (auto [otherId, otherPicture] : memorizedCards) {
    if (otherId != id && otherPicture == picture) return otherId;
  }
  return {};
}

}  // namespace Memory
