/*
 * Keeps pictures in a sparse map from squares to tiles, and goes between world and squares through
 * the object's transform. The box and the drawing use local units, one per square.
 */
#include "engine/draw/Tilemap.h"

#include "engine/core/SceneObject.h"

void Tilemap::SetTile(Vec2Int square, const Picture& picture, Color tint) {
  std::pair key{square.x, square.y};
  if (picture) {
    tiles[key] = {picture, tint};
  } else {
    tiles.erase(key);
  }
}

Vec2Int Tilemap::WorldToSquare(Vec3 point) const {
  Vec3 local = Object().ToLocal(point);
  // Rounds down rather than towards zero: -0.5 belongs to square -1, not 0.
  return {int(std::floor(local.x)), int(std::floor(local.y))};
}

Vec3 Tilemap::SquareToWorld(Vec2Int square) const { return Object().ToWorld({float(square.x), float(square.y)}); }

Rect Tilemap::LocalBox() const {
  if (tiles.empty()) return {};
  Vec2 min{INFINITY, INFINITY}, max{-INFINITY, -INFINITY};
  for (const auto& [square, tile] : tiles) {
    Vec2 corner{float(square.first), float(square.second)};
    min = {std::min(min.x, corner.x), std::min(min.y, corner.y)};
    // A tile at 2,3 covers the box from 2,3 to 3,4.
    max = {std::max(max.x, corner.x + 1), std::max(max.y, corner.y + 1)};
  }
  return Rect::Between(min, max);
}

void Tilemap::Draw(Painter& painter) const {
  for (const auto& [square, tile] : tiles) {
    painter.Draw(tile.picture, {float(square.first), float(square.second), 1, 1}, tile.tint * color);
  }
}
