#pragma once

#include "BrenvikFramework/Singleton.h"
#include "BrenvikFramework/Tween.h"
#include "engine/sound/AudioSource.h"

class Camera;

// The framework's tween engine: keeps all tweens and moves them on, in every frame or physics step, in the order in
// which they were made. The factories make a tween that starts by itself:
//
//   BrenvikTween::Scala(card, 1.2f, 0.3f)->SetCurvaAnimazione(TipoCurvaAnimazione::BackOut)->SetOnComplete(...);
//
// New code takes a Sequence, and one of these where it needs a curve of its own, a Bezier path, real time or physics
// steps.
class BrenvikTween : public SingletonIstanziabile<BrenvikTween> {
 public:
  using TipoTween = Tween::TipoTween;

  // ---- Factories; `tempo` is in seconds ----

  // In game time. It goes with the object, and with Cancella for the object. Only for what must end with the object's
  // tweens; else take Utils::DoAfterDelay.
  static TweenPtr DelayedCall(SceneObject& object, Tween::Azione metodoDaInvocare, float delay);
  // A plain value for SetOnUpdate.
  static TweenPtr Valore(SceneObject& object, float valoreIniziale, float valoreDaRaggiungere, float tempo);
  static TweenPtr Valore(SceneObject& object, Vec2 valoreIniziale, Vec2 valoreDaRaggiungere, float tempo);
  static TweenPtr Valore(SceneObject& object, Vec3 valoreIniziale, Vec3 valoreDaRaggiungere, float tempo);
  static TweenPtr Colore(SceneObject& object, Color coloreIniziale, Color coloreDaRaggiungere, float tempo);
  static TweenPtr Colore(Drawable& drawable, Color coloreDaRaggiungere, float tempo);
  // What the object draws itself, else everything below it.
  static TweenPtr Colore(SceneObject& object, Color coloreDaRaggiungere, float tempo);
  static TweenPtr Alpha(DrawGroup& group, float valoreDaRaggiungere, float tempo);
  // The name is for what is drawn with materials; none stands for their usual colours.
  static TweenPtr Alpha(Drawable& drawable, float valoreDaRaggiungere, float tempo,
                        std::string nomeProprietaColore = {});
  static TweenPtr Alpha(SceneObject& object, float valoreDaRaggiungere, float tempo);
  // A material, or several things at once, each from its own colour.
  static TweenPtr ColoreElementi(SceneObject& object, std::vector<ElementoGrafico> elementi, Color coloreDaRaggiungere,
                                 float tempo);
  static TweenPtr AlphaElementi(SceneObject& object, std::vector<ElementoGrafico> elementi, float valoreDaRaggiungere,
                                float tempo);
  static TweenPtr Audio(AudioSource& source, float valoreDaRaggiungere, float tempo);
  static TweenPtr Scala(SceneObject& object, float scalaDaRaggiungere, float tempo);
  static TweenPtr Scala(SceneObject& object, Vec3 scalaDaRaggiungere, float tempo);
  // The other two keep what they are at this moment.
  static TweenPtr ScalaX(SceneObject& object, float scalaDaRaggiungere, float tempo);
  static TweenPtr ScalaY(SceneObject& object, float scalaDaRaggiungere, float tempo);
  static TweenPtr ScalaZ(SceneObject& object, float scalaDaRaggiungere, float tempo);
  static TweenPtr Muovi(SceneObject& object, Vec3 posizioneDaRaggiungere, float tempo);
  static TweenPtr Muovi(SceneObject& object, CurvaBezier curvaBezierDaSeguire, float tempo);
  static TweenPtr MuoviX(SceneObject& object, float coordinataDaRaggiungere, float tempo);
  static TweenPtr MuoviY(SceneObject& object, float coordinataDaRaggiungere, float tempo);
  static TweenPtr MuoviZ(SceneObject& object, float coordinataDaRaggiungere, float tempo);
  // Degrees, relative to the parent.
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
  // Jolts out and back to ever shorter distances, and at last to where it began.
  static void Shake(SceneObject& object, const ParametriShake& parametri);
  static void Shake(SceneObject& object, float tempoVibrazioneTotale, float magnitudine,
                    std::optional<Vec3> posizioneLocaleIniziale = {}, Vec3 modificatoreAssi = {1, 1, 1});

  // Jolts what a camera sees, wider and back, ever less: its field of view, or half the height that it sees when it has
  // no perspective. The main camera when there is none given; with 0 it begins with what it sees now, and goes a little
  // beyond.
  static void CameraHitPOV(Camera* telecamera, float fovIniziale, float fovFinale, int numeroVibrazioni,
                           float tempoPerVibrazione, const AnimationCurve& curva = CurvaAnimazione::LineareInversa());

  // ---- Queries and ends ----

  // Also while a tween waits, is paused, or has ended but is still registered.
  static bool IsTweening(const SceneObject* object);
  static bool IsTweening(const SceneObject* object, TipoTween tipo, const Tween* tweenDaEscludere = nullptr);
  static bool IsTweening(const TweenPtr& tween) { return tween && tween->registrato; }
  static std::vector<TweenPtr> TweenSuGameObject(const SceneObject* object);

  // Removes all tweens of an object, delayed calls included, without any callback.
  static void Cancella(const SceneObject* object);
  static void Cancella(const SceneObject* object, TipoTween tipo) { CancellaTranne(object, nullptr, tipo); }
  static void CancellaTranne(const SceneObject* object, const Tween* tweenDaTenere, TipoTween tipo);
  static void Cancella(const TweenPtr& tween);
  // These call SetOnCancel's action and spare what cannot be cancelled.
  static void CancellaTutti();
  static void CancellaTutti(TipoTween tipo);
  static void CancellaTweenCompletati();

  static void Pausa(const SceneObject* object);
  static void Riprendi(const SceneObject* object);
  static void Pausa(const TweenPtr& tween) { tween->Pausa(); }
  static void Riprendi(const TweenPtr& tween) { tween->Riprendi(); }

  // For a kind that has no factory of its own.
  static TweenPtr AggiungiTween(TweenPtr tween);
  // Without any callback.
  static void RimuoviTween(const TweenPtr& tween);
  // How many there were since the start, and how many there are.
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

  // An entry that is removed while the tweens move on becomes empty first, so that none is skipped or moved twice.
  std::vector<TweenPtr> listaTween;
  int tweenGenerati = 0;
  bool inPassaggio = false;
};
