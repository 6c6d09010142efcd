#pragma once

#include <array>

#include "BrenvikFramework/PoolSystem.h"
#include "BrenvikFramework/Singleton.h"
#include "engine/draw/Sprite.h"

// Which rays of a burst are seen: the three that point upwards, all of them, or about every second one.
enum class TipoImpatto { Direzione, Radiale, RadialePiccolo };

// Rays that fly apart where something was hit. At its end it switches itself off, which gives it back to its pool.
class Impatto : public Component {
 public:
  TipoImpatto tipoImpatto = TipoImpatto::Radiale;
  std::array<Ref<Sprite>, 8> spicchi;
  Ref<SortingGroup> sortingGroup;

  void Play();
  void CambiaColore(Color colore);
  void SetSortingLayer(int numero) { sortingGroup->order = numero; }
  void AnimazioneConclusa() { Object().SetActive(false); }

 private:
  // From 0, the hit, to 1.
  void Show(float progress);
};

// Plays bursts for all games. With a `dimensione` of 1 the rays fly 2.4 units of the world.
//
//   VFXManager::Instance()->EsplosioneFrontView(TipoImpatto::Radiale, disc.Position(), Look::INK, 0.3f, 100);
class VFXManager : public SingletonIstanziabile<VFXManager> {
 public:
  Ref<PoolSystem> pool;
  Color coloreNero = Hex(0x1F2A4A);

  // The burst lies across `asseUp`, and its top points along `asseForward`. Nothing happens while all are in use.
  void Esplosione(TipoImpatto tipo, Vec3 posizione, Vec3 asseUp, Vec3 asseForward, Color colore, float dimensione,
                  int orderLayer);
  // Facing the camera, or lying on the ground; both are tilted by chance.
  void EsplosioneFrontView(TipoImpatto tipo, Vec3 posizione, Color colore, float dimensione, int orderLayer);
  void EsplosioneTopView(TipoImpatto tipo, Vec3 posizione, float dimensione, int orderLayer);
  void ResettaEsplosioni();
  // Always the same burst, for measuring what one costs.
  void ImpattoScenaPerformance();

  void OnCreate() override;
};
