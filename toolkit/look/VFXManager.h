#pragma once

#include <array>

#include "BrenvikFramework/PoolSystem.h"
#include "BrenvikFramework/Singleton.h"
#include "engine/draw/Sprite.h"

// The visible rays of a burst: the three that point upwards, all of them, or about half of them at random.
enum class TipoImpatto { Direzione, Radiale, RadialePiccolo };

// Rays that fly apart where something was hit. At its end it deactivates itself, which returns it to its pool.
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
  // `progress` goes from 0, at the hit, to 1.
  void Show(float progress);
};

// Plays bursts for all games. With a `dimensione` of 1, the rays reach 2.4 world units from the centre.
//
//   VFXManager::Instance()->EsplosioneFrontView(TipoImpatto::Radiale, disc.Position(), Look::INK, 0.3f, 100);
class VFXManager : public SingletonIstanziabile<VFXManager> {
 public:
  Ref<PoolSystem> pool;
  Color coloreNero = Hex(0x1F2A4A);

  // The burst is perpendicular to `asseUp`, and its top points along `asseForward`. Nothing happens if all bursts are
  // in use.
  void Esplosione(TipoImpatto tipo, Vec3 posizione, Vec3 asseUp, Vec3 asseForward, Color colore, float dimensione,
                  int orderLayer);
  // Show a burst that faces the camera, or that lies on the ground. Both are rotated at random.
  void EsplosioneFrontView(TipoImpatto tipo, Vec3 posizione, Color colore, float dimensione, int orderLayer);
  void EsplosioneTopView(TipoImpatto tipo, Vec3 posizione, float dimensione, int orderLayer);
  void ResettaEsplosioni();
  // Always plays the same burst, to measure the performance.
  void ImpattoScenaPerformance();

  void OnCreate() override;
};
