#pragma once

#include <deque>

#include "BrenvikFramework/CurvaAnimazione.h"
#include "BrenvikFramework/helpers/VectorHelpers.h"
#include "engine/draw/Line.h"

// Components that tie an object to another one or keep it within limits. Positions are in world coordinates.

// Follows an object at the offset that it had at first, and is hidden while that object is inactive. As a shadow, it
// leaves its parent, and is destroyed when its target is gone.
class Segui : public Component {
 public:
  struct AssiBloccate {
    bool x = false, y = false, z = false;
  };

  Ref<SceneObject> target;
  // How quickly it catches up: the larger, the faster, but 0 is at once.
  float velocitaFollow = 0;
  bool isShadow = false;
  // The axes along which it doesn't follow.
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

// Copies position, scale and rotation of its target, at once or gradually.
class CopiaAttributi : public Component {
 public:
  Ref<SceneObject> target;
  Vec3 offsetPosizione;
  bool posizione = true, scala = true, rotazione = true;
  // How quickly each of them follows: the larger, the faster, but 0 is at once.
  float velocitaLerpPosizione = 0, velocitaLerpScala = 0, velocitaLerpRotazione = 0;
  bool timeIndipendent = false;

  void OnAfterFrame() override;
};

// Turns one of its axes away from its target, or towards it.
class LookAt : public Component {
 public:
  // Without a target it does not turn.
  Ref<SceneObject> target;
  // Takes the main camera as its target on the first frame.
  bool guardaCamera = false;
  // Looks the same way as the target.
  bool allineaAsseTarget = false;
  Asse asseLocalUp = Asse::Z;
  bool soloOnStart = false;
  // Turns the axis towards the target instead.
  bool invertiAsse = false;
  // Ignores the differences along these axes.
  bool x = false, y = false, z = false;

  void Look();
  void OnFirstFrame() override;
  void OnAfterFrame() override;
};

// Keeps the coordinates that it had at first, along the chosen axes.
class ModificaAsse : public Component {
 public:
  bool bloccaX = false, bloccaY = false, bloccaZ = false;

  void OnFirstFrame() override { posizioneIniziale = Object().Position(); }
  void OnAfterFrame() override;

 private:
  Vec3 posizioneIniziale;
};

// Keeps its initial rotation, whatever its parents do.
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
  // A factor for the waves, depending on how far the rope is stretched, from 0 to 1.
  AnimationCurve curvaAmpiezza = CurvaAnimazione::LineareInversa();
  float estensioneMassima = 4, estensioneMinima = 1;
  // The waves lie in this camera's picture plane. Without one, the angle gives their direction about the y axis, in
  // degrees.
  Ref<SceneObject> telecamera;
  float angoloRotazione = 0;
  // If set, it is turned along the rope.
  Ref<SceneObject> direzioneCordaTransform;

  void OnFrame() override;
};

// A shadow on the ground under its target. It can shrink and move away as the target rises.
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
  // Coordinates that all of its points have, whatever the target's are.
  std::optional<float> overrideX, overrideY, overrideZ;
  std::optional<float> spessoreBordo;

  void OnAfterFrame() override;
};
