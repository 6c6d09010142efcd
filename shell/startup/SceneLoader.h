#pragma once

#include <deque>
#include <functional>

#include "engine/core/World.h"

// Marks an object that stays hidden until its scene is complete.
class ActivateOnStart : public Component {};

// Loads the app's other scenes in addition to the first one, one after the other.
class SceneLoader : public Component {
 public:
  static inline Ref<SceneLoader> instance;

  struct Scene {
    std::string name;
    std::function<void(SceneObject&)> build;
  };
  explicit SceneLoader(std::vector<Scene> gameInitialScenes) : gameInitialScenes(std::move(gameInitialScenes)) {}

  // Whether it starts automatically.
  bool autoLoad = false;

  // Activates waiting objects in scenes that are loaded already, and adapts the drag threshold to the screen.
  void Initialize();
  // Starts to load all scenes, in order.
  void Load();
  bool isLoading() const { return !scenesToLoad.empty() || processing.IsRunning(); }

  // Loads one of its own scenes, or one that was registered by name. Ends when there is nothing left to load.
  Routine LoadSceneCo(std::string sceneName);
  // Never unloads the first scene, which contains the loader.
  Routine UnloadSceneCo(std::string sceneName);

  // Includes inactive ones.
  template <class T>
  std::vector<T*> FindComponentsInScene(std::string_view sceneName) const {
    std::vector<T*> found;
    for (SceneObject* root : World::Get().Roots(sceneName)) {
      for (T* component : root->GetAllInChildren<T>(Search::All)) found.push_back(component);
    }
    return found;
  }
  // In all scenes.
  template <class T>
  std::vector<T*> FindComponents() const {
    return World::Get().FindAll<T>(Search::All);
  }
  void PostProcessScene(std::string_view sceneName) const;

  void OnCreate() override;

 private:
  static bool IsLoaded(std::string_view sceneName);
  Routine LoadAllCo();

  std::vector<Scene> gameInitialScenes;
  std::deque<std::string> scenesToLoad;
  RoutineHandle processing;
  bool initialized = false;
};
