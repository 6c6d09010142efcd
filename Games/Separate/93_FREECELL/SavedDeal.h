#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Games/Separate/93_FREECELL/FreecellTable.h"

namespace Freecell {

// One entry of the undo history. The lowest of the moved cards comes first.
struct Move {
  std::vector<CardInfo> movedCards;
  PileId sourcePile, destinationPile;

  bool operator==(const Move&) const = default;
  std::string ToString() const;
};

// Everything about a deal in play that outlives the app.
struct SavedDeal {
  Table table;
  // Oldest first.
  std::vector<Move> lastMoves{};
  bool haveUnlockedExtraFreePile = false;
  int numMoves = 0;
  int numUndos = 0;
  std::int64_t playTimeMs = 0;
  // -1 for a deal without a number.
  int loadedLevel = -1;
  bool loadedLevelWasFullyRandom = false;

  // Cards in the player's hand must lie on the pile they came from.
  std::string SerializeState() const;
  // None when the text is not a deal on a table with that many free cells, which is logged. May throw for damaged ones.
  static std::optional<SavedDeal> DeserializeState(const std::string& text, int freeCellCount);
};

}  // namespace Freecell
