#pragma once

#include "toolkit/scene/ObjWithGameObject.h"
#include "toolkit/scene/VectorExtensions.h"

// Common changes of the position and rotation of an object, or of a component's object.
namespace TransformExtensions {

// Rotates an object that points up at rest, so that it points in a direction in the plane.
inline void FaceDir(const ObjWithGameObject& object, Vec3 dir) {
  object.gameObject.SetRotation(VectorExtensions::GetRotation(dir));
}
inline void SetWorldX(const ObjWithGameObject& object, float x) {
  object.gameObject.SetPosition(VectorExtensions::WithX(object.gameObject.Position(), x));
}
inline void SetWorldY(const ObjWithGameObject& object, float y) {
  object.gameObject.SetPosition(VectorExtensions::WithY(object.gameObject.Position(), y));
}

}  // namespace TransformExtensions
