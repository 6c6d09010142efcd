#pragma once

#include "engine/input/Input.h"

// Shows where the screen is touched: a pointing finger for one touch, a halo for each of several. For films of the app.
class VisualizzatoreTocchi : public Component {
 public:
  int numeroDitaMassime = 10;
  Ref<SceneObject> prefabDito, prefabAlone;
  // If set, the tip of the finger points at this.
  Ref<SceneObject> targetDito;
  // The parent of the halos; that of their template unless set.
  Ref<SceneObject> containerAloni;

  void CompariDito();
  void ScompariDito();
  // Moves the finger to a pixel of the screen.
  void PosizionaDito(Vec2 posizione);
  void DisattivaAloni();

  void OnFirstFrame() override;
  void OnFrame() override;

 private:
  std::vector<Ref<SceneObject>> listaAloni;
  std::size_t oldNumeroTocchi = 0;
};

// Raises its event whenever its key goes down.
class InputFromKeyboard : public Component {
 public:
  Key tasto = Key::Escape;
  Event<> callback;

  void OnFrame() override {
    if (Input::Get().WentDown(tasto)) callback.Raise();
  }
};
