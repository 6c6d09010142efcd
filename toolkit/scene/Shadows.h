#pragma once

#include <optional>

#include "engine/core/SceneObject.h"

// Gives a shadow the rotation of its caster, whatever its own parent is.
class ShadowPositioner : public Component {
 public:
  Ref<SceneObject> parentTransform;

  void UpdateShadowPosition();

  void OnCreate() override {
    if (parentTransform) UpdateShadowPosition();
  }
  void OnFrame() override { UpdateShadowPosition(); }
};

// Keeps a shadow at the same offset from its caster as when it was created, and gives it the caster's rotation. If the
// caster is set later, the offset is measured then.
class ShadowBehaviour : public Component {
 public:
  Ref<SceneObject> parentTransform;

  void OnCreate() override { Measure(); }
  void OnFrame() override;

 private:
  void Measure();

  std::optional<Vec3> positionOffset;
};
