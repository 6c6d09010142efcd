#pragma once

#include <string>
#include <vector>

#include "Games/Separate/64_TAPMATCH/LevelJson.h"
#include "engine/base/Random.h"
#include "tools/TapMatchLevels/Shapes.h"

// The position of a tile, in half tiles from the lower left corner of the shape.
struct Spot {
  int x, y;
  auto operator<=>(const Spot&) const = default;
};

// How the layers above the first one are made.
enum class Scheme {
  // Like steps, with each layer shifted by half a tile in both directions, and often smaller.
  Terrace,
  // Like a brick wall, with each layer shifted to the side.
  Bricks,
  // A small shape on top of the large one.
  Emblem,
  // Loose patterns, shifted by half a tile.
  Scatter,
  // Piles of several tiles at a few positions.
  Towers,
  // Rows in which each tile covers half of the previous one.
  Fans,
  Count
};

// The positions of all tiles of a level.
struct LevelDesign {
  std::string name;
  // Bottom layer first.
  std::vector<std::vector<Spot>> layers;

  int TileCount() const;
  TapMatch::LevelJson ToJson(int iconsCount) const;
};

struct DesignWish {
  const Shape& shape;
  // Only for the scheme Emblem.
  const Shape& smallShape;
  Scheme scheme;
  int tiles;
  int maxLayers;
};

// The number of tiles is close to the requested one, and always a multiple of three.
LevelDesign Design(const DesignWish& wish, Random& random);
