#pragma once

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

// Keeps a shadow as far from its caster as it was at first, and turns it along.
class ShadowBehaviour : public Component {
 public:
  Ref<SceneObject> parentTransform;

  void OnFirstFrame() override;
  void OnFrame() override;

 private:
  Vec3 positionOffset;
};
