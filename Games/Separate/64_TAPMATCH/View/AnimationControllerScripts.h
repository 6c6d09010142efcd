#pragma once

#include "engine/core/SceneObject.h"

namespace TapMatch {

// What the states of an animator call to show an effect at its object. Both give the copy, or none of none.
class AnimationControllerScripts : public Component {
 public:
  SceneObject* PlayPrefab(SceneObject* prefab);
  // The effect keeps its place in the world when it is moved under its own holder, which outlives it a little.
  SceneObject* PlayPrefabDetached(SceneObject* prefab);
};

}  // namespace TapMatch
