#pragma once

#include "BrenvikFramework/Singleton.h"
#include "BrenvikFramework/Tween.h"
#include "engine/sound/AudioSource.h"

class Camera;

// The framework's tween engine: keeps all tweens and advances them in every frame or physics step, in the order in
// which they were made. The factories make a tween that starts automatically:
//
//   BrenvikTween::Scala(card, 1.2f, 0.3f)->SetCurvaAnimazione(TipoCurvaAnimazione::BackOut)->SetOnComplete(...);
//
// New code uses a Sequence, and these tweens only for a custom curve, a Bezier path, real time or physics steps.
class BrenvikTween : public SingletonIstanziabile<BrenvikTween> {
 public:
  using TipoTween = Tween::TipoTween;

  // ---- Factories; `tempo` is in seconds ----

  // Calls the action after a delay in game time, unless the object is destroyed or Cancella ends its tweens before.
  // Only for calls that must end with the object's tweens; for all others there is Utils::DoAfterDelay.
  static TweenPtr DelayedCall(SceneObject& object, Tween::Azione metodoDaInvocare, float delay);
  // A plain value, which the callback of SetOnUpdate receives.
  static TweenPtr Valore(SceneObject& object, float valoreIniziale, float valoreDaRaggiungere, float tempo);
  static TweenPtr Valore(SceneObject& object, Vec2 valoreIniziale, Vec2 valoreDaRaggiungere, float tempo);
  static TweenPtr Valore(SceneObject& object, Vec3 valoreIniziale, Vec3 valoreDaRaggiungere, float tempo);
  static TweenPtr Colore(SceneObject& object, Color coloreIniziale, Color coloreDaRaggiungere, float tempo);
  static TweenPtr Colore(Drawable& drawable, Color coloreDaRaggiungere, float tempo);
  // The colour of the object's own drawable; without one, of everything below the object.
  static TweenPtr Colore(SceneObject& object, Color coloreDaRaggiungere, float tempo);
  static TweenPtr Alpha(DrawGroup& group, float valoreDaRaggiungere, float tempo);
  // For a drawable with materials, the name chooses one of their colours; without a name, their usual colours change.
  static TweenPtr Alpha(Drawable& drawable, float valoreDaRaggiungere, float tempo,
                        std::string nomeProprietaColore = {});
  static TweenPtr Alpha(SceneObject& object, float valoreDaRaggiungere, float tempo);
  // For a material, or for several elements at once, each of which starts from its own colour.
  static TweenPtr ColoreElementi(SceneObject& object, std::vector<ElementoGrafico> elementi, Color coloreDaRaggiungere,
                                 float tempo);
  static TweenPtr AlphaElementi(SceneObject& object, std::vector<ElementoGrafico> elementi, float valoreDaRaggiungere,
                                float tempo);
  static TweenPtr Audio(AudioSource& source, float valoreDaRaggiungere, float tempo);
  static TweenPtr Scala(SceneObject& object, float scalaDaRaggiungere, float tempo);
  static TweenPtr Scala(SceneObject& object, Vec3 scalaDaRaggiungere, float tempo);
  // The other two axes keep the scale that they have when this is called.
  static TweenPtr ScalaX(SceneObject& object, float scalaDaRaggiungere, float tempo);
  static TweenPtr ScalaY(SceneObject& object, float scalaDaRaggiungere, float tempo);
  static TweenPtr ScalaZ(SceneObject& object, float scalaDaRaggiungere, float tempo);
  static TweenPtr Muovi(SceneObject& object, Vec3 posizioneDaRaggiungere, float tempo);
  static TweenPtr Muovi(SceneObject& object, CurvaBezier curvaBezierDaSeguire, float tempo);
  static TweenPtr MuoviX(SceneObject& object, float coordinataDaRaggiungere, float tempo);
  static TweenPtr MuoviY(SceneObject& object, float coordinataDaRaggiungere, float tempo);
  static TweenPtr MuoviZ(SceneObject& object, float coordinataDaRaggiungere, float tempo);
  // Angles are in degrees and relative to the parent, a Quaternion is relative to the world.
  static TweenPtr Ruota(SceneObject& object, Vec3 angoliDaRaggiungere, float tempo);
  static TweenPtr Ruota(SceneObject& object, Quaternion rotazioneDaRaggiungere, float tempo);
  static TweenPtr RuotaX(SceneObject& object, float angolo, float tempo) {
    return Ruota(object, Vec3{angolo, 0, 0}, tempo);
  }
  static TweenPtr RuotaY(SceneObject& object, float angolo, float tempo) {
    return Ruota(object, Vec3{0, angolo, 0}, tempo);
  }
  static TweenPtr RuotaZ(SceneObject& object, float angolo, float tempo) {
    return Ruota(object, Vec3{0, 0, angolo}, tempo);
  }
  // Scales by a factor and back, along Pulse unless another curve is given.
  static TweenPtr Punch(SceneObject& object, Vec3 scalaDaRaggiungere, float tempo, AnimationCurve curva = {});
  // From one scale to another and back.
  static TweenPtr Punch(SceneObject& object, float scalaDaRaggiungere, float scalaIniziale, float tempo,
                        AnimationCurve curva = {});
  static TweenPtr Salta(SceneObject& object, Vec3 direzioneSalto, float tempo, AnimationCurve curva = {});

  // ---- Effects ----

  struct ParametriShake {
    int numeroVibrazioni = 10;
    float tempoPerVibrazione = 0.05f;
    float magnitudine = 0.1f;
    AnimationCurve curva = CurvaAnimazione::LineareInversa();
    std::optional<Vec3> posizioneLocaleIniziale;
    Vec3 modificatoreAssi{1, 1, 1};
  };
  // Jolts the object out and back, less each time unless `curva` says otherwise. It ends at `posizioneLocaleIniziale`
  // or, without one, where it was.
  static void Shake(SceneObject& object, const ParametriShake& parametri);
  static void Shake(SceneObject& object, float tempoVibrazioneTotale, float magnitudine,
                    std::optional<Vec3> posizioneLocaleIniziale = {}, Vec3 modificatoreAssi = {1, 1, 1});

  // Jolts the view of a camera wider and back, less each time: its field of view, or half its height for a camera
  // without perspective. Null stands for the main camera, a start of 0 for the present view, and an end of 0 for a view
  // a little wider than the start.
  static void CameraHitPOV(Camera* telecamera, float fovIniziale, float fovFinale, int numeroVibrazioni,
                           float tempoPerVibrazione, const AnimationCurve& curva = CurvaAnimazione::LineareInversa());

  // ---- Queries and ends ----

  // Also true while a tween waits, is paused, or has ended but is still registered.
  static bool IsTweening(const SceneObject* object);
  static bool IsTweening(const SceneObject* object, TipoTween tipo, const Tween* tweenDaEscludere = nullptr);
  static bool IsTweening(const TweenPtr& tween) { return tween && tween->registrato; }
  static std::vector<TweenPtr> TweenSuGameObject(const SceneObject* object);

  // Removes all tweens of an object, delayed calls included, without any callback.
  static void Cancella(const SceneObject* object);
  static void Cancella(const SceneObject* object, TipoTween tipo) { CancellaTranne(object, nullptr, tipo); }
  static void CancellaTranne(const SceneObject* object, const Tween* tweenDaTenere, TipoTween tipo);
  static void Cancella(const TweenPtr& tween);
  // CancellaTutti, like Cancella for one tween, calls SetOnCancel's action and spares tweens that can't be cancelled.
  static void CancellaTutti();
  static void CancellaTutti(TipoTween tipo);
  static void CancellaTweenCompletati();

  static void Pausa(const SceneObject* object);
  static void Riprendi(const SceneObject* object);
  static void Pausa(const TweenPtr& tween) { tween->Pausa(); }
  static void Riprendi(const TweenPtr& tween) { tween->Riprendi(); }

  // Registers a tween of a kind that has no factory of its own.
  static TweenPtr AggiungiTween(TweenPtr tween);
  // Removes a tween without calling any callback.
  static void RimuoviTween(const TweenPtr& tween);
  // The number of tweens since the start, and the present number.
  static int TweenGenerati() { return Instance()->tweenGenerati; }
  static int TweenAttivi();

  // Makes sure that the engine exists.
  static void Crea() { Instance(); }

  void OnFrame() override;
  void OnPhysicsStep() override;

 private:
  friend class Tween;

  static TweenPtr Nuovo(SceneObject& object, TipoTween tipo, float tempo, Tween::Numbers daRaggiungere = {});
  static TweenPtr SuDrawable(Drawable& drawable, TipoTween tipo, float tempo, Tween::Numbers daRaggiungere);
  static TweenPtr MuoviAsse(SceneObject& object, int asse, float coordinata, float tempo);
  void Rimuovi(const Tween& tween);
  template <class Condition>
  static void RimuoviSe(Condition condition);
  template <class Step>
  void Passa(Step step);

  // An entry that is removed during a pass is only emptied at first, so that no tween is skipped or advanced twice.
  std::vector<TweenPtr> listaTween;
  int tweenGenerati = 0;
  bool inPassaggio = false;
};
