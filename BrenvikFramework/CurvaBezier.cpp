/*
 * Computes points on a cubic curve, refreshing the control points from their objects before each
 * reading.
 */
#include "BrenvikFramework/CurvaBezier.h"

void CurvaBezier::Aggiorna() {
  for (int i = 0; i < 4; ++i) {
    if (transforms[i]) punti[i] = transforms[i]->Position();
  }
}

Vec3 CurvaBezier::GetPosizione(float t) {
  Aggiorna();
  float r = 1 - t;
  // The four weights add up to 1; at t = 0.5 they are 0.125, 0.375, 0.375 and 0.125.
  return punti[0] * (r * r * r) + punti[1] * (3 * r * r * t) + punti[2] * (3 * r * t * t) + punti[3] * (t * t * t);
}

void CurvaBezier::AssegnaTransform(SceneObject* puntoIniziale, SceneObject* manigliaIniziale,
                                   SceneObject* manigliaFinale, SceneObject* puntoFinale) {
  transforms = {puntoIniziale, manigliaIniziale, manigliaFinale, puntoFinale};
  Aggiorna();
}

std::vector<Vec3> CurvaBezier::Disegna(int risoluzione) {
  std::vector<Vec3> line;
  // A resolution of 5 reads t at 0, 0.25, 0.5, 0.75 and 1. With 1, the divisor stays at 1 and only
  // the start is returned; with 0 or less, nothing is.
  for (int i = 0; i < risoluzione; ++i) line.push_back(GetPosizione(float(i) / float(std::max(risoluzione - 1, 1))));
  return line;
}
