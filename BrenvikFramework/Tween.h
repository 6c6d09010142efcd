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
// Stays usable after the tween has ended. Components that may be copied while it runs hold it in a Transient.
using TweenPtr = std::shared_ptr<Tween>;

// One running animation of one scene object: a move, a fade, a plain value, or a delayed call. The factories of
// BrenvikTween make it, the setters configure it before its first frame, and from then on it runs automatically. It
// ends when its object is destroyed, but not when the object is deactivated.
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

  // A tween runs only after it was passed to BrenvikTween::AggiungiTween, which the factories do.
  Tween(SceneObject& object, TipoTween tipo, float tempo);
  Tween(SceneObject& object, TipoTween tipo, float tempo, float valoreDaRaggiungere);
  Tween(SceneObject& object, TipoTween tipo, float tempo, Vec2 valoreDaRaggiungere);
  Tween(SceneObject& object, TipoTween tipo, float tempo, Vec3 valoreDaRaggiungere);

  TweenPtr SetDelay(float seconds);
  TweenPtr SetCurvaAnimazione(AnimationCurve curva);
  TweenPtr SetCurvaAnimazione(TipoCurvaAnimazione tipo) { return SetCurvaAnimazione(CurvaAnimazione::TipoCurva(tipo)); }
  // Positions and rotations are relative to the parent.
  TweenPtr SetLocalCoordinate(bool on = true);
  // The start value. Without it, the tween starts from the value that the object has on the tween's first frame.
  TweenPtr SetFrom(Vec3 value);
  TweenPtr SetFrom(float value);
  TweenPtr SetFrom(Quaternion value);
  TweenPtr SetFrom(Color value);
  // On its first frame, even before its delay, it removes all other tweens of its kind from the object.
  TweenPtr SetCancellaTweenSimili(bool on = true);
  TweenPtr SetOnStart(Azione action);
  // Called one frame after the end value was reached or, for a delayed call, right after it.
  TweenPtr SetOnComplete(Azione action);
  TweenPtr SetOnCancel(Azione action);
  TweenPtr SetOnUpdate(Azione action);
  TweenPtr SetOnUpdate(std::function<void(float)> action);
  TweenPtr SetOnUpdate(std::function<void(Vec2)> action);
  TweenPtr SetOnUpdate(std::function<void(Vec3)> action);
  TweenPtr SetOnUpdate(std::function<void(Color)> action);
  TweenPtr SetRunOnFixedUpdate(bool on = true);
  TweenPtr SetIgnoreTimeScale(bool on = true);
  // Makes the target relative to the start, for moves, scales, rotations and Vec3 values.
  TweenPtr SetAdditivo(bool on = true);
  // On its first frame, it is removed if the object has another tween of the given kind.
  TweenPtr SetIgnoraSeIsTweening(TipoTween tipoTweenDaControllare, bool on = true);
  TweenPtr SetNonCancellabile(bool on = true);
  TweenPtr SetIniziaInPausa(bool on = true);
  // Changes the materials that the renderer shares with others, instead of copies of its own.
  TweenPtr SetSharedMaterial(bool on = true);
  // False keeps it registered after its end, until BrenvikTween::CancellaTweenCompletati.
  TweenPtr SetNonEliminareOnComplete(bool eliminaOnComplete);
  // Applies a colour or an opacity to everything that is drawn by the object and by those below it.
  TweenPtr SetAgisceSuiChildren(bool on = true);

  // Reads the start values now instead of on the first frame.
  TweenPtr Play();
  void Pausa() { inPausa = true; }
  void Riprendi() { inPausa = false; }
  void PlayTween() { Riprendi(); }
  void Cancella(bool chiamaEventoOnCancel);
  // Cancels all tweens of the same kind on the same object, including this one.
  void RimuoviTweenUguali();

  bool IsPlaying() const { return inizializzato && !inPausa && !completato; }
  float GetPercentualeProgresso() const { return progresso; }
  TipoTween Tipo() const { return tipo; }
  SceneObject* Target() const { return object.Get(); }
  // Tweens are numbered from 0 as they are registered, and keep the game time of that moment.
  int Id() const { return id; }
  double TempoCreazione() const { return tempoCreazione; }
  // The length of this frame or physics step, in real time if the tween ignores the time scale.
  float GetDeltaTime() const;

  // The present value; call the one that fits the tween's kind.
  float ValoreFloatTweening() const { return tweening[0]; }
  Vec2 ValoreVector2Tweening() const { return {tweening[0], tweening[1]}; }
  Vec3 ValoreVector3Tweening() const { return {tweening[0], tweening[1], tweening[2]}; }
  Quaternion ValoreQuaternioneTweening() const { return {tweening[0], tweening[1], tweening[2], tweening[3]}; }
  Color ValoreColoreTweening() const { return {tweening[0], tweening[1], tweening[2], tweening[3]}; }

 private:
  friend class BrenvikTween;

  // Room for any of the values: a number, a point, a colour or a rotation.
  using Numbers = std::array<float, 4>;

  void Avanza(float step);
  bool Inizializza();
  void PrendiElementi();
  void AggiungiElemento(Drawable& drawable);
  Vec3 Posizione() const;
  void PrendiValoriIniziali();
  void RendiAdditivo();
  void Applica(float f);
  void Completa();
  const Numbers& Corrente(float f);
  TweenPtr Self() { return shared_from_this(); }

  Ref<SceneObject> object;
  TipoTween tipo;
  float tempo;
  int id = 0;
  double tempoCreazione = 0;
  float delay = 0;
  AnimationCurve curva;

  Numbers iniziale{}, tweening{}, daRaggiungere{};
  bool hasSetFrom = false;
  std::optional<CurvaBezier> curvaBezier;
  // A move along one axis: 0, 1 or 2 for x, y or z. Along the others something else may move the object meanwhile.
  std::optional<int> asse;
  // What it colours or fades: one drawable, with all of its materials, or several elements.
  Ref<Drawable> drawable;
  std::string nomeProprietaColore;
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
  bool usaSharedMaterial = false;

  float delayTrascorso = 0;
  float progresso = 0;
  bool inizializzato = false;
  bool startInvocato = false;
  bool inPausa = false;
  bool completato = false;
  bool prontoPerEssereEliminato = false;
  bool registrato = false;
};
