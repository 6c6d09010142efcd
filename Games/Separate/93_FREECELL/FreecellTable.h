#pragma once

#include <array>
#include <functional>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "toolkit/cards/CardPile.h"

// Freecell: 52 open cards in eight cascades have to be moved to four foundations, starting with the aces, with the help
// of a few free cells. This is the table with its rules as plain values, used by the screen, the saved game, the solver
// and the tests.
namespace Freecell {

// The numbers are stored in saved games.
enum class PileType { Cascade = 0, Foundation = 1, FreeCell = 2 };

struct PileId {
  PileType type = PileType::Cascade;
  int index = 0;

  bool operator==(const PileId&) const = default;
  // For the log: "g3" is the fourth cascade; "t" stands for foundations, and "f" for free cells.
  std::string ToString() const { return "gtf"[int(type)] + std::to_string(index); }
};

// Moves the top `count` cards of a pile to another one.
struct CardMove {
  PileId source, destination;
  int count = 1;

  bool operator==(const CardMove&) const = default;
};

// Whether the number of cards in one move is limited to what would be possible with single moves.
enum class DragLimit { Off, On };

// Returns whether a pile is busy, so that no cards may be moved to or from it.
using IsLocked = std::function<bool(PileId)>;

class Table {
 public:
  static constexpr int CASCADE_COUNT = 8;
  static constexpr int MAX_FREE_CELLS = 6;

  explicit Table(int freeCellCount = 4) : freeCellCount(freeCellCount) {}
  // Deals the cards to the cascades in turn, which get 7, 7, 7, 7, 6, 6, 6 and 6 of them.
  Table(std::span<const CardInfo> deal, int freeCellCount);

  const CardPile& operator[](PileId pile) const { return piles[SlotOf(pile)]; }
  CardPile& operator[](PileId pile) { return piles[SlotOf(pile)]; }
  const CardPile& Cascade(int index) const { return piles[index]; }
  const CardPile& Foundation(Suit suit) const { return piles[CASCADE_COUNT + int(suit)]; }
  const CardPile& FreeCell(int index) const { return piles[CASCADE_COUNT + SUIT_COUNT + index]; }
  int FreeCellCount() const { return freeCellCount; }
  // Foundations, cascades and free cells, which is the order in which they are saved.
  std::vector<PileId> Piles() const;
  // The number of the top card, 0 for an empty foundation.
  int FoundationNumber(Suit suit) const { return Foundation(suit).Count(); }

  // While it is locked, the last free cell accepts no cards and doesn't count as free.
  bool isBonusCellLocked = false;

  // Only checks the rules for the pile. LongestRun limits the number of cards.
  bool CanPlaceHere(CardInfo card, PileId destination) const;
  // The number of top cards that form a run of descending numbers and alternating colours.
  int RunLength(int cascade) const;
  // The number of cards that can be moved at once with the help of free cells and of empty cascades other than the
  // destination.
  int LongestRun(std::optional<PileId> destination = {}) const;
  // The pile to which a tap moves the top `count` cards of a pile.
  std::optional<PileId> TapDestination(PileId source, int count, DragLimit limit, const IsLocked& isLocked = {}) const;

  void Apply(const CardMove& move) { (*this)[move.source].MoveTopTo((*this)[move.destination], move.count); }
  void Undo(const CardMove& move) { (*this)[move.destination].MoveTopTo((*this)[move.source], move.count); }

  // The moves, in order, for all cards that can go up because no other card needs them any more.
  std::vector<CardMove> PlanAutomaticMoves(const IsLocked& isLocked = {}) const;
  // Whether all remaining cards can be moved up automatically.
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
