#pragma once

#include <functional>

#include "engine/core/SceneObject.h"

namespace Connect4 {

// A pin that slides above the board, falls into a column and bounces. Lengths are in the units of its parent.
class Connect4Pin : public Component {
 public:
  float gravity = 0;
  // The fraction of its speed that it keeps when it bounces.
  float bounciness = 0;
  // The position and size of the effect when it lands. At a size of 10, a unit of the effect is as wide as the pin.
  Ref<SceneObject> hitPosition;
  float HitEffectSize = 0.05f;

  // Whether it has landed, although it may still bounce.
  bool HasCollided = false;

  // Ends when the pin's centre has come to rest at `resting`.
  Routine Fall(Vec2 resting, std::function<void()> AudioPlayAction);

 private:
  void ShowHit() const;
};

}  // namespace Connect4
