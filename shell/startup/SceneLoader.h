#pragma once

#include <deque>
#include <functional>

#include "engine/core/World.h"

// Marks an object that stays hidden until its scene is complete.
class ActivateOnStart : public Component {};

// Loads the app's further scenes beside the first one, one after the other.
class SceneLoader : public Component {
 public:
  static inline Ref<SceneLoader> instance;

  struct Scene {
    std::string name;
    std::function<void(SceneObject&)> build;
  };
  explicit SceneLoader(std::vector<Scene> gameInitialScenes) : gameInitialScenes(std::move(gameInitialScenes)) {}

  // Begins by itself, without a call.
  bool autoLoad = false;

  // Shows what waits for it in the scenes that are there already, and lets fingers rest on dense screens.
  void Initialize();
  // Begins to load all scenes, in their order.
  void Load();
  bool isLoading() const { return !scenesToLoad.empty() || processing.IsRunning(); }

  // One of its own, or one that was registered by its name. Ends when nothing waits to be loaded any more.
  Routine LoadSceneCo(std::string sceneName);
  // The loader's own scene stays.
  Routine UnloadSceneCo(std::string sceneName);

  // Inactive ones, too.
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
