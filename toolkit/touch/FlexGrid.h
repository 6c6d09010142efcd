#pragma once

#include <functional>
#include <ostream>
#include <stdexcept>
#include <string_view>

#include "engine/ui/Layout.h"
#include "toolkit/GridWalk.h"
#include "toolkit/scene/Children.h"

// A board of interface elements: a column of rows, each row with its tiles.
//
// The scene contains one row with one tile that has a TileType; all others are copied from these. Rows and tiles that a
// smaller board does not need are hidden, and reused for a larger one. So after resizing the grid, the look of every
// tile must be set again.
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
    friend std::ostream& operator<<(std::ostream& out, const TileWithPos& t) {
      std::string_view name = t.tile ? std::string_view(t.tile->Object().name) : "null";
      return out << "TileWithPos { tile = " << name << ", x = " << t.x << ", y = " << t.y << " }";
    }
  };
  struct TileHash {
    std::size_t operator()(const TileWithPos& t) const {
      return std::hash<TileType*>()(t.tile.Get()) * 31 * 31 + t.x * 31 + t.y;
    }
  };

  // Every tile, row by row. If tiles are fetched during a loop over them, it ends with a std::logic_error.
  class TileWalk {
   public:
    explicit TileWalk(const FlexGrid& grid) : grid(&grid) {}
    std::size_t size() const { return grid->allTiles.size(); }
    operator const std::vector<Ref<TileType>>&() const { return grid->allTiles; }

    class Iterator {
     public:
      Iterator(const FlexGrid& grid, std::size_t index) : grid(&grid), index(index), fetches(grid.fetches) {}
      Ref<TileType> operator*() const { return grid->allTiles[index]; }
      Iterator& operator++() {
        if (grid->fetches != fetches) throw std::logic_error("Tiles were fetched during a walk over them");
        ++index;
        return *this;
      }
      bool operator==(const Iterator&) const = default;

     private:
      const FlexGrid* grid;
      std::size_t index;
      int fetches;
    };
    Iterator begin() const { return {*grid, 0}; }
    Iterator end() const { return {*grid, size()}; }

   private:
    const FlexGrid* grid;
  };

  int Width() const { return width; }
  int Height() const { return height; }
  const std::vector<FlexGridRow>& Rows() const { return tiles; }

  // Row 0 is the top one. Throws std::out_of_range where there is no tile.
  TileType& GetTile(int x, int y) const { return *tiles.at(y).tiles.at(x); }
  TileType& GetTile(Vec2Int pos) const { return GetTile(pos.x, pos.y); }
  // Null outside the grid.
  TileType* GetOrDefault(int x, int y) const { return InBounds(x, y) ? &GetTile(x, y) : nullptr; }
  TileType* GetOrDefault(Vec2Int pos) const { return GetOrDefault(pos.x, pos.y); }
  bool InBounds(int x, int y) const { return x >= 0 && x < width && y >= 0 && y < height; }
  bool InBounds(Vec2Int pos) const { return InBounds(pos.x, pos.y); }

  // Includes hidden spare tiles, unless they were removed.
  TileWalk AllTiles() const { return TileWalk(*this); }
  // Only the tiles within the width and height, row by row.
  GridWalk<FlexGrid> AllTilesWithPos() const { return {*this, {0, 0}, {width - 1, height - 1}}; }

  // The neighbours that lie within the grid, row by row. The position itself may lie outside.
  GridWalk<FlexGrid> AllNeighbours(int x, int y, bool includeDiagonal = true) const {
    return GridWalk<FlexGrid>::Around(*this, {x, y}, includeDiagonal);
  }
  GridWalk<FlexGrid> AllNeighbours(Vec2Int pos) const { return AllNeighbours(pos.x, pos.y); }
  GridWalk<FlexGrid> AllNonDiagonalNeighbours(int x, int y) const { return AllNeighbours(x, y, false); }
  GridWalk<FlexGrid> AllNonDiagonalNeighbours(Vec2Int pos) const { return AllNeighbours(pos.x, pos.y, false); }

  // Finds the current rows and tiles. Must be called again if the scene has changed.
  void FetchTiles(bool includeInactive = true) {
    ++fetches;
    tiles.clear();
    allTiles.clear();
    for (const auto& child : Object().Children()) {
      Search search = includeInactive ? Search::All : Search::ActiveOnly;
      for (RowLayout* layout : child->template GetAllInChildren<RowLayout>(search)) {
        auto row = Utils::GetChildrenOfType<TileType>(layout->Object(), includeInactive);
        allTiles.insert(allTiles.end(), row.begin(), row.end());
        tiles.push_back({layout, std::move(row)});
      }
    }
  }

  // With `removeInactive`, the hidden spare tiles are not part of the grid.
  void SetNumTiles(int newWidth, int newHeight, bool removeInactive = false) {
    width = newWidth;
    height = newHeight;
    FetchTiles();
    std::vector<Ref<RowLayout>> layouts;
    for (const FlexGridRow& row : tiles) layouts.push_back(row.horizLayout);
    Utils::MatchAmount(height, layouts, Object());
    FetchTiles();
    for (const FlexGridRow& row : tiles) Utils::MatchAmount(width, row.tiles, row.horizLayout->Object());
    FetchTiles(!removeInactive);
  }

  void OnCreate() override {
    Object().template GetOrAdd<ColumnLayout>();
    FetchTiles();
  }

 private:
  friend class GridWalk<FlexGrid>;

  TileWithPos Visit(Vec2Int pos) const { return {GetTile(pos), pos.x, pos.y}; }

  int width = 5, height = 5;
  int fetches = 0;
  std::vector<FlexGridRow> tiles;
  std::vector<Ref<TileType>> allTiles;
};
