#pragma once

#include <box2d/box2d.h>

#include <map>
#include <optional>
#include <utility>

#include "engine/physics/Physics2D.h"

// Keeps a Box2D world in step with our colliders and bodies.
//
// Box2D ends the program when it is misused: changed from within its callbacks, given shapes without area or numbers
// that are none. So nothing but this class touches it, callbacks only take notes, and every number is looked at first.
class Simulation2D final : b2ContactListener, b2ContactFilter {
 public:
  explicit Simulation2D(Physics2D& physics);

  void Step();
  void Remove(Collider2D& collider);
  void Remove(Body2D& body);
  void LayersChanged() { ++layersVersion; }

  void ShowBetweenSteps(float blend);
  void ShowTruePlaces();

 private:
  void Write(Body2D& body);
  void Read(Body2D& body);
  void Write(Collider2D& collider);
  void WriteShapes(Collider2D& collider, const Matrix& placement);
  void WriteMaterial(Collider2D& collider);
  b2Body& StandingBody(Collider2D& collider);
  void RemoveFixtures(Collider2D& collider);
  void DestroyBody(b2Body*& body);
  void WakeAll();
  void Renew();

  void BeginContact(b2Contact* contact) override;
  void EndContact(b2Contact* contact) override;
  bool ShouldCollide(b2Fixture* a, b2Fixture* b) override;

  Physics2D& physics;
  // Made anew when the last body has gone, so that a game with the same seed repeats itself.
  std::optional<b2World> world;
  int layersVersion = 0;
  // How many of their shapes touch, for each two colliders in touch.
  std::map<std::pair<Collider2D*, Collider2D*>, int> touching;
};
