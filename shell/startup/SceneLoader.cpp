/*
 * Loads scenes beside the first one through a single queue. Load and LoadSceneCo append names to
 * scenesToLoad, and LoadAllCo takes them out, loading one scene per frame. Both start that
 * coroutine only while processing is not running, so two loops never share the queue.
 */
#include "shell/startup/SceneLoader.h"

#include "BrenvikFramework/helpers/SceneHelpers.h"
#include "engine/draw/Screen.h"
#include "engine/ui/EventSystem.h"
#include "foundation/Log.h"

namespace {

// The resolution for which DRAG_THRESHOLD is meant.
constexpr float DRAG_THRESHOLD_DPI = 160;

}  // namespace

void SceneLoader::OnCreate() {
  // A further loader switches itself off and leaves the first one as the instance.
  if (instance) return SetEnabled(false);
  instance = this;
  if (autoLoad) Load();
}

void SceneLoader::Initialize() {
  if (std::exchange(initialized, true)) return;
  constexpr int LEAST = EventSystem::DRAG_THRESHOLD;
  // With a least threshold of 16, 320 dpi give 320 * 16 / 160 = 32 pixels, while 120 dpi would
  // give 12 and are raised to 16.
  EventSystem::Get().dragThreshold = std::max(LEAST, int(Screen::Get().Dpi() * float(LEAST) / DRAG_THRESHOLD_DPI));
  for (const std::string& scene : World::Get().SceneNames()) PostProcessScene(scene);
}

void SceneLoader::Load() {
  Initialize();
  for (const Scene& scene : gameInitialScenes) scenesToLoad.push_back(scene.name);
  if (!processing.IsRunning()) processing = Start(LoadAllCo());
}

bool SceneLoader::IsLoaded(std::string_view sceneName) {
  return std::ranges::count(World::Get().SceneNames(), sceneName) > 0;
}

Routine SceneLoader::LoadAllCo() {
  while (!scenesToLoad.empty()) {
    std::string name = scenesToLoad.front();
    scenesToLoad.pop_front();
    // Load queues names unchecked, so scenes that are present already are dropped here, without
    // using up a frame.
    if (IsLoaded(name)) continue;
    try {
      auto scene = std::ranges::find(gameInitialScenes, name, &Scene::name);
      bool isOwn = scene != gameInitialScenes.end();
      World::Get().LoadScene(name, isOwn ? scene->build : BrenvikFramework::TrovaScena(name));
      PostProcessScene(name);
    } catch (...) {
      // The remaining scenes are still loaded.
      Log::CurrentException();
    }
    // Loading only one scene per frame keeps the cover moving.
    co_await NextFrame();
  }
}

Routine SceneLoader::LoadSceneCo(std::string sceneName) {
  if (!IsLoaded(sceneName) && !std::ranges::count(scenesToLoad, sceneName)) scenesToLoad.push_back(sceneName);
  if (!processing.IsRunning()) processing = Start(LoadAllCo());
  // Waits for the whole queue, not just for this scene.
  co_await processing;
}

Routine SceneLoader::UnloadSceneCo(std::string sceneName) {
  if (!IsLoaded(sceneName) || sceneName == World::Get().SceneNames().front()) co_return;
  World::Get().UnloadScene(sceneName);
  co_await NextFrame();
}

void SceneLoader::PostProcessScene(std::string_view sceneName) const {
  for (ActivateOnStart* marked : FindComponentsInScene<ActivateOnStart>(sceneName)) marked->Object().SetActive(true);
}
