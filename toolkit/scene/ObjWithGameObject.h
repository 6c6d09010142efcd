#pragma once

#include "engine/core/SceneObject.h"

// A parameter that takes an object or any component of it.
struct ObjWithGameObject {
  ObjWithGameObject(SceneObject& object) : gameObject(object) {}
  ObjWithGameObject(const Component& component) : gameObject(component.Object()) {}

  SceneObject& gameObject;
};

// An object and its transform are the same thing here.
using ObjWithTransform = ObjWithGameObject;
