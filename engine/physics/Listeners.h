#pragma once

#include <vector>

#include "engine/core/World.h"

// Calls the listeners of one kind on the collider's object, and on that of the body to which it belongs. They may
// destroy anything. Once the other collider is gone, the remaining listeners are not called.
template <class Listener, class Collider, class Call>
void TellListeners(const Collider& collider, Collider& other, Call call) {
  std::vector<Ref<Component>> components;
  auto add = [&](const SceneObject& object) {
    for (const auto& component : object.Components()) components.emplace_back(component.get());
  };
  add(collider.Object());
  const auto* body = collider.Body();
  if (body && &body->Object() != &collider.Object()) add(body->Object());

  Ref<Collider> otherNow = other;
  for (const Ref<Component>& component : components) {
    if (!otherNow || !component || !component->IsActiveAndEnabled()) continue;
    if (auto* listener = dynamic_cast<Listener*>(component.Get())) Guarded("A contact", [&] { call(*listener); });
  }
}
