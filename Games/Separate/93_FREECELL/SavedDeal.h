#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Games/Separate/93_FREECELL/FreecellTable.h"

namespace Freecell {

// An entry of the undo history. The bottommost of the moved cards comes first.
struct Move {
  std::vector<CardInfo> movedCards;
  PileId sourcePile, destinationPile;

  bool operator==(const Move&) const = default;
  std::string ToString() const;
};

// Everything that is saved for the current deal.
struct SavedDeal {
  Table table;
  // Oldest first.
  std::vector<Move> lastMoves{};
  bool haveUnlockedExtraFreePile = false;
  int numMoves = 0;
  int numUndos = 0;
  std::int64_t playTimeMs = 0;
  // -1 if the deal has no number.
  int loadedLevel = -1;
  bool loadedLevelWasFullyRandom = false;

  // In `table`, cards that the player is holding must still be on the pile that they were taken from.
  std::string SerializeState() const;
  // Returns nothing if the text is not a deal with this number of free cells. May throw if it is damaged.
  static std::optional<SavedDeal> DeserializeState(const std::string& text, int freeCellCount);
};

}  // namespace Freecell
