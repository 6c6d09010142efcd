/*
 * Keeps a table from scene names to the functions that build the scenes, and uses it to load
 * scenes into the World. A scene must be registered before CaricaScena can find it, while
 * unloading asks only the World what is loaded.
 */
#include "BrenvikFramework/helpers/SceneHelpers.h"

#include <map>
#include <stdexcept>

namespace BrenvikFramework {

namespace {

std::map<std::string, CostruisciScena>& Scene() {
  // Made at the first call, so scenes can be registered even while other globals are still being
  // initialised.
  static std::map<std::string, CostruisciScena> scene;
  return scene;
}

}  // namespace

// Taken by value, because the coroutine goes on after its caller has returned.
Routine InvokeNextFrameCoroutine(std::function<void()> funzione) {
  co_await NextFrame();
  funzione();
}

void RegistraScena(std::string nomeScena, CostruisciScena costruisci) {
  // A second registration under the same name replaces the first.
  Scene().insert_or_assign(std::move(nomeScena), std::move(costruisci));
}

const CostruisciScena& TrovaScena(const std::string& nomeScena) {
  auto found = Scene().find(nomeScena);
  if (found == Scene().end()) throw std::invalid_argument("There is no scene " + nomeScena);
  return found->second;
}

void CaricaScena(const std::string& nomeScena, bool additiva) {
  World& world = World::Get();
  // The lookup comes first, so an unknown name throws before any present scene is unloaded.
  const CostruisciScena& costruisci = TrovaScena(nomeScena);
  for (const std::string& other : additiva ? std::vector<std::string>{} : world.SceneNames()) world.UnloadScene(other);
  world.LoadScene(nomeScena, costruisci);
}

void UnloadScena(std::string_view nomeScena) {
  World& world = World::Get();
  if (std::ranges::find(world.SceneNames(), nomeScena) == world.SceneNames().end()) {
    return EngineLog::Warning("SceneManager: non posso eliminare una scena non caricata!");
  }
  world.UnloadScene(nomeScena);
}

}  // namespace BrenvikFramework
