#pragma once

#include "BrenvikFramework/Sequence.h"
#include "Games/Separate/BlockPuzzle/PieceInfo.h"
#include "engine/draw/Sprite.h"

namespace BlockPuzzle {

// A piece on the screen. It is small in the tray. While it is held, its blocks are as large as the board's cells.
class Piece : public Component {
 public:
  // How long it takes to appear in the tray.
  static constexpr float GROW_SECONDS = 0.25f;

  // ---- Set in the scene ----

  // A block with its shadow.
  Ref<Sprite> tileTemplate;
  // Brings the held piece in front of the board and the other pieces.
  Ref<SortingGroup> group;
  int orderInTray = 0, orderInHand = 0;

  // Makes it grow at its position in the tray.
  void Appear(const Shape& newShape);
  // The position of the piece's centre relative to the finger or mouse that picks it up. The piece floats above a
  // finger, which would otherwise hide where it lands. Under a mouse it stays where it was gripped.
  Vec2 FromFinger() const;
  Vec2 FromMouse(Vec2 mouse) const;
  // Sets the position at which it is held, and how far it has moved there from the tray, from 0 to 1.
  void Drag(Vec2 target, float lifted);
  void Return();
  bool IsInHand() const { return lifted > 0 && !IsMoving(); }
  // Whether it is being animated, so that it can't be picked up.
  bool IsMoving() const { return motion->IsRunning(); }

  // Pieces that fit nowhere are grey.
  void SetAvailable(bool available);
  // Highlights a tile if it is in a line that the drop would complete.
  void SetHighlight(int tile, bool completes);
  void ClearHighlight() { SetAvailable(isAvailable); }
  std::vector<Ref<Sprite>> GetHighlightedTiles() const;
  int GetHighlightedTilesCount() const { return int(GetHighlightedTiles().size()); }
  int GetNonHighlightedTilesCount() const { return int(tiles.size()) - GetHighlightedTilesCount(); }

  int BlockColor() const { return color; }
  Vec3 TilePosition(int tile) const { return tiles[tile]->Object().Position(); }
  Vec3 PivotPosition() const;
  // For the log.
  std::string ToString() const;

 private:
  void SetLifted(float way);

  Shape shape;
  int color = 0;
  bool isAvailable = true;
  float lifted = 0;
  std::vector<Ref<Sprite>> tiles;  // in the order of the shape's cells
  // The distances from the centre to the edges while it is held.
  Vec2 halfSize;
  Transient<Sequence> motion;
};

}  // namespace BlockPuzzle
