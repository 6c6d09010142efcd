#pragma once

#include <functional>

#include "engine/core/SceneObject.h"

// Makes copies of an object ahead of time and reuses them. A copy is free while it is inactive, so to give one back,
// deactivate it. New code uses a Pool, and this only where the copies must exist before the first one is needed.
class PoolSystem : public Component {
 public:
  Ref<SceneObject> oggetto;
  // The original is switched off when the pool begins.
  bool disattivaOggetto = true;
  int numeroOggetti = 10;
  bool disattivaOggettiPool = true;
  // The parent of the copies; without one they stand at the root of the scene.
  Ref<SceneObject> container;
  bool onStart = true;
  // Makes one more copy when none is free.
  bool canExpand = true;
  // Real seconds before the first copy, and after each.
  float delay = 0;
  float tempoYieldCiclo = 0;
  Event<> callbackInizializzazione;

  // Without delays all copies are there when this returns.
  void Inizializza(std::function<void()> callback = nullptr);
  bool IsInizializzato() const { return inizializzato; }
  // The first free copy, still inactive.
  SceneObject* GetItemDisponibile() const;
  // Activates a free copy at a place. Null before the pool is ready, or if no copy is free and the pool can't grow.
  SceneObject* Instantiate(Vec3 posizione, Quaternion rotazione = {});
  // The rotation is in degrees, relative to the container.
  SceneObject* Instantiate(Vec3 posizione, Vec3 rotazioneLocale);
  SceneObject* Istanzia(Vec3 posizione) { return Instantiate(posizione); }
  SceneObject* Istanzia(Vec3 posizione, Vec3 rotazioneLocale) { return Instantiate(posizione, rotazioneLocale); }
  void DisattivaTutti();

  void OnFirstFrame() override;

 private:
  Routine CreaOggetti(std::function<void()> callback);
  // Null when the original is gone.
  SceneObject* CreaOggetto();

  std::vector<Ref<SceneObject>> oggettiPool;
  bool isBegun = false, inizializzato = false;
};
