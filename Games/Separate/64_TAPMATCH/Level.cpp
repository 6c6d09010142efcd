/*
 * Keeps the board as layers whose matrices point to tiles, and works out which tiles are free to
 * tap. Putting a tile on a layer, taking it off, or marking it there as removed or solved makes
 * that layer and all lower ones invalid. Level::Validate then recomputes the invalid layers and
 * rebuilds the lists of remaining and accessible tiles, so the order is change, validate, read.
 * MoveToStack and PutBack carry a tile between board and tray and validate by themselves.
 */
#include "Games/Separate/64_TAPMATCH/Level.h"

#include <algorithm>
#include <stdexcept>

#include "Games/Separate/64_TAPMATCH/LevelInitializer.h"

namespace TapMatch {
namespace {

constexpr int SIZE = Level::TILE_SIZE;

void AddOnce(std::vector<Tile*>& tiles, Tile* tile) {
  if (std::ranges::find(tiles, tile) == tiles.end()) tiles.push_back(tile);
}

}  // namespace

// The layer's matrix holds the tile in the cells given by x and y, and RemoveTileFromFineMatrix
// finds them again from the same values. Moving a tile that lies there would leave pointers behind
// in its old cells.
void Tile::SetX(int newX) {
  if (layer) throw std::logic_error("Cannot change X when on layer");
  x = newX;
}

void Tile::SetY(int newY) {
  if (layer) throw std::logic_error("Cannot change Y when on layer");
  y = newY;
}

void Tile::SetLayer(Layer* newLayer) {
  if (newLayer == layer) return;
  if (layer) {
    layer->RemoveTileFromFineMatrix(*this);
    std::erase(layer->allTiles, this);
    layer->InvalidateLayerAndPreviousLayers();
    layer = nullptr;
  }
  if (!newLayer) return;

  if (name.empty()) throw std::logic_error("Cannot add tile without name to layer!");
  newLayer->AddTileToMatrix(*this);
  newLayer->allTiles.push_back(this);
  newLayer->InvalidateLayerAndPreviousLayers();
  // Set only now, so that a tile for which AddTileToMatrix threw ends up on no layer.
  layer = newLayer;
}

void Tile::SetRemoved(bool isRemoved) {
  if (removed == isRemoved) return;
  removed = isRemoved;
  InvalidateLayers();
}

void Tile::SetSolved(bool isSolved) {
  if (IsSolved() == isSolved) return;
  requiredSolveCount = isSolved ? 0 : 1;
  InvalidateLayers();
}

void Tile::InvalidateLayers() {
  if (layer) layer->InvalidateLayerAndPreviousLayers();
}

// Two layers are enough, as a change higher up also invalidates everything below it. The next
// layer counts too because Level::Validate goes from the bottom up, so a layer can be valid before
// the one above it is.
void Tile::CheckLayerAndNextLayer() const {
  if (!layer) return;
  const Layer* next = layer->GetNext();
  if (next && !next->IsValid()) throw std::logic_error("next layer is invalid!");
  if (!layer->IsValid()) throw std::logic_error("layer is invalid!");
}

// Any tile above makes this one inaccessible, but full cover must come from a single layer. For a
// tile at x 4, one at x 5 in the same row hides only column 5. A second one at x 3 on that layer
// hides column 4 too, and the tile is fully covered.
void Tile::ComputeIsAccessible() {
  accessible = true;
  fullyCovered = false;
  for (const Layer* above = layer ? layer->GetNext() : nullptr; above; above = above->GetNext()) {
    if (accessible && above->IsAreaEmpty(x, y, SIZE, SIZE)) continue;
    accessible = false;
    if (above->IsAreaFull(x, y, SIZE, SIZE)) {
      fullyCovered = true;
      return;
    }
  }
}

void Tile::Validate() {
  bool wasAccessible = accessible, wasFullyCovered = fullyCovered;
  ComputeIsAccessible();
  if (accessible != wasAccessible || fullyCovered != wasFullyCovered) TriggerUpdated();
}

void Tile::PutBack(int layerIndex) {
  SetRemoved(false);
  AddOnce(level.allTiles, this);
  SetLayer(level.layers.at(layerIndex).get());
  level.Validate();
}

std::vector<Tile*> Tile::GetTilesBelow() const {
  std::vector<Tile*> below;
  for (auto [dx, dy] : {std::pair{0, 0}, {0, 1}, {1, 0}, {1, 1}}) {
    for (const Layer* lower = layer ? layer->GetPrevious() : nullptr; lower; lower = lower->GetPrevious()) {
      Tile* tile = lower->GetTileAtPosition(x + dx, y + dy);
      if (!tile) continue;
      AddOnce(below, tile);
      break;
    }
  }
  return below;
}

// Reads the finished sets of the tiles below, so it must run for the lower layers first.
void Tile::ComputeBlockedIconNumbers() {
  blockedIconNumbers.clear();
  for (const Tile* tile : GetTilesBelow()) {
    blockedIconNumbers.insert(tile->blockedIconNumbers.begin(), tile->blockedIconNumbers.end());
    blockedIconNumbers.insert(tile->iconNumber);
  }
}

std::string Tile::ToString() const {
  return name + ":Tile(" + std::to_string(iconNumber) + (removed ? ",removed" : "") + (IsSolved() ? ",solved" : "") +
         ")";
}

Layer* Layer::GetPrevious() const { return index > 0 ? level.layers[index - 1].get() : nullptr; }

Layer* Layer::GetNext() const { return index + 1 < int(level.layers.size()) ? level.layers[index + 1].get() : nullptr; }

Tile* Layer::GetTileAtPosition(int x, int y) const {
  int column = x + Level::OVERSCAN, row = y + Level::OVERSCAN;
  if (column < 0 || column >= COLUMNS || row < 0 || row >= ROWS) return nullptr;
  Tile* tile = matrix[row][column];
  return tile && !tile->IsRemoved() ? tile : nullptr;
}

std::vector<Tile*> Layer::GetTilesInArea(int startX, int startY, int width, int height) const {
  std::vector<Tile*> tiles;
  for (int x = startX; x < startX + width; ++x) {
    for (int y = startY; y < startY + height; ++y) {
      if (Tile* tile = GetTileAtPosition(x, y)) AddOnce(tiles, tile);
    }
  }
  return tiles;
}

bool Layer::IsAreaEmpty(int left, int bottom, int width, int height) const {
  for (int x = left; x < left + width; ++x) {
    for (int y = bottom; y < bottom + height; ++y) {
      if (GetTileAtPosition(x, y)) return false;
    }
  }
  return true;
}

bool Layer::IsAreaFull(int left, int bottom, int width, int height) const {
  for (int x = left; x < left + width; ++x) {
    for (int y = bottom; y < bottom + height; ++y) {
      if (!GetTileAtPosition(x, y)) return false;
    }
  }
  return true;
}

void Layer::AddTileToMatrix(Tile& tile) {
  int x = tile.X(), y = tile.Y();
  constexpr int margin = Level::OVERSCAN;
  // Beyond the right and the top edge there is twice the margin.
  bool isInside = x >= -margin && x + SIZE <= Level::WIDTH * SIZE + 2 * margin && y >= -margin &&
                  y + SIZE <= Level::HEIGHT * SIZE + 2 * margin;
  // x may run from -3 to 22 and y from -3 to 26. The tile's last cells, 23 and 27, become column
  // 26 and row 30, inside the 30 x 34 matrix.
  if (!isInside) {
    throw std::logic_error("Invalid tile position: layer:" + std::to_string(index) + "  x:" + std::to_string(x) +
                           "  y:" + std::to_string(y));
  }
  for (int cellX = x; cellX < x + SIZE; ++cellX) {
    for (int cellY = y; cellY < y + SIZE; ++cellY) {
      Tile*& cell = matrix[cellY + margin][cellX + margin];
      if (cell && !cell->IsRemoved()) {
        std::string other = cell->name;
        // Takes back the cells written so far. The other tile keeps its own, as only cells that
        // point to this tile are cleared.
        RemoveTileFromFineMatrix(tile);
        throw std::logic_error("Layer " + std::to_string(index) + " already has a tile at " + std::to_string(cellX) +
                               "/" + std::to_string(cellY) + ": " + other + " (" + tile.name + " wants to go there)");
      }
      cell = &tile;
    }
  }
}

void Layer::RemoveTileFromFineMatrix(const Tile& tile) {
  for (int x = tile.X(); x < tile.X() + SIZE; ++x) {
    for (int y = tile.Y(); y < tile.Y() + SIZE; ++y) {
      Tile*& cell = matrix[y + Level::OVERSCAN][x + Level::OVERSCAN];
      if (cell == &tile) cell = nullptr;
    }
  }
}

// Whether a tile is free depends only on the layers above it, so a change on layer 2 affects
// layers 0 to 2, and those above stay valid.
void Layer::InvalidateLayerAndPreviousLayers() {
  for (Layer* layer = this; layer; layer = layer->GetPrevious()) layer->valid = false;
}

void Layer::Validate() {
  if (valid) return;
  // A listener that is called here must not change any tile. It can't ask which tiles are free either, as some layers
  // are still invalid.
  for (Tile* tile : allTiles) {
    if (!tile->IsRemoved()) tile->Validate();
  }
  valid = true;
}

std::vector<Tile*> Level::MoveToStack(Tile& tile, LevelStack::WhenFull whenFull) {
  int layerIndex = tile.GetLayer()->index;
  tile.SetLayer(nullptr);
  tile.SetRemoved(true);
  std::erase(allTiles, &tile);
  Validate();
  return stack.AddTileAndSolve(tile, layerIndex, whenFull);
}

void Level::Validate() {
  for (auto& layer : layers) layer->Validate();

  remainingTiles.clear();
  accessibleTiles.clear();
  for (Tile* tile : allTiles) {
    if (tile->IsRemoved() || tile->IsSolved()) continue;
    remainingTiles.push_back(tile);
    if (tile->IsAccessible()) accessibleTiles.push_back(tile);
  }
}

int Level::TilesLeft() const {
  auto isLeft = [&](const auto& tile) { return !tile->IsSolved() || stack.IndexOf(*tile) >= 0; };
  return int(std::ranges::count_if(tiles, isLeft));
}

void Level::CheckFinished() {
  // Tested first, so that an empty board wins even with a full tray.
  if (remainingTiles.empty()) {
    TriggerFinished(FinishReason::Success);
  } else if (stack.IsFull()) {
    TriggerFinished(FinishReason::StackIsFull);
  }
}

void Level::TriggerFinished(FinishReason reason) {
  if (finished) return;
  // Set before the event is raised, so that a listener that ends the level again has no effect.
  finished = true;
  finishReason = reason;
  OnFinished.Raise(this);
}

// Lets the level end and raise OnFinished once more. This makes no room in the tray: if it is
// still full, the next CheckFinished ends the level again.
void Level::Continue() {
  finished = false;
  ++continuedCount;
}

void Level::Initialize() {
  if (levelInitializer) levelInitializer->Initialize(*this);
}

Layer& Level::GetFirstEmptyLayer() {
  for (auto& layer : layers) {
    if (layer->index != 0 && layer->allTiles.empty()) return *layer;
  }
  // The index must equal the place in the list, as GetPrevious and GetNext rely on it. The new
  // layer starts invalid, so tiles right below it can't be asked whether they are free until the
  // next Validate.
  return *layers.emplace_back(std::make_unique<Layer>(int(layers.size()), *this));
}

Tile* Level::GetTileAtPosition(int x, int y) const {
  for (auto layer = layers.rbegin(); layer != layers.rend(); ++layer) {
    if (Tile* tile = (*layer)->GetTileAtPosition(x, y)) return tile;
  }
  return nullptr;
}

void Level::Reset() {
  for (Tile* tile : allTiles) tile->Reset();
  if (!layers.empty()) layers.back()->InvalidateLayerAndPreviousLayers();
  Validate();
}

// Changes only the level's list. The layers and their matrices stay as they are, and SetLayer has
// to be called separately to change them.
void Level::ReplaceTile(Tile& oldTile, Tile& newTile) {
  std::erase(allTiles, &oldTile);
  AddOnce(allTiles, &newTile);
  Validate();
}

}  // namespace TapMatch
