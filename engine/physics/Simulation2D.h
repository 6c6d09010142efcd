#pragma once

#include <box2d/box2d.h>

#include <map>
#include <optional>
#include <utility>

#include "engine/physics/Physics2D.h"

// Keeps a Box2D world in step with our colliders and bodies.
//
// Box2D aborts the program when it is misused: if it is changed from within its callbacks, or gets invalid numbers or
// shapes without area. So only this class uses it, callbacks only record what happened, and all numbers are checked
// first.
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
  // Recreated when the last body is gone, so that the same seed always gives the same game.
  std::optional<b2World> world;
  int layersVersion = 0;
  // The number of touching shapes for each pair of colliders in contact.
  std::map<std::pair<Collider2D*, Collider2D*>, int> touching;
};
