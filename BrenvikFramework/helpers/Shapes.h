#pragma once

#include <vector>

#include "BrenvikFramework/helpers/VectorHelpers.h"
#include "engine/core/SceneObject.h"

// An axis-aligned box in space, given by two corners, two objects or its bounds. After changing some of its fields,
// call Aggiorna to update the others.
class Box {
 public:
  enum class TipoBox { Transform, Vertici, Coordinate };

  Box() = default;
  Box(float xMinima, float xMassima, float yMinima, float yMassima, float zMinima = 0, float zMassima = 0);
  Box(Vec3 verticeAngoloUno, Vec3 verticeAngoloDue);
  Box(SceneObject& verticeTransformUno, SceneObject& verticeTransformDue);

  // Which of the fields below are given.
  TipoBox tipoBox = TipoBox::Coordinate;
  Ref<SceneObject> verticeTransformUno, verticeTransformDue;
  Vec3 verticeAngoloUno, verticeAngoloDue;
  float xMinima = 0, xMassima = 0, yMinima = 0, yMassima = 0, zMinima = 0, zMassima = 0;

  bool TipoTransform() const { return tipoBox == TipoBox::Transform; }
  bool TipoVertici() const { return tipoBox == TipoBox::Vertici; }
  bool TipoCoordinate() const { return tipoBox == TipoBox::Coordinate; }

  // Computes the other fields from the given ones. If one of two given objects is gone, the last corners still count.
  void Aggiorna();
  float Width() const { return xMassima - xMinima; }
  float Height() const { return yMassima - yMinima; }
  float Depth() const { return zMassima - zMinima; }
  Vec3 GetDimensioni() const { return {Width(), Height(), Depth()}; }
  Vec3 GetCentro() const { return Lerp(verticeAngoloUno, verticeAngoloDue, 0.5f); }
  // The boundary counts as inside.
  bool IsPositionInside(Vec3 position) const { return Clampa(position) == position; }
  bool IsPositionOutside(Vec3 position) const { return !IsPositionInside(position); }
  Vec3 Clampa(Vec3 position) const;
  Vec3 Random() const;

 private:
  void CalcolaVettoriVertici();
  void CalcolaCoordinate();
};

struct Sfera {
  Vec3 origineSfera;
  float raggioSfera = 1;

  Vec3 RandomInside() const;
  Vec3 RandomOn() const;
};

struct Linea {
  Vec3 puntoA, puntoB;

  float Lunghezza() const { return (puntoB - puntoA).Length(); }
};

// Draws random whole numbers: each once before any comes again and, if there are several, never one twice in a row.
class RandomizerNonRipete {
 public:
  // `massimo` itself is excluded.
  RandomizerNonRipete(int minimo, int massimo) { AggiornaLimiti(minimo, massimo); }
  // The count of draws and the last number stay.
  void AggiornaLimiti(int newMinimo, int newMassimo);

  int Estrai();
  void ResettaNumeriEstratti();
  // The index of `minimo` is 0.
  void SetNumeroComeGiaEstratto(int indiceDaSegnare);
  int GetUltimoNumeroEstratto() const { return ultimo.value_or(0); }
  int GetNumeroEstrazioniEffettuate() const { return estrazioni; }
  bool HaEstrattoTuttiAlmenoUnaVolta() const { return haEstrattoTutti; }

 private:
  int minimo = 0, massimo = 0, estrazioni = 0;
  std::vector<int> rimasti;
  std::optional<int> ultimo;
  bool haEstrattoTutti = false;
};

namespace BrenvikFramework {

inline Vec3 ClampBox(Vec3 vettoreDaClampare, const Box& box) { return box.Clampa(vettoreDaClampare); }
inline bool IsInside(Vec3 posizione, const Box& box) { return box.IsPositionInside(posizione); }
inline bool IsInside(Vec3 posizione, const Sfera& sfera, bool superficieConsiderataInterno = true) {
  return IsInside(posizione, sfera.origineSfera, sfera.raggioSfera, superficieConsiderataInterno);
}

}  // namespace BrenvikFramework
