#pragma once

#include <vector>

#include "engine/core/SceneObject.h"
#include "foundation/Enforce.h"
#include "toolkit/scene/GameObjectUtil.h"

// For sets of equal objects whose number changes, such as the tiles, keys or dots below a parent.
namespace Utils {

inline SceneObject& ObjectOf(SceneObject& object) { return object; }
inline SceneObject& ObjectOf(const Component& component) { return component.Object(); }

// The first T of the parent and of each object below it. Without `includeInactive`, objects that are switched off
// themselves are left out.
template <class T>
std::vector<Ref<T>> GetChildrenOfType(const SceneObject& parent, bool includeInactive) {
  std::vector<Ref<T>> found;
  for (T* child : GameObjectUtil::GetComponentsInChildren<T>(parent)) {
    if (includeInactive || child->Object().IsActiveSelf()) found.emplace_back(child);
  }
  return found;
}

// Switches the first `newAmount` objects on and the others off. If there are too few, the first one is copied in its
// current state; the copies are not added to the list.
template <class T>
void MatchAmount(int newAmount, const std::vector<Ref<T>>& objs, SceneObject& parent) {
  for (int i = 0; i < int(objs.size()); ++i) {
    if (objs[i]) ObjectOf(*objs[i]).SetActive(i < newAmount);
  }
  for (int i = int(objs.size()); i < newAmount; ++i) ObjectOf(*objs.at(0)).CopyTo(&parent, {});
}

// Makes sure that exactly `numChildren` objects with a T are switched on, and returns them. There must be at least one
// to copy.
template <class T>
std::vector<Ref<T>> SetNumChildren(SceneObject& parent, int numChildren) {
  MatchAmount(numChildren, GetChildrenOfType<T>(parent, true), parent);
  auto shown = GetChildrenOfType<T>(parent, false);
  Enforce::Equal(numChildren, int(shown.size()));
  return shown;
}

}  // namespace Utils
