/*
 * Implements the rules of the table: which card fits where, how many may move together, where a
 * tap sends them and which go up by themselves. The queries leave the table unchanged;
 * PlanAutomaticMoves only returns a list, which callers carry out with Apply in the given order.
 * CanPlaceHere judges a single card, so moves of several cards also need RunLength and LongestRun.
 */
#include "Games/Separate/93_FREECELL/FreecellTable.h"

#include <algorithm>
#include <limits>

namespace Freecell {

Table::Table(std::span<const CardInfo> deal, int freeCellCount) : Table(freeCellCount) {
  for (std::size_t i = 0; i < deal.size(); ++i) piles[i % CASCADE_COUNT].Add(deal[i]);
}

std::vector<PileId> Table::Piles() const {
  std::vector<PileId> all;
  auto add = [&](PileType type, int count) {
    for (int i = 0; i < count; ++i) all.push_back({type, i});
  };
  add(PileType::Foundation, SUIT_COUNT);
  add(PileType::Cascade, CASCADE_COUNT);
  add(PileType::FreeCell, freeCellCount);
  return all;
}

bool Table::CanPlaceHere(CardInfo card, PileId destination) const {
  const CardPile& pile = (*this)[destination];
  switch (destination.type) {
    case PileType::Cascade:
      return pile.IsEmpty() || CanFollow(card, pile.Top());
    case PileType::Foundation:
      // Foundations are filled without gaps, so the count is also the number of the top card: an
      // empty one takes the 1, one with 4 cards the 5.
      return int(card.suit) == destination.index && card.number == pile.Count() + 1;
    case PileType::FreeCell:
      return pile.IsEmpty() && !(isBonusCellLocked && destination.index == freeCellCount - 1);
  }
  return false;
}

int Table::RunLength(int cascade) const {
  const CardPile& pile = Cascade(cascade);
  if (pile.IsEmpty()) return 0;
  int length = 1;
  while (length < pile.Count() && CanFollow(pile[pile.Count() - length], pile[pile.Count() - length - 1])) ++length;
  return length;
}

int Table::LongestRun(std::optional<PileId> destination) const {
  int length = 1;
  // One card moves directly, one more for each open cell, and every empty cascade doubles the
  // total. Two open cells and one empty cascade allow (1 + 2) * 2 = 6 cards, but only 3 if that
  // cascade is the destination.
  for (int i = 0; i < freeCellCount - int(isBonusCellLocked); ++i) length += FreeCell(i).IsEmpty();
  for (int i = 0; i < CASCADE_COUNT; ++i) {
    bool isDestination = destination == PileId{PileType::Cascade, i};
    if (Cascade(i).IsEmpty() && !isDestination) length *= 2;
  }
  return length;
}

std::optional<PileId> Table::TapDestination(PileId source, int count, DragLimit limit, const IsLocked& isLocked) const {
  const CardPile& pile = (*this)[source];
  CardInfo card = pile[pile.Count() - count];
  auto accepts = [&](PileId id) { return CanPlaceHere(card, id) && !(isLocked && isLocked(id)); };

  if (count == 1 && source.type != PileType::Foundation) {
    PileId foundation{PileType::Foundation, int(card.suit)};
    if (accepts(foundation)) return foundation;
  }
  // Occupied cascades are tried first, so that a tap uses up an empty one only if nothing else
  // fits.
  for (bool isEmpty : {false, true}) {
    for (int i = 0; i < CASCADE_COUNT; ++i) {
      PileId cascade{PileType::Cascade, i};
      if (cascade == source || Cascade(i).IsEmpty() != isEmpty || !accepts(cascade)) continue;
      if (limit == DragLimit::Off || count <= LongestRun(cascade)) return cascade;
    }
  }
  if (count == 1 && source.type != PileType::FreeCell) {
    for (int i = 0; i < freeCellCount; ++i) {
      if (accepts({PileType::FreeCell, i})) return PileId{PileType::FreeCell, i};
    }
  }
  return {};
}

std::vector<CardMove> Table::PlanAutomaticMoves(const IsLocked& isLocked) const {
  std::array<int, SUIT_COUNT> top;
  for (int suit = 0; suit < SUIT_COUNT; ++suit) top[suit] = FoundationNumber(Suit(suit));
  auto canGoUpSafely = [&](CardInfo card) {
    if (card.number != top[int(card.suit)] + 1) return false;
    for (int suit = 0; suit < SUIT_COUNT; ++suit) {
      // A 5 has to wait until the other three foundations have reached 3, because a lower card
      // might still need it as a place to lie on.
      if (suit != int(card.suit) && card.number > top[suit] + 2) return false;
    }
    return true;
  };

  std::vector<PileId> sources;
  for (int i = 0; i < CASCADE_COUNT; ++i) sources.push_back({PileType::Cascade, i});
  for (int i = 0; i < freeCellCount; ++i) sources.push_back({PileType::FreeCell, i});
  // How many cards the plan has already taken from each source. The piles themselves don't change,
  // so the loop looks that far below their tops.
  std::array<int, CASCADE_COUNT + MAX_FREE_CELLS> taken{};

  std::vector<CardMove> moves;
  std::optional<Suit> lastSuit;
  for (;;) {
    // Low cards come first, and the suits alternate.
    int bestKey = std::numeric_limits<int>::max(), best = -1;
    for (int i = 0; i < int(sources.size()); ++i) {
      const CardPile& pile = (*this)[sources[i]];
      if (pile.Count() == taken[i]) continue;
      CardInfo card = pile[pile.Count() - taken[i] - 1];
      // The 100 outweighs any card number: after a spade, a ready 3 of hearts (3) goes before the
      // 2 of spades (102). The same suit follows only if no other is ready.
      int key = card.number + (card.suit == lastSuit ? 100 : 0);
      if (key >= bestKey || !canGoUpSafely(card)) continue;
      if (isLocked && (isLocked(sources[i]) || isLocked({PileType::Foundation, int(card.suit)}))) continue;
      bestKey = key;
      best = i;
    }
    if (best < 0) return moves;
    const CardPile& pile = (*this)[sources[best]];
    lastSuit = pile[pile.Count() - ++taken[best]].suit;
    ++top[int(*lastSuit)];
    moves.push_back({sources[best], {PileType::Foundation, int(*lastSuit)}});
  }
}

bool Table::IsDecided() const {
  Table end = *this;
  for (const CardMove& move : PlanAutomaticMoves()) end.Apply(move);
  return end.IsWon();
}

bool Table::IsWon() const {
  auto isEmpty = [](const CardPile& pile) { return pile.IsEmpty(); };
  // Skips the slots of the foundations, which lie between the cascades and the free cells. The
  // game is won when all others are empty.
  return std::all_of(piles.begin(), piles.begin() + CASCADE_COUNT, isEmpty) &&
         std::all_of(piles.begin() + CASCADE_COUNT + SUIT_COUNT, piles.end(), isEmpty);
}

}  // namespace Freecell
