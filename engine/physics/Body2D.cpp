/*
 * Registers the body with Physics2D while it is enabled; disabling also stops it.
 */
#include "engine/physics/Body2D.h"

#include "engine/physics/Physics2D.h"

void Body2D::OnEnable() { Physics2D::Get().Add(*this); }

void Body2D::OnDisable() {
  Physics2D::Get().Remove(*this);
  velocity = {};
  angularVelocity = 0;
}
