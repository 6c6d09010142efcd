#pragma once

#include "engine/draw/Sprite.h"
#include "engine/ui/Graphic.h"

// Operations on whole trees of objects: fading, finding components, deleting children, showing effects.
namespace GameObjectUtil {

// Sets the opacity of the object's CanvasGroup, and of all sprites in the object and below it. Particles can't be
// faded, so they vanish below an opacity of 0.8.
void SetAlpha(SceneObject& object, float alpha);
// For a Graphic this changes the tint, and the opacity of its own colour stays.
void SetAlpha(Graphic& graphic, float alpha);
void SetAlpha(Sprite& sprite, float alpha);
// Replaces a fade of the same element that is still running.
void CrossFadeAlpha(Graphic& graphic, float from, float to, float duration);
// In game time.
Routine CrossFadeAlphaCo(Ref<SceneObject> object, float from, float to, float duration);

// Adds to `target` the first T of the object and of each one below it, each object before its children, including
// inactive ones.
template <class T>
std::vector<T*> GetComponentsInChildren(const SceneObject& object, std::vector<T*> target = {}) {
  if (T* own = object.Get<T>()) target.push_back(own);
  for (const auto& child : object.Children()) target = GetComponentsInChildren<T>(*child, std::move(target));
  return target;
}

// "Canvas/Panel/Item"
std::string GetPath(const SceneObject* object);
// The children are destroyed when this returns, except for one whose OnDestroy has called it.
void DeleteAllChildren(SceneObject& parent);

// The length of an effect in seconds; 1 if the object isn't one.
float GetPrefabDuration(const SceneObject& object);
// Shows a copy of an effect below a parent, and destroys it at its end. If `prefab` is null, this is logged, and null
// is returned.
SceneObject* PlayPrefab(SceneObject* prefab, SceneObject& parent);

// Raises the order of everything in an object that is on the popups' layer, except for interface elements. It rises by
// the difference between `topmostLayerOrder` and the order of its canvas. Returns the highest new order, or -1 if
// nothing is on that layer.
int UpdateLayerOrder(SceneObject& object, int topmostLayerOrder);

inline void ActivateIfElse(bool active, SceneObject& activeObject, SceneObject& inactiveObject) {
  activeObject.SetActive(active);
  inactiveObject.SetActive(!active);
}

}  // namespace GameObjectUtil
