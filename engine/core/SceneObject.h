#pragma once

#include <algorithm>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Matrix.h"

// Whether a search also looks at inactive objects.
enum class Search { ActiveOnly, All };
// What stays the same when an object gets another parent.
enum class Keep { WorldPlace, LocalPlace };

// An object in a scene. It has a position, children that move with it, and components that define its looks and
// behaviour.
//
// Objects live in the World or, as templates, outside of it. Templates get no callbacks except OnAttached.
class SceneObject final : public Referable {
 public:
  explicit SceneObject(std::string name) : name(std::move(name)) {}
  // The copy of `original` in a copied tree, still without children and components.
  SceneObject(const SceneObject& original, const TreeCopy&);

  std::string name;
  std::string tag;
  int layer = 0;

  // ---- Components ----

  template <class T, class... Arguments>
  T& Add(Arguments&&... arguments) {
    auto component = std::make_unique<T>(std::forward<Arguments>(arguments)...);
    T& added = *component;
    Attach(std::move(component), ComponentTypeOf<T>());
    return added;
  }
  // The first component that is a T or derived from it; T may also be an interface.
  template <class T>
  T* Get() const {
    for (const auto& component : components) {
      if (T* found = dynamic_cast<T*>(component.get())) return found;
    }
    return nullptr;
  }
  template <class T>
  T& GetOrAdd() {
    T* present = Get<T>();
    return present ? *present : Add<T>();
  }
  template <class T>
  std::vector<T*> GetAll() const {
    std::vector<T*> found;
    Collect(found);
    return found;
  }
  // In this object, or else in the nearest ancestor that has one.
  template <class T>
  T* GetInParents() const {
    for (const SceneObject* o = this; o; o = o->parent) {
      if (T* found = o->Get<T>()) return found;
    }
    return nullptr;
  }
  // In this object and everything below it, depth first, each object before its children.
  template <class T>
  T* GetInChildren(Search search = Search::ActiveOnly) const {
    if (search == Search::ActiveOnly && !activeSelf) return nullptr;
    if (T* found = Get<T>()) return found;
    for (const auto& child : children) {
      if (T* found = child->GetInChildren<T>(search)) return found;
    }
    return nullptr;
  }
  template <class T>
  std::vector<T*> GetAllInChildren(Search search = Search::ActiveOnly) const {
    std::vector<T*> found;
    CollectInChildren(found, search);
    return found;
  }
  std::span<const std::unique_ptr<Component>> Components() const { return components; }

  // ---- Family ----

  SceneObject* Parent() const { return parent; }
  SceneObject& Root();
  std::span<const std::unique_ptr<SceneObject>> Children() const { return children; }
  int ChildCount() const { return int(children.size()); }
  SceneObject& Child(int index) const { return *children.at(index); }
  SceneObject& AddChild(std::string name);
  // Finds a child by its name, or one further down by a path such as "Container/Label", even if it is inactive.
  SceneObject* Find(std::string_view path) const;
  // Also true for the object itself.
  bool IsWithin(const SceneObject& ancestor) const;

  // Without a parent it becomes a root of the scene.
  void SetParent(SceneObject* newParent, Keep keep = Keep::WorldPlace);
  // Used by Instantiate.
  SceneObject& CopyTo(SceneObject* newParent, std::optional<Vec3> position) const;
  int SiblingIndex() const;
  // Of siblings with the same order and depth, later ones are drawn over earlier ones.
  void SetSiblingIndex(int index);
  void SetAsFirstSibling() { SetSiblingIndex(0); }
  void SetAsLastSibling() { SetSiblingIndex(1 << 30); }

  // ---- Activity ----

  // Whether it is switched on itself, whatever its ancestors are.
  bool IsActiveSelf() const { return activeSelf; }
  // Whether it and all its ancestors are switched on and in the world.
  bool IsActive() const { return active; }
  // The resulting callbacks run before it returns.
  void SetActive(bool on);

  // Takes effect at the end of the frame. Until then the object still exists and can be found.
  void Destroy();
  // In game time.
  void DestroyAfter(float seconds);
  // The callbacks run inside the call, and every Ref to it is empty afterwards.
  void DestroyNow();

  // ---- Place ----

  Vec3 LocalPosition() const;
  void SetLocalPosition(Vec3 position);
  Quaternion LocalRotation() const { return localRotation; }
  void SetLocalRotation(Quaternion rotation);
  // Sets a rotation about the z axis, which is all that most of the app needs.
  void SetLocalAngle(float degrees) { SetLocalRotation(Quaternion::AroundZ(degrees)); }
  Vec3 LocalScale() const { return localScale; }
  void SetLocalScale(Vec3 scale);
  void SetLocalScale(float scale) { SetLocalScale({scale, scale, scale}); }

  Vec3 Position() const { return WorldMatrix().position; }
  void SetPosition(Vec3 position);
  Quaternion Rotation() const;
  void SetRotation(Quaternion rotation);
  // The product of its own scale and those of all ancestors.
  Vec3 Scale() const;

  const Matrix& WorldMatrix() const;
  Vec3 ToWorld(Vec3 local) const { return WorldMatrix().Point(local); }
  // Returns 0 along an axis whose scale is 0.
  Vec3 ToLocal(Vec3 world) const;

  // The world matrix must be recomputed before it is read again.
  void MarkMoved();
  PlaceRule* GetPlaceRule() const { return placeRule; }

 private:
  friend class World;
  void ReserveSlots(TreeCopy& copy) const;
  std::unique_ptr<SceneObject> CopyTree(const TreeCopy& copy) const;

  void Attach(std::unique_ptr<Component> component, const ComponentType& type);
  std::vector<std::unique_ptr<SceneObject>>& Siblings();
  std::unique_ptr<SceneObject> TakeOut();
  void ChildrenChanged();
  // For loops whose callbacks may add, move or destroy children.
  std::vector<Ref<SceneObject>> ChildRefs() const;
  void UpdateActivity();
  void SetInWorld(bool on);
  void CallOnDestroy();
  void ForgetTree();

  template <class T>
  void Collect(std::vector<T*>& found) const {
    for (const auto& component : components) {
      if (T* match = dynamic_cast<T*>(component.get())) found.push_back(match);
    }
  }
  template <class T>
  void CollectInChildren(std::vector<T*>& found, Search search) const {
    if (search == Search::ActiveOnly && !activeSelf) return;
    Collect(found);
    for (const auto& child : children) child->CollectInChildren(found, search);
  }

  std::string scene;  // only for roots: the scene that it belongs to; empty if it outlives the scene
  SceneObject* parent = nullptr;
  std::vector<std::unique_ptr<SceneObject>> children;
  std::vector<std::unique_ptr<Component>> components;
  PlaceRule* placeRule = nullptr;

  bool inWorld = false;
  bool activeSelf = true;
  bool active = false;
  bool dying = false;

  Vec3 localPosition;
  Quaternion localRotation;
  Vec3 localScale{1, 1, 1};
  mutable Matrix worldMatrix;
  mutable bool worldMatrixIsCurrent = false;
};

// Copies a whole tree in its current state, as a child of `parent` or as a root of the scene. Refs to objects of the
// tree point to their copies, all others stay as they are. The copy's creation callbacks have run when this returns.
inline SceneObject& Instantiate(const SceneObject& original, SceneObject* parent = nullptr) {
  return original.CopyTo(parent, std::nullopt);
}
// The same, with the copy unrotated at a position in the world.
inline SceneObject& InstantiateAt(const SceneObject& original, Vec3 position, SceneObject* parent = nullptr) {
  return original.CopyTo(parent, position);
}
// Copies the component's object and returns the component of the copy.
template <class T>
requires std::is_base_of_v<Component, T> T& Instantiate(const T& original, SceneObject* parent = nullptr) {
  auto components = original.Object().Components();
  auto place = std::ranges::find(components, &original, &std::unique_ptr<Component>::get) - components.begin();
  return static_cast<T&>(*Instantiate(original.Object(), parent).Components()[place]);
}
