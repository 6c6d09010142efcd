#pragma once

#include <functional>

#include "engine/core/SceneObject.h"

namespace Connect4 {

// A pin that slides over its column, falls down and bounces on what lies there. Lengths are those of its parent.
class Connect4Pin : public Component {
 public:
  float gravity = 0;
  // How much of its speed it keeps at a bounce.
  float bounciness = 0;
  // Where the burst of its landing is seen, and how large: at 10 a unit of the burst is as wide as the pin.
  Ref<SceneObject> hitPosition;
  float HitEffectSize = 0.05f;

  // It has landed, though it may still hop.
  bool HasCollided = false;

  // Until its middle rests there.
  Routine Fall(Vec2 resting, std::function<void()> AudioPlayAction);

 private:
  void ShowHit() const;
};

}  // namespace Connect4
