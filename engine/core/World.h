#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/EngineLog.h"
#include "engine/core/SceneObject.h"

// A part of the engine that runs in every frame, next to the components. The methods are listed in the order in which
// they are called.
class FrameSystem {
 public:
  virtual ~FrameSystem() = default;
  virtual void ReadInput() {}
  // Once per physics step of 0.02 s, after the components' callbacks.
  virtual void StepPhysics() {}
  virtual void SendPointerEvents() {}
  virtual void BeforeFrameCallbacks() {}
  virtual void AfterFrameCallbacks() {}
  // BeforeDraw may move objects to where they should be seen. AfterDraw must then move them back.
  virtual void BeforeDraw() {}
  virtual void Draw() {}
  virtual void AfterDraw() {}
};

constexpr float PHYSICS_STEP = 0.02f;

// The loaded scenes with all their objects, and the frame that updates them.
class World {
 public:
  static World& Get();

  // One frame: input, clock, first-frame callbacks, physics, interface, frame callbacks, routines, drawing,
  // destruction.
  void Frame();

  // Adds a new, empty, active object as a root of the current scene.
  SceneObject& AddObject(std::string name);

  // Builds a scene next to those already loaded. Its objects are activated only when all of them exist. `build` gets an
  // object whose children become the scene's roots.
  void LoadScene(std::string name, const std::function<void(SceneObject&)>& build);
  // Destroys the objects of a scene at the end of the frame, except those marked to survive.
  void UnloadScene(std::string_view name);
  const std::vector<std::string>& SceneNames() const { return sceneNames; }
  std::vector<SceneObject*> Roots(std::string_view scene) const;
  std::span<const std::unique_ptr<SceneObject>> Roots() const { return roots; }
  // The object and everything below it outlive their scene.
  void KeepWhenUnloaded(SceneObject& root);

  // The first component of a type, in all scenes.
  template <class T>
  T* FindFirst(Search search = Search::ActiveOnly) const {
    for (const auto& root : roots) {
      if (T* found = root->GetInChildren<T>(search)) return found;
    }
    return nullptr;
  }
  template <class T>
  std::vector<T*> FindAll(Search search = Search::ActiveOnly) const {
    std::vector<T*> found;
    for (const auto& root : roots) root->CollectInChildren(found, search);
    return found;
  }

  // Tells all active components that the app was paused or resumed. Repeated calls with the same value do nothing.
  void SetPaused(bool paused);
  bool IsPaused() const { return paused; }
  // Ends the app's world: a pause, the quit callbacks, then everything is destroyed.
  void Quit();
  bool IsQuitting() const { return isQuitting; }
  // Destroys all objects at once and forgets all scenes. Tests call it to start with an empty world.
  void Clear();

  void AddSystem(FrameSystem& system) { systems.push_back(&system); }
  void RemoveSystem(FrameSystem& system) { std::erase(systems, &system); }

  // The current time as a position between the last two physics steps, from 0 to 1; used for drawing.
  float PhysicsBlend() const { return float(physicsTimeOwed / PHYSICS_STEP); }
  int ObjectCount() const { return objectCount; }

 private:
  friend class SceneObject;
  friend class Component;

  struct DelayedDestruction {
    Ref<SceneObject> object;
    double time;
  };
  // The scene to which new roots belong; empty before any scene is loaded.
  std::string PresentScene() const { return sceneNames.empty() ? "" : sceneNames.back(); }
  // Calls the component's OnCreate, OnEnable or OnDisable if its state or that of its object has changed.
  void UpdateRunning(Component& component);
  void Farewell(Component& component);
  template <class Method>
  void CallAll(Callback callback, const char* name, Method method);
  void CallSystems(void (FrameSystem::*method)());
  void CallFirstFrames();
  void StepPhysics();
  bool StepRoutine(RoutineHandle::Started& started);
  void StepRoutines();
  void DestroyMarked();
  void Bury();

  std::vector<std::unique_ptr<SceneObject>> roots;
  std::vector<std::string> sceneNames;
  std::vector<FrameSystem*> systems;

  std::vector<Component*> callbackLists[CALLBACK_COUNT];
  std::vector<Ref<Component>> awaitingFirstFrame;
  std::vector<std::shared_ptr<RoutineHandle::Started>> routines;

  std::vector<Ref<SceneObject>> markedObjects;
  std::vector<Ref<Component>> markedComponents;
  std::vector<DelayedDestruction> delayedDestructions;
  // Destroyed, but perhaps still on the call stack, so they are freed at the end of the frame.
  std::vector<std::unique_ptr<SceneObject>> buriedObjects;
  std::vector<std::unique_ptr<Component>> buriedComponents;

  double physicsTimeOwed = 0;
  int objectCount = 0;
  bool paused = false;
  bool isQuitting = false;
};

// Runs a piece of the app's code. An exception ends only that piece, and is logged.
template <class Code>
void Guarded(std::string_view what, Code&& code) {
  try {
    code();
  } catch (...) {
    EngineLog::CurrentException(what);
  }
}
