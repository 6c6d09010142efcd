/*
 * Runs a scene load in two stages that share progresso and scenaCaricata. Carica checks the name
 * and marks the scene as ready, and AttivaScena then shows it, either at once or when the owner
 * asks.
 */
#include "BrenvikFramework/CaricatoreSceneAsync.h"

#include "BrenvikFramework/helpers/SceneHelpers.h"

Routine CaricatoreSceneAsync::Carica(std::string nomeScena, Opzioni opzioni) {
  co_await NextFrame();
  BrenvikFramework::TrovaScena(nomeScena);
  scena = nomeScena;
  additiva = opzioni.additiva;
  // A scene is code: there is nothing to read, so it is ready as soon as it is known.
  if (opzioni.callbackOnUpdate) opzioni.callbackOnUpdate(progresso);
  // Must be set before the callback, which may itself call AttivaScena. The automatic activation
  // below then finds a progress of 1 and does not load again.
  progresso = 0.9f;
  scenaCaricata = true;
  if (opzioni.callbackOnCaricata) opzioni.callbackOnCaricata();
  if (opzioni.attivaScenaAlCompletamento) AttivaScena();
}

void CaricatoreSceneAsync::AttivaScena(const Action& callbackSuccesso, const Action& callbackFallimento) {
  // A repeated call does not load the scene twice, but still reports success.
  if (scenaCaricata && progresso < 1) {
    progresso = 1;
    BrenvikFramework::CaricaScena(scena, additiva);
  }
  if (const Action& callback = scenaCaricata ? callbackSuccesso : callbackFallimento) callback();
}

namespace {

// Keeps the loader until it is done.
Routine CaricaCon(std::shared_ptr<CaricatoreSceneAsync> loader, std::string nomeScena,
                  CaricatoreSceneAsync::Opzioni opzioni) {
  Routine loading = loader->Carica(std::move(nomeScena), std::move(opzioni));
  co_await std::move(loading);
}

}  // namespace

std::shared_ptr<CaricatoreSceneAsync> BrenvikFramework::CaricaScenaAsync(std::string nomeScena, Component& chiamante,
                                                                         CaricatoreSceneAsync::Opzioni opzioni) {
  auto loader = std::make_shared<CaricatoreSceneAsync>();
  chiamante.Start(CaricaCon(loader, std::move(nomeScena), std::move(opzioni)));
  return loader;
}
