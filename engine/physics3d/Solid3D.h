#pragma once

#include <btBulletDynamicsCommon.h>

#include <memory>
#include <vector>

#include "engine/physics/Physics3D.h"

// What Bullet knows of a body with its colliders, or of a collider that stands alone.
class Solid3D {
 public:
  // A collider, as seen from the object that carries it.
  struct Part {
    Vec3 size;
    float radius;
    Vec3 position;
    Quaternion rotation;

    Part(const Collider3D& collider, const SceneObject& carrier);
    bool operator==(const Part&) const = default;
    float Volume() const;
  };
  // A solid never changes its form: another one takes its place.
  struct Form {
    enum class Kind { Dynamic, Kinematic, Standing, Trigger } kind = Kind::Standing;
    float mass = 0;
    std::vector<Part> parts;
    // Stands for all of them.
    Collider3D* collider = nullptr;

    void Add(Collider3D& added, const SceneObject& carrier);
    bool operator==(const Form&) const = default;
  };

  Solid3D(btDynamicsWorld& world, Form form, const SceneObject& carrier);
  ~Solid3D();
  Solid3D(const Solid3D&) = delete;

  const Form& GetForm() const { return form; }
  btRigidBody& Body() { return *body; }

  // Goes where its object is.
  void Follow(const SceneObject& carrier);
  // Brings its object to where it is.
  void Carry(SceneObject& carrier) const;

 private:
  btDynamicsWorld& world;
  Form form;
  std::vector<std::unique_ptr<btCollisionShape>> shapes;
  btCompoundShape compound;
  // From the object's place to the middle of the mass, along the axes about which it turns most easily.
  btTransform middle = btTransform::getIdentity();
  std::unique_ptr<btRigidBody> body;
};
