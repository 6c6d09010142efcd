#pragma once

#include <cstdint>
#include <memory>
#include <string_view>
#include <type_traits>

#include "engine/core/Event.h"
#include "engine/core/Ref.h"
#include "engine/core/Routine.h"

class SceneObject;

// The base class of all behaviour. A component belongs to a scene object, and the engine calls it through the callbacks
// below.
//
// Components are copied with their object by their copy constructor, so the types of their members say what copying
// means: values are copied, Refs to parts of the copied tree point to their copies, Transients start empty.
class Component : public Referable {
 public:
  SceneObject& Object() const { return *object; }

  // While a component is disabled, its routines continue and its listeners are still called.
  bool IsEnabled() const { return enabled; }
  void SetEnabled(bool on);
  // Whether it gets the callbacks of every frame: it is enabled, and its object and all ancestors are active.
  bool IsActiveAndEnabled() const { return running; }
  // An exception ended its OnCreate or OnFirstFrame, so it may be incomplete.
  bool FailedToStart() const { return failedToStart; }

  // Starts a routine that lives as long as the component's object is active. It runs at once, up to its first wait.
  RoutineHandle Start(Routine routine);
  void StopRoutines();

  // Takes effect at the end of the frame.
  void Destroy();

  // ---- Called by the engine, all optional. They must be public. ----

  // Right after it was added to its object or copied with it, even in a template. Only for components that must be
  // ready before anything is active; all others start with OnCreate.
  virtual void OnAttached() {}
  // Once, when the object becomes active for the first time, inside the call that created or activated it.
  virtual void OnCreate() {}
  virtual void OnEnable() {}
  // Once, before the component's first frame and first physics step; parents before children.
  virtual void OnFirstFrame() {}
  virtual void OnPhysicsStep() {}
  virtual void OnFrame() {}
  virtual void OnAfterFrame() {}
  // The app was paused or resumed.
  virtual void OnPause([[maybe_unused]] bool paused) {}
  virtual void OnQuit() {}
  virtual void OnDisable() {}
  // Only if OnCreate was called. All objects that are destroyed together with this one still exist.
  virtual void OnDestroy() {}

 protected:
  Component() = default;
  Component(const Component& other) : Referable(other), enabled(other.enabled) {}
  Component& operator=(const Component&) = delete;

 private:
  friend class SceneObject;
  friend class World;

  SceneObject* object = nullptr;
  const struct ComponentType* type = nullptr;
  bool enabled = true;
  bool created = false;
  bool running = false;
  bool hadFirstFrame = false;
  bool awaitsFirstFrame = false;
  bool failedToStart = false;
  bool hasRoutines = false;
};

// The callbacks that are called for many components at once. For each there is a list of the components that use it.
enum class Callback { PhysicsStep, Frame, AfterFrame, Pause, Quit };
constexpr int CALLBACK_COUNT = 5;

// What the engine needs to know about a class of components.
struct ComponentType {
  std::string_view name;
  std::unique_ptr<Component> (*copy)(const Component&);
  bool uses[CALLBACK_COUNT];
};

std::string_view TypeName(const std::type_info& type);
[[noreturn]] void ThrowNotCopyable(std::string_view type);

template <class T>
const ComponentType& ComponentTypeOf() {
  static const ComponentType type{
      .name = TypeName(typeid(T)),
      .copy = [](const Component& original) -> std::unique_ptr<Component> {
        if constexpr (std::is_copy_constructible_v<T>) {
          return std::make_unique<T>(static_cast<const T&>(original));
        } else {
          ThrowNotCopyable(TypeName(typeid(T)));
        }
      },
      // A callback that the class has not overridden still has the type of a member of Component.
      .uses = {!std::is_same_v<decltype(&T::OnPhysicsStep), decltype(&Component::OnPhysicsStep)>,
               !std::is_same_v<decltype(&T::OnFrame), decltype(&Component::OnFrame)>,
               !std::is_same_v<decltype(&T::OnAfterFrame), decltype(&Component::OnAfterFrame)>,
               !std::is_same_v<decltype(&T::OnPause), decltype(&Component::OnPause)>,
               !std::is_same_v<decltype(&T::OnQuit), decltype(&Component::OnQuit)>},
  };
  return type;
}

// Computes an object's position from more than its own values: interface elements depend on their parent's rectangle.
class PlaceRule : public Component {
 public:
  // Brings the object's local position up to date; called before it is read.
  virtual void ResolvePlace() = 0;
  // Somebody set the local position.
  virtual void OnPlaced() = 0;
  // The object got another parent.
  virtual void OnParentChanged() = 0;
  // Children were added, removed, reordered, activated or deactivated.
  virtual void OnChildrenChanged() = 0;
};
