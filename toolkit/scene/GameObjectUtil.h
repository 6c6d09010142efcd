#pragma once

#include "engine/draw/Sprite.h"
#include "engine/ui/Graphic.h"

// What is done to whole trees of objects: fading, naming, emptying, showing effects.
namespace GameObjectUtil {

// The opacity of the object's group, and of all sprites below. Particles cannot be half seen, so they vanish once the
// rest begins to.
void SetAlpha(SceneObject& object, float alpha);
// Beside the opacity of its own colour.
void SetAlpha(Graphic& graphic, float alpha);
void SetAlpha(Sprite& sprite, float alpha);
// Ends a fade of the same element that still runs.
void CrossFadeAlpha(Graphic& graphic, float from, float to, float duration);
// In game time.
Routine CrossFadeAlphaCo(Ref<SceneObject> object, float from, float to, float duration);

// The first T of the object and of each one below it, an object before its children, inactive ones too. They are added
// to `target`.
template <class T>
std::vector<T*> GetComponentsInChildren(const SceneObject& object, std::vector<T*> target = {}) {
  if (T* own = object.Get<T>()) target.push_back(own);
  for (const auto& child : object.Children()) target = GetComponentsInChildren<T>(*child, std::move(target));
  return target;
}

// "Canvas/Panel/Item"
std::string GetPath(const SceneObject* object);
// They are gone when this returns, but for one whose own farewell calls it.
void DeleteAllChildren(SceneObject& parent);

// How long an effect lasts; 1 for what is no effect.
float GetPrefabDuration(const SceneObject& object);
// Copies an effect below a parent, for as long as it lasts. None of none, which is logged.
SceneObject* PlayPrefab(SceneObject* prefab, SceneObject& parent);

// Lifts everything of an object that belongs to the popups' layer, as far as brings its canvas to this order. Returns
// the highest order that came of it, or -1 when nothing is on that layer.
int UpdateLayerOrder(SceneObject& object, int topmostLayerOrder);

inline void ActivateIfElse(bool active, SceneObject& activeObject, SceneObject& inactiveObject) {
  activeObject.SetActive(active);
  inactiveObject.SetActive(!active);
}

}  // namespace GameObjectUtil
