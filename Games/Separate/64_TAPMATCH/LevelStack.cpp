/*
 * Keeps the tiles that the player has collected, in the order of their slots, and finds triples
 * among them. AddTileAndSolve only marks a triple as solved, and its entries stay until Remove is
 * called for them. Meanwhile IsFull, IsEmpty and UnsolvedTiles leave them out, so they take up no
 * room.
 */
#include "Games/Separate/64_TAPMATCH/LevelStack.h"

#include <algorithm>
#include <stdexcept>

#include "Games/Separate/64_TAPMATCH/Level.h"

namespace TapMatch {

std::vector<Tile*> LevelStack::Tiles() const {
  std::vector<Tile*> tiles;
  for (const Entry& entry : entries) tiles.push_back(entry.tile);
  return tiles;
}

std::vector<Tile*> LevelStack::UnsolvedTiles() const {
  std::vector<Tile*> tiles = Tiles();
  std::erase_if(tiles, [](Tile* tile) { return tile->IsSolved(); });
  return tiles;
}

bool LevelStack::IsFull() const {
  return std::ranges::count_if(entries, [](const Entry& entry) { return !entry.tile->IsSolved(); }) >= SIZE;
}

bool LevelStack::IsEmpty() const {
  return std::ranges::all_of(entries, [](const Entry& entry) { return entry.tile->IsSolved(); });
}

std::vector<Tile*> LevelStack::AddTileAndSolve(Tile& newTile, int originalLayerIndex, WhenFull whenFull) {
  if (whenFull == WhenFull::Refuse && IsFull()) throw std::logic_error("Stack is full!");

  auto hasIcon = [&](const Entry& entry) { return entry.tile->iconNumber == newTile.iconNumber; };
  // The new tile goes right behind the run of equal icons, or to the end if there is none: 1 added
  // to 1, 2 gives 1, 1, 2. Solved tiles are part of the run.
  auto slot = std::find_if_not(std::ranges::find_if(entries, hasIcon), entries.end(), hasIcon);
  entries.insert(slot, {&newTile, originalLayerIndex, stackedIndex++});

  std::vector<Tile*> equal = UnsolvedTiles();
  std::erase_if(equal, [&](Tile* tile) { return tile->iconNumber != newTile.iconNumber; });
  if (equal.size() != 3) return {};
  for (Tile* tile : equal) tile->SetSolved(true);
  return equal;
}

std::optional<LevelStack::Entry> LevelStack::RemoveLastEntry() {
  auto last = entries.end();
  for (auto entry = entries.begin(); entry != entries.end(); ++entry) {
    if (entry->tile->IsSolved() || entry->tile->stacking) continue;
    // The slots don't show the order of arrival: after 1, 2, 1 the latest tile lies in the middle.
    if (last == entries.end() || entry->stackedIndex > last->stackedIndex) last = entry;
  }
  if (last == entries.end()) return {};
  Entry entry = *last;
  entries.erase(last);
  return entry;
}

void LevelStack::Remove(const Tile& tile) {
  std::erase_if(entries, [&](const Entry& entry) { return entry.tile == &tile; });
}

int LevelStack::IndexOf(const Tile& tile) const {
  auto entry = std::ranges::find(entries, &tile, &Entry::tile);
  return entry == entries.end() ? -1 : int(entry - entries.begin());
}

}  // namespace TapMatch
