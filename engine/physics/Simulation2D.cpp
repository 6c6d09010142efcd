#include "engine/physics/Simulation2D.h"

#include <fmt/format.h>

#include <variant>

namespace {

// With half as many velocity iterations, a full board of fruits takes 20 seconds to come to rest, instead of 2 to 6.
// Without the many position iterations, a small fruit between two heavy ones is pressed into both. They end early once
// nothing overlaps.
constexpr int VELOCITY_ITERATIONS = 16, POSITION_ITERATIONS = 30;
constexpr float DEGREE = std::numbers::pi_v<float> / 180;
// Below this speed, in units per step, bullets are simulated like other bodies, as a pile of bullets never comes to
// rest. Weightless bodies form no piles, so their limit is lower, which gives more accurate angles.
constexpr float SLOW_BULLET = 0.2f, SLOW_WEIGHTLESS_BULLET = 0.02f;
constexpr float WORLD_EDGE = 1e6f;
constexpr float LEAST_MASS = 1e-3f;

bool IsSane(float value) { return std::abs(value) < WORLD_EDGE; }
bool IsSane(Vec2 v) { return IsSane(v.x) && IsSane(v.y); }
float Sane(float value) { return IsSane(value) ? value : 0; }
b2Vec2 ToBox2D(Vec2 v) { return {Sane(v.x), Sane(v.y)}; }
Vec2 FromBox2D(b2Vec2 v) { return {v.x, v.y}; }

float AngleAboutZ(Quaternion turn) {
  Vec3 right = turn * Vec3{1, 0, 0};
  return Sane(std::atan2(right.y, right.x));
}

Collider2D& ColliderOf(b2Fixture& fixture) { return *reinterpret_cast<Collider2D*>(fixture.GetUserData().pointer); }

// The placement of an object relative to the body's object, including the scale of the latter, but not its position and
// rotation.
Matrix PlaceInBody(const SceneObject& object, const SceneObject& body) {
  if (&object == &body) return Matrix::From({}, {}, body.Scale());
  return PlaceInBody(*object.Parent(), body) *
         Matrix::From(object.LocalPosition(), object.LocalRotation(), object.LocalScale());
}

using Solid = std::variant<b2CircleShape, b2PolygonShape>;

const b2Shape& ShapeOf(const Solid& solid) {
  return std::visit([](const auto& shape) -> const b2Shape& { return shape; }, solid);
}

void AddPolygons(std::vector<Solid>& solids, const std::vector<Vec2>& corners) {
  // Box2D limits the number of corners, so larger polygons are split into pieces that share the first corner.
  constexpr std::size_t MORE_CORNERS = b2_maxPolygonVertices - 2;
  for (std::size_t i = 1; i + 1 < corners.size(); i += MORE_CORNERS) {
    Shape2D piece{{corners[0]}};
    for (std::size_t j = i; j < corners.size() && j <= i + MORE_CORNERS; ++j) piece.points.push_back(corners[j]);
    if (piece.Thickness() < THINNEST_SHAPE) continue;
    std::vector<b2Vec2> points;
    for (Vec2 p : piece.points) points.push_back(ToBox2D(p));
    b2PolygonShape polygon;
    polygon.Set(points.data(), int(points.size()));
    solids.emplace_back(polygon);
  }
}

std::vector<Solid> SolidsOf(const Collider2D& collider, const Matrix& placement) {
  std::vector<Solid> solids;
  if (collider.isTrigger) return solids;
  for (const Shape2D& local : collider.Shapes()) {
    Shape2D shape = local.Transformed(placement);
    bool isSane = IsSane(shape.radius) && std::ranges::all_of(shape.points, [](Vec2 p) { return IsSane(p); });
    if (!isSane || shape.Thickness() < THINNEST_SHAPE) continue;
    if (shape.radius > 0) {
      for (Vec2 corner : shape.points) {
        b2CircleShape circle;
        circle.m_p = ToBox2D(corner);
        circle.m_radius = shape.radius;
        solids.emplace_back(circle);
      }
    }
    if (shape.points.size() < 2) continue;
    std::vector<Vec2> outline;
    for (std::size_t i = 0; i < shape.points.size(); ++i) {
      Vec2 from = shape.points[i], to = shape.points[(i + 1) % shape.points.size()];
      Vec2 along = (to - from).Normalized();
      outline.push_back(from + Vec2{along.y, -along.x} * shape.radius);
      if (shape.radius > 0) outline.push_back(to + Vec2{along.y, -along.x} * shape.radius);
    }
    AddPolygons(solids, outline);
  }
  return solids;
}

// Gives a fixture another shape of the same type. This keeps its contacts, so that a growing piece doesn't report new
// ones with its neighbours in every step. Returns false if the types differ.
bool Reshape(b2Fixture& fixture, const Solid& solid) {
  if (fixture.GetType() != ShapeOf(solid).GetType()) return false;
  if (const auto* circle = std::get_if<b2CircleShape>(&solid)) {
    static_cast<b2CircleShape&>(*fixture.GetShape()) = *circle;
    return true;
  }
  auto& present = static_cast<b2PolygonShape&>(*fixture.GetShape());
  const auto& polygon = std::get<b2PolygonShape>(solid);
  if (present.m_count != polygon.m_count) return false;
  present = polygon;
  return true;
}

// By default Box2D derives the mass from the shapes, and aborts the program if one is small and far from its body. So
// our shapes have no density, and after they have changed, the mass is 0 until it is set here. The moment of inertia is
// derived from the shapes.
void SetMass(b2Body& body, float mass) {
  mass = std::max(Sane(mass), LEAST_MASS);
  if (body.GetType() != b2_dynamicBody || body.GetMass() == mass) return;
  b2MassData whole{0, {0, 0}, 0};
  for (const b2Fixture* fixture = body.GetFixtureList(); fixture; fixture = fixture->GetNext()) {
    b2MassData piece;
    fixture->GetShape()->ComputeMass(&piece, 1);
    whole.mass += piece.mass;
    whole.center += piece.mass * piece.center;
    whole.I += piece.I;
  }
  if (whole.mass > 0) {
    whole.center *= 1 / whole.mass;
    whole.I *= mass / whole.mass;
  }
  whole.I = std::max(whole.I, mass * (b2Dot(whole.center, whole.center) * 1.001f + 1e-5f));
  whole.mass = mass;
  body.SetMassData(&whole);
}

// Makes the next step look for new contacts, which Box2D doesn't do after a change of type, shape or layer.
void LookAgain(b2Body& body) { body.SetTransform(body.GetPosition(), body.GetAngle()); }

}  // namespace

struct Body2D::Simulated {
  b2Body* body = nullptr;
  BodyKind kind = BodyKind::Dynamic;

  // The values of the object and its body after the last step. If they differ now, they have been changed by code.
  Vec3 position;
  Quaternion rotation;
  Vec2 velocity;
  float angularVelocity = 0;

  // The position before the last step, for drawing.
  bool hasMoved = false;
  Vec2 stepFrom;
  float stepFromAngle = 0;
  // Set only while drawing.
  bool isShownElsewhere = false;
  Vec3 trueLocalPosition;
  Quaternion trueLocalRotation;
};

struct Collider2D::Simulated {
  // The fixed body for a collider that belongs to no Body2D.
  b2Body* standing = nullptr;
  Vec3 position;
  Quaternion rotation;

  b2Body* body = nullptr;
  std::vector<b2Fixture*> fixtures;

  // What the fixtures were made from.
  Matrix placement;
  int shapesVersion = -1;
  bool isTrigger = false;
  int layer = 0, layersVersion = 0;
  PhysicsMaterial material;
};

bool Body2D::IsAwake() const { return *simulated && (*simulated)->body->IsAwake(); }

void Body2D::Push(Vec2 force, Vec2 point) {
  if (*simulated) (*simulated)->body->ApplyForce(ToBox2D(force), ToBox2D(point), true);
}

Simulation2D::Simulation2D(Physics2D& physics) : physics(physics) { Renew(); }

// Starts with an empty world. A used one would process new bodies in another order, so that piles fall differently.
void Simulation2D::Renew() {
  world.emplace(b2Vec2{0, 0});
  world->SetContactListener(this);
  world->SetContactFilter(this);
}

// ---- One step ----

void Simulation2D::Step() {
  if (physics.bodies.empty()) return;
  b2Vec2 gravity = ToBox2D(physics.gravity);
  if (gravity != world->GetGravity()) {
    world->SetGravity(gravity);
    WakeAll();
  }
  for (Body2D* body : physics.bodies) Write(*body);
  for (Collider2D* collider : physics.colliders) Write(*collider);
  for (Body2D* body : physics.bodies) SetMass(*(*body->simulated)->body, body->mass);
  world->Step(PHYSICS_STEP, VELOCITY_ITERATIONS, POSITION_ITERATIONS);
  for (Body2D* body : physics.bodies) Read(*body);
}

void Simulation2D::Write(Body2D& body) {
  SceneObject& object = body.Object();
  bool isNew = !*body.simulated;
  if (isNew) {
    b2BodyDef definition;
    definition.type = b2_dynamicBody;
    *body.simulated = std::make_shared<Body2D::Simulated>();
    (*body.simulated)->body = world->CreateBody(&definition);
  }
  Body2D::Simulated& s = **body.simulated;
  b2Body& b = *s.body;

  if (!IsSane(object.Position().XY())) {
    EngineLog::Error(fmt::format("The body \"{}\" was put nowhere; it stays where it was", object.name));
    object.SetPosition(s.position);
  }
  if (isNew || object.Position() != s.position || object.Rotation() != s.rotation) {
    s.position = object.Position();
    s.rotation = object.Rotation();
    b.SetTransform(ToBox2D(s.position.XY()), AngleAboutZ(s.rotation));
    b.SetAwake(true);
  }
  if (s.kind != body.kind) {
    s.kind = body.kind;
    b.SetType(body.kind == BodyKind::Dynamic ? b2_dynamicBody : b2_kinematicBody);
    b.SetLinearVelocity({0, 0});
    b.SetAngularVelocity(0);
    s.velocity = {};
    s.angularVelocity = 0;
    LookAgain(b);
  }
  if (body.kind == BodyKind::Dynamic) {
    if (body.velocity != s.velocity) b.SetLinearVelocity(ToBox2D(body.velocity));
    if (body.angularVelocity != s.angularVelocity) b.SetAngularVelocity(Sane(body.angularVelocity) * DEGREE);
  }
  b.SetGravityScale(Sane(body.gravityScale));
  b.SetLinearDamping(std::max(Sane(body.linearDrag), 0.f));
  b.SetAngularDamping(std::max(Sane(body.angularDrag), 0.f));
  float slow = body.gravityScale == 0 ? SLOW_WEIGHTLESS_BULLET : SLOW_BULLET;
  b.SetBullet(body.isBullet && body.velocity.Length() * PHYSICS_STEP > slow);

  s.hasMoved = false;
  s.stepFrom = FromBox2D(b.GetPosition());
  s.stepFromAngle = b.GetAngle();
}

void Simulation2D::Read(Body2D& body) {
  if (body.kind != BodyKind::Dynamic) return;
  Body2D::Simulated& s = **body.simulated;
  const b2Body& b = *s.body;
  body.velocity = s.velocity = FromBox2D(b.GetLinearVelocity());
  body.angularVelocity = s.angularVelocity = b.GetAngularVelocity() / DEGREE;

  SceneObject& object = body.Object();
  Vec2 position = FromBox2D(b.GetPosition());
  bool hasTurned = b.GetAngle() != s.stepFromAngle;
  s.hasMoved = hasTurned || position != s.stepFrom;
  if (!s.hasMoved) return;
  object.SetPosition({position, s.position.z});
  if (hasTurned) object.SetRotation(Quaternion::AroundZ(b.GetAngle() / DEGREE));
  s.position = object.Position();
  s.rotation = object.Rotation();
}

void Simulation2D::Write(Collider2D& collider) {
  if (!*collider.simulated) *collider.simulated = std::make_shared<Collider2D::Simulated>();
  Collider2D::Simulated& s = **collider.simulated;
  const SceneObject& object = collider.Object();

  Body2D* owner = collider.Body();
  if (owner && !owner->IsActiveAndEnabled()) owner = nullptr;
  if (owner && s.standing) {
    RemoveFixtures(collider);
    DestroyBody(s.standing);
  }
  b2Body& body = owner ? *(*owner->simulated)->body : StandingBody(collider);
  Matrix placement = PlaceInBody(object, owner ? owner->Object() : object);

  if (&body != s.body || s.shapesVersion != collider.shapesVersion || s.isTrigger != collider.isTrigger ||
      s.placement != placement) {
    if (&body != s.body) RemoveFixtures(collider);
    s.body = &body;
    WriteShapes(collider, placement);
  }
  if (s.layer != object.layer || s.layersVersion != layersVersion) {
    s.layer = object.layer;
    s.layersVersion = layersVersion;
    for (b2Fixture* fixture : s.fixtures) fixture->Refilter();
    LookAgain(body);
    body.SetAwake(true);
  }
  if (*collider.material != s.material) WriteMaterial(collider);
}

void Simulation2D::WriteShapes(Collider2D& collider, const Matrix& placement) {
  Collider2D::Simulated& s = **collider.simulated;
  s.placement = placement;
  s.shapesVersion = collider.shapesVersion;
  s.isTrigger = collider.isTrigger;

  std::vector<Solid> solids = SolidsOf(collider, placement);
  bool keepsFixtures = solids.size() == s.fixtures.size();
  for (std::size_t i = 0; keepsFixtures && i < solids.size(); ++i) keepsFixtures = Reshape(*s.fixtures[i], solids[i]);
  if (!keepsFixtures) {
    b2Body* body = s.body;
    RemoveFixtures(collider);
    s.body = body;
    for (const Solid& solid : solids) {
      b2FixtureDef definition;
      definition.shape = &ShapeOf(solid);
      definition.userData.pointer = reinterpret_cast<std::uintptr_t>(&collider);
      s.fixtures.push_back(s.body->CreateFixture(&definition));
    }
    WriteMaterial(collider);
  }
  s.body->ResetMassData();
  LookAgain(*s.body);
  if (s.standing) {
    WakeAll();
  } else {
    s.body->SetAwake(true);
  }
}

void Simulation2D::WriteMaterial(Collider2D& collider) {
  Collider2D::Simulated& s = **collider.simulated;
  s.material = *collider.material;
  for (b2Fixture* fixture : s.fixtures) {
    fixture->SetFriction(std::max(Sane(s.material.friction), 0.f));
    fixture->SetRestitution(std::max(Sane(s.material.bounciness), 0.f));
    fixture->SetRestitutionThreshold(Sane(s.material.slowestBounce));
  }
  for (b2ContactEdge* edge = s.body->GetContactList(); edge; edge = edge->next) {
    edge->contact->ResetFriction();
    edge->contact->ResetRestitution();
    edge->contact->ResetRestitutionThreshold();
  }
}

b2Body& Simulation2D::StandingBody(Collider2D& collider) {
  Collider2D::Simulated& s = **collider.simulated;
  const SceneObject& object = collider.Object();
  bool isNew = !s.standing;
  if (isNew) {
    b2BodyDef definition;
    s.standing = world->CreateBody(&definition);
  }
  if (isNew || object.Position() != s.position || object.Rotation() != s.rotation) {
    s.position = object.Position();
    s.rotation = object.Rotation();
    s.standing->SetTransform(ToBox2D(s.position.XY()), AngleAboutZ(s.rotation));
    WakeAll();
  }
  return *s.standing;
}

// ---- Removal ----

void Simulation2D::RemoveFixtures(Collider2D& collider) {
  Collider2D::Simulated& s = **collider.simulated;
  for (b2Fixture* fixture : std::exchange(s.fixtures, {})) s.body->DestroyFixture(fixture);
  s.body = nullptr;
}

void Simulation2D::DestroyBody(b2Body*& body) {
  for (b2Fixture* fixture = body->GetFixtureList(); fixture; fixture = body->GetFixtureList()) {
    RemoveFixtures(ColliderOf(*fixture));
  }
  world->DestroyBody(std::exchange(body, nullptr));
  if (world->GetBodyCount() == 0) Renew();
}

void Simulation2D::Remove(Collider2D& collider) {
  if (!*collider.simulated) return;
  Collider2D::Simulated& s = **collider.simulated;
  RemoveFixtures(collider);
  if (s.standing) DestroyBody(s.standing);
  collider.simulated->reset();
}

void Simulation2D::Remove(Body2D& body) {
  if (!*body.simulated) return;
  DestroyBody((*body.simulated)->body);
  body.simulated->reset();
}

void Simulation2D::WakeAll() {
  for (b2Body* body = world->GetBodyList(); body; body = body->GetNext()) body->SetAwake(true);
}

// ---- Box2D calls these while its world is locked, so they only record what happened ----

void Simulation2D::BeginContact(b2Contact* contact) {
  b2Fixture &a = *contact->GetFixtureA(), &b = *contact->GetFixtureB();
  Collider2D &first = ColliderOf(a), &second = ColliderOf(b);
  if (++touching[std::minmax(&first, &second)] > 1) return;
  b2WorldManifold manifold;
  contact->GetWorldManifold(&manifold);
  b2Vec2 relativeVelocity = b.GetBody()->GetLinearVelocity() - a.GetBody()->GetLinearVelocity();
  physics.meetings.push_back({Physics2D::Meeting::Kind::CollisionEnter, first, second, FromBox2D(manifold.points[0]),
                              FromBox2D(manifold.normal), FromBox2D(relativeVelocity)});
}

void Simulation2D::EndContact(b2Contact* contact) {
  Collider2D &first = ColliderOf(*contact->GetFixtureA()), &second = ColliderOf(*contact->GetFixtureB());
  auto pair = touching.find(std::minmax(&first, &second));
  if (--pair->second > 0) return;
  touching.erase(pair);
  physics.meetings.push_back({Physics2D::Meeting::Kind::CollisionExit, first, second, {}, {}, {}});
}

bool Simulation2D::ShouldCollide(b2Fixture* a, b2Fixture* b) {
  return physics.DoLayersCollide(ColliderOf(*a).Object().layer, ColliderOf(*b).Object().layer);
}

// ---- Drawing ----

void Simulation2D::ShowBetweenSteps(float blend) {
  for (Body2D* body : physics.bodies) {
    if (!*body->simulated) continue;
    Body2D::Simulated& s = **body->simulated;
    SceneObject& object = body->Object();
    // Objects that code has moved since the last step are shown at their new positions.
    if (!s.hasMoved || object.Position() != s.position || object.Rotation() != s.rotation) continue;
    s.isShownElsewhere = true;
    s.trueLocalPosition = object.LocalPosition();
    s.trueLocalRotation = object.LocalRotation();
    object.SetPosition({Lerp(s.stepFrom, s.position.XY(), blend), s.position.z});
    float angle = s.body->GetAngle();
    if (angle != s.stepFromAngle) {
      object.SetRotation(Quaternion::AroundZ(Lerp(s.stepFromAngle, angle, blend) / DEGREE));
    }
  }
}

void Simulation2D::ShowTruePlaces() {
  for (Body2D* body : physics.bodies) {
    if (!*body->simulated || !std::exchange((*body->simulated)->isShownElsewhere, false)) continue;
    body->Object().SetLocalPosition((*body->simulated)->trueLocalPosition);
    body->Object().SetLocalRotation((*body->simulated)->trueLocalRotation);
  }
}
