#pragma once

#include <cstddef>
#include <iterator>
#include <utility>

#include "engine/base/Math.h"

// Visits the places of a rectangle row by row, except those outside the grid. Each value is read when the walk gets
// there, so later steps see changes that are made during the loop.
//
// The grid needs the methods InBounds and Visit, both for a place, and must make this class a friend if they are
// private.
template <class Grid>
class GridWalk {
 public:
  enum class Without { Nothing, Middle, MiddleAndCorners };

  GridWalk(const Grid& grid, Vec2Int min, Vec2Int max, Without without = Without::Nothing)
      : grid(&grid), min(min), max(max), without(without) {}
  // The up to eight places around `middle`, which may itself lie outside the grid.
  static GridWalk Around(const Grid& grid, Vec2Int middle, bool includeDiagonal = true) {
    Without without = includeDiagonal ? Without::Middle : Without::MiddleAndCorners;
    return {grid, {middle.x - 1, middle.y - 1}, {middle.x + 1, middle.y + 1}, without};
  }

  class Iterator {
   public:
    using value_type = decltype(std::declval<const Grid&>().Visit(Vec2Int{}));
    using difference_type = std::ptrdiff_t;

    Iterator() = default;
    explicit Iterator(const GridWalk& walk) : walk(&walk), place(walk.min) { SkipOthers(); }

    value_type operator*() const { return walk->grid->Visit(place); }
    Iterator& operator++() {
      Step();
      SkipOthers();
      return *this;
    }
    void operator++(int) { ++*this; }
    bool operator==(std::default_sentinel_t) const { return place.y > walk->max.y; }

   private:
    void Step() { place = place.x < walk->max.x ? Vec2Int{place.x + 1, place.y} : Vec2Int{walk->min.x, place.y + 1}; }
    void SkipOthers() {
      while (place.y <= walk->max.y && !walk->Visits(place)) Step();
    }

    const GridWalk* walk = nullptr;
    Vec2Int place;
  };
  Iterator begin() const { return Iterator(*this); }
  std::default_sentinel_t end() const { return {}; }

 private:
  bool Visits(Vec2Int place) const {
    bool isBetweenColumns = place.x != min.x && place.x != max.x, isBetweenRows = place.y != min.y && place.y != max.y;
    if (without != Without::Nothing && isBetweenColumns && isBetweenRows) return false;
    if (without == Without::MiddleAndCorners && !isBetweenColumns && !isBetweenRows) return false;
    return grid->InBounds(place);
  }

  const Grid* grid;
  Vec2Int min, max;
  Without without;
};
