#pragma once

#include "BrenvikFramework/CurvaAnimazione.h"
#include "BrenvikFramework/SpriteColors.h"
#include "BrenvikFramework/helpers/VectorHelpers.h"
#include "engine/core/Event.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Sprite.h"

// Components that fit things to the screen, and a few others for sprites, distances and the frame rate.

// Sticks to edges of the camera's view. Left has priority over right, down over up.
class AncoraAiBordi : public Component {
 public:
  // The main camera unless set.
  Ref<Camera> telecamera;
  bool onStart = true, onUpdate = false;
  bool up = false, down = false, right = false, left = false;
  // Added to the position in the world.
  Vec3 offset;
  Event<SceneObject&> callbackPosizionato;

  void Posiziona();
  void OnCreate() override;
  void OnFrame() override;
};

// Sets what a camera sees so that a sprite just fits into it, whatever the shape of the window.
class AspectRatioFitter3D : public Component {
 public:
  Ref<Camera> telecamera;
  Ref<Sprite> quadratoDaTenereNellaVista;
  bool onStart = true, onUpdate = false;

  void Regola();
  void OnFirstFrame() override;
  void OnFrame() override;
};

// Fills the view of a camera above it in the tree. Its object must be two units wide and high.
class AspectRatioScala : public Component {
 public:
  // Switch this off to place the object by hand.
  bool attivo = true;
  // The nearest camera above it in the tree unless set.
  Ref<Camera> telecamera;
  float distanzaDaNearClipPlane = 0.001f;
  // Makes it square, as large as the longer side.
  bool rapportoQuadrato = false;

  void Scala();
  void OnFirstFrame() override { Scala(); }
  void OnAfterFrame() override {
    if (attivo) Scala();
  }
};

// Sets its scale by one of its coordinates, for example so that near things look larger.
class ScalaInBaseAdAltezza : public Component {
 public:
  struct IntervalloScala {
    float coordinataA = 0, scalaA = 1, coordinataB = 10, scalaB = 2;
    AnimationCurve curvaScala = CurvaAnimazione::Lineare();
    // Raised in every frame within the interval, with the part of the way from A to B.
    Event<float> eventoOnUpdate{};
  };

  Asse asse = Asse::Y;
  // Where intervals overlap, the last one counts.
  std::vector<IntervalloScala> intervalli{{}};

  void OnAfterFrame() override;
};

// One colour and one opacity for all sprites of its object and of its active children.
class SpriteGroup : public Component {
 public:
  // The opacity that was set last.
  float alfa = 1;
  // Only SetAlfa changes this: it stores the opacity here as well.
  Color colore;

  void SetAlfa(float newAlfa);
  void SetColore(Color newColore);
  // Searches for its sprites again.
  void PrendiChildren() { sprites.Fetch(Object()); }
  // Saves the present colours, which ReimpostaValoriIniziali restores.
  void ImpostaValoriIniziali() { sprites.Save(); }
  void ReimpostaValoriIniziali() { sprites.Restore(); }

  void OnCreate() override { PrendiChildren(); }

 private:
  SpriteColors sprites;
};

// Makes its sprite as wide as two objects lie apart.
class SpriteStretcher : public Component {
 public:
  Ref<SceneObject> vincoloA, vincoloB;
  float modificatoreScala = 1, offset = 0;
  bool onStart = true, onUpdate = false;

  void Allunga();
  void OnFirstFrame() override;
  void OnFrame() override;
};

// Shows one of several pictures, at random or in turn.
class RandomSpriteCasuale : public Component {
 public:
  std::vector<Picture> listaSprite;
  bool onStart = false, onEnable = false;
  std::optional<int> indiceIniziale;
  bool ciclo = false;

  void CambiaSprite();
  void Cambia(int indice);
  // The last index that there is; 0 for an empty list.
  int GetLunghezzaListaSprite() const { return std::max(int(listaSprite.size()) - 1, 0); }
  void OnEnable() override;
  void OnFirstFrame() override;

 private:
  int cambiEffettuati = 0, indiceAttuale = 0;
};

// Measures how far two objects lie apart.
class Righello : public Component {
 public:
  Ref<SceneObject> uno, due;
  float modificatore = 1;
  int cifreDecimali = 2;

  // Creates `uno` and `due` if they are not set.
  void Inizializza();
  float Misura() const;
  std::string TestoMisura() const;
};

// Sets the app's frame rate, in frames per second; -1 follows the display.
class SbloccaFPS : public Component {
 public:
  int maxFPS = -1;

  void ApplicaFPS();

  void OnFirstFrame() override { Start(ApplicaDopo()); }

 private:
  Routine ApplicaDopo();
};
