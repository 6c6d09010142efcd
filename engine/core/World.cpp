/*
 * Runs the frame and moves components through their life. UpdateRunning compares a component's
 * state with its object's, makes the callbacks that are due and enters it in the callback lists,
 * which Frame walks in a fixed order. Callbacks may add, disable or destroy things, so the loops
 * go by index or over copies, and flags such as `running` are set before the call they belong to.
 * Destruction has two steps: DestroyMarked says farewell and takes things out, then Bury drops the
 * pointers to them and frees them.
 */
#include "engine/core/World.h"

#include <cxxabi.h>
#include <fmt/format.h>

#include <cstdlib>
#include <typeindex>
#include <unordered_map>

namespace {

// Calls one callback of one component. An exception ends only that call, and is logged. Returns false if there was one.
template <class... Parameters, class... Arguments>
bool Call(Component& component, const char* name, void (Component::*callback)(Parameters...), Arguments... arguments) {
  try {
    (component.*callback)(arguments...);
    return true;
  } catch (...) {
    EngineLog::CurrentException(fmt::format("{} of \"{}\"", name, component.Object().name));
    return false;
  }
}

// After a stall, physics catches up by at most this many steps, and skips the rest of the time.
constexpr int MOST_PHYSICS_STEPS = 5;

}  // namespace

std::string_view TypeName(const std::type_info& type) {
  // Never destroyed, as ComponentType refers to these names until the program exits.
  static auto* names = std::make_unique<std::unordered_map<std::type_index, std::string>>().release();
  auto [entry, isNew] = names->try_emplace(type);
  if (isNew) {
    std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), std::free);
    entry->second = name.get();
  }
  return entry->second;
}

void ThrowNotCopyable(std::string_view type) {
  throw std::logic_error(fmt::format("{} cannot be copied with its object", type));
}

// Never destroyed, so that static variables that hold scene objects can be destroyed in any order.
World& World::Get() {
  static World* world = std::make_unique<World>().release();
  return *world;
}

// ---- Components ----

void Component::SetEnabled(bool on) {
  if (on == enabled) return;
  enabled = on;
  if (object && created) World::Get().UpdateRunning(*this);
}

RoutineHandle Component::Start(Routine routine) {
  if (!object || !object->IsActive()) {
    EngineLog::Warning(fmt::format("No routine runs on \"{}\" while it is inactive", object ? object->name : ""));
    return {};
  }
  RoutineHandle handle;
  handle.started = std::make_shared<RoutineHandle::Started>(std::move(routine), this);
  hasRoutines = true;
  World& world = World::Get();
  // The routine is in the list during its first step, so that this step can already stop it. Routines that it starts
  // come before it.
  world.routines.push_back(*handle.started);
  bool goesOn = world.StepRoutine(**handle.started);
  std::erase(world.routines, *handle.started);
  if (goesOn) world.routines.push_back(*handle.started);
  return handle;
}

void Component::StopRoutines() {
  if (!std::exchange(hasRoutines, false)) return;
  // Walks a copy, so that the loop holds even if stopping one routine changes the list.
  auto routinesNow = World::Get().routines;
  for (const auto& started : routinesNow) {
    if (started->owner == this) started->Stop();
  }
}

void Component::Destroy() { World::Get().markedComponents.emplace_back(this); }

void World::UpdateRunning(Component& component) {
  bool objectIsActive = component.object->active;
  if (objectIsActive && !component.created) {
    // Set first, so that a nested call does not create it twice. It enters the lists even while
    // disabled, so the loops over them must check `running`.
    component.created = true;
    for (int i = 0; i < CALLBACK_COUNT; ++i) {
      if (component.type->uses[i]) callbackLists[i].push_back(&component);
    }
    component.failedToStart = !Call(component, "OnCreate", &Component::OnCreate);
  }
  // Reads the object's state again, as OnCreate may have switched it off.
  bool shouldRun = component.object->active && component.enabled;
  if (shouldRun != component.running) {
    // Set before the callback, so that a nested change finds the new state: if OnEnable calls
    // SetEnabled(false), the inner call sees `running` as true and calls OnDisable.
    component.running = shouldRun;
    if (shouldRun) {
      Call(component, "OnEnable", &Component::OnEnable);
      if (!component.hadFirstFrame && !component.awaitsFirstFrame) {
        component.awaitsFirstFrame = true;
        awaitingFirstFrame.emplace_back(&component);
      }
    } else {
      Call(component, "OnDisable", &Component::OnDisable);
    }
  }
  // Disabling the component alone lets its routines go on; they stop when the object is inactive.
  if (!component.object->active) component.StopRoutines();
}

void World::Farewell(Component& component) {
  // A component that was never created, as in a template, gets no OnDestroy, and one that was gets
  // it once.
  if (std::exchange(component.created, false)) Call(component, "OnDestroy", &Component::OnDestroy);
}

// ---- Scenes ----

SceneObject& World::AddObject(std::string name) {
  auto& object = *roots.emplace_back(std::make_unique<SceneObject>(std::move(name)));
  object.scene = PresentScene();
  object.SetInWorld(true);
  object.active = true;
  return object;
}

void World::LoadScene(std::string name, const std::function<void(SceneObject&)>& build) {
  SceneObject holder(name);
  build(holder);
  std::vector<Ref<SceneObject>> added;
  for (auto& root : holder.children) {
    root->parent = nullptr;
    root->scene = name;
    added.emplace_back(root.get());
    roots.push_back(std::move(root));
  }
  holder.children.clear();
  // Entered before the callbacks run, so that roots they create with AddObject belong to this
  // scene.
  sceneNames.push_back(std::move(name));
  for (const Ref<SceneObject>& root : added) root->SetInWorld(true);
  for (const Ref<SceneObject>& root : added) {
    if (root) root->UpdateActivity();
  }
}

void World::UnloadScene(std::string_view name) {
  for (SceneObject* root : Roots(name)) root->Destroy();
  std::erase(sceneNames, name);
}

std::vector<SceneObject*> World::Roots(std::string_view scene) const {
  std::vector<SceneObject*> found;
  for (const auto& root : roots) {
    if (root->scene == scene) found.push_back(root.get());
  }
  return found;
}

void World::KeepWhenUnloaded(SceneObject& root) { root.scene.clear(); }

// ---- The frame ----

// By index, as a system may be added during the loop.
void World::CallSystems(void (FrameSystem::*method)()) {
  for (std::size_t i = 0; i < systems.size(); ++i) (systems[i]->*method)();
}

void World::Frame() {
  CallSystems(&FrameSystem::ReadInput);
  Clock::Get().BeginFrame();
  CallFirstFrames();
  StepPhysics();
  CallSystems(&FrameSystem::SendPointerEvents);
  // A second time for components enabled during physics or pointer events, as CallAll would
  // otherwise leave them out of this frame's OnFrame.
  CallFirstFrames();
  CallSystems(&FrameSystem::BeforeFrameCallbacks);
  CallAll(Callback::Frame, "OnFrame", &Component::OnFrame);
  CallSystems(&FrameSystem::AfterFrameCallbacks);
  StepRoutines();
  CallAll(Callback::AfterFrame, "OnAfterFrame", &Component::OnAfterFrame);
  CallSystems(&FrameSystem::BeforeDraw);
  CallSystems(&FrameSystem::Draw);
  CallSystems(&FrameSystem::AfterDraw);
  DestroyMarked();
  Bury();
}

template <class Method>
void World::CallAll(Callback callback, const char* name, Method method) {
  // Components that are added during the loop get this callback from the next frame on.
  auto& list = callbackLists[int(callback)];
  for (std::size_t i = 0, count = list.size(); i < count; ++i) {
    Component& component = *list[i];
    if (component.running && component.hadFirstFrame) Call(component, name, method);
  }
}

void World::CallFirstFrames() {
  // The size is read anew in each round, so components that become active in an OnFirstFrame get
  // theirs in the same pass.
  for (std::size_t i = 0; i < awaitingFirstFrame.size(); ++i) {
    Component* component = awaitingFirstFrame[i].Get();
    if (!component) continue;
    component->awaitsFirstFrame = false;
    if (!component->running) continue;  // it is queued again when it is active again
    // Set before the call, so that being switched off and on inside it does not queue the
    // component again.
    component->hadFirstFrame = true;
    if (!Call(*component, "OnFirstFrame", &Component::OnFirstFrame)) component->failedToStart = true;
  }
  awaitingFirstFrame.clear();
}

void World::StepPhysics() {
  physicsTimeOwed += Clock::Get().DeltaTime();
  // With 0.05 s owed, two steps run and 0.01 s is carried over. With 1 s owed, five run and the
  // remaining 0.9 s is cut to one step, which keeps PhysicsBlend from exceeding 1.
  for (int i = 0; i < MOST_PHYSICS_STEPS && physicsTimeOwed >= PHYSICS_STEP; ++i) {
    physicsTimeOwed -= PHYSICS_STEP;
    CallAll(Callback::PhysicsStep, "OnPhysicsStep", &Component::OnPhysicsStep);
    CallSystems(&FrameSystem::StepPhysics);
  }
  physicsTimeOwed = std::min<double>(physicsTimeOwed, PHYSICS_STEP);
}

// Returns whether the routine is still running.
bool World::StepRoutine(RoutineHandle::Started& started) {
  if (started.stopped) return false;
  started.isStepping = true;
  bool goesOn = false;
  try {
    goesOn = started.routine.Step();
  } catch (...) {
    EngineLog::CurrentException("A routine");
  }
  started.isStepping = false;
  // A routine stopped during its own step is stopped again here, now that its code is off the call
  // stack. After an exception `goesOn` is still false, so the routine ends as well.
  if (!goesOn || started.stopped) started.Stop();
  return !started.stopped;
}

void World::StepRoutines() {
  std::size_t count = routines.size();
  bool anyEnded = false;
  // The shared_ptr copy keeps the entry alive while its step changes the list. Routines started
  // meanwhile lie beyond `count`; they had their first step in Start and wait for the next frame.
  for (std::size_t i = 0; i < count; ++i) anyEnded |= !StepRoutine(*std::shared_ptr(routines[i]));
  // Routines that were waiting for one that has just ended continue in the same frame.
  while (std::exchange(anyEnded, false)) {
    // Passes repeat until one ends nothing. If A waits for B and B for C, listed in that order,
    // C's end lets B go on in the first pass; if B ends there, A follows in the second.
    for (std::size_t i = 0; i < count; ++i) {
      auto started = routines[i];
      if (!started->stopped && started->routine.WaitsForRoutine()) anyEnded |= !StepRoutine(*started);
    }
  }
  std::erase_if(routines, [](const auto& started) { return started->stopped; });
}

void World::DestroyMarked() {
  double now = Clock::Get().Time();
  std::erase_if(delayedDestructions, [&](const DelayedDestruction& delayed) {
    if (delayed.time <= now) markedObjects.push_back(delayed.object);
    return delayed.time <= now;
  });
  // OnDestroy may mark more objects and components.
  while (!markedObjects.empty() || !markedComponents.empty()) {
    // The batch is moved out, so that callbacks fill a fresh list for the next round. A Ref is
    // empty if the object was marked twice or already went with its parent.
    for (const Ref<SceneObject>& object : std::exchange(markedObjects, {})) {
      if (object) object->DestroyNow();
    }
    for (const Ref<Component>& marked : std::exchange(markedComponents, {})) {
      if (!marked) continue;
      Component& component = *marked;
      // `enabled` stays as it was, as the component's OnDestroy may need to know.
      if (std::exchange(component.running, false)) Call(component, "OnDisable", &Component::OnDisable);
      component.StopRoutines();
      Farewell(component);
      // Also stops routines that it started in OnDestroy.
      component.StopRoutines();
      // Comes after the callbacks, which may still use Refs to the component. Bury finds it in the
      // callback lists by this mark.
      component.Forget();
      SceneObject& object = component.Object();
      if (object.placeRule == &component) object.placeRule = nullptr;
      auto place = std::ranges::find(object.components, &component, &std::unique_ptr<Component>::get);
      // Not freed yet, as the callback lists still hold plain pointers to it.
      buriedComponents.push_back(std::move(*place));
      object.components.erase(place);
    }
  }
}

void World::Bury() {
  if (buriedObjects.empty() && buriedComponents.empty()) return;
  // Must come before the freeing, as the test reads the components.
  for (auto& list : callbackLists) {
    std::erase_if(list, [](Component* component) { return component->IsForgotten(); });
  }
  buriedObjects.clear();
  buriedComponents.clear();
}

// ---- Pause and end ----

void World::SetPaused(bool on) {
  if (on == paused) return;
  paused = on;
  auto& list = callbackLists[int(Callback::Pause)];
  for (std::size_t i = 0, count = list.size(); i < count; ++i) {
    if (list[i]->running) Call(*list[i], "OnPause", &Component::OnPause, on);
  }
}

void World::Quit() {
  SetPaused(true);
  // Stays true while Clear destroys everything, so that OnDisable and OnDestroy can tell quitting
  // from ordinary destruction.
  isQuitting = true;
  auto& list = callbackLists[int(Callback::Quit)];
  for (std::size_t i = 0, count = list.size(); i < count; ++i) {
    if (list[i]->running) Call(*list[i], "OnQuit", &Component::OnQuit);
  }
  Clear();
}

void World::Clear() {
  while (!roots.empty()) roots.back()->DestroyNow();
  Bury();
  // Emptied only now, as callbacks during the destruction may have added to these lists.
  awaitingFirstFrame.clear();
  routines.clear();
  markedObjects.clear();
  markedComponents.clear();
  delayedDestructions.clear();
  sceneNames.clear();
  physicsTimeOwed = 0;
  paused = isQuitting = false;
}
