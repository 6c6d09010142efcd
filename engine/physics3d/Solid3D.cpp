/*
 * Builds one Bullet body from the boxes and balls of a form and keeps it in the world for as long
 * as the solid exists. Bullet places and rotates bodies about their centre of mass, while our
 * objects have their origin anywhere. The transform between the two is found on construction;
 * Follow applies it on the way to Bullet and Carry undoes it on the way back.
 */
#include "engine/physics3d/Solid3D.h"

#include <numeric>

#include "engine/physics3d/Convert.h"

Solid3D::Part::Part(const Collider3D& collider, const SceneObject& carrier)
    : size(collider.WorldSize()), radius(collider.WorldRadius()), position(collider.centre) {
  // Climbs from the collider to the carrier, which must be the same object or one above it, and
  // applies scale, rotation and position at each level.
  for (const SceneObject* object = &collider.Object(); object != &carrier; object = object->Parent()) {
    position = object->LocalPosition() + object->LocalRotation() * (position * object->LocalScale());
    rotation = object->LocalRotation() * rotation;
  }
  // A Bullet body has no scale, so the carrier's is included here: with a scale of 2, a part at x
  // = 4 ends up at x = 8.
  position = position * carrier.Scale();
}

float Solid3D::Part::Volume() const {
  return radius > 0 ? radius * radius * radius * (4 * std::numbers::pi_v<float> / 3) : size.x * size.y * size.z;
}

void Solid3D::Form::Add(Collider3D& added, const SceneObject& carrier) {
  Part part(added, carrier);
  // Colliders that are scaled to zero or have an invalid position are left out.
  if (!(part.Volume() > 0) || !IsSane(part.size) || !IsSane(part.position)) return;
  parts.push_back(part);
  // The first collider that is not left out stands for the whole solid in contacts.
  if (!collider) collider = &added;
}

Solid3D::Solid3D(btDynamicsWorld& world, Form newForm, const SceneObject& carrier)
    : world(world), form(std::move(newForm)) {
  std::vector<btScalar> masses;
  for (const Part& part : form.parts) {
    if (part.radius > 0) {
      shapes.push_back(std::make_unique<btSphereShape>(part.radius));
    } else {
      // Bullet describes a box by half its size.
      shapes.push_back(std::make_unique<btBoxShape>(ToBullet(part.size / 2)));
    }
    // The compound doesn't own its parts, so the list of shapes keeps them alive.
    compound.addChildShape(btTransform(ToBullet(part.rotation), ToBullet(part.position)), shapes.back().get());
    masses.push_back(part.Volume());
  }

  bool isDynamic = form.kind == Form::Kind::Dynamic;
  btVector3 inertia{0, 0, 0};
  if (isDynamic && !masses.empty()) {
    float volume = std::accumulate(masses.begin(), masses.end(), 0.f);
    // The mass is shared out by volume. Two equal cubes at x = 0 and x = 4 get half each, which
    // puts the middle at x = 2.
    for (btScalar& mass : masses) mass *= form.mass / volume;
    compound.calculatePrincipalAxisTransform(masses.data(), middle, inertia);
    // Shifts the parts the opposite way, so that the middle becomes the origin and the parts keep
    // their places in the world.
    for (int i = 0; i < compound.getNumChildShapes(); ++i) {
      compound.updateChildTransform(i, middle.inverse() * compound.getChildTransform(i));
    }
  }

  body = std::make_unique<btRigidBody>(
      btRigidBody::btRigidBodyConstructionInfo(isDynamic ? form.mass : 0, nullptr, &compound, inertia));
  body->setUserPointer(form.collider);
  // The body is moved before it becomes kinematic, as moving a kinematic one gives it a speed.
  Follow(carrier);
  constexpr int EVERYTHING = btBroadphaseProxy::AllFilter;
  switch (form.kind) {
    case Form::Kind::Standing:
      world.addRigidBody(body.get());
      return;
    case Form::Kind::Trigger:
      body->setCollisionFlags(body->getCollisionFlags() | btCollisionObject::CF_NO_CONTACT_RESPONSE);
      // By default, Bullet keeps bodies without mass from meeting each other, so a trigger would
      // miss standing colliders.
      world.addRigidBody(body.get(), EVERYTHING, EVERYTHING);
      break;
    case Form::Kind::Kinematic:
      body->setCollisionFlags(btCollisionObject::CF_KINEMATIC_OBJECT);
      [[fallthrough]];
    case Form::Kind::Dynamic:
      world.addRigidBody(body.get());
  }
  // Bodies never fall asleep, so they needn't be woken when code changes what they lie on.
  body->forceActivationState(DISABLE_DEACTIVATION);
}

// The world holds a plain pointer to the body, so it must let go before the members are destroyed.
Solid3D::~Solid3D() { world.removeRigidBody(body.get()); }

void Solid3D::Follow(const SceneObject& carrier) {
  // With an invalid position, it stays where it was.
  if (!IsSane(carrier.Position())) return;
  body->setCenterOfMassTransform(btTransform(ToBullet(carrier.Rotation()), ToBullet(carrier.Position())) * middle);
}

void Solid3D::Carry(SceneObject& carrier) const {
  // For a solid with its middle at x = 2, an unrotated body at x = 3 puts the object at x = 1.
  btTransform place = body->getWorldTransform() * middle.inverse();
  carrier.SetPosition(FromBullet(place.getOrigin()));
  carrier.SetRotation(FromBullet(place.getRotation()));
}
