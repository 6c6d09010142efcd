#pragma once

#include "toolkit/scene/ObjWithGameObject.h"
#include "toolkit/scene/VectorExtensions.h"

// What is often done to the place of an object, or of a component's object.
namespace TransformExtensions {

// What looks up at rest looks along a direction in the plane.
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
