#pragma once

#include "engine/core/SceneObject.h"

namespace TapMatch {

// Called by the states of an animator to show an effect at its object. Both functions return the copy of the prefab, or
// null if there is no prefab.
class AnimationControllerScripts : public Component {
 public:
  SceneObject* PlayPrefab(SceneObject* prefab);
  // Puts the effect under a parent of its own, which is destroyed shortly after the effect has ended.
  SceneObject* PlayPrefabDetached(SceneObject* prefab);
};

}  // namespace TapMatch
