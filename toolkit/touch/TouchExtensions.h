#pragma once

#include <initializer_list>

#include "engine/input/Input.h"
#include "engine/ui/EventSystem.h"

// What a touch lies on.
namespace TouchExtensions {

inline bool IsOverUI(const Touch& touch) { return !EventSystem::Get().ObjectsUnder(touch.position).empty(); }

// On one of the objects, or on something below it.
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
