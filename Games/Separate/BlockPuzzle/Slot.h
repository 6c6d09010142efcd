#pragma once

#include "BrenvikFramework/Sequence.h"
#include "engine/draw/Sprite.h"

namespace BlockPuzzle {

// The distance between the centres of two cells, in world units.
constexpr float CELL = 0.53f;

// What would happen to a cell if the held piece were dropped now.
enum class Preview { None, Lands, Completes };

// A cell of the board on the screen, which may contain a block.
class Slot : public Component {
 public:
  // ---- Set in the scene ----

  Ref<Sprite> ground, block;
  Color groundColor;

  // Empties it for a new game.
  void Reset(bool blocked);
  // The block glides into place from where its piece was dropped.
  void Put(int blockColor, Vec3 from);
  void Put(int blockColor) { Put(blockColor, Object().Position()); }
  void PopRoutine();
  void SetPreview(Preview newPreview) { preview = newPreview; }
  void SetLanding(int blockColor) {
    preview = Preview::Lands;
    landingColor = blockColor;
  }

  // An index of BLOCK_COLORS. If there is no block, it is that of the last one.
  int BlockColor() const { return color; }

  void OnFrame() override;

 private:
  bool isBlocked = false;
  int color = 0, landingColor = 0;
  Preview preview = Preview::None;
  Transient<Sequence> motion;
};

}  // namespace BlockPuzzle
