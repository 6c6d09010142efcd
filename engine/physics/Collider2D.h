#pragma once

#include <initializer_list>
#include <memory>
#include <vector>

#include "engine/core/SceneObject.h"
#include "engine/physics/Shape2D.h"

class Body2D;

// How a surface slides and bounces. Several colliders can share a material, and copies always do, so a change affects
// them all.
struct PhysicsMaterial {
  float friction = 0.4f;
  float bounciness = 0;
  // Hits below this speed, in units per second, don't bounce.
  float slowestBounce = 1;

  bool operator==(const PhysicsMaterial&) const = default;
};

// The solid form of an object, made of one or more convex shapes in the object's own coordinates.
//
// It can tell whether it contains a point or overlaps another collider, and always follows its object. Bodies collide
// with it. A collider that belongs to no body is fixed, like a wall.
class Collider2D : public Component {
 public:
  Collider2D(std::initializer_list<Shape2D> shapes) : shapes(shapes) {}
  explicit Collider2D(Shape2D shape) : shapes{std::move(shape)} {}

  const std::vector<Shape2D>& Shapes() const { return shapes; }
  void SetShapes(std::vector<Shape2D> newShapes);

  // Triggers report what enters and leaves them, and let everything through.
  bool isTrigger = false;
  std::shared_ptr<PhysicsMaterial> material = std::make_shared<PhysicsMaterial>();

  // The body that it belongs to: that of its object or, if there is none, of the nearest ancestor that has one.
  Body2D* Body() const { return Object().GetInParents<Body2D>(); }

  // In world coordinates. Shapes that are scaled to zero are left out.
  const std::vector<Shape2D>& WorldShapes() const;
  // The smallest box around it. If it is scaled to zero, an empty box at the object's position.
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

// In world units. Thinner shapes count as scaled to zero.
constexpr float THINNEST_SHAPE = 0.01f;
