#pragma once

#include <array>

#include "Games/Separate/Minesweeper/Cells.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/TextBlock.h"
#include "engine/draw/Tilemap.h"

namespace Minesweeper {

// The colour of a number from 1 to 8.
Color ColorOf(int number);

// Numbers in the squares of a grid, arranged like the tiles of a Tilemap.
class Numbers : public Drawable {
 public:
  Numbers();

  void Show(const Cells& board);
  void Draw(Painter& painter) const override;

 private:
  struct Place {
    Vec2Int square;
    int number;
  };
  std::vector<Place> places;
  std::array<TextBlock, 8> figures;
};

// Shows the minefield in layers: the open ground, the covers that hide it, and then flags, mines and numbers.
class Board : public Component {
 public:
  // ---- Set in the scene ----

  // The lowest layer, which defines the positions of the squares.
  Ref<Tilemap> tilemap;
  Ref<Tilemap> covers, signs;
  Ref<Numbers> numbers;
  // The card behind all layers, which is slightly larger.
  Ref<Sprite> card;
  float cardMargin = 0;
  // In two shades that alternate like on a chessboard.
  std::array<Picture, 2> tileEmpty, tileUnknown;
  Picture tileFlag, tileMine, tileExploded;

  void Apply(const Cells& board);
  void Clear();

  Vec2Int SquareAt(Vec3 point) const { return tilemap->WorldToSquare(point); }
  Vec3 GetWorldCoordsForCell(Vec2Int square) const;

 private:
  const Picture& SignOf(const Cell& cell) const;
};

}  // namespace Minesweeper
