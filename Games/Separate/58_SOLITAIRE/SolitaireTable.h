#pragma once

#include <algorithm>
#include <array>
#include <optional>
#include <span>
#include <string>

#include "toolkit/cards/CardPile.h"

// Klondike: seven columns, most of their cards face down, and a stock that is turned over a few cards at a time. All
// cards go up on four foundations, ace first. This is the table and its rules as plain values, shared by the screen,
// the player that grades the deals and the tests.
namespace Solitaire {

enum class PileType { Tableau, Foundation, Stock };

struct PileId {
  PileType type = PileType::Tableau;
  int index = 0;

  bool operator==(const PileId&) const = default;
  // For the log: "g3" is the fourth column, "t" begins a foundation, and "b0" is the stock.
  std::string ToString() const { return "gtb"[int(type)] + std::to_string(index); }
};

// The top `count` cards of one pile go to another. From the stock it is the top card of the window.
struct CardMove {
  PileId source, destination;
  int count = 1;

  bool operator==(const CardMove&) const = default;
};

class Table {
 public:
  static constexpr int COLUMN_COUNT = 7;
  static constexpr int WINDOW_SIZE = 3;

  // `drawCount` cards are turned over at once.
  Table(std::span<const CardInfo> deal, int drawCount);

  const CardPile& Column(int index) const { return columns[index]; }
  const CardPile& Foundation(Suit suit) const { return foundations[int(suit)]; }
  // How many cards of a column lie face down.
  int HiddenCount(int column) const { return hidden[column]; }

  // The stock in drawing order, the cards drawn already included.
  const CardPile& Stock() const { return stock; }
  // The open cards of the stock lie from WindowStart() to WindowEnd(), the last one on top; both are -1 when none was
  // drawn.
  int WindowStart() const { return std::max(windowEnd - WINDOW_SIZE + 1, std::min(windowEnd, 0)); }
  int WindowEnd() const { return windowEnd; }
  bool IsEverythingDrawn() const { return windowEnd >= stock.Count() - 1; }
  std::optional<CardInfo> OpenStockCard() const;

  bool CanPlaceHere(CardInfo card, PileId destination) const;
  // Of a column or a foundation.
  const CardPile& operator[](PileId pile) const {
    return pile.type == PileType::Tableau ? columns[pile.index] : foundations[pile.index];
  }
  std::optional<CardInfo> TopCard(PileId pile) const;

  // Moves the cards and turns up the one below them, which it returns.
  std::optional<CardInfo> Apply(const CardMove& move);
  // Takes back the last move, given the card that it turned up.
  void Undo(const CardMove& move, std::optional<CardInfo> revealed);

  // Turns over the next cards of a stock that has some left.
  void Draw();
  // Takes back a draw: always the full number, even when the stock had run out early.
  void UndoDeal();
  // Starts over with the same cards in the same order, as often as the player likes.
  void Recycle();

  // All that is left is to carry the cards up.
  bool IsWon() const;

 private:
  CardPile& Cards(PileId pile) {
    return pile.type == PileType::Tableau ? columns[pile.index] : foundations[pile.index];
  }

  std::array<CardPile, COLUMN_COUNT> columns;
  std::array<std::uint8_t, COLUMN_COUNT> hidden{};
  std::array<CardPile, SUIT_COUNT> foundations;
  CardPile stock;
  int windowEnd = -1;
  int drawCount;
};

}  // namespace Solitaire
