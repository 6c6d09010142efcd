#pragma once

#include "engine/core/SceneObject.h"

namespace TapMatch {

// Shows effects at its object, for the states of an animator. Both functions return the copy of the prefab, or null if
// there is no prefab.
class AnimationControllerScripts : public Component {
 public:
  SceneObject* PlayPrefab(SceneObject* prefab);
  // Puts the effect under a parent of its own, which is destroyed shortly after the effect has ended.
  SceneObject* PlayPrefabDetached(SceneObject* prefab);
};

}  // namespace TapMatch
