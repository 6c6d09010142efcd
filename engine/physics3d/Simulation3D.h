#pragma once

#include <vector>

#include "engine/physics3d/RigidBody3D.h"
#include "engine/physics3d/Solid3D.h"

// Keeps a Bullet world in step with our colliders and bodies. It starts with the first body that is enabled.
//
// Our own values are authoritative: each step writes all of them to Bullet, so that nothing has to be updated in
// between.
class Simulation3D final : public FrameSystem {
 public:
  static Simulation3D& Get();

  void Add(RigidBody3D& body) { bodies.push_back(&body); }
  void Remove(RigidBody3D& body) { std::erase(bodies, &body); }

  void StepPhysics() override;

 private:
  // Two colliders that touch, in either order.
  struct Touch {
    Ref<Collider3D> first, second;
    bool isTrigger;
    bool operator==(const Touch& other) const;
  };
  struct Meeting {
    enum class Kind { Enter, Stay, Exit } kind;
    Touch touch;
    Vec3 relativeVelocity;
  };

  Simulation3D();
  void Write();
  void Write(RigidBody3D& body, Solid3D::Form form);
  void Read(RigidBody3D& body);
  std::vector<Touch> FindTouching() const;
  std::vector<Meeting> Compare(const std::vector<Touch>& now) const;
  static void Tell(const Collider3D& collider, const Contact3D& contact, const Meeting& meeting);

  std::vector<RigidBody3D*> bodies;
  std::vector<Touch> touching;

  btDefaultCollisionConfiguration configuration;
  btCollisionDispatcher dispatcher{&configuration};
  btDbvtBroadphase broadphase;
  btSequentialImpulseConstraintSolver solver;
  btDiscreteDynamicsWorld world{&dispatcher, &broadphase, &solver, &configuration};
};
