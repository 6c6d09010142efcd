#pragma once

#include <initializer_list>

#include "engine/input/Input.h"
#include "engine/ui/EventSystem.h"

// Tells what is under a touch.
namespace TouchExtensions {

inline bool IsOverUI(const Touch& touch) { return !EventSystem::Get().ObjectsUnder(touch.position).empty(); }

// Whether it is on one of the objects, or on one of their descendants.
inline bool IsOver(const Touch& touch, std::initializer_list<Ref<SceneObject>> objects) {
  return std::ranges::any_of(objects, [&](const Ref<SceneObject>& object) {
    return object && EventSystem::Get().IsOver(touch.position, *object);
  });
}

inline bool Intersects(const Touch& touch, std::initializer_list<Ref<SceneObject>> objects) {
  return IsOver(touch, objects);
}

inline bool IsEndOrCancel(const Touch& touch) { return touch.IsOver(); }

}  // namespace TouchExtensions
