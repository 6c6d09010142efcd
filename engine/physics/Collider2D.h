#pragma once

#include <initializer_list>
#include <memory>
#include <vector>

#include "engine/core/SceneObject.h"
#include "engine/physics/Shape2D.h"

class Body2D;

// How a surface slides and bounces. Colliders share it, also with their copies: a change reaches them all.
struct PhysicsMaterial {
  float friction = 0.4f;
  float bounciness = 0;
  // Hits slower than this, in units per second, do not bounce.
  float slowestBounce = 1;

  bool operator==(const PhysicsMaterial&) const = default;
};

// The solid form of an object, made of one or more convex shapes in its own coordinates.
//
// On its own it answers questions: is this point on me, do I touch that one. It moves, turns and grows with its object
// at once. Bodies collide with it; one that belongs to no body stands still like a wall.
class Collider2D : public Component {
 public:
  Collider2D(std::initializer_list<Shape2D> shapes) : shapes(shapes) {}
  explicit Collider2D(Shape2D shape) : shapes{std::move(shape)} {}

  const std::vector<Shape2D>& Shapes() const { return shapes; }
  void SetShapes(std::vector<Shape2D> newShapes);

  // Reports what enters and leaves it, and lets everything through.
  bool isTrigger = false;
  std::shared_ptr<PhysicsMaterial> material = std::make_shared<PhysicsMaterial>();

  // The body it is a part of: its object's own, or that of the nearest ancestor that has one.
  Body2D* Body() const { return Object().GetInParents<Body2D>(); }

  // In world coordinates. Shapes that are scaled to nothing are left out.
  const std::vector<Shape2D>& WorldShapes() const;
  // The smallest box around it; an empty one at the object's place when it is scaled to nothing.
  Rect Bounds() const;
  bool Contains(Vec2 point) const;
  bool Overlaps(const Collider2D& other) const;

  void OnEnable() override;
  void OnDisable() override;

 private:
  friend class Simulation2D;
  struct Simulated;

  std::vector<Shape2D> shapes;
  int shapesVersion = 0;
  Transient<std::shared_ptr<Simulated>> simulated;

  struct WorldForm {
    Matrix place;
    std::vector<Shape2D> shapes;
    Rect bounds;
    int version = -1;
  };
  const WorldForm& CurrentForm() const;
  mutable WorldForm form;
};

// Thinner than this, a shape counts as scaled to nothing.
constexpr float THINNEST_SHAPE = 0.01f;
