#pragma once

#include <btBulletDynamicsCommon.h>

#include <memory>
#include <vector>

#include "engine/physics/Physics3D.h"

// The counterpart in Bullet of a body with its colliders, or of a single collider.
class Solid3D {
 public:
  // A collider, relative to the object of the solid.
  struct Part {
    Vec3 size;
    float radius;
    Vec3 position;
    Quaternion rotation;

    Part(const Collider3D& collider, const SceneObject& carrier);
    bool operator==(const Part&) const = default;
    float Volume() const;
  };
  // The form of a solid never changes; instead, the solid is replaced.
  struct Form {
    enum class Kind { Dynamic, Kinematic, Standing, Trigger } kind = Kind::Standing;
    float mass = 0;
    std::vector<Part> parts;
    // Reported for contacts of any of the parts.
    Collider3D* collider = nullptr;

    void Add(Collider3D& added, const SceneObject& carrier);
    bool operator==(const Form&) const = default;
  };

  Solid3D(btDynamicsWorld& world, Form form, const SceneObject& carrier);
  ~Solid3D();
  Solid3D(const Solid3D&) = delete;

  const Form& GetForm() const { return form; }
  btRigidBody& Body() { return *body; }

  // Moves the solid to its object.
  void Follow(const SceneObject& carrier);
  // Moves the object to the solid.
  void Carry(SceneObject& carrier) const;

 private:
  btDynamicsWorld& world;
  Form form;
  std::vector<std::unique_ptr<btCollisionShape>> shapes;
  btCompoundShape compound;
  // From the object's position to the centre of mass, aligned with the principal axes of inertia.
  btTransform middle = btTransform::getIdentity();
  std::unique_ptr<btRigidBody> body;
};
