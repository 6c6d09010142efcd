/*
 * Finds the graphics that a touch hits, and decides which of two drawables covers the other. The
 * search starts at the root canvases and goes down the hierarchy, taking the point into the space
 * of one object after another and leaving out branches that refuse touches. The hits are then
 * sorted by comparing their groups from the outermost inwards; the hierarchy decides if these are
 * equal.
 */
#include "engine/ui/Picking.h"

#include <compare>

#include "engine/draw/Camera.h"
#include "engine/ui/Canvas.h"

namespace {

// ---- Which of two is drawn later ----

std::vector<int> HierarchyPath(const SceneObject& object) {
  // The path starts at the root, so comparing two paths puts a child after its parent and a later
  // sibling after an earlier one: {0, 2} < {0, 2, 1} < {0, 3}.
  std::vector<int> path;
  for (const SceneObject* o = &object; o; o = o->Parent()) path.push_back(o->SiblingIndex());
  std::ranges::reverse(path);
  return path;
}

// What is sorted when drawing: a group, or the drawable itself.
struct Sorted {
  // The comparison takes the fields in this order, so `nearness` only counts if layer and order
  // are equal.
  SortingLayer layer;
  int order;
  float nearness;
  auto operator<=>(const Sorted&) const = default;
};

// The groups around the drawable, from the outermost inwards, and then the drawable. Groups around one that stands
// alone are left out.
std::vector<Sorted> SortedParts(const Drawable& drawable) {
  View view = Camera::MainView();
  auto nearness = [&](const SceneObject& object) { return -(view.rotation * Vec3{0, 0, 1}).Dot(object.Position()); };

  std::vector<Sorted> parts{{drawable.sortingLayer, drawable.order, nearness(drawable.Object())}};
  for (const SceneObject* o = &drawable.Object(); o; o = o->Parent()) {
    auto* group = o->Get<SortingGroup>();
    if (!group || !group->IsEnabled()) continue;
    // The last part added is the one just inside this group. With 0 there, depth no longer
    // separates the group's contents.
    if (!group->sortsByDepth) parts.back().nearness = 0;
    parts.push_back({group->sortingLayer, group->order, nearness(*o)});
    if (group->standsAlone) break;
  }
  std::ranges::reverse(parts);
  return parts;
}

// ---- What lies under a point ----

Vec3 IntoChild(const SceneObject& child, Vec3 point) {
  Vec3 turned = child.LocalRotation().Inverse() * (point - child.LocalPosition());
  Vec3 scale = child.LocalScale();
  return {scale.x == 0 ? 0 : turned.x / scale.x, scale.y == 0 ? 0 : turned.y / scale.y, 0};
}

bool LetsTouchesIn(const SceneObject& object, Vec2 point) {
  for (const auto& component : object.Components()) {
    if (!component->IsEnabled()) continue;
    if (auto* canvas = dynamic_cast<Canvas*>(component.get()); canvas && !canvas->catchesTouches) return false;
    if (auto* drawGroup = dynamic_cast<DrawGroup*>(component.get())) {
      auto* group = dynamic_cast<CanvasGroup*>(drawGroup);
      if (group && !group->catchesTouches) return false;
      std::optional<Rect> clip = drawGroup->ClipBox();
      if (clip && !clip->Contains(point)) return false;
    }
  }
  return true;
}

// `point` is in the object's own space.
void Collect(const SceneObject& object, Vec3 point, std::vector<Graphic*>& hits) {
  if (!LetsTouchesIn(object, point.XY())) return;
  if (auto* graphic = object.Get<Graphic>(); graphic && graphic->IsEnabled() && graphic->catchesTouches) {
    if (graphic->Place().Box().Extended(graphic->touchMargin).Contains(point.XY())) hits.push_back(graphic);
  }
  // Children can lie outside their parent's box, so they are searched even if the parent itself
  // was missed.
  for (const auto& child : object.Children()) {
    if (child->IsActiveSelf()) Collect(*child, IntoChild(*child, point), hits);
  }
}

}  // namespace

bool IsDrawnOver(const Drawable& a, const Drawable& b) {
  std::vector<Sorted> partsA = SortedParts(a), partsB = SortedParts(b);
  for (std::size_t i = 0; i < std::min(partsA.size(), partsB.size()); ++i) {
    if (partsA[i] != partsB[i]) return partsA[i] > partsB[i];
  }
  return HierarchyPath(a.Object()) > HierarchyPath(b.Object());
}

std::vector<Graphic*> PickGraphics(Vec2 pixel) {
  std::vector<Graphic*> hits;
  for (const Canvas* canvas : Canvas::All()) {
    // Canvases within others are reached from their root; starting at them too would list their
    // graphics twice.
    if (canvas->IsActiveAndEnabled() && canvas->IsRoot()) Collect(canvas->Object(), canvas->FromPixel(pixel), hits);
  }
  std::ranges::sort(hits, [](const Graphic* a, const Graphic* b) { return IsDrawnOver(*a, *b); });
  return hits;
}
