#pragma once

#include "engine/ui/Layout.h"
#include "toolkit/scene/Children.h"

// A board of interface elements: a column of rows, each row with its tiles.
//
// The scene gives one row with one tile that has a TileType; all others are copied from these. Rows and tiles that a
// smaller board does not need are hidden and come back with a larger one, so whoever resizes the grid gives each tile
// its look anew.
template <class TileType>
class FlexGrid : public Component {
 public:
  struct FlexGridRow {
    Ref<RowLayout> horizLayout;
    std::vector<Ref<TileType>> tiles;
  };
  struct TileWithPos {
    Ref<TileType> tile;
    int x, y;

    Vec2Int Pos() const { return {x, y}; }
    bool operator==(const TileWithPos&) const = default;
  };

  int Width() const { return width; }
  int Height() const { return height; }
  const std::vector<FlexGridRow>& Rows() const { return tiles; }

  // Row 0 is the top one. Throws std::out_of_range where there is no tile.
  TileType& GetTile(int x, int y) const { return *tiles.at(y).tiles.at(x); }
  TileType& GetTile(Vec2Int pos) const { return GetTile(pos.x, pos.y); }
  // None outside the grid.
  TileType* GetOrDefault(int x, int y) const { return InBounds(x, y) ? &GetTile(x, y) : nullptr; }
  TileType* GetOrDefault(Vec2Int pos) const { return GetOrDefault(pos.x, pos.y); }
  bool InBounds(int x, int y) const { return x >= 0 && x < width && y >= 0 && y < height; }
  bool InBounds(Vec2Int pos) const { return InBounds(pos.x, pos.y); }

  // Row by row; hidden spare ones too, unless they were removed.
  const std::vector<Ref<TileType>>& AllTiles() const { return allTiles; }
  // Row by row, only those within width and height.
  std::vector<TileWithPos> AllTilesWithPos() const {
    std::vector<TileWithPos> all;
    for (int y = 0; y < height; ++y) {
      for (int x = 0; x < width; ++x) all.push_back({GetTile(x, y), x, y});
    }
    return all;
  }

  // Those that lie within the grid, row by row; the position itself may lie outside.
  std::vector<TileWithPos> AllNeighbours(int x, int y, bool includeDiagonal = true) const {
    std::vector<TileWithPos> neighbours;
    for (int dy = -1; dy <= 1; ++dy) {
      for (int dx = -1; dx <= 1; ++dx) {
        bool isDiagonal = dx != 0 && dy != 0;
        if ((dx == 0 && dy == 0) || (isDiagonal && !includeDiagonal) || !InBounds(x + dx, y + dy)) continue;
        neighbours.push_back({GetTile(x + dx, y + dy), x + dx, y + dy});
      }
    }
    return neighbours;
  }
  std::vector<TileWithPos> AllNeighbours(Vec2Int pos) const { return AllNeighbours(pos.x, pos.y); }
  std::vector<TileWithPos> AllNonDiagonalNeighbours(int x, int y) const { return AllNeighbours(x, y, false); }
  std::vector<TileWithPos> AllNonDiagonalNeighbours(Vec2Int pos) const { return AllNeighbours(pos.x, pos.y, false); }

  // Finds the rows and tiles that are there now. Later changes of the scene are seen by the next call.
  void FetchTiles(bool includeInactive = true) {
    tiles.clear();
    allTiles.clear();
    for (const auto& child : Object().Children()) {
      auto* layout = child->template Get<RowLayout>();
      if (!layout || !(includeInactive || child->IsActiveSelf())) continue;
      auto row = Utils::GetChildrenOfType<TileType>(*child, includeInactive);
      allTiles.insert(allTiles.end(), row.begin(), row.end());
      tiles.push_back({layout, std::move(row)});
    }
  }

  // With `removeInactive` the hidden spare tiles are not among the grid's tiles.
  void SetNumTiles(int newWidth, int newHeight, bool removeInactive = false) {
    width = newWidth;
    height = newHeight;
    Object().template GetOrAdd<ColumnLayout>();
    FetchTiles();
    std::vector<Ref<RowLayout>> layouts;
    for (const FlexGridRow& row : tiles) layouts.push_back(row.horizLayout);
    Utils::MatchAmount(height, layouts, Object());
    FetchTiles();
    for (const FlexGridRow& row : tiles) Utils::MatchAmount(width, row.tiles, row.horizLayout->Object());
    FetchTiles(!removeInactive);
  }

  void OnCreate() override { FetchTiles(); }

 private:
  int width = 5, height = 5;
  std::vector<FlexGridRow> tiles;
  std::vector<Ref<TileType>> allTiles;
};
