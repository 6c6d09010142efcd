/*
 * Keeps the lists of enabled 2D colliders and bodies, answers queries by testing the colliders one
 * after another, and runs the physics step. Components enter and leave the lists through their
 * OnEnable and OnDisable. A step moves the bodies first, then compares the trigger pairs that
 * overlap now with those of the step before. It delivers the collected meetings last, when no loop
 * over the lists is running that a listener could disturb by enabling or destroying something.
 */
#include "engine/physics/Physics2D.h"

#include <algorithm>

#include "engine/physics/Listeners.h"
#include "engine/physics/Simulation2D.h"

namespace {

bool Matches(const Collider2D& collider, ColliderFilter filter) {
  // Masking with 31 keeps the shift within the 32 bits of the mask: layer 33 counts as layer 1.
  return (filter.layers >> (collider.Object().layer & 31) & 1) && (filter.triggers || !collider.isTrigger);
}

}  // namespace

// Never destroyed, as the world is not.
Physics2D& Physics2D::Get() {
  // The constructor is private, so std::make_unique could not call it.
  static Physics2D* physics = std::unique_ptr<Physics2D>(new Physics2D).release();
  return *physics;
}

Physics2D::Physics2D() : simulation(std::make_unique<Simulation2D>(*this)) { World::Get().AddSystem(*this); }

void Physics2D::Remove(Collider2D& collider) {
  simulation->Remove(collider);
  std::erase(colliders, &collider);
}

void Physics2D::Remove(Body2D& body) {
  simulation->Remove(body);
  std::erase(bodies, &body);
}

void Physics2D::SetLayersCollide(int a, int b, bool collide) {
  // Setting the current value again must not bother the simulation with a change.
  if (DoLayersCollide(a, b) == collide) return;
  // Both halves of the table are set, so DoLayersCollide gives the same answer for either order of
  // the two layers.
  separated[a & 31][b & 31] = separated[b & 31][a & 31] = !collide;
  simulation->LayersChanged();
}

// ---- Queries ----

std::vector<Collider2D*> Physics2D::At(Vec2 point, ColliderFilter filter) const {
  std::vector<Collider2D*> found;
  std::ranges::copy_if(colliders, std::back_inserter(found), [&](const Collider2D* collider) {
    return Matches(*collider, filter) && collider->Contains(point);
  });
  // New colliders are appended to the list, so a stable sort leaves those at equal z in the order
  // in which they were enabled.
  std::ranges::stable_sort(found, {}, [](const Collider2D* collider) { return collider->Object().Position().z; });
  return found;
}

Collider2D* Physics2D::FirstAt(Vec2 point, ColliderFilter filter) const {
  Collider2D* first = nullptr;
  for (Collider2D* collider : colliders) {
    // At equal z the collider found earlier stays, which gives the same result as the front of At.
    // Depth is compared first, as it is cheaper than testing the shapes.
    bool isBehind = first && collider->Object().Position().z >= first->Object().Position().z;
    if (!isBehind && Matches(*collider, filter) && collider->Contains(point)) first = collider;
  }
  return first;
}

std::vector<Collider2D*> Physics2D::Overlapping(const Collider2D& collider, ColliderFilter filter) const {
  std::vector<Collider2D*> found;
  std::ranges::copy_if(colliders, std::back_inserter(found), [&](const Collider2D* other) {
    return other != &collider && Matches(*other, filter) && other->Overlaps(collider);
  });
  return found;
}

std::vector<RayHit2D> Physics2D::RaycastAll(Vec2 origin, Vec2 direction, float length, ColliderFilter filter) const {
  direction = direction.Normalized();
  std::vector<RayHit2D> hits;
  for (Collider2D* collider : colliders) {
    if (!Matches(*collider, filter)) continue;
    if (collider->Contains(origin)) {
      hits.push_back({collider, 0, origin, {}});
      continue;
    }
    // Only the nearest entry among the shapes counts, so a collider yields at most one hit.
    std::optional<Shape2D::Entry> first;
    for (const Shape2D& shape : collider->WorldShapes()) {
      std::optional<Shape2D::Entry> entry = shape.EntryOf(origin, direction, length);
      if (entry && (!first || entry->distance < first->distance)) first = entry;
    }
    if (first) hits.push_back({collider, first->distance, origin + direction * first->distance, first->normal});
  }
  std::ranges::stable_sort(hits, {}, &RayHit2D::distance);
  return hits;
}

// Costs as much as RaycastAll, since all hits are collected and sorted before the first is taken.
std::optional<RayHit2D> Physics2D::Raycast(Vec2 origin, Vec2 direction, float length, ColliderFilter filter) const {
  std::vector<RayHit2D> hits = RaycastAll(origin, direction, length, filter);
  return hits.empty() ? std::nullopt : std::optional(hits.front());
}

// ---- The step ----

void Physics2D::StepPhysics() {
  simulation->Step();
  FindTriggered();
  Deliver();
}

// Finds the overlapping pairs afresh in every step. With the triggers A and B and the solid C in
// the list, in this order, the pairs are (A, B), (A, C) and (B, C); (B, A) is skipped.
void Physics2D::FindTriggered() {
  std::vector<Triggered> now;
  for (std::size_t i = 0; i < colliders.size(); ++i) {
    Collider2D& trigger = *colliders[i];
    if (!trigger.isTrigger) continue;
    for (std::size_t j = 0; j < colliders.size(); ++j) {
      Collider2D& other = *colliders[j];
      // A pair of triggers is only checked once.
      if (i == j || (other.isTrigger && j < i)) continue;
      if (!DoLayersCollide(trigger.Object().layer, other.Object().layer) || !trigger.Overlaps(other)) continue;
      // Colliders of one object or one body don't trigger each other. The null check matters: two
      // colliders without a body would otherwise count as belonging to the same one.
      if (&trigger.Object() == &other.Object() || (trigger.Body() && trigger.Body() == other.Body())) continue;
      now.push_back({trigger, other});
    }
  }
  auto tellOfNew = [this](const auto& pairs, const auto& known, Meeting::Kind kind) {
    for (const Triggered& pair : pairs) {
      if (!std::ranges::count(known, pair)) meetings.push_back({kind, pair.trigger, pair.other, {}, {}, {}});
    }
  };
  // Swapping the two lists turns the same search from finding new pairs into finding ended ones. A
  // collider that was disabled since the last step is missing from `now`, so its pairs end here.
  tellOfNew(triggered, now, Meeting::Kind::TriggerExit);
  tellOfNew(now, triggered, Meeting::Kind::TriggerEnter);
  triggered = std::move(now);
}

void Physics2D::Deliver() {
  // Listeners may cause further meetings, which are reported after the next step.
  for (const Meeting& meeting : std::exchange(meetings, {})) {
    if (meeting.first && meeting.second) Tell(*meeting.first, *meeting.second, meeting);
    // Checked again, as the listeners called just before may have destroyed either collider.
    if (meeting.first && meeting.second) Tell(*meeting.second, *meeting.first, meeting);
  }
}

void Physics2D::Tell(Collider2D& collider, Collider2D& other, const Meeting& meeting) {
  TellListeners<ContactListener2D>(collider, other, [&](ContactListener2D& listener) {
    switch (meeting.kind) {
      case Meeting::Kind::CollisionEnter:
        return listener.OnCollisionEnter({other, meeting.point, meeting.normal, meeting.relativeVelocity});
      case Meeting::Kind::CollisionExit:
        return listener.OnCollisionExit(other);
      case Meeting::Kind::TriggerEnter:
        return listener.OnTriggerEnter(other);
      case Meeting::Kind::TriggerExit:
        return listener.OnTriggerExit(other);
    }
  });
}

void Physics2D::BeforeDraw() { simulation->ShowBetweenSteps(World::Get().PhysicsBlend()); }
// Without this call, code that runs after drawing would still see the interpolated positions.
void Physics2D::AfterDraw() { simulation->ShowTruePlaces(); }
