#pragma once

#include <string>
#include <vector>

#include "Games/Separate/64_TAPMATCH/LevelJson.h"
#include "engine/base/Random.h"
#include "tools/TapMatchLevels/Shapes.h"

// Where a tile lies, in half tiles from the lower left corner of the shape.
struct Spot {
  int x, y;
  auto operator<=>(const Spot&) const = default;
};

// How the layers above the first one are made.
enum class Scheme {
  // Each layer is half a tile smaller all round.
  Terrace,
  // Like a wall: each layer is shifted to the side.
  Bricks,
  // A small shape stands out from the large one.
  Emblem,
  // Loose patterns, half a tile off.
  Scatter,
  // Piles of several tiles on a few places.
  Towers,
  // Rows in which each tile lies on half of the one before.
  Fans,
  Count
};

// The places of all tiles of a level.
struct LevelDesign {
  std::string name;
  // Bottom layer first.
  std::vector<std::vector<Spot>> layers;

  int TileCount() const;
  TapMatch::LevelJson ToJson(int iconsCount) const;
};

struct DesignWish {
  const Shape& shape;
  // For emblems.
  const Shape& smallShape;
  Scheme scheme;
  int tiles;
  int maxLayers;
};

// Builds about as many tiles as wished, always a multiple of three.
LevelDesign Design(const DesignWish& wish, Random& random);
