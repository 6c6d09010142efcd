/*
 * Shifts the drawing orders in a tree of objects, or sets that of a single sprite.
 */
#include "toolkit/scene/SortingOrder.h"

#include "engine/draw/Sprite.h"
#include "engine/ui/Graphic.h"
#include "foundation/Log.h"

void Utils::AdjustSortingOrder(SceneObject& object, int adjustment) {
  for (SortingGroup* group : object.GetAllInChildren<SortingGroup>(Search::All)) group->order += adjustment;
  for (Drawable* drawable : object.GetAllInChildren<Drawable>(Search::All)) {
    if (dynamic_cast<Graphic*>(drawable)) continue;
    // With an adjustment of 5, a sprite goes from 3 to 13 and another drawable from 3 to 8. The
    // opposite adjustment restores both.
    drawable->order += dynamic_cast<Sprite*>(drawable) ? 2 * adjustment : adjustment;
  }
}

void Utils::SetSortingOrder(const SceneObject& object, int order) {
  auto* sprite = object.Get<Sprite>();
  if (!sprite) return Log::Warning("Can only set sorting order for spriteRenderer objects");
  sprite->order = order;
}
