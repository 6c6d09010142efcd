#include "BrenvikFramework/CaricatoreSceneAsync.h"

#include "BrenvikFramework/helpers/SceneHelpers.h"

void CaricatoreSceneAsync::Carica(std::string nomeScena, std::function<void(SceneObject&)> newBuild,
                                  Opzioni newOpzioni) {
  name = std::move(nomeScena);
  build = std::move(newBuild);
  opzioni = std::move(newOpzioni);
  Start(Prepare());
}

Routine CaricatoreSceneAsync::Prepare() {
  co_await NextFrame();
  // A scene is code: there is nothing to read, so its first progress is its last.
  if (opzioni.callbackOnUpdate) opzioni.callbackOnUpdate(0);
  scenaCaricata = true;
  if (opzioni.callbackOnCaricata) opzioni.callbackOnCaricata();
  if (opzioni.attivaScenaAlCompletamento) AttivaScena();
}

bool CaricatoreSceneAsync::AttivaScena(const Action& callbackSuccesso, const Action& callbackFallimento) {
  if (scenaCaricata && build) BrenvikFramework::CaricaScena(name, std::exchange(build, nullptr), opzioni.additiva);
  if (const Action& callback = scenaCaricata ? callbackSuccesso : callbackFallimento) callback();
  return scenaCaricata;
}

CaricatoreSceneAsync& BrenvikFramework::CaricaScenaAsync(std::string nomeScena, std::function<void(SceneObject&)> build,
                                                         Component& chiamante, CaricatoreSceneAsync::Opzioni opzioni) {
  auto& loader = chiamante.Object().Add<CaricatoreSceneAsync>();
  loader.Carica(std::move(nomeScena), std::move(build), std::move(opzioni));
  return loader;
}
