#pragma once

#include <array>
#include <vector>

#include "engine/core/SceneObject.h"

// A cubic Bézier curve in space, given by four points or by four scene objects that it follows.
class CurvaBezier {
 public:
  CurvaBezier() = default;
  CurvaBezier(Vec3 puntoIniziale, Vec3 manigliaIniziale, Vec3 manigliaFinale, Vec3 puntoFinale)
      : punti{puntoIniziale, manigliaIniziale, manigliaFinale, puntoFinale} {}
  CurvaBezier(SceneObject* puntoIniziale, SceneObject* manigliaIniziale, SceneObject* manigliaFinale,
              SceneObject* puntoFinale) {
    AssegnaTransform(puntoIniziale, manigliaIniziale, manigliaFinale, puntoFinale);
  }

  // Updates the points from the present positions of the objects. Reading the path does that, too.
  void Aggiorna();
  Vec3 GetPosizione(float percentuale);
  void AssegnaTransform(SceneObject* puntoIniziale, SceneObject* manigliaIniziale, SceneObject* manigliaFinale,
                        SceneObject* puntoFinale);
  // Points along the path, both ends included.
  std::vector<Vec3> Disegna(int risoluzione);

  // Start, handle of the start, handle of the end, end. Where a transform is set, its position replaces the point.
  std::array<Vec3, 4> punti;
  std::array<Ref<SceneObject>, 4> transforms;
};
