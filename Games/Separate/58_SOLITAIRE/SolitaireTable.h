#pragma once

#include <algorithm>
#include <array>
#include <optional>
#include <span>
#include <string>

#include "toolkit/cards/CardPile.h"

// Klondike: seven columns, in which most cards are face down, and a stock from which a few cards are drawn at a time.
// All cards have to be moved to four foundations, starting with the aces. This is the table with its rules as plain
// values, used by the screen, the computer player that rates the deals, and the tests.
namespace Solitaire {

enum class PileType { Tableau, Foundation, Stock };

struct PileId {
  PileType type = PileType::Tableau;
  int index = 0;

  bool operator==(const PileId&) const = default;
  // For the log: "g3" is the fourth column; "t" stands for foundations, and "b0" for the stock.
  std::string ToString() const { return "gtb"[int(type)] + std::to_string(index); }
};

// Moves the top `count` cards of a pile to another one. From the stock, only the top open card can be moved.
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

  // The stock in drawing order, including the cards that are already drawn.
  const CardPile& Stock() const { return stock; }
  // The open cards of the stock are those from WindowStart() to WindowEnd(), the last one on top. Both are -1 if none
  // is drawn.
  int WindowStart() const { return std::max(windowEnd - WINDOW_SIZE + 1, std::min(windowEnd, 0)); }
  int WindowEnd() const { return windowEnd; }
  bool IsEverythingDrawn() const { return windowEnd >= stock.Count() - 1; }
  std::optional<CardInfo> OpenStockCard() const;

  bool CanPlaceHere(CardInfo card, PileId destination) const;
  // Only for columns and foundations.
  const CardPile& operator[](PileId pile) const {
    return pile.type == PileType::Tableau ? columns[pile.index] : foundations[pile.index];
  }
  std::optional<CardInfo> TopCard(PileId pile) const;

  // Moves the cards. Returns the card below them if this turns it up.
  std::optional<CardInfo> Apply(const CardMove& move);
  // Undoes the last move. `revealed` is the card that it turned up, if any.
  void Undo(const CardMove& move, std::optional<CardInfo> revealed);

  // Draws the next cards from the stock.
  void Draw();
  // Undoes a draw. Puts back the full number of cards if there are enough, even if the stock ran out and fewer were
  // drawn.
  void UndoDeal();
  // Starts over with the same cards in the same order. This is possible any number of times.
  void Recycle();

  // Whether the stock is empty and no card is face down, so that all cards only have to be moved up.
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
