#pragma once

#include <map>

#include "engine/draw/Drawable.h"

// Pictures in the squares of a grid. The lower left corner of square 0,0 is at the object's position. Squares are one
// unit wide before the object's scale is applied.
class Tilemap : public Drawable {
 public:
  // An empty picture clears the square.
  void SetTile(Vec2Int square, const Picture& picture, Color tint = {});
  void ClearTiles() { tiles.clear(); }

  // The square at a point, whether or not it contains a picture.
  Vec2Int WorldToSquare(Vec3 point) const;
  // The square's lower left corner.
  Vec3 SquareToWorld(Vec2Int square) const;

  Rect LocalBox() const override;
  void Draw(Painter& painter) const override;

 private:
  struct Tile {
    Picture picture;
    Color tint;
  };
  std::map<std::pair<int, int>, Tile> tiles;
};
