#pragma once

#include <memory>

#include "engine/core/Component.h"

// Prepares one scene and shows it only when told to, in place of the present scenes or beside them.
class CaricatoreSceneAsync {
 public:
  using Action = std::function<void()>;
  struct Opzioni {
    bool attivaScenaAlCompletamento = false;
    bool additiva = false;
    // Called when the scene can be shown, one frame after loading began.
    Action callbackOnCaricata{};
    // Called once, just before `callbackOnCaricata`, with a progress of 0.
    std::function<void(float)> callbackOnUpdate{};
  };

  // A coroutine for any component that does not outlive the loader. An unknown scene name ends it with an error.
  Routine Carica(std::string nomeScena, Opzioni opzioni);
  // From 0 to 1. At 0.9 the scene waits for AttivaScena.
  float Progresso() const { return progresso; }
  bool ScenaCaricata() const { return scenaCaricata; }
  // Calls the first action or, if the scene is not ready, the second.
  void AttivaScena(const Action& callbackSuccesso = nullptr, const Action& callbackFallimento = nullptr);

 private:
  std::string scena;
  bool additiva = false, scenaCaricata = false;
  float progresso = 0;
};

namespace BrenvikFramework {

// Loads a scene with a new loader. Loading is given up if the caller's object is deactivated.
std::shared_ptr<CaricatoreSceneAsync> CaricaScenaAsync(std::string nomeScena, Component& chiamante,
                                                       CaricatoreSceneAsync::Opzioni opzioni = {});

}  // namespace BrenvikFramework
