#pragma once

#include <deque>

#include "BrenvikFramework/CurvaAnimazione.h"
#include "BrenvikFramework/helpers/VectorHelpers.h"
#include "engine/draw/Line.h"

// Components that tie an object's place to another one or hold it within limits. Places and turns are those of the
// world.

// Follows an object at the distance that it had at first, and is hidden while that one is inactive. As a shadow it
// leaves its parent, and goes when its target goes.
class Segui : public Component {
 public:
  struct AssiBloccate {
    bool x = false, y = false, z = false;
  };

  Ref<SceneObject> target;
  // How quickly it catches up; 0 is at once.
  float velocitaFollow = 0;
  bool isShadow = false;
  // It keeps its own coordinate on these.
  AssiBloccate bloccaAssi;
  bool copiaRotazione = false;

  void OnFirstFrame() override;
  void OnAfterFrame() override;

 private:
  Vec3 offset;
  Quaternion rotazioneIniziale;
  bool rendererDisattivato = false;
};

// Trails behind its target like a link of a chain.
class SeguiCatena : public Component {
 public:
  Ref<SceneObject> target;
  float velocitaFollow = 20;
  float distanzaMinima = 1;

  void OnFrame() override;
};

// Goes exactly where its target went some physics steps ago.
class SeguiCatenaFisso : public Component {
 public:
  Ref<SceneObject> target;
  // How many past places it keeps, and how many steps it runs behind; the second must be the smaller.
  int posizioniPerFrame = 60;
  int frameDiDistacco = 30;
  bool attivo = true;

  void SvuotaLista() { posizioniPassate->clear(); }
  void OnPhysicsStep() override;

 private:
  Transient<std::deque<Vec3>> posizioniPassate;  // the newest first
};

// Takes over place, scale and turn of its target, at once or bit by bit.
class CopiaAttributi : public Component {
 public:
  Ref<SceneObject> target;
  Vec3 offsetPosizione;
  bool posizione = true, scala = true, rotazione = true;
  // How quickly each follows; 0 is at once.
  float velocitaLerpPosizione = 0, velocitaLerpScala = 0, velocitaLerpRotazione = 0;
  bool timeIndipendent = false;

  void OnAfterFrame() override;
};

// Turns one of its axes away from its target, or towards it.
class LookAt : public Component {
 public:
  // Without one it stays as it is.
  Ref<SceneObject> target;
  // Takes the main camera for its target when it begins.
  bool guardaCamera = false;
  // Looks the same way as the target.
  bool allineaAsseTarget = false;
  Asse asseLocalUp = Asse::Z;
  bool soloOnStart = false;
  // Towards the target.
  bool invertiAsse = false;
  // Differences along these do not count.
  bool x = false, y = false, z = false;

  void Look();
  void OnFirstFrame() override;
  void OnAfterFrame() override;
};

// Keeps the coordinates that it had at first.
class ModificaAsse : public Component {
 public:
  bool bloccaX = false, bloccaY = false, bloccaZ = false;

  void OnFirstFrame() override { posizioneIniziale = Object().Position(); }
  void OnAfterFrame() override;

 private:
  Vec3 posizioneIniziale;
};

// Keeps the turn that it had at first, whatever its parents do.
class BloccaRotazione : public Component {
 public:
  void OnFirstFrame() override { rotazioneIniziale = Object().Rotation(); }
  void OnAfterFrame() override { Object().SetRotation(rotazioneIniziale); }

 private:
  Quaternion rotazioneIniziale;
};

// Stays within a box, of which each side may be open. A minimum above the maximum wins.
class LimitaPosizione : public Component {
 public:
  enum class TipoUpdate { Update, LateUpdate, FixedUpdate, Nessuno };
  struct Limiti {
    std::optional<float> massimo{}, minimo{};
  };

  bool isAttivo = true;
  TipoUpdate tipoUpdate = TipoUpdate::LateUpdate;
  Limiti x, y, z;

  void Limita();
  void OnFrame() override { LimitaSe(TipoUpdate::Update); }
  void OnAfterFrame() override { LimitaSe(TipoUpdate::LateUpdate); }
  void OnPhysicsStep() override { LimitaSe(TipoUpdate::FixedUpdate); }

 private:
  void LimitaSe(TipoUpdate tipo) {
    if (tipo == tipoUpdate) Limita();
  }
};

// A rope between two objects: a line that waves while it is slack and is straight when it is taut.
class Corda : public Component {
 public:
  Ref<Line> lineRenderer;
  Ref<SceneObject> puntoIniziale, puntoFinale;
  int risoluzione = 30;
  int frequenzaCreste = 1;
  float ampiezzaMassima = 1;
  // Over how far the rope is stretched, from 0 to 1.
  AnimationCurve curvaAmpiezza = CurvaAnimazione::LineareInversa();
  float estensioneMassima = 4, estensioneMinima = 1;
  // The waves go across the view of this camera; without one, in a direction about the y axis, in degrees.
  Ref<SceneObject> telecamera;
  float angoloRotazione = 0;
  // Is turned along the rope.
  Ref<SceneObject> direzioneCordaTransform;

  void OnFrame() override;
};

// Lies on the ground under its target, smaller and farther off the higher that is.
class OmbraDeformabile : public Component {
 public:
  struct ImpostazioniScala {
    float coordinataInBasso = 0, scalaInBasso = 1, coordinataInAlto = 5, scalaInAlto = 0.5f;
  };
  struct ImpostazioniAllontanamento {
    float coordinataInBasso = 0, coordinataInAlto = 5, fattoreAllontamento = 0;
  };

  Ref<SceneObject> target, ombra;
  float coordinataY = 0;
  Vec3 offset;
  std::optional<ImpostazioniScala> scalaInBaseAdAltezza;
  std::optional<ImpostazioniAllontanamento> allontanaInBaseAdAltezza;

  void OnAfterFrame() override;
};

// A line that copies another one, as its shadow or its edge.
class OmbraLineRenderer : public Component {
 public:
  Ref<Line> target;
  Vec3 offset;
  // Coordinates that all of its points have, in place of the offset.
  std::optional<float> overrideX, overrideY, overrideZ;
  std::optional<float> spessoreBordo;

  void OnAfterFrame() override;
};
