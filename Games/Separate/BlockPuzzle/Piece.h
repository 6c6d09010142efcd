#pragma once

#include "BrenvikFramework/Sequence.h"
#include "Games/Separate/BlockPuzzle/PieceInfo.h"
#include "engine/draw/Sprite.h"

namespace BlockPuzzle {

// A piece on the screen: it lies small in the tray, and is as large as the board's cells while it is held.
class Piece : public Component {
 public:
  // It takes so long to appear in the tray.
  static constexpr float GROW_SECONDS = 0.25f;

  // ---- Set in the scene ----

  // A block with its shadow below it.
  Ref<Sprite> tileTemplate;
  // What lifts it above all that lies on the table.
  Ref<SortingGroup> group;
  int orderInTray = 0, orderInHand = 0;

  // Grows in its place of the tray.
  void Appear(const Shape& newShape);
  // Where its middle is, seen from who takes it now. A finger would cover the place where it lands, so it comes up
  // above that. A mouse hides nothing, and the piece stays where it was taken.
  Vec2 FromFinger() const;
  Vec2 FromMouse(Vec2 mouse) const;
  // Where it is held, and how far it has come there from the tray: 1 is all the way.
  void Drag(Vec2 target, float lifted);
  void Return();
  bool IsInHand() const { return lifted > 0 && !IsMoving(); }
  // On its way by itself, so nobody can take it.
  bool IsMoving() const { return motion->IsRunning(); }

  // Pieces that fit nowhere are grey.
  void SetAvailable(bool available);
  // The tile lies in a line that the drop would complete.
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
  // In the hand, from the middle to the edges.
  Vec2 halfSize;
  Transient<Sequence> motion;
};

}  // namespace BlockPuzzle
