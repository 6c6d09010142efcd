/*
 * Enrols the body in the simulation while enabled, and drops its solid, pushes and speed
 * afterwards.
 */
#include "engine/physics3d/RigidBody3D.h"

#include "engine/physics3d/Simulation3D.h"

void RigidBody3D::OnEnable() { Simulation3D::Get().Add(*this); }

void RigidBody3D::OnDisable() {
  Simulation3D::Get().Remove(*this);
  solid->reset();
  pushes->clear();
  velocity = angularVelocity = {};
}
