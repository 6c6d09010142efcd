#pragma once

#include "engine/core/World.h"

// Readies a scene and shows it only when told to, in the place of the present ones or beside them. For one scene.
class CaricatoreSceneAsync : public Component {
 public:
  // `callbackOnCaricata` is called when the scene can be shown, which is in the next frame.
  void Carica(std::string nomeScena, std::function<void(SceneObject&)> build, bool additiva = false,
              std::function<void()> callbackOnCaricata = nullptr);
  bool ScenaCaricata() const { return scenaCaricata; }
  // False, and nothing happens, when it is not ready.
  bool AttivaScena();

 private:
  Routine Prepare(std::function<void()> callback);

  std::string name;
  std::function<void(SceneObject&)> build;
  bool additiva = false;
  bool scenaCaricata = false;
};
