#pragma once

#include <optional>

#include "engine/core/SceneObject.h"

// Turns a shadow as its caster is turned, whatever it hangs on.
class ShadowPositioner : public Component {
 public:
  Ref<SceneObject> parentTransform;

  void UpdateShadowPosition();

  void OnCreate() override {
    if (parentTransform) UpdateShadowPosition();
  }
  void OnFrame() override { UpdateShadowPosition(); }
};

// Keeps a shadow as far from its caster as it was when it was made, and turns it along. One that gets its caster later
// measures then.
class ShadowBehaviour : public Component {
 public:
  Ref<SceneObject> parentTransform;

  void OnCreate() override { Measure(); }
  void OnFrame() override;

 private:
  void Measure();

  std::optional<Vec3> positionOffset;
};
