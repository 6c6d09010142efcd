#pragma once

#include <array>
#include <functional>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "toolkit/cards/CardPile.h"

// Freecell: 52 open cards in eight cascades go up on four foundations, ace first, with a few free cells to park cards.
// This is the table and its rules as plain values, shared by the screen, the saved game, the solver and the tests.
namespace Freecell {

// The numbers are stored in saved games.
enum class PileType { Cascade = 0, Foundation = 1, FreeCell = 2 };

struct PileId {
  PileType type = PileType::Cascade;
  int index = 0;

  bool operator==(const PileId&) const = default;
  // For the log: "g3" is the fourth cascade, "t" begins a foundation and "f" a free cell.
  std::string ToString() const { return "gtf"[int(type)] + std::to_string(index); }
};

// The top `count` cards of one pile go to another.
struct CardMove {
  PileId source, destination;
  int count = 1;

  bool operator==(const CardMove&) const = default;
};

// Whether one move may only carry as many cards as single moves could.
enum class DragLimit { Off, On };

// Tells which piles are busy, because cards are still flying to or from them.
using IsLocked = std::function<bool(PileId)>;

class Table {
 public:
  static constexpr int CASCADE_COUNT = 8;
  static constexpr int MAX_FREE_CELLS = 6;

  explicit Table(int freeCellCount = 4) : freeCellCount(freeCellCount) {}
  // Deals the cards in turn onto the cascades, which get 7, 7, 7, 7, 6, 6, 6 and 6 of them.
  Table(std::span<const CardInfo> deal, int freeCellCount);

  const CardPile& operator[](PileId pile) const { return piles[SlotOf(pile)]; }
  CardPile& operator[](PileId pile) { return piles[SlotOf(pile)]; }
  const CardPile& Cascade(int index) const { return piles[index]; }
  const CardPile& Foundation(Suit suit) const { return piles[CASCADE_COUNT + int(suit)]; }
  const CardPile& FreeCell(int index) const { return piles[CASCADE_COUNT + SUIT_COUNT + index]; }
  int FreeCellCount() const { return freeCellCount; }
  // Foundations, cascades, free cells: the order in which they are saved.
  std::vector<PileId> Piles() const;
  // The number of the top card, 0 for an empty foundation.
  int FoundationNumber(Suit suit) const { return Foundation(suit).Count(); }

  // While locked, the last free cell takes no card and does not count as free.
  bool isBonusCellLocked = false;

  // The rules of one pile; the number of cards moved at once is a matter of LongestRun.
  bool CanPlaceHere(CardInfo card, PileId destination) const;
  // How many cards, from the top down, form a run of descending numbers and alternating colours.
  int RunLength(int cascade) const;
  // How many cards one move can carry by way of free cells and of empty cascades other than the destination.
  int LongestRun(std::optional<PileId> destination = {}) const;
  // Where a tap sends the top `count` cards of a pile.
  std::optional<PileId> TapDestination(PileId source, int count, DragLimit limit, const IsLocked& isLocked = {}) const;

  void Apply(const CardMove& move) { (*this)[move.source].MoveTopTo((*this)[move.destination], move.count); }
  void Undo(const CardMove& move) { (*this)[move.destination].MoveTopTo((*this)[move.source], move.count); }

  // The cards that may go up because no other card can need them any more, in the order in which they go.
  std::vector<CardMove> PlanAutomaticMoves(const IsLocked& isLocked = {}) const;
  // Nothing lies in the way of the cards that are left: all of them will go up by themselves.
  bool IsDecided() const;
  bool IsWon() const;

 private:
  static int SlotOf(PileId pile) {
    constexpr int first[] = {0, CASCADE_COUNT, CASCADE_COUNT + SUIT_COUNT};
    return first[int(pile.type)] + pile.index;
  }

  // Cascades, then the foundations by suit, then the free cells.
  std::array<CardPile, CASCADE_COUNT + SUIT_COUNT + MAX_FREE_CELLS> piles;
  int freeCellCount;
};

}  // namespace Freecell
