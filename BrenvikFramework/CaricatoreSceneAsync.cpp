#include "BrenvikFramework/CaricatoreSceneAsync.h"

void CaricatoreSceneAsync::Carica(std::string nomeScena, std::function<void(SceneObject&)> newBuild, bool beside,
                                  std::function<void()> callbackOnCaricata) {
  name = std::move(nomeScena);
  build = std::move(newBuild);
  additiva = beside;
  Start(Prepare(std::move(callbackOnCaricata)));
}

Routine CaricatoreSceneAsync::Prepare(std::function<void()> callback) {
  co_await NextFrame();
  scenaCaricata = true;
  if (callback) callback();
}

bool CaricatoreSceneAsync::AttivaScena() {
  if (!std::exchange(scenaCaricata, false)) return false;
  std::vector<std::string> others = additiva ? std::vector<std::string>{} : World::Get().SceneNames();
  for (const std::string& other : others) World::Get().UnloadScene(other);
  World::Get().LoadScene(name, build);
  return true;
}
