/*
 * Plays short bursts of rays from a fixed pool, so that no objects have to be created during a
 * game. VFXManager fills the pool with copies of one inactive template. Each call to Esplosione
 * takes a burst, gives it its place, size, layer, type and colour, and then plays it. Impatto
 * animates its eight rays and deactivates itself at the end, which makes it available again.
 */
#include "toolkit/look/VFXManager.h"

#include "BrenvikFramework/BrenvikTween.h"
#include "BrenvikFramework/helpers/VectorHelpers.h"
#include "engine/base/Random.h"
#include "toolkit/look/Motion.h"

namespace {

constexpr int BURSTS = 12;
constexpr float SECONDS = 0.35f;
// In units of the world. The ends of a ray move from START to REACH, where the inner one catches up with the outer one.
constexpr float START = 0.9f, REACH = 2.4f, THICKNESS = 0.45f;
// Degrees from the top.
constexpr std::array<float, 8> ANGLES{0, 45, 90, 135, 180, 225, -45, 270};

SceneObject& AddBurst(SceneObject& parent) {
  SceneObject& object = parent.AddChild("Burst");
  object.SetActive(false);
  auto& burst = object.Add<Impatto>();
  burst.sortingGroup = object.Add<SortingGroup>();
  // The pivot is the middle of a ray's lower end, so its length extends outwards from the position
  // that Show gives it.
  for (std::size_t i = 0; i < ANGLES.size(); ++i) {
    SceneObject& ray = object.AddChild("Ray");
    ray.SetLocalAngle(ANGLES[i]);
    burst.spicchi[i] = ray.Add<Sprite>(FindPicture("kit/burst"));
    burst.spicchi[i]->pivot = {0.5f, 0};
  }
  return object;
}

}  // namespace

void Impatto::Play() {
  for (std::size_t i = 0; i < spicchi.size(); ++i) {
    bool isSeen = true;
    // The ray at the upper left is listed as -45 rather than 315, so that this test picks exactly
    // -45, 0 and 45. For Radiale neither condition applies, and all rays stay visible.
    if (tipoImpatto == TipoImpatto::Direzione) isSeen = std::abs(ANGLES[i]) <= 45;
    if (tipoImpatto == TipoImpatto::RadialePiccolo) isSeen = Random::Get().Value() > 0.5f;
    spicchi[i]->Object().SetActive(isSeen);
  }
  Object().SetActive(true);
  // A burst from the pool still has the sizes and positions of its last use, so the first step is
  // shown before the tween's first update.
  Show(0);
  BrenvikTween::Cancella(&Object());
  BrenvikTween::Valore(Object(), 0.f, 1.f, SECONDS)->SetOnUpdate([self = Ref(this)](float progress) {
    if (self) self->Show(progress);
  });
  BrenvikTween::DelayedCall(
      Object(), [self = Ref(this)] { self->AnimazioneConclusa(); }, SECONDS);
}

void Impatto::CambiaColore(Color colore) {
  for (const Ref<Sprite>& ray : spicchi) ray->color = colore;
}

void Impatto::Show(float progress) {
  // The outer end starts fast and the inner one slowly, which stretches the ray before it closes.
  // At a progress of 0.5 the inner end is at 0.9 + 1.5 * 0.25 = 1.275, and the thickness is 0.45 *
  // 0.75 = 0.3375. The length is kept from becoming negative, should the inner end get ahead.
  float outer = std::lerp(START, REACH, Look::Out().Evaluate(progress));
  float inner = std::lerp(START, REACH, progress * progress);
  for (std::size_t i = 0; i < spicchi.size(); ++i) {
    spicchi[i]->size = {THICKNESS * (1 - progress / 2), std::max(outer - inner, 0.f)};
    spicchi[i]->Object().SetLocalPosition(Quaternion::AroundZ(ANGLES[i]) * Vec3{0, inner, 0});
  }
}

void VFXManager::OnCreate() {
  SingletonIstanziabile::OnCreate();
  pool = Object().Add<PoolSystem>();
  pool->oggetto = AddBurst(Object());
  pool->container = Object();
  pool->numeroOggetti = BURSTS;
  // The pool is filled by the call below, once all its settings are made. As it can't expand,
  // Esplosione must expect to get no burst.
  pool->onStart = pool->canExpand = false;
  pool->Inizializza();
}

void VFXManager::Esplosione(TipoImpatto tipo, Vec3 posizione, Vec3 asseUp, Vec3 asseForward, Color colore,
                            float dimensione, int orderLayer) {
  SceneObject* object = pool->Instantiate(posizione, BrenvikFramework::LookRotation(asseUp, asseForward));
  if (!object) return;
  // Everything that the previous use may have changed is set again here. The type has to be set
  // before Play, which chooses the visible rays by it.
  object->SetLocalScale(dimensione);
  Impatto& burst = *object->Get<Impatto>();
  burst.SetSortingLayer(orderLayer);
  burst.tipoImpatto = tipo;
  burst.CambiaColore(colore);
  burst.Play();
}

void VFXManager::ImpattoScenaPerformance() {
  Esplosione(TipoImpatto::Direzione, {0, -3, 11}, {0, 0, -1}, {0, 1, 0}, Hex(0x000000), 0.3f, -1);
}

void VFXManager::EsplosioneFrontView(TipoImpatto tipo, Vec3 posizione, Color colore, float dimensione, int orderLayer) {
  // With x between -1 and 1 and y at 1, the top leans at most 45 degrees to either side, so a
  // burst of the type Direzione still points roughly upwards.
  Esplosione(tipo, posizione, {0, 0, 1}, {Random::Get().Range(-1.f, 1.f), 1, 0}, colore, dimensione, orderLayer);
}

void VFXManager::EsplosioneTopView(TipoImpatto tipo, Vec3 posizione, float dimensione, int orderLayer) {
  Esplosione(tipo, posizione, {0, 1, 0}, {Random::Get().Range(-1.f, 1.f), 0, 1}, coloreNero, dimensione, orderLayer);
}

void VFXManager::ResettaEsplosioni() {
  pool->DisattivaTutti();
  for (Impatto* burst : Object().GetAllInChildren<Impatto>(Search::All)) burst->Object().SetLocalScale(1);
}
