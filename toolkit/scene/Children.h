#pragma once

#include <vector>

#include "engine/core/SceneObject.h"
#include "foundation/Enforce.h"
#include "toolkit/scene/GameObjectUtil.h"

// Sets of equal objects below a parent, such as tiles, keys and dots, of which each moment needs another number.
namespace Utils {

inline SceneObject& ObjectOf(SceneObject& object) { return object; }
inline SceneObject& ObjectOf(const Component& component) { return component.Object(); }

// The first T of each object; the parent itself counts too. Without `includeInactive` those are left out that are
// switched off themselves.
template <class T>
std::vector<Ref<T>> GetChildrenOfType(const SceneObject& parent, bool includeInactive) {
  std::vector<Ref<T>> found;
  for (T* child : GameObjectUtil::GetComponentsInChildren<T>(parent)) {
    if (includeInactive || child->Object().IsActiveSelf()) found.emplace_back(child);
  }
  return found;
}

// Switches the first `newAmount` objects on and the others off. What is missing is made by copying the first one, as it
// is now; the copies are not added to the list.
template <class T>
void MatchAmount(int newAmount, const std::vector<Ref<T>>& objs, SceneObject& parent) {
  for (int i = 0; i < int(objs.size()); ++i) {
    if (objs[i]) ObjectOf(*objs[i]).SetActive(i < newAmount);
  }
  for (int i = int(objs.size()); i < newAmount; ++i) ObjectOf(*objs.at(0)).CopyTo(&parent, {});
}

// Leaves so many objects with a T switched on, and returns them. There must be one to copy from.
template <class T>
std::vector<Ref<T>> SetNumChildren(SceneObject& parent, int numChildren) {
  MatchAmount(numChildren, GetChildrenOfType<T>(parent, true), parent);
  auto shown = GetChildrenOfType<T>(parent, false);
  Enforce::Equal(numChildren, int(shown.size()));
  return shown;
}

}  // namespace Utils
