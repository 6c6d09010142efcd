/*
 * Plays effect prefabs at the object and can give one a wrapper that removes it in time.
 */
#include "Games/Separate/64_TAPMATCH/View/AnimationControllerScripts.h"

#include "toolkit/scene/GameObjectUtil.h"

namespace TapMatch {

SceneObject* AnimationControllerScripts::PlayPrefab(SceneObject* prefab) {
  return GameObjectUtil::PlayPrefab(prefab, Object());
}

SceneObject* AnimationControllerScripts::PlayPrefabDetached(SceneObject* prefab) {
  SceneObject* effect = PlayPrefab(prefab);
  // Checked before the wrapper is made, so a missing prefab leaves no empty child behind.
  if (!effect) return nullptr;
  constexpr float SECONDS_LONGER = 0.1f;
  SceneObject& wrapper = Object().AddChild("PlayPrefabWrapper");
  effect->SetParent(&wrapper);
  // An effect of 2 seconds goes after 2.1.
  wrapper.DestroyAfter(GameObjectUtil::GetPrefabDuration(*effect) + SECONDS_LONGER);
  return effect;
}

}  // namespace TapMatch
