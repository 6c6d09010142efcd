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

// What else happens to an object that a pool hands out.
template <class T>
struct PoolUse {
  // It goes back by itself after so many seconds of game time; -1 is never.
  float autoDestroyAfter = -1;
  // Only for an object that was in use before, to bring it back to its first state.
  std::function<void(T&)> doIfReusing{};
  // In place of the one that new copies get.
  SceneObject* parent = nullptr;
};

// The pool for new code: hands out copies of one template, and again those that were given back, the last one first.
// Meanwhile they are hidden.
//
//   pool = Pool(*this, *blockTemplate);
//   Block& block = pool.Instantiate(position);
//   pool.Destroy(block);
//
// Delayed returns are routines of the owner and are lost when its object is deactivated. A copy of a pool is the same
// pool, but in a copied tree of objects it is a new one.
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
  // With the use written out as PoolUse<T>{...}: plain braces are a position.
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
  // It is seen until then. Given back earlier, it does not go back a second time.
  void Destroy(T& t, float delay) {
    ReturnLater(t, delay, [](T& late) { late.Object().SetActive(false); });
  }
  // It is hidden now, but nobody gets it before the time is over.
  void DestroyAndReturnAfterDelay(T& t, float delay) {
    t.Object().SetActive(false);
    ReturnLater(t, delay, [](T&) {});
  }
  // What is in use stays, and may still be given back.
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
    // Whether it has come back already, which is logged.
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
    // By then it may be in use again.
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
