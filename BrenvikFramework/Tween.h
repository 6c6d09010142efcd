#pragma once

#include <array>
#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "BrenvikFramework/CurvaAnimazione.h"
#include "BrenvikFramework/CurvaBezier.h"
#include "BrenvikFramework/ElementoGrafico.h"

class AudioSource;
class Tween;
// Stays usable after the tween has ended. Components that are copied in use hold it in a Transient.
using TweenPtr = std::shared_ptr<Tween>;

// One running animation of one scene object: a move, a fade, a plain value, or a call after a while. The factories of
// BrenvikTween make it, the setters shape it before its first frame, and from then on it runs by itself. It ends with
// its object, not with the object's activity.
class Tween : public std::enable_shared_from_this<Tween> {
 public:
  enum class TipoTween {
    Default,
    Muovi,
    Scala,
    Ruota,
    ValoreFloat,
    Alfa,
    DelayedCall,
    Punch,
    Colore,
    ValoreVector3,
    ValoreVector2,
    Salto,
    Audio,
  };
  using Azione = std::function<void()>;

  Tween(SceneObject& object, TipoTween tipo, float tempo) : object(object), tipo(tipo), tempo(tempo) {}

  TweenPtr SetDelay(float seconds);
  TweenPtr SetCurvaAnimazione(AnimationCurve curva);
  TweenPtr SetCurvaAnimazione(TipoCurvaAnimazione tipo) { return SetCurvaAnimazione(CurvaAnimazione::TipoCurva(tipo)); }
  // Positions and turns are relative to the parent.
  TweenPtr SetLocalCoordinate(bool on = true);
  // Where it starts, in place of where the object is on the tween's first frame.
  TweenPtr SetFrom(Vec3 value);
  TweenPtr SetFrom(float value);
  TweenPtr SetFrom(Quaternion value);
  TweenPtr SetFrom(Color value);
  // At its start it removes all others of its kind from the object.
  TweenPtr SetCancellaTweenSimili(bool on = true);
  TweenPtr SetOnStart(Azione action);
  // One frame after the end value was reached.
  TweenPtr SetOnComplete(Azione action);
  TweenPtr SetOnCancel(Azione action);
  TweenPtr SetOnUpdate(Azione action);
  TweenPtr SetOnUpdate(std::function<void(float)> action);
  TweenPtr SetOnUpdate(std::function<void(Vec2)> action);
  TweenPtr SetOnUpdate(std::function<void(Vec3)> action);
  TweenPtr SetOnUpdate(std::function<void(Color)> action);
  TweenPtr SetRunOnFixedUpdate(bool on = true);
  TweenPtr SetIgnoreTimeScale(bool on = true);
  // The target is relative to the start.
  TweenPtr SetAdditivo(bool on = true);
  // It does not start when the object already has another tween of that kind.
  TweenPtr SetIgnoraSeIsTweening(TipoTween tipoTweenDaControllare, bool on = true);
  TweenPtr SetNonCancellabile(bool on = true);
  TweenPtr SetIniziaInPausa(bool on = true);
  // False keeps it registered after its end, until BrenvikTween::CancellaTweenCompletati.
  TweenPtr SetNonEliminareOnComplete(bool eliminaOnComplete);
  // A colour or an opacity goes to everything that is drawn at and below the object.
  TweenPtr SetAgisceSuiChildren(bool on = true);

  // Reads the start values now in place of the first frame.
  TweenPtr Play();
  void Pausa() { inPausa = true; }
  void Riprendi() { inPausa = false; }
  void Cancella(bool chiamaEventoOnCancel);
  // Cancels all of the same kind on the same object, itself included.
  void RimuoviTweenUguali();

  bool IsPlaying() const { return inizializzato && !inPausa && !completato; }
  float GetPercentualeProgresso() const { return progresso; }
  TipoTween Tipo() const { return tipo; }
  SceneObject* Target() const { return object.Get(); }

 private:
  friend class BrenvikTween;

  // Room for any of the values: a number, a point, a colour or a turn.
  using Numbers = std::array<float, 4>;

  void Avanza(float step);
  bool Inizializza();
  void PrendiElementi();
  void PrendiValoriIniziali();
  void Applica(float f);
  void Completa();
  Numbers Corrente(float f) const { return Between(iniziale, daRaggiungere, f); }
  static Numbers Between(const Numbers& from, const Numbers& to, float f);
  TweenPtr Self() { return shared_from_this(); }

  Ref<SceneObject> object;
  TipoTween tipo;
  float tempo;
  float delay = 0;
  AnimationCurve curva;

  Numbers iniziale{}, daRaggiungere{};
  bool hasSetFrom = false;
  std::optional<CurvaBezier> curvaBezier;
  // A move along one axis: 0, 1 or 2 for x, y or z.
  std::optional<int> asse;
  std::vector<ElementoGrafico> elementi;
  std::vector<Color> coloriIniziali;
  Ref<AudioSource> audioSource;

  Azione azione, onStart, onComplete, onCancel, onUpdate;
  std::function<void(float)> onUpdateFloat;
  std::function<void(Vec2)> onUpdateVector2;
  std::function<void(Vec3)> onUpdateVector3;
  std::function<void(Color)> onUpdateColor;

  bool localCoordinate = false;
  bool cancellaTweenSimili = false;
  bool runOnFixedUpdate = false;
  bool ignoreTimeScale = false;
  bool additivo = false;
  std::optional<TipoTween> ignoraSeIsTweening;
  bool nonCancellabile = false;
  bool eliminaOnComplete = true;
  bool agisceSuiChildren = false;

  float delayTrascorso = 0;
  float progresso = 0;
  bool inizializzato = false;
  bool startInvocato = false;
  bool inPausa = false;
  bool completato = false;
  bool prontoPerEssereEliminato = false;
  bool registrato = false;
};
