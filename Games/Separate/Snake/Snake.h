#pragma once

#include "Games/Separate/Snake/Arena.h"
#include "engine/core/SceneObject.h"
#include "engine/draw/Sprite.h"
#include "toolkit/scene/Pool.h"

namespace Snake2 {

// A cell is one unit of the world.
constexpr Vec2 PlaceOfCell(Vec2Int cell) { return {float(cell.x), float(cell.y)}; }

// The snake as it is seen: where the rules jump from cell to cell, it glides.
class Snake : public Component {
 public:
  // ---- Set in the scene ----

  Ref<SceneObject> head;
  Ref<Sprite> segmentTemplate, tail;
  // Of the head; each segment lies under the one before.
  int baseSnakeSortingOrderValue = 999;
  // The part of a step that is glided.
  float smootheningAmount = 0.65f;

  // `progress` is the part of the time between two steps that has passed. At a half all stands on its cell.
  void Show(const Arena& arena, float progress);
  // The head does not come there from where it was.
  void ShowAtOnce(const Arena& arena);

  void OnCreate() override { segmentsPool = Pool(*this, *segmentTemplate); }

 private:
  void MatchLength(const Arena& arena);
  Vec2 Glide(Vec2Int cell, Vec2Int wayIn, Vec2Int wayOut, float progress) const;
  void ShowHead(const Arena& arena, float progress, float catchUp);
  // It turns with `progress`, and stands where it has `glided` to.
  void ShowSegment(Sprite& segment, const Arena& arena, int index, float progress, float glided) const;

  Pool<Sprite> segmentsPool;
  // Between head and tail, and what grows out of the tail.
  std::vector<Ref<Sprite>> body;
};

}  // namespace Snake2
