#pragma once

#include "engine/core/World.h"

// Readies a scene and shows it only when told to, in the place of the present ones or beside them. For one scene.
class CaricatoreSceneAsync : public Component {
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

  void Carica(std::string nomeScena, std::function<void(SceneObject&)> build, Opzioni opzioni);
  bool ScenaCaricata() const { return scenaCaricata; }
  // False, and nothing but the second action happens, when it is not ready.
  bool AttivaScena(const Action& callbackSuccesso = nullptr, const Action& callbackFallimento = nullptr);

 private:
  Routine Prepare();

  std::string name;
  std::function<void(SceneObject&)> build;
  Opzioni opzioni;
  bool scenaCaricata = false;
};

namespace BrenvikFramework {

// With a new loader on the caller's object.
CaricatoreSceneAsync& CaricaScenaAsync(std::string nomeScena, std::function<void(SceneObject&)> build,
                                       Component& chiamante, CaricatoreSceneAsync::Opzioni opzioni = {});

}  // namespace BrenvikFramework
