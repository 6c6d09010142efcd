#pragma once

#include "Games/Separate/Snake/Arena.h"
#include "engine/core/SceneObject.h"
#include "engine/draw/Sprite.h"
#include "toolkit/scene/Pool.h"

namespace Snake2 {

// A cell is one world unit wide.
constexpr Vec2 PlaceOfCell(Vec2Int cell) { return {float(cell.x), float(cell.y)}; }

// The visible snake, which glides while the rules jump from cell to cell.
class Snake : public Component {
 public:
  // ---- Set in the scene ----

  Ref<SceneObject> head;
  Ref<Sprite> segmentTemplate, tail;
  // The segments' drawing orders count down from here, so that each segment is below the previous one.
  int baseSnakeSortingOrderValue = 999;
  // The fraction of each cell's width that it glides; it jumps over the rest.
  float smootheningAmount = 0.65f;

  // `progress` is the fraction of the time between two steps that has passed. At one half, everything is exactly on its
  // cell.
  void Show(const Arena& arena, float progress);
  // Shows the start of a step. The head jumps to its position instead of moving there gradually.
  void ShowAtOnce(const Arena& arena);

  void OnCreate() override { segmentsPool = Pool(*this, *segmentTemplate); }

 private:
  void MatchLength(const Arena& arena);
  Vec2 Glide(Vec2Int cell, Vec2Int wayIn, Vec2Int wayOut, float progress) const;
  void ShowHead(const Arena& arena, float progress, float catchUp);
  // `progress` determines its rotation, and `glided` its position.
  void ShowSegment(Sprite& segment, const Arena& arena, int index, float progress, float glided) const;

  Pool<Sprite> segmentsPool;
  // The segments between the head and the tail, including the one that is growing out of the tail.
  std::vector<Ref<Sprite>> body;
};

}  // namespace Snake2
