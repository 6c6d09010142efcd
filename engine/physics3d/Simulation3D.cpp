/*
 * Runs one physics step at a time: writes our colliders and bodies to Bullet, lets it calculate,
 * finds out which pairs touch, and reads speeds and places back. Pairs are compared with those of
 * the step before to tell listeners who met, stayed together or parted. Listeners are called last,
 * when the simulation no longer walks through its own lists, so they may change or destroy things.
 */
#include "engine/physics3d/Simulation3D.h"

#include <unordered_map>

#include "engine/physics/Listeners.h"
#include "engine/physics3d/Convert.h"

namespace {

constexpr float DEGREE = std::numbers::pi_v<float> / 180;
// Bullet takes a mass of 0 for an immovable body, so a dynamic one must have more. A mass of -1
// becomes 0.001.
constexpr float LEAST_MASS = 1e-3f;

// Replaces the solid if its form has changed, and moves it to its object.
Solid3D& Update(std::shared_ptr<Solid3D>& solid, btDynamicsWorld& world, Solid3D::Form form,
                const SceneObject& object) {
  // The pair list refers to colliders, not solids, so two things can stay in touch while a solid
  // is replaced.
  if (!solid || solid->GetForm() != form) solid = std::make_shared<Solid3D>(world, std::move(form), object);
  solid->Follow(object);
  return *solid;
}

// The fraction of its speed that a body keeps in a step.
float Kept(float drag) { return 1 / (1 + std::max(0.f, drag) * PHYSICS_STEP); }

// Whatever is not moved by the simulation counts as standing still, including kinematic bodies
// that code moves.
Vec3 VelocityOf(const Collider3D& collider) {
  const Body3D* body = collider.Body();
  return body && body->kind == BodyKind::Dynamic ? body->velocity : Vec3{};
}

}  // namespace

// Never destroyed, as the world is not.
Simulation3D& Simulation3D::Get() {
  static Simulation3D* simulation = std::unique_ptr<Simulation3D>(new Simulation3D).release();
  return *simulation;
}

Simulation3D::Simulation3D() {
  world.setGravity({0, 0, 0});  // our gravity is already included in the speeds
  World::Get().AddSystem(*this);
}

void Simulation3D::StepPhysics() {
  Write();
  // With 0 substeps, Bullet makes exactly one step of the given length instead of dividing the
  // time into its own fixed steps.
  world.stepSimulation(PHYSICS_STEP, 0);
  std::vector<Touch> now = FindTouching();
  // Must run before Read and before the list of pairs is replaced. The bodies still hold their
  // speeds from before the step here, so a ball that lands at 9.9 is reported with 9.9 and not
  // with the speed left after the impact.
  std::vector<Meeting> meetings = Compare(now);
  touching = std::move(now);
  // Done before listeners are called, so that they see the new state and their own changes aren't
  // overwritten.
  for (RigidBody3D* body : bodies) Read(*body);

  // Listeners may destroy colliders of later meetings.
  for (const Meeting& meeting : meetings) {
    const Ref<Collider3D>&first = meeting.touch.first, &second = meeting.touch.second;
    if (first && second) Tell(*first, {*second, meeting.relativeVelocity}, meeting);
    // Checked again, as the first listener may have destroyed either collider. The sign changes
    // because the velocity is seen from the other side.
    if (first && second) Tell(*second, {*first, -meeting.relativeVelocity}, meeting);
  }
}

// ---- Our numbers to Bullet and back ----

void Simulation3D::Write() {
  std::unordered_map<const RigidBody3D*, Solid3D::Form> forms;
  for (Collider3D* collider : Physics3D::Colliders()) {
    auto* body = collider->Object().GetInParents<RigidBody3D>();
    if (body && body->IsActiveAndEnabled() && !collider->isTrigger) {
      // The collider becomes part of the body's solid. If it kept one of its own from before, it
      // would be in the world twice.
      collider->solid->reset();
      forms[body].Add(*collider, body->Object());
    } else {
      // A trigger gets its own solid even below a body, so it adds neither mass nor shape to that
      // body.
      Solid3D::Form form;
      form.kind = collider->isTrigger ? Solid3D::Form::Kind::Trigger : Solid3D::Form::Kind::Standing;
      form.Add(*collider, collider->Object());
      Update(*collider->solid, world, std::move(form), collider->Object());
    }
  }
  // For a body without colliders this makes an empty form, so it still gets a solid and moves.
  for (RigidBody3D* body : bodies) Write(*body, std::move(forms[body]));
}

void Simulation3D::Write(RigidBody3D& body, Solid3D::Form form) {
  bool isDynamic = body.kind == BodyKind::Dynamic;
  form.kind = isDynamic ? Solid3D::Form::Kind::Dynamic : Solid3D::Form::Kind::Kinematic;
  // NaN and numbers too large for Sane become 0 and are then raised to the least mass.
  form.mass = std::max(Sane({body.mass, 0}).x, LEAST_MASS);
  btRigidBody& b = Update(*body.solid, world, std::move(form), body.Object()).Body();

  // Taken out before the return, so that a kinematic body doesn't collect pushes that would all
  // act once it becomes dynamic.
  std::vector<RigidBody3D::PushAt> pushes = std::exchange(*body.pushes, {});
  if (!isDynamic) return;
  b.setLinearVelocity(ToBullet(Sane(body.velocity)));
  b.setAngularVelocity(ToBullet(Sane(body.angularVelocity) * DEGREE));
  for (const auto& [force, point] : pushes) {
    // Bullet wants the point relative to the centre of mass. Without a point, the push acts on the
    // centre and causes no rotation.
    btVector3 fromMiddle = point ? ToBullet(Sane(*point)) - b.getCenterOfMassPosition() : btVector3(0, 0, 0);
    b.applyImpulse(ToBullet(Sane(force) * PHYSICS_STEP), fromMiddle);
  }
  btVector3 fallen = ToBullet(Sane(Physics3D::gravity) * PHYSICS_STEP);
  // Drag comes last and so also slows what pushes and gravity have just added. A drag of 5 with
  // steps of 0.02 keeps 1 / 1.1, or 91%, of the speed; even a huge drag can't reverse it.
  b.setLinearVelocity((b.getLinearVelocity() + fallen) * Kept(body.linearDrag));
  b.setAngularVelocity(b.getAngularVelocity() * Kept(body.angularDrag));
}

void Simulation3D::Read(RigidBody3D& body) {
  if (body.kind != BodyKind::Dynamic) return;
  // Write has given every listed body a solid, and no listener has run since.
  Solid3D& solid = **body.solid;
  body.velocity = FromBullet(solid.Body().getLinearVelocity());
  body.angularVelocity = FromBullet(solid.Body().getAngularVelocity()) / DEGREE;
  solid.Carry(body.Object());
}

// ---- Who touches whom ----

bool Simulation3D::Touch::operator==(const Touch& other) const {
  // The order of a pair may differ from step to step. If isTrigger changes, the touch counts as a
  // different one: the old kind ends and the new kind begins.
  bool isSame = first == other.first && second == other.second;
  return isTrigger == other.isTrigger && (isSame || (first == other.second && second == other.first));
}

std::vector<Simulation3D::Touch> Simulation3D::FindTouching() const {
  std::vector<Touch> now;
  for (int i = 0; i < dispatcher.getNumManifolds(); ++i) {
    const btPersistentManifold& manifold = *dispatcher.getManifoldByIndexInternal(i);
    auto& first = *static_cast<Collider3D*>(manifold.getBody0()->getUserPointer());
    auto& second = *static_cast<Collider3D*>(manifold.getBody1()->getUserPointer());
    // A trigger below a body overlaps the body's own parts, which is no meeting.
    if (&first.Object() == &second.Object() || (first.Body() && first.Body() == second.Body())) continue;
    Touch touch{first, second, first.isTrigger || second.isTrigger};
    // There may be several contacts for the same pair, as each part of a body has its own.
    if (std::ranges::count(now, touch)) continue;

    // Bullet already reports contacts between things that are close. They meet when the gap is closed, and part when
    // there is no contact any more.
    bool touches = std::ranges::count(touching, touch) && manifold.getNumContacts() > 0;
    for (int j = 0; j < manifold.getNumContacts() && !touches; ++j) {
      const btManifoldPoint& point = manifold.getContactPoint(j);
      // An impulse counts as well, since the solver may stop a body just before the gap is closed.
      touches = point.getDistance() <= 0 || point.getAppliedImpulse() > 0;
    }
    if (touches) now.push_back(touch);
  }
  return now;
}

std::vector<Simulation3D::Meeting> Simulation3D::Compare(const std::vector<Touch>& now) const {
  std::vector<Meeting> meetings;
  auto add = [&](Meeting::Kind kind, const Touch& touch) {
    // A pair is dropped without an exit if one of its colliders was destroyed since the last step.
    if (!touch.first || !touch.second) return;
    meetings.push_back({kind, touch, VelocityOf(*touch.second) - VelocityOf(*touch.first)});
  };
  for (const Touch& touch : touching) {
    if (!std::ranges::count(now, touch)) add(Meeting::Kind::Exit, touch);
  }
  for (const Touch& touch : now) {
    add(std::ranges::count(touching, touch) ? Meeting::Kind::Stay : Meeting::Kind::Enter, touch);
  }
  return meetings;
}

void Simulation3D::Tell(const Collider3D& collider, const Contact3D& contact, const Meeting& meeting) {
  Collider3D& other = contact.other;
  // Taken from the recorded touch and not from the collider, whose flag may have changed since, so
  // that an exit is of the same kind as its enter.
  bool isTrigger = meeting.touch.isTrigger;
  TellListeners<ContactListener3D>(collider, other, [&](ContactListener3D& listener) {
    switch (meeting.kind) {
      case Meeting::Kind::Enter:
        return isTrigger ? listener.OnTriggerEnter(other) : listener.OnCollisionEnter(contact);
      case Meeting::Kind::Stay:
        return isTrigger ? listener.OnTriggerStay(other) : listener.OnCollisionStay(contact);
      case Meeting::Kind::Exit:
        return isTrigger ? listener.OnTriggerExit(other) : listener.OnCollisionExit(contact);
    }
  });
}
