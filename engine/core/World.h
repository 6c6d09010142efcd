#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/EngineLog.h"
#include "engine/core/SceneObject.h"

// A part of the engine that works in every frame beside the components. The methods are named in the order of their
// calls.
class FrameSystem {
 public:
  virtual ~FrameSystem() = default;
  virtual void ReadInput() {}
  // Once per step of 0.02 s, after the components' own callbacks.
  virtual void StepPhysics() {}
  virtual void SendPointerEvents() {}
  virtual void BeforeFrameCallbacks() {}
  virtual void AfterFrameCallbacks() {}
  // Around the drawing of all systems: for what is shown somewhere else than where it truly is.
  virtual void BeforeDraw() {}
  virtual void Draw() {}
  virtual void AfterDraw() {}
};

constexpr float PHYSICS_STEP = 0.02f;

// Everything that lives: the loaded scenes with their objects, and the frame that moves them on.
class World {
 public:
  static World& Get();

  // One frame: input, clock, first-frame callbacks, physics, interface, frame callbacks, routines, drawing,
  // destruction.
  void Frame();

  // A new, empty, active object at the root of the present scene.
  SceneObject& AddObject(std::string name);

  // Builds a scene beside those already loaded; its objects wake only when all of them are there. `build` gets an
  // object whose children become the scene's roots.
  void LoadScene(std::string name, const std::function<void(SceneObject&)>& build);
  // Destroys the objects of a scene at the end of the frame, but those marked to survive.
  void UnloadScene(std::string_view name);
  const std::vector<std::string>& SceneNames() const { return sceneNames; }
  std::vector<SceneObject*> Roots(std::string_view scene) const;
  std::span<const std::unique_ptr<SceneObject>> Roots() const { return roots; }
  // The object and what is below it outlive their scene.
  void KeepWhenUnloaded(SceneObject& root);

  // The first active component of a type, in all scenes.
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

  // Tells every component that the app was put aside or came back. Repeated calls with the same value do nothing.
  void SetPaused(bool paused);
  bool IsPaused() const { return paused; }
  // Ends the app's world: a pause, the quit callbacks, then everything is destroyed.
  void Quit();
  bool IsQuitting() const { return isQuitting; }
  // Destroys all objects at once, so that the next test finds an empty world.
  void Clear();

  void AddSystem(FrameSystem& system) { systems.push_back(&system); }
  void RemoveSystem(FrameSystem& system) { std::erase(systems, &system); }

  // How far the present moment lies between the last two physics steps, from 0 to 1; for drawing.
  float PhysicsBlend() const { return float(physicsTimeOwed / PHYSICS_STEP); }
  int ObjectCount() const { return objectCount; }

 private:
  friend class SceneObject;
  friend class Component;

  struct DelayedDestruction {
    Ref<SceneObject> object;
    double time;
  };
  // Where new roots belong; empty before any scene is loaded.
  std::string PresentScene() const { return sceneNames.empty() ? "" : sceneNames.back(); }
  // Creation, enabling and disabling of a component, as far as its object's activity and its own switch ask for it.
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
  // Destroyed, but perhaps still on the call stack: freed at the end of the frame.
  std::vector<std::unique_ptr<SceneObject>> buriedObjects;
  std::vector<std::unique_ptr<Component>> buriedComponents;

  double physicsTimeOwed = 0;
  int objectCount = 0;
  bool paused = false;
  bool isQuitting = false;
};

// Runs a piece of app code; an exception ends only that piece and is logged.
template <class Code>
void Guarded(std::string_view what, Code&& code) {
  try {
    code();
  } catch (...) {
    EngineLog::CurrentException(what);
  }
}
