/*
 * Makes tweens, keeps them in one shared list and advances them. The factories build a Tween
 * through Nuovo and register it through AggiungiTween, so the setters chained after them change a
 * tween that is already in the list. OnFrame and OnPhysicsStep walk that list through Passa, and a
 * tween moves in the one that its runOnFixedUpdate flag selects. While a pass runs, removed
 * entries are only emptied, and Passa erases them at its end, so code that reads the list must
 * expect null entries.
 */
#include "BrenvikFramework/BrenvikTween.h"

#include "engine/base/Random.h"
#include "engine/draw/Camera.h"

// ---- Factories ----

TweenPtr BrenvikTween::Nuovo(SceneObject& object, TipoTween tipo, float tempo, Tween::Numbers daRaggiungere) {
  auto tween = std::make_shared<Tween>(object, tipo, tempo);
  tween->daRaggiungere = daRaggiungere;
  return AggiungiTween(tween);
}

// Registers a tween once. The flag is tested and set together, so a second call returns the same
// tween without a new id or a second entry, which would advance it twice per pass. The tween must
// not be null.
TweenPtr BrenvikTween::AggiungiTween(TweenPtr tween) {
  if (std::exchange(tween->registrato, true)) return tween;
  tween->id = Instance()->tweenGenerati++;
  tween->tempoCreazione = Clock::Get().Time();
  return Instance()->listaTween.emplace_back(std::move(tween));
}

// A null or already removed tween is ignored, and the engine is not created just to remove
// nothing.
void BrenvikTween::RimuoviTween(const TweenPtr& tween) {
  if (IsTweening(tween)) Instance()->Rimuovi(*tween);
}

int BrenvikTween::TweenAttivi() {
  // Entries emptied during a pass don't count, so the size of the list would be too high.
  return int(std::ranges::count_if(Instance()->listaTween, [](const TweenPtr& tween) { return bool(tween); }));
}

TweenPtr BrenvikTween::DelayedCall(SceneObject& object, Tween::Azione metodoDaInvocare, float delay) {
  TweenPtr tween = Nuovo(object, TipoTween::DelayedCall, delay);
  tween->azione = std::move(metodoDaInvocare);
  tween->progresso = 1;
  return tween->SetDelay(delay);
}

TweenPtr BrenvikTween::Valore(SceneObject& object, float valoreIniziale, float valoreDaRaggiungere, float tempo) {
  return Nuovo(object, TipoTween::ValoreFloat, tempo, {valoreDaRaggiungere})->SetFrom(valoreIniziale);
}

TweenPtr BrenvikTween::Valore(SceneObject& object, Vec2 valoreIniziale, Vec2 valoreDaRaggiungere, float tempo) {
  return Nuovo(object, TipoTween::ValoreVector2, tempo, {valoreDaRaggiungere.x, valoreDaRaggiungere.y})
      ->SetFrom(Vec3(valoreIniziale));
}

TweenPtr BrenvikTween::Valore(SceneObject& object, Vec3 valoreIniziale, Vec3 v, float tempo) {
  return Nuovo(object, TipoTween::ValoreVector3, tempo, {v.x, v.y, v.z})->SetFrom(valoreIniziale);
}

TweenPtr BrenvikTween::Colore(SceneObject& object, Color coloreIniziale, Color c, float tempo) {
  return Nuovo(object, TipoTween::Colore, tempo, {c.r, c.g, c.b, c.a})->SetFrom(coloreIniziale);
}

TweenPtr BrenvikTween::ColoreElementi(SceneObject& object, std::vector<ElementoGrafico> elementi, Color c,
                                      float tempo) {
  TweenPtr tween = Nuovo(object, TipoTween::Colore, tempo, {c.r, c.g, c.b, c.a});
  tween->elementi = std::move(elementi);
  return tween;
}

// Registers the tween under the drawable's own object, so that queries and removals by object
// reach it.
TweenPtr BrenvikTween::SuDrawable(Drawable& drawable, TipoTween tipo, float tempo, Tween::Numbers daRaggiungere) {
  TweenPtr tween = Nuovo(drawable.Object(), tipo, tempo, daRaggiungere);
  tween->drawable = drawable;
  return tween;
}

TweenPtr BrenvikTween::Colore(Drawable& drawable, Color c, float tempo) {
  return SuDrawable(drawable, TipoTween::Colore, tempo, {c.r, c.g, c.b, c.a});
}

TweenPtr BrenvikTween::Colore(SceneObject& object, Color c, float tempo) {
  if (auto* drawable = object.Get<Drawable>()) return Colore(*drawable, c, tempo);
  return Nuovo(object, TipoTween::Colore, tempo, {c.r, c.g, c.b, c.a})->SetAgisceSuiChildren();
}

TweenPtr BrenvikTween::AlphaElementi(SceneObject& object, std::vector<ElementoGrafico> elementi,
                                     float valoreDaRaggiungere, float tempo) {
  TweenPtr tween = Nuovo(object, TipoTween::Alfa, tempo, {valoreDaRaggiungere});
  tween->elementi = std::move(elementi);
  return tween;
}

TweenPtr BrenvikTween::Alpha(DrawGroup& group, float valoreDaRaggiungere, float tempo) {
  return AlphaElementi(group.Object(), {ElementoGrafico(group)}, valoreDaRaggiungere, tempo);
}

TweenPtr BrenvikTween::Alpha(Drawable& drawable, float valoreDaRaggiungere, float tempo,
                             std::string nomeProprietaColore) {
  TweenPtr tween = SuDrawable(drawable, TipoTween::Alfa, tempo, {valoreDaRaggiungere});
  tween->nomeProprietaColore = std::move(nomeProprietaColore);
  return tween;
}

TweenPtr BrenvikTween::Alpha(SceneObject& object, float valoreDaRaggiungere, float tempo) {
  if (auto* drawable = object.Get<Drawable>()) return Alpha(*drawable, valoreDaRaggiungere, tempo);
  return Nuovo(object, TipoTween::Alfa, tempo, {valoreDaRaggiungere})->SetAgisceSuiChildren();
}

TweenPtr BrenvikTween::Audio(AudioSource& source, float valoreDaRaggiungere, float tempo) {
  TweenPtr tween = Nuovo(source.Object(), TipoTween::Audio, tempo, {valoreDaRaggiungere});
  tween->audioSource = source;
  return tween;
}

TweenPtr BrenvikTween::Scala(SceneObject& object, float s, float tempo) { return Scala(object, Vec3{s, s, s}, tempo); }

TweenPtr BrenvikTween::Scala(SceneObject& object, Vec3 s, float tempo) {
  return Nuovo(object, TipoTween::Scala, tempo, {s.x, s.y, s.z});
}

// Aims at all three axes, two of them with their present values: with a scale of (1, 2, 3), a
// target of 5 becomes (5, 2, 3).
TweenPtr BrenvikTween::ScalaX(SceneObject& object, float scalaDaRaggiungere, float tempo) {
  Vec3 scale = object.LocalScale();
  return Scala(object, Vec3{scalaDaRaggiungere, scale.y, scale.z}, tempo);
}

TweenPtr BrenvikTween::ScalaY(SceneObject& object, float scalaDaRaggiungere, float tempo) {
  Vec3 scale = object.LocalScale();
  return Scala(object, Vec3{scale.x, scalaDaRaggiungere, scale.z}, tempo);
}

TweenPtr BrenvikTween::ScalaZ(SceneObject& object, float scalaDaRaggiungere, float tempo) {
  Vec3 scale = object.LocalScale();
  return Scala(object, Vec3{scale.x, scale.y, scalaDaRaggiungere}, tempo);
}

TweenPtr BrenvikTween::Muovi(SceneObject& object, Vec3 p, float tempo) {
  return Nuovo(object, TipoTween::Muovi, tempo, {p.x, p.y, p.z});
}

TweenPtr BrenvikTween::Muovi(SceneObject& object, CurvaBezier curvaBezierDaSeguire, float tempo) {
  TweenPtr tween = Nuovo(object, TipoTween::Muovi, tempo);
  tween->curvaBezier = std::move(curvaBezierDaSeguire);
  return tween;
}

// The axis is also the index into daRaggiungere, so it must be 0, 1 or 2. Only that number is set;
// the others keep their default.
TweenPtr BrenvikTween::MuoviAsse(SceneObject& object, int asse, float coordinata, float tempo) {
  TweenPtr tween = Nuovo(object, TipoTween::Muovi, tempo);
  tween->asse = asse;
  tween->daRaggiungere[asse] = coordinata;
  return tween;
}

TweenPtr BrenvikTween::MuoviX(SceneObject& object, float x, float tempo) { return MuoviAsse(object, 0, x, tempo); }
TweenPtr BrenvikTween::MuoviY(SceneObject& object, float y, float tempo) { return MuoviAsse(object, 1, y, tempo); }
TweenPtr BrenvikTween::MuoviZ(SceneObject& object, float z, float tempo) { return MuoviAsse(object, 2, z, tempo); }

// The overload for a Quaternion works in world coordinates, so the tween has to be switched to
// local ones afterwards.
TweenPtr BrenvikTween::Ruota(SceneObject& object, Vec3 angoliDaRaggiungere, float tempo) {
  return Ruota(object, Quaternion::FromEuler(angoliDaRaggiungere), tempo)->SetLocalCoordinate();
}

TweenPtr BrenvikTween::Ruota(SceneObject& object, Quaternion r, float tempo) {
  return Nuovo(object, TipoTween::Ruota, tempo, {r.x, r.y, r.z, r.w});
}

// An empty curve counts as none given and is replaced by Pulse.
TweenPtr BrenvikTween::Punch(SceneObject& object, Vec3 s, float tempo, AnimationCurve curva) {
  return Nuovo(object, TipoTween::Punch, tempo, {s.x, s.y, s.z})
      ->SetCancellaTweenSimili()
      ->SetCurvaAnimazione(curva ? curva : CurvaAnimazione::Pulse());
}

TweenPtr BrenvikTween::Punch(SceneObject& object, float s, float scalaIniziale, float tempo, AnimationCurve curva) {
  return Punch(object, Vec3{s, s, s}, tempo, std::move(curva))
      ->SetFrom(Vec3{scalaIniziale, scalaIniziale, scalaIniziale});
}

TweenPtr BrenvikTween::Salta(SceneObject& object, Vec3 d, float tempo, AnimationCurve curva) {
  return Nuovo(object, TipoTween::Salto, tempo, {d.x, d.y, d.z})
      ->SetCurvaAnimazione(curva ? curva : CurvaAnimazione::Pulse());
}

// ---- Effects ----

void BrenvikTween::Shake(SceneObject& object, const ParametriShake& p) {
  // Has to come before the new moves are made, because it removes every Muovi tween of the object
  // and would take them along.
  Cancella(&object, TipoTween::Muovi);
  Vec3 start = p.posizioneLocaleIniziale.value_or(object.LocalPosition());
  // Made first but meant to run last: 10 jolts of 0.05 seconds fill the time from 0 to 0.5, and
  // this move waits until 0.55. It settles the object at the start position.
  Muovi(object, start, p.tempoPerVibrazione)
      ->SetLocalCoordinate()
      ->SetDelay(float(p.numeroVibrazioni + 1) * p.tempoPerVibrazione);
  for (int i = 0; i < p.numeroVibrazioni; ++i) {
    // With the default curve, 10 jolts and a magnitude of 0.1, the reach is 0.1 for the first
    // jolt, 0.05 for the sixth and 0.01 for the last. A count of 0 skips the loop, and with it the
    // division.
    float reach = p.magnitudine * p.curva.Evaluate(float(i) / float(p.numeroVibrazioni));
    Muovi(object, start + p.modificatoreAssi * Random::Get().OnUnitSphere() * reach, p.tempoPerVibrazione)
        ->SetLocalCoordinate()
        ->SetCurvaAnimazione(CurvaAnimazione::Pulse())
        ->SetFrom(start)
        ->SetDelay(float(i) * p.tempoPerVibrazione);
  }
}

void BrenvikTween::Shake(SceneObject& object, float tempoVibrazioneTotale, float magnitudine,
                         std::optional<Vec3> posizioneLocaleIniziale, Vec3 modificatoreAssi) {
  // The 0.05 matches the default of tempoPerVibrazione, which is not set here, so the two must
  // change together. The count is cut to a whole number: 0.12 seconds gives 2 jolts, and less than
  // 0.05 seconds leaves only the closing move.
  Shake(object, {.numeroVibrazioni = int(tempoVibrazioneTotale / 0.05f),
                 .magnitudine = magnitudine,
                 .posizioneLocaleIniziale = posizioneLocaleIniziale,
                 .modificatoreAssi = modificatoreAssi});
}

void BrenvikTween::CameraHitPOV(Camera* telecamera, float fovIniziale, float fovFinale, int numeroVibrazioni,
                                float tempoPerVibrazione, const AnimationCurve& curva) {
  if (!telecamera) telecamera = Camera::Main();
  if (!telecamera) return EngineLog::Warning("CAMERA SHAKE: Non trovo telecamere!");
  float Camera::*view = telecamera->isPerspective ? &Camera::fieldOfView : &Camera::halfHeight;
  float start = fovIniziale != 0 ? fovIniziale : telecamera->*view;
  // Without a given end, a perspective view of 60 widens to 65, and a half height of 5 to 5.5.
  float end = fovFinale != 0 ? fovFinale : telecamera->isPerspective ? start + 5 : start * 1.1f;
  // The tweens call this long after the method has returned, so it holds a Ref that it can test,
  // not the raw pointer.
  std::function<void(float)> see = [camera = Ref<Camera>(telecamera), view](float to) {
    if (camera) (*camera).*view = to;
  };
  for (int i = 0; i < numeroVibrazioni; ++i) {
    // The clamp keeps each jolt's target between start and end, even if the curve overshoots. From
    // 60 to 65 with 4 jolts and the default curve, the targets are 65, 63.75, 62.5 and 61.25.
    float reach = std::clamp(curva.Evaluate(float(i) / float(numeroVibrazioni)), 0.f, 1.f);
    Valore(telecamera->Object(), start, Lerp(start, end, reach), tempoPerVibrazione)
        ->SetCurvaAnimazione(CurvaAnimazione::Pulse())
        ->SetOnUpdate(see)
        ->SetDelay(float(i) * tempoPerVibrazione);
  }
}

// ---- Queries and ends ----

bool BrenvikTween::IsTweening(const SceneObject* object) {
  // IsCreato comes first, so that a mere query does not create the engine. A null object gives
  // false.
  return IsCreato() && object && std::ranges::any_of(Instance()->listaTween, [&](const TweenPtr& tween) {
           return tween && tween->Target() == object;
         });
}

bool BrenvikTween::IsTweening(const SceneObject* object, TipoTween tipo, const Tween* tweenDaEscludere) {
  return IsCreato() && object && std::ranges::any_of(Instance()->listaTween, [&](const TweenPtr& tween) {
           return tween && tween.get() != tweenDaEscludere && tween->tipo == tipo && tween->Target() == object;
         });
}

// The result is a separate list of shared pointers, so the engine's list may change while a caller
// goes through it.
std::vector<TweenPtr> BrenvikTween::TweenSuGameObject(const SceneObject* object) {
  std::vector<TweenPtr> found;
  if (!IsCreato() || !object) return found;
  std::ranges::copy_if(Instance()->listaTween, std::back_inserter(found),
                       [&](const TweenPtr& tween) { return tween && tween->Target() == object; });
  return found;
}

// The flag is cleared before the pointer is dropped, since that pointer may be the last owner. The
// parameter must not be used after that point.
void BrenvikTween::Rimuovi(const Tween& tween) {
  auto place = std::ranges::find(listaTween, &tween, &TweenPtr::get);
  if (place == listaTween.end()) return;
  (*place)->registrato = false;
  if (inPassaggio) {
    place->reset();
  } else {
    listaTween.erase(place);
  }
}

// Empties all matching entries first and compacts the list after the loop. During a pass the
// compacting is left to Passa, because erasing here would shift entries under its index.
template <class Condition>
void BrenvikTween::RimuoviSe(Condition condition) {
  if (!IsCreato()) return;
  auto& lista = Instance()->listaTween;
  for (TweenPtr& tween : lista) {
    if (!tween || !condition(*tween)) continue;
    tween->registrato = false;
    tween.reset();
  }
  if (!Instance()->inPassaggio) std::erase(lista, nullptr);
}

void BrenvikTween::Cancella(const SceneObject* object) {
  if (object) RimuoviSe([&](const Tween& tween) { return tween.Target() == object; });
}

void BrenvikTween::CancellaTranne(const SceneObject* object, const Tween* tweenDaTenere, TipoTween tipo) {
  if (!object) return;
  RimuoviSe(
      [&](const Tween& tween) { return tween.Target() == object && tween.tipo == tipo && &tween != tweenDaTenere; });
}

void BrenvikTween::Cancella(const TweenPtr& tween) {
  if (tween) tween->Cancella(true);
}

void BrenvikTween::CancellaTutti() {
  if (!IsCreato()) return;
  // Works on a copy, because cancel actions run in between and may add or remove tweens. Those
  // they add are not in the copy and stay. The newest tween is cancelled first.
  auto now = Instance()->listaTween;
  for (auto tween = now.rbegin(); tween != now.rend(); ++tween) Cancella(*tween);
}

void BrenvikTween::CancellaTutti(TipoTween tipo) {
  if (!IsCreato()) return;
  auto now = Instance()->listaTween;
  for (auto tween = now.rbegin(); tween != now.rend(); ++tween) {
    if (*tween && (*tween)->tipo == tipo) Cancella(*tween);
  }
}

void BrenvikTween::CancellaTweenCompletati() {
  RimuoviSe([](const Tween& tween) { return tween.prontoPerEssereEliminato; });
}

void BrenvikTween::Pausa(const SceneObject* object) {
  for (const TweenPtr& tween : TweenSuGameObject(object)) tween->Pausa();
}

void BrenvikTween::Riprendi(const SceneObject* object) {
  for (const TweenPtr& tween : TweenSuGameObject(object)) tween->Riprendi();
}

// ---- The passes ----

template <class Step>
void BrenvikTween::Passa(Step step) {
  // From here on, removal only empties entries. With A, B and C in the list, A can end at index 0
  // and B is still found at index 1. A step must not start another pass: its end would clear this
  // flag and compact the list under the outer loop.
  inPassaggio = true;
  // Tweens made meanwhile move in the same pass.
  for (std::size_t i = 0; i < listaTween.size(); ++i) {
    // This copy of the pointer keeps the tween alive through its step, even if the step removes
    // it. A reference into the list would not do, since adding a tween can move the storage.
    if (TweenPtr tween = listaTween[i]) step(*tween);
  }
  inPassaggio = false;
  std::erase(listaTween, nullptr);
}

void BrenvikTween::OnFrame() {
  Passa([](Tween& tween) {
    if (!tween.runOnFixedUpdate) tween.Avanza(tween.GetDeltaTime());
  });
}

void BrenvikTween::OnPhysicsStep() {
  Passa([](Tween& tween) {
    if (tween.runOnFixedUpdate) tween.Avanza(tween.GetDeltaTime());
  });
}
