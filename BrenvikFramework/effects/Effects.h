#pragma once

#include "engine/core/Event.h"
#include "engine/draw/Sprite.h"
#include "engine/physics/Body2D.h"

// Draws a sprite several times along the way of its last moment, so that a fast one leaves a blur.
class SpriteMotionBlur : public Component {
 public:
  int numeroSamples = 5;
  // Real seconds between two looks at where the sprite is.
  float frequenzaSampling = 0.025f;
  bool disegnaSopra = true;

  // Nothing is drawn until it moves on: for jumps to another place.
  void DisattivaSamples();

  void OnFirstFrame() override;
  void OnFrame() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override;

 private:
  struct Posa {
    Vec3 posizione, scala;
    Quaternion rotazione;
    bool operator==(const Posa&) const = default;
  };
  Posa PosaAttuale() const;

  Transient<std::vector<Ref<Sprite>>> samples;
  Posa precedente;
  float timerSampling = 0;
};

// Puts the pieces of a thing in its place, which fly on as it flew.
class RompiMesh : public Component {
 public:
  Ref<SceneObject> oggettoIntegro, oggettoRotto;

  void Rompi();
};

// Measures how many frames the app shows in a second.
class FpsCounter : public Component {
 public:
  float sogliaTimer = 0.25f;
  // 59 and 61 count as 60, so that the number stands still.
  bool normalizzaFPS = true;
  Event<std::string> eventoAggiornaScritta;

  int Fps() const { return fps; }
  void OnFrame() override;

 private:
  int frames = 0, fps = 0;
  float timer = 0;
};
