#pragma once

#include "BrenvikFramework/Sequence.h"
#include "engine/draw/Sprite.h"

namespace BlockPuzzle {

// Between the middles of two cells, in units of the world.
constexpr float CELL = 0.53f;

// What the held piece would do to a cell if it was dropped now.
enum class Preview { None, Lands, Completes };

// A cell of the board on the screen, with the block that may lie in it.
class Slot : public Component {
 public:
  // ---- Set in the scene ----

  Ref<Sprite> ground, block;
  Color groundColor;

  // Empty again, for a new game.
  void Reset(bool blocked);
  // The block glides into its place from where its piece was let go.
  void Put(int blockColor, Vec3 from);
  void Put(int blockColor) { Put(blockColor, Object().Position()); }
  void PopRoutine();
  void SetPreview(Preview newPreview) { preview = newPreview; }
  void SetLanding(int blockColor) {
    preview = Preview::Lands;
    landingColor = blockColor;
  }

  // Of BLOCK_COLORS; that of the last block when there is none now.
  int BlockColor() const { return color; }

  void OnFrame() override;

 private:
  bool isBlocked = false;
  int color = 0, landingColor = 0;
  Preview preview = Preview::None;
  Transient<Sequence> motion;
};

}  // namespace BlockPuzzle
