#pragma once

#include <algorithm>
#include <concepts>
#include <functional>
#include <memory>
#include <optional>
#include <utility>
#include <vector>

#include "foundation/Enforce.h"
#include "foundation/ListExtensions.h"
#include "foundation/Waiting.h"

// Options for taking an object from a pool.
template <class T>
struct PoolUse {
  // The seconds of game time after which it returns to the pool automatically; -1 is never.
  float autoDestroyAfter = -1;
  // Only called for an object that was in use before, to restore its original state.
  std::function<void(T&)> doIfReusing{};
  // Replaces the parent that the object would otherwise have.
  SceneObject* parent = nullptr;
};

// Hands out copies of one template. Copies that were given back are hidden until they are reused, the last one first.
// Use this pool in new code.
//
//   pool = Pool(*this, *blockTemplate);
//   Block& block = pool.Instantiate(position);
//   pool.Destroy(block);
//
// Delayed returns are routines of the owner and are lost when its object is deactivated. Copies of a pool share their
// objects, but a pool in a copied tree of objects starts empty.
template <class T>
class Pool {
 public:
  using Use = PoolUse<T>;

  Pool() = default;
  // New copies are placed below the owner, or below `parentTransform`.
  Pool(Component& owner, T& originalPrefab, SceneObject* parentTransform = nullptr)
      : owner(owner),
        originalPrefab(originalPrefab),
        parentTransform(parentTransform ? parentTransform : &owner.Object()) {}

  // Placed like the template, or where it was when it was last used.
  T& Instantiate() { return Take({}, {}, {}); }
  // The type must be written out as PoolUse<T>{...}, as plain braces mean a position.
  template <std::same_as<Use> U>
  T& Instantiate(const U& use) {
    return Take({}, {}, use);
  }
  T& Instantiate(Vec3 position, const Use& use = {}) { return Take(position, {}, use); }
  T& Instantiate(Vec3 position, Quaternion rotation, const Use& use = {}) { return Take(position, rotation, use); }

  void Destroy(T& t) {
    t.Object().SetActive(false);
    Objects().Return(t);
  }
  // It stays visible until the delay is over. If it is given back earlier, it is not returned a second time.
  void Destroy(T& t, float delay) {
    ReturnLater(t, delay, [](T& late) { late.Object().SetActive(false); });
  }
  // Hides it at once, but doesn't reuse it before the time is over.
  void DestroyAndReturnAfterDelay(T& t, float delay) {
    t.Object().SetActive(false);
    ReturnLater(t, delay, [](T&) {});
  }
  // Destroys only the free objects. Those in use stay, and can still be given back.
  void TrulyDestroyAll() {
    for (const Ref<T>& t : std::exchange(Objects().free, {})) {
      if (t) t->Object().Destroy();
    }
  }

 private:
  struct Shared {
    std::vector<Ref<T>> free;
    std::vector<std::pair<Ref<T>, RoutineHandle>> returning;

    void ForgetReturn(T& t) {
      std::erase_if(returning, [&](const auto& entry) {
        if (entry.first == &t) entry.second.Stop();
        return entry.first == &t || !entry.second.IsRunning();
      });
    }
    // Whether it was already returned, which is logged.
    bool IsReturnedTwice(T& t) const {
      if (std::ranges::find(free, Ref<T>(t)) == free.end()) return false;
      Log::Warning("Given back to its pool twice: " + t.Object().name);
      return true;
    }
    void Return(T& t) {
      ForgetReturn(t);
      if (!IsReturnedTwice(t)) free.push_back(t);
    }
  };

  Shared& Objects() {
    if (!*shared) *shared = std::make_shared<Shared>();
    return **shared;
  }

  T& Take(std::optional<Vec3> position, std::optional<Quaternion> rotation, const Use& use) {
    auto& free = Objects().free;
    Ref<T> reused = free.empty() ? nullptr : ListExtensions::RemoveLast(free);
    T& t = reused ? *reused : MakeNew(position, use);
    SceneObject& object = t.Object();
    if (reused && use.parent) object.SetParent(use.parent, position ? Keep::WorldPlace : Keep::LocalPlace);
    if (reused && position) object.SetPosition(*position);
    if (rotation) object.SetRotation(*rotation);
    if (reused) {
      object.SetActive(true);
      if (use.doIfReusing) use.doIfReusing(t);
    }
    if (use.autoDestroyAfter > -1) {
      Enforce::GreaterThan(use.autoDestroyAfter, 0);
      Destroy(t, use.autoDestroyAfter);
    }
    return t;
  }
  T& MakeNew(std::optional<Vec3> position, const Use& use) const {
    return *originalPrefab->Object()
                .CopyTo(use.parent ? use.parent : parentTransform.Get(), position)
                .template Get<T>();
  }

  void ReturnLater(T& t, float delay, void (*hide)(T&)) {
    // It could be in use again by the time it is returned a second time.
    if (Objects().IsReturnedTwice(t)) return;
    Objects().ForgetReturn(t);
    if (!owner) return;
    auto returnIt = [weak = std::weak_ptr(*shared), late = Ref<T>(t), hide] {
      auto objects = weak.lock();
      if (!objects || !late) return;
      hide(*late);
      objects->Return(*late);
    };
    Objects().returning.emplace_back(t, Utils::DoAfterDelay(*owner, delay, std::move(returnIt)));
  }

  Ref<Component> owner;
  Ref<T> originalPrefab;
  Ref<SceneObject> parentTransform;
  Transient<std::shared_ptr<Shared>> shared;
};
