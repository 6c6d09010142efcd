#pragma once

#include <algorithm>
#include <functional>
#include <memory>
#include <ostream>
#include <stdexcept>
#include <string>
#include <utility>
#include <vector>

#include "toolkit/GridWalk.h"

// A board of width x height values. Loops go row by row, each row from left to right:
//   for (auto [cell, x, y] : grid) ...
// They read the live grid, so later steps see changes that are made during the loop.
template <class T>
class Grid2D {
 public:
  // A value and its position.
  struct CellInf {
    T cell;
    int x, y;

    bool operator==(const CellInf&) const = default;
    friend std::ostream& operator<<(std::ostream& out, const CellInf& c) {
      return out << "CellInf { cell = " << c.cell << ", x = " << c.x << ", y = " << c.y << " }";
    }
  };
  struct CellHash {
    std::size_t operator()(const CellInf& c) const { return std::hash<T>()(c.cell) * 31 * 31 + c.x * 31 + c.y; }
  };
  using Reference = typename std::vector<T>::const_reference;

  Grid2D() = default;
  Grid2D(int width, int height) : width(width), height(height), grid(CellCount(width, height)) {}

  int Width() const { return width; }
  int Height() const { return height; }

  // Outside the grid, Get and Set throw std::out_of_range.
  Reference Get(int x, int y) const { return grid[Index(x, y)]; }
  Reference Get(Vec2Int p) const { return Get(p.x, p.y); }
  void Set(int x, int y, T value) { grid[Index(x, y)] = std::move(value); }
  void Set(Vec2Int p, T value) { Set(p.x, p.y, std::move(value)); }
  void Set(CellInf c) { Set(c.x, c.y, std::move(c.cell)); }
  // Outside the grid, these return an empty value.
  T GetOrDefault(int x, int y) const { return IsValid(x, y) ? T(Get(x, y)) : T(); }
  T GetOrDefault(Vec2Int p) const { return GetOrDefault(p.x, p.y); }
  // The same for a grid of shared pointers. Outside the grid, these return a new object, which the grid does not keep.
  T GetOrNew(int x, int y) const {
    if (IsValid(x, y)) return Get(x, y);
    if constexpr (requires { typename T::element_type; }) {
      return T(std::make_shared<typename T::element_type>());
    } else {
      return T();
    }
  }
  T GetOrNew(Vec2Int p) const { return GetOrNew(p.x, p.y); }

  bool IsValid(int x, int y) const { return x >= 0 && x < width && y >= 0 && y < height; }
  bool IsValid(Vec2Int p) const { return IsValid(p.x, p.y); }
  bool InBounds(int x, int y) const { return IsValid(x, y); }
  bool InBounds(Vec2Int p) const { return IsValid(p); }

  class Iterator {
   public:
    using value_type = CellInf;
    using difference_type = std::ptrdiff_t;

    Iterator() = default;
    Iterator(const Grid2D* grid, int index) : grid(grid), index(index) {}

    CellInf operator*() const { return grid->Visit({index % grid->width, index / grid->width}); }
    Iterator& operator++() { return ++index, *this; }
    Iterator operator++(int) { return {grid, index++}; }
    bool operator==(const Iterator&) const = default;

   private:
    const Grid2D* grid = nullptr;
    int index = 0;
  };
  Iterator begin() const { return {this, 0}; }
  Iterator end() const { return {this, width * height}; }

  // The up to eight squares around a position, row by row. The position itself may lie outside the grid.
  GridWalk<Grid2D> AllNeighbours(int x, int y) const { return AllNeighbours({x, y}); }
  GridWalk<Grid2D> AllNeighbours(Vec2Int p) const { return GridWalk<Grid2D>::Around(*this, p); }

  // The lowest and the highest coordinates among the values that satisfy `condition`.
  // When none does, the lowest are 999999 and the highest -9999.
  template <class Condition>
  std::pair<Vec2Int, Vec2Int> GetBounds(Condition condition) const {
    Vec2Int min{999999, 999999}, max{-9999, -9999};
    for (const auto& [cell, x, y] : *this) {
      if (!condition(cell)) continue;
      min = {std::min(min.x, x), std::min(min.y, y)};
      max = {std::max(max.x, x), std::max(max.y, y)};
    }
    return {min, max};
  }

  // The grid with columns and rows exchanged.
  Grid2D CloneWithFlippedXY() const {
    Grid2D flipped(height, width);
    for (const auto& [cell, x, y] : *this) flipped.Set(y, x, cell);
    return flipped;
  }

  bool operator==(const Grid2D&) const = default;

 private:
  friend class GridWalk<Grid2D>;

  CellInf Visit(Vec2Int p) const { return {Get(p), p.x, p.y}; }
  static std::size_t CellCount(int width, int height) {
    if (width < 0 || height < 0) throw std::invalid_argument("A grid can't have a negative size");
    return std::size_t(width) * height;
  }
  std::size_t Index(int x, int y) const {
    if (!IsValid(x, y)) {
      throw std::out_of_range("(" + std::to_string(x) + ", " + std::to_string(y) + ") lies outside a grid of " +
                              std::to_string(width) + " x " + std::to_string(height));
    }
    return std::size_t(y) * width + x;
  }

  int width = 0, height = 0;
  std::vector<T> grid;
};
