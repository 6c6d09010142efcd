#include "toolkit/scene/SortingOrder.h"

#include "engine/draw/Sprite.h"

void Utils::AdjustSortingOrder(SceneObject& object, int adjustment) {
  for (SortingGroup* group : object.GetAllInChildren<SortingGroup>(Search::All)) group->order += adjustment;
  for (Drawable* drawable : object.GetAllInChildren<Drawable>(Search::All)) {
    if (dynamic_cast<Graphic*>(drawable)) continue;
    drawable->order += dynamic_cast<Sprite*>(drawable) ? 2 * adjustment : adjustment;
  }
}
