/*
 * Draws the world once per call, back to front. Draw resets the list, Gather walks the hierarchy
 * from the roots and files visible objects as parts in numbered groups, and DrawGroupOf sorts each
 * group and draws it. A nested group is a part without a drawable that holds the index of its own
 * list, so sorting moves the whole group as one. Group 0 is the world.
 */
#include "engine/draw/DrawList.h"

#include <typeindex>
#include <unordered_map>

#include "engine/core/World.h"

namespace {

// What the list needs to know about a type of component. Using dynamic_cast on every component in every frame would
// take longer than drawing.
struct Role {
  bool isDrawable, isSortingGroup, isDrawGroup;
};

// Answers by the component's dynamic type, so the casts run once per type. The returned reference
// survives later insertions, as an unordered_map does not move its elements.
const Role& RoleOf(const Component& component) {
  static std::unordered_map<std::type_index, Role> roles;
  std::type_index type = typeid(component);
  auto known = roles.find(type);
  if (known == roles.end()) {
    Role role{dynamic_cast<const Drawable*>(&component) != nullptr,
              dynamic_cast<const SortingGroup*>(&component) != nullptr,
              dynamic_cast<const DrawGroup*>(&component) != nullptr};
    known = roles.emplace(type, role).first;
  }
  return known->second;
}

}  // namespace

// Larger depth comes first, so nearer parts cover farther ones. `place` is unique within a frame,
// so the result is definite although std::sort is not stable.
bool DrawList::Part::operator<(const Part& o) const {
  if (layer != o.layer) return layer < o.layer;
  if (order != o.order) return order < o.order;
  if (depth != o.depth) return depth > o.depth;
  return place < o.place;
}

// Cleared lists keep their capacity for the next frame. Since `groups` may move when it grows,
// callers hold indices, not references.
int DrawList::NewGroup(bool sortsByDepth) {
  if (groupCount == int(groups.size())) groups.emplace_back();
  groups[groupCount].sortsByDepth = sortsByDepth;
  groups[groupCount].parts.clear();
  return groupCount++;
}

void DrawList::AddPart(int group, const SceneObject& object, SortingLayer layer, int order, const Drawable* drawable,
                       int inner, const Surroundings& surroundings) {
  // Rounded, so that objects in the same plane keep their order when the camera turns.
  constexpr float STEPS = 1024;
  // Depths 2.0001 and 2.0003 both become 2048, and the hierarchy decides between them.
  float depth = groups[group].sortsByDepth ? std::round(painter->DepthOf(object.Position()) * STEPS) : 0;
  groups[group].parts.push_back({int(layer), order, depth, nextPlace++, drawable, inner, surroundings});
}

void DrawList::Gather(const SceneObject& object, int group, Surroundings surroundings) {
  if (!object.IsActive()) return;
  // Groups come first, as they contain the other components of their object.
  for (const auto& component : object.Components()) {
    if (!component->IsActiveAndEnabled()) continue;
    const Role& role = RoleOf(*component);
    if (role.isDrawGroup) {
      auto& around = static_cast<const DrawGroup&>(*component);
      surroundings.opacity *= around.opacity;
      if (auto box = around.ClipBox()) {
        painter->SetPlace(object.WorldMatrix());
        surroundings.clip = painter->PixelBox(*box).Within(surroundings.clip);
      }
      // This also leaves out all children.
      if (surroundings.opacity <= 0) return;
    }
    if (role.isSortingGroup) {
      auto& sorting = static_cast<const SortingGroup&>(*component);
      int inner = NewGroup(sorting.sortsByDepth);
      AddPart(sorting.standsAlone ? 0 : group, object, sorting.sortingLayer, sorting.order, nullptr, inner,
              surroundings);
      // From here on the object's own drawables and its children go into the new group.
      group = inner;
    }
  }
  // An object on another layer hides just its own drawables; its children are still visited.
  if (layers >> object.layer & 1) {
    for (const auto& component : object.Components()) {
      if (!component->IsActiveAndEnabled() || !RoleOf(*component).isDrawable) continue;
      auto& drawable = static_cast<const Drawable&>(*component);
      AddPart(group, object, drawable.sortingLayer, drawable.order, &drawable, -1, surroundings);
    }
  }
  for (const auto& child : object.Children()) Gather(*child, group, surroundings);
}

void DrawList::DrawGroupOf(int group) {
  std::vector<Part>& parts = groups[group].parts;
  if (!std::is_sorted(parts.begin(), parts.end())) std::sort(parts.begin(), parts.end());
  for (const Part& part : parts) {
    if (!part.drawable) {
      DrawGroupOf(part.group);
      continue;
    }
    painter->SetClip(part.surroundings.clip);
    painter->SetOpacity(part.surroundings.opacity);
    painter->SetPlace(part.drawable->Object().WorldMatrix());
    Guarded("Drawing", [&] { part.drawable->Draw(*painter); });
  }
}

void DrawList::Draw(Painter& newPainter, std::uint32_t newLayers) {
  painter = &newPainter;
  layers = newLayers;
  nextPlace = groupCount = 0;
  // This must be the first group, because Gather puts groups that stand alone into number 0.
  int world = NewGroup(true);
  Surroundings free{1, painter->Clip()};
  for (const auto& root : World::Get().Roots()) Gather(*root, world, free);
  DrawGroupOf(world);
}
