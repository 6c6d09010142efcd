/*
 * Keeps the cards of a game and carries out moves on them. Drawn cards stay in the stock, where
 * windowEnd marks the last one drawn, so Draw, UndoDeal and Recycle merely shift this index. Apply
 * and Undo move cards and keep the hidden counts in step. Apply doesn't check the rules, so
 * callers ask CanPlaceHere first.
 */
#include "Games/Separate/58_SOLITAIRE/SolitaireTable.h"

#include <algorithm>

namespace Solitaire {

Table::Table(std::span<const CardInfo> deal, int drawCount) : drawCount(drawCount) {
  auto next = deal.begin();
  for (int column = 0; column < COLUMN_COUNT; ++column) {
    for (int i = 0; i <= column; ++i) columns[column].Add(*next++);
    hidden[column] = std::uint8_t(column);
  }
  // The columns take 28 cards. The rest is added from the back, so the last card of the deal is
  // drawn first.
  for (auto last = deal.end(); last != next;) stock.Add(*--last);
}

std::optional<CardInfo> Table::OpenStockCard() const {
  if (windowEnd < 0) return {};
  return stock[windowEnd];
}

bool Table::CanPlaceHere(CardInfo card, PileId destination) const {
  switch (destination.type) {
    case PileType::Tableau: {
      const CardPile& column = columns[destination.index];
      return column.IsEmpty() ? card.number == KING : CanFollow(card, column.Top());
    }
    case PileType::Foundation:
      return int(card.suit) == destination.index && card.number == foundations[destination.index].Count() + 1;
    case PileType::Stock:
      return false;
  }
  return false;
}

std::optional<CardInfo> Table::TopCard(PileId pile) const {
  if (pile.type == PileType::Stock) return OpenStockCard();
  const CardPile& cards = (*this)[pile];
  if (cards.IsEmpty()) return {};
  return cards.Top();
}

std::optional<CardInfo> Table::Apply(const CardMove& move) {
  CardPile& destination = Cards(move.destination);
  if (move.source.type == PileType::Stock) {
    // Stepping back opens the card drawn before, or gives -1 if there is none.
    destination.Add(stock.RemoveAt(windowEnd--));
    return {};
  }
  Cards(move.source).MoveTopTo(destination, move.count);
  if (move.source.type != PileType::Tableau) return {};

  const CardPile& column = columns[move.source.index];
  std::uint8_t& hiddenCount = hidden[move.source.index];
  // An open card is left unless the hidden cards are all that remain. With three hidden and one
  // open, taking the open one leaves 3 of 3, so one is turned up.
  if (hiddenCount == 0 || hiddenCount < column.Count()) return {};
  --hiddenCount;
  return column.Top();
}

void Table::Undo(const CardMove& move, std::optional<CardInfo> revealed) {
  if (revealed) ++hidden[move.source.index];
  CardPile& destination = Cards(move.destination);
  if (move.source.type != PileType::Stock) {
    destination.MoveTopTo(Cards(move.source), move.count);
    return;
  }
  stock.Insert(++windowEnd, destination.RemoveTop());
}

void Table::Draw() { windowEnd = std::min(windowEnd + drawCount, stock.Count() - 1); }

// Never goes below -1: with two cards drawn and a drawCount of 3, it takes back two.
void Table::UndoDeal() { windowEnd -= std::min(windowEnd + 1, drawCount); }

void Table::Recycle() { windowEnd = -1; }

bool Table::IsWon() const {
  return stock.IsEmpty() && std::ranges::all_of(hidden, [](int count) { return count == 0; });
}

}  // namespace Solitaire
