/*
 * Copies an object ahead of time in a routine and hands out the inactive copies. Inizializza
 * starts CreaOggetti, which fills the list up to numeroOggetti and only then opens the pool; until
 * that moment GetItemDisponibile and Instantiate return null. Whether a copy is free is recorded
 * nowhere but in its own active flag.
 */
#include "BrenvikFramework/PoolSystem.h"

#include "engine/base/EngineLog.h"

void PoolSystem::OnFirstFrame() {
  if (onStart && !isBegun) Inizializza();
}

void PoolSystem::Inizializza(std::function<void()> callback) {
  // Keeps OnFirstFrame from starting a second filling after a call by hand.
  isBegun = true;
  if (oggetto && disattivaOggetto) oggetto->SetActive(false);
  Start(CreaOggetti(std::move(callback)));
}

Routine PoolSystem::CreaOggetti(std::function<void()> callback) {
  if (delay > 0) co_await RealSeconds(delay);
  while (int(oggettiPool.size()) < numeroOggetti) {
    SceneObject* copy = CreaOggetto();
    // Without an original the routine ends here: the pool stays closed and neither callback runs.
    if (!copy) co_return;
    if (disattivaOggettiPool) copy->SetActive(false);
    if (tempoYieldCiclo > 0) co_await RealSeconds(tempoYieldCiclo);
  }
  inizializzato = true;
  callbackInizializzazione.Raise();
  if (callback) callback();
}

SceneObject* PoolSystem::CreaOggetto() {
  if (!oggetto) {
    EngineLog::Warning("The pool \"" + Object().name + "\" has nothing to copy");
    return nullptr;
  }
  SceneObject& copy = InstantiateAt(*oggetto, {}, container.Get());
  oggettiPool.emplace_back(copy);
  // Growth raises the target too: an 11th copy in a pool of 10 makes it 11.
  numeroOggetti = std::max(numeroOggetti, int(oggettiPool.size()));
  return &copy;
}

SceneObject* PoolSystem::GetItemDisponibile() const {
  if (!inizializzato) return nullptr;
  // A destroyed copy stays in the list as an empty reference and is skipped.
  auto isFree = [](const Ref<SceneObject>& copy) { return copy && !copy->IsActiveSelf(); };
  auto free = std::ranges::find_if(oggettiPool, isFree);
  return free == oggettiPool.end() ? nullptr : free->Get();
}

SceneObject* PoolSystem::Instantiate(Vec3 posizione, Quaternion rotazione) {
  SceneObject* copy = GetItemDisponibile();
  if (!copy && inizializzato && canExpand) copy = CreaOggetto();
  if (!copy) return nullptr;
  copy->SetPosition(posizione);
  copy->SetRotation(rotazione);
  copy->SetActive(true);
  return copy;
}

SceneObject* PoolSystem::Instantiate(Vec3 posizione, Vec3 rotazioneLocale) {
  return Instantiate(posizione,
                     (container ? container->Rotation() : Quaternion{}) * Quaternion::FromEuler(rotazioneLocale));
}

void PoolSystem::DisattivaTutti() {
  for (const Ref<SceneObject>& copy : oggettiPool) {
    if (copy) copy->SetActive(false);
  }
}
