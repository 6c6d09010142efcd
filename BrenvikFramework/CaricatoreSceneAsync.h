#pragma once

#include <memory>

#include "engine/core/Component.h"

// Readies a scene and shows it only when told to, in the place of the present ones or beside them. For one scene.
class CaricatoreSceneAsync {
 public:
  using Action = std::function<void()>;
  struct Opzioni {
    bool attivaScenaAlCompletamento = false;
    bool additiva = false;
    // When the scene can be shown, which is in the next frame.
    Action callbackOnCaricata{};
    // Until then in each frame, with the progress of the frame before.
    std::function<void(float)> callbackOnUpdate{};
  };

  // For any component to run, which must not outlive the loader. A name that no scene has ends it with an error.
  Routine Carica(std::string nomeScena, Opzioni opzioni);
  // From 0 to 1. At 0.9 the scene waits for AttivaScena.
  float Progresso() const { return progresso; }
  bool ScenaCaricata() const { return scenaCaricata; }
  // Only the second action when the scene is not ready.
  void AttivaScena(const Action& callbackSuccesso = nullptr, const Action& callbackFallimento = nullptr);

 private:
  std::string scena;
  bool additiva = false, scenaCaricata = false;
  float progresso = 0;
};

namespace BrenvikFramework {

// With a new loader, as long as the caller's object is active.
std::shared_ptr<CaricatoreSceneAsync> CaricaScenaAsync(std::string nomeScena, Component& chiamante,
                                                       CaricatoreSceneAsync::Opzioni opzioni = {});

}  // namespace BrenvikFramework
