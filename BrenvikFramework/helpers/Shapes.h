#pragma once

#include <vector>

#include "engine/core/SceneObject.h"

// An upright box in space between two corners, or between two objects that it follows.
class Box {
 public:
  Box(Vec3 verticeUno, Vec3 verticeDue) : vertici{verticeUno, verticeDue} {}
  Box(SceneObject& verticeUno, SceneObject& verticeDue) : transforms{verticeUno, verticeDue} {}

  Bounds Limiti() const;
  Vec3 Centro() const { return Limiti().Center(); }
  Vec3 GetDimensioni() const { return Limiti().Size(); }
  // Its sides belong to it.
  bool IsPositionInside(Vec3 position) const { return Clampa(position) == position; }
  Vec3 Clampa(Vec3 position) const;
  Vec3 Random() const;

 private:
  // Where an object is gone, its last place stays.
  mutable Vec3 vertici[2];
  Ref<SceneObject> transforms[2];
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

// Draws whole numbers by lot, each once before any comes again, and never the same twice in a row.
class RandomizerNonRipete {
 public:
  // Without `massimo` itself.
  RandomizerNonRipete(int minimo, int massimo);

  int Estrai();
  void ResettaNumeriEstratti();
  void SetNumeroComeGiaEstratto(int numero);
  bool HaEstrattoTuttiAlmenoUnaVolta() const { return haEstrattoTutti; }

 private:
  int minimo, massimo;
  std::vector<int> rimasti;
  std::optional<int> ultimo;
  bool haEstrattoTutti = false;
};
