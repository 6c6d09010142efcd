#pragma once

#include "engine/core/Event.h"
#include "engine/draw/Sprite.h"
#include "engine/physics/Body3D.h"
#include "engine/ui/Graphic.h"

// Draws copies of a sprite along its most recent path, so that a fast one leaves a blur.
class SpriteMotionBlur : public Component {
 public:
  int numeroSamples = 5;
  // Real seconds between two samples of the sprite's position.
  float frequenzaSampling = 0.025f;
  bool disegnaSopra = true;
  // The properties that the copies follow.
  bool posizione = true, scala = true, rotazione = true;

  // Hides the copies until the sprite moves again: for jumps to another place.
  void DisattivaSamples();
  void DistruggiSamples();
  // All copies take the given value at the next sample.
  void ImpostaPosizioneSamples(Vec3 to) { posizioneDaImpostare = to; }
  void ImpostaScalaSamples(Vec3 to) { scalaDaImpostare = to; }
  void ImpostaRotazioneSamples(Quaternion to) { rotazioneDaImpostare = to; }

  void OnFirstFrame() override;
  void OnFrame() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override { DistruggiSamples(); }

 private:
  struct Posa {
    Vec3 posizione, scala;
    Quaternion rotazione;
    bool operator==(const Posa&) const = default;
  };
  Posa PosaAttuale() const;
  void AggiornaColori(const Sprite& original);

  Transient<std::vector<Ref<Sprite>>> samples;
  Transient<Ref<SceneObject>> spriteContainer;
  Posa precedente;
  std::optional<Vec3> posizioneDaImpostare, scalaDaImpostare;
  std::optional<Quaternion> rotazioneDaImpostare;
  float timerSampling = 0;
};

// Replaces an object by its pieces, which fly on at its speed.
class RompiMesh : public Component {
 public:
  Ref<SceneObject> oggettoIntegro, oggettoRotto;

  void Rompi();
  // Gives the pieces the place and the speed of the whole object, without showing them.
  void CopiaTransform();

 private:
  bool HasOggetti() const;
};

// Measures how many frames the app shows in a second.
class FpsCounter : public Component {
 public:
  float sogliaTimer = 0.25f;
  // Shows 60 for 59 and 61, 30 for 29 and 31, and so on, so that the number does not flicker.
  bool normalizzaFPS = true;
  // What is written into the upper left corner of the screen, and the font size as a fraction of the screen's height.
  bool mostraFPS = true, mostraMillisecondi = true;
  float percentualeGrandezzaFont = 0.04f;
  Event<std::string> eventoAggiornaScritta;

  // The measured rate, and the one that is shown.
  int Fps() const { return fps; }
  int FpsNormalizzati() const { return fpsNormalizzati; }

  void OnFrame() override;
  void OnDisable() override;

 private:
  void Show(float frameSeconds);

  int frames = 0, fps = 0, fpsNormalizzati = 0;
  float timer = 0;
  Ref<SceneObject> overlay;
};

using NonDrawingImage = TouchArea;
