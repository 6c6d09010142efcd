#pragma once

#include <array>
#include <functional>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "Games/Separate/64_TAPMATCH/LevelJson.h"
#include "Games/Separate/64_TAPMATCH/LevelStack.h"
#include "engine/base/Multicast.h"

// The tile-matching game: tiles lie in layers, those with nothing on them may be tapped and go into a tray of seven
// slots, and three equal ones leave it. The board is won when it is empty and lost when the tray is full. This is the
// level as plain data, used alike by the screen, the powers, the dealing of icons, the program that makes levels and
// the tests.
namespace TapMatch {

class Layer;
class Level;
class LevelInitializer;

// One tile. Its place is counted in fine cells of half a tile, x to the right and y upwards, and it covers 2 x 2 of
// them.
class Tile {
 public:
  explicit Tile(Level& level) : level(level) {}

  int X() const { return x; }
  int Y() const { return y; }
  // Only for a tile that lies on no layer.
  void SetX(int newX);
  void SetY(int newY);

  // Null while the tile isn't on the board.
  Layer* GetLayer() const { return layer; }
  void SetLayer(Layer* newLayer);

  // Whether the tile has been taken off the board.
  bool IsRemoved() const { return removed; }
  void SetRemoved(bool isRemoved);
  // Whether the tile is part of a completed triple.
  bool IsSolved() const { return requiredSolveCount == 0; }
  void SetSolved(bool isSolved);

  // Whether nothing lies on the tile, as found by the level's last Validate. Like IsFullyCovered, this throws if the
  // tile's layer or a higher one has changed since then.
  bool IsAccessible() const { return CheckLayerAndNextLayer(), accessible; }
  // Whether a single higher layer hides the whole tile.
  bool IsFullyCovered() const { return CheckLayerAndNextLayer(), fullyCovered; }
  void CheckLayerAndNextLayer() const;

  void Validate();
  void TriggerUpdated() { OnUpdated(); }
  // Puts a tile that was taken out of the tray back on the board. `layerIndex` is the layer that it came from.
  void PutBack(int layerIndex);
  void Reset() { SetRemoved(false); }

  // The highest tile below each of the four cells that this tile covers. No tile is listed twice.
  std::vector<Tile*> GetTilesBelow() const;
  void ComputeBlockedIconNumbers();

  std::string ToString() const;

  Level& level;
  // Layer, row and column, for instance Tile_L0_Y20_X4. Views are found by this name.
  std::string name;
  // 0 while the tile has no icon yet.
  int iconNumber = 0;
  // The icons of all tiles below this one, directly or indirectly.
  std::set<int> blockedIconNumbers;
  // Whether the tile is moving between the board and the tray.
  bool stacking = false;
  // Called when the tile becomes free, covered or hidden.
  std::function<void()> OnUpdated = [] {};

 private:
  void ComputeIsAccessible();
  void InvalidateLayers();

  int x = 0, y = 0;
  Layer* layer = nullptr;
  int requiredSolveCount = 1;
  bool removed = false;
  bool accessible = false, fullyCovered = false;
};

// One layer of tiles that don't overlap.
class Layer {
 public:
  Layer(int index, Level& level) : index(index), level(level) {}

  Layer* GetPrevious() const;
  Layer* GetNext() const;

  // Null if the cell is empty or its tile has been removed.
  Tile* GetTileAtPosition(int x, int y) const;
  std::vector<Tile*> GetTilesInArea(int startX, int startY, int width, int height) const;
  // Cells beyond the edge count as empty.
  bool IsAreaEmpty(int left, int bottom, int width, int height) const;
  bool IsAreaFull(int left, int bottom, int width, int height) const;

  void InvalidateLayerAndPreviousLayers();
  void Validate();
  bool IsValid() const { return valid; }

  const int index;
  Level& level;
  // In the order in which they were laid.
  std::vector<Tile*> allTiles;

 private:
  friend class Tile;
  static constexpr int COLUMNS = 30, ROWS = 34;

  void AddTileToMatrix(Tile& tile);
  void RemoveTileFromFineMatrix(const Tile& tile);

  std::array<std::array<Tile*, COLUMNS>, ROWS> matrix{};
  bool valid = false;
};

class Level {
 public:
  // The size of the board in tiles, then the side of a tile and the margin around the board in fine cells.
  static constexpr int WIDTH = 9, HEIGHT = 11, TILE_SIZE = 2, OVERSCAN = 3;
  static constexpr int ICON_NUMBERS_COUNT = 20;

  enum class State { Initializing, Running };
  enum class FinishReason { Success, StackIsFull };

  Level() = default;
  Level(const Level&) = delete;

  // The level owns its tiles for its whole life, wherever they lie.
  Tile& NewTile() { return *tiles.emplace_back(std::make_unique<Tile>(*this)); }

  // Moves a tile from the board to the tray. Returns the three tiles that it solved, or nothing.
  std::vector<Tile*> MoveToStack(Tile& tile, LevelStack::WhenFull whenFull);
  // Must be called after tiles have changed, before anything reads which of them are free.
  void Validate();
  // Also correct while a tile flies back to the board. That tile is neither in the tray nor on the board, but other
  // tiles with the same icon are.
  bool IsWon() const { return remainingTiles.empty() && stack.IsEmpty(); }
  // The number of tiles that haven't vanished yet, including those on their way back to the board.
  int TilesLeft() const;
  // Whether all tiles are on the board, as at the start.
  bool IsUntouched() const { return allTiles.size() == tiles.size(); }
  void CheckFinished();
  void TriggerFinished(FinishReason reason);
  void Continue();

  // Deals the icons that are still missing. Without an initializer the level keeps those of its file.
  void Initialize();
  Layer& GetFirstEmptyLayer();
  Tile* GetTileAtPosition(int x, int y) const;
  void Reset();
  void ReplaceTile(Tile& oldTile, Tile& newTile);

  // The level's entry in the catalogue. Empty and 0 if the level wasn't loaded from a file.
  std::string path, trackingName;
  int number = 0;
  State state = State::Initializing;
  LevelJson levelJson;
  LevelStack stack;
  // The tiles on the board; those that are put back come last.
  std::vector<Tile*> allTiles;
  // Rebuilt by Validate.
  std::vector<Tile*> accessibleTiles, remainingTiles;
  // Bottom layer first.
  std::vector<std::unique_ptr<Layer>> layers;
  bool finished = false;
  FinishReason finishReason = FinishReason::Success;
  int continuedCount = 0;
  // Kept for reshuffles.
  std::shared_ptr<LevelInitializer> levelInitializer;

  // Raised when any level ends, with that level.
  static inline Multicast<Level*> OnFinished;

 private:
  std::vector<std::unique_ptr<Tile>> tiles;
};

}  // namespace TapMatch
