/*
 * Makes shadows follow the rotation of their casters, and in one case the position too.
 */
#include "toolkit/scene/Shadows.h"

#include "foundation/Enforce.h"

void ShadowPositioner::UpdateShadowPosition() {
  if (Enforce::NotNull(parentTransform)) Object().SetRotation(parentTransform->Rotation());
}

void ShadowBehaviour::Measure() {
  if (parentTransform) positionOffset = Object().Position() - parentTransform->Position();
}

void ShadowBehaviour::OnFrame() {
  if (!parentTransform) return;
  if (!positionOffset) Measure();
  // The offset keeps its world axes: a turning caster turns the shadow, but doesn't swing it
  // around.
  Object().SetPosition(parentTransform->Position() + *positionOffset);
  Object().SetRotation(parentTransform->Rotation());
}
