#pragma once

#include <optional>
#include <vector>

namespace TapMatch {

class Tile;

// The tray of a level. Equal tiles lie side by side, and three of them are solved.
class LevelStack {
 public:
  static constexpr int SIZE = 7;

  struct Entry {
    Tile* tile;
    int originalLayerIndex;
    // The tile's number in the order of arrival; never used twice.
    int stackedIndex;
  };
  enum class WhenFull { Refuse, Accept };

  std::vector<Tile*> Tiles() const;
  std::vector<Tile*> UnsolvedTiles() const;
  bool IsFull() const;
  // Solved tiles that wait for the end of their animation don't count.
  bool IsEmpty() const;
  bool NotYetUsed() const { return entries.empty(); }

  // Returns the three tiles that this one solved, or nothing.
  std::vector<Tile*> AddTileAndSolve(Tile& newTile, int originalLayerIndex, WhenFull whenFull);
  // Of the tiles that are neither solved nor moving, takes out the one that arrived last.
  std::optional<Entry> RemoveLastEntry();
  void Remove(const Tile& tile);
  // The tile's slot, or -1.
  int IndexOf(const Tile& tile) const;

  // In the order of the slots. Solved tiles stay until they are removed.
  std::vector<Entry> entries;

 private:
  int stackedIndex = 0;
};

}  // namespace TapMatch
