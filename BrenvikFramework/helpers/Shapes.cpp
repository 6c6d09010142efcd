/*
 * Computes the corners and bounds of boxes, picks random points in boxes and spheres, and draws
 * whole numbers without early repeats. A box derives its data in one direction, from objects to
 * corners to bounds, or from bounds to corners when the bounds are given. Clampa and Random read
 * only the bounds, so they see a changed corner or a moved object only after Aggiorna. The number
 * drawer keeps a list of what is left in the round and refills it as soon as it is empty.
 */
#include "BrenvikFramework/helpers/Shapes.h"

#include <numeric>
#include <tuple>

#include "engine/base/Random.h"

using Chance = ::Random;

Box::Box(float xMinima, float xMassima, float yMinima, float yMassima, float zMinima, float zMassima)
    : xMinima(xMinima), xMassima(xMassima), yMinima(yMinima), yMassima(yMassima), zMinima(zMinima), zMassima(zMassima) {
  Aggiorna();
}

Box::Box(Vec3 verticeAngoloUno, Vec3 verticeAngoloDue)
    : tipoBox(TipoBox::Vertici), verticeAngoloUno(verticeAngoloUno), verticeAngoloDue(verticeAngoloDue) {
  Aggiorna();
}

Box::Box(SceneObject& verticeTransformUno, SceneObject& verticeTransformDue)
    : tipoBox(TipoBox::Transform), verticeTransformUno(verticeTransformUno), verticeTransformDue(verticeTransformDue) {
  Aggiorna();
}

void Box::Aggiorna() {
  // Must come before the bounds, which are computed from these corners.
  if (TipoTransform()) CalcolaVettoriVertici();
  if (!TipoCoordinate()) return CalcolaCoordinate();
  verticeAngoloUno = {xMassima, yMassima, zMassima};
  verticeAngoloDue = {xMinima, yMinima, zMinima};
}

void Box::CalcolaVettoriVertici() {
  if (!verticeTransformUno || !verticeTransformDue) return;
  verticeAngoloUno = verticeTransformUno->Position();
  verticeAngoloDue = verticeTransformDue->Position();
}

void Box::CalcolaCoordinate() {
  // The corners can come in any order: x values of 5 and 2 give the bounds 2 and 5.
  std::tie(xMinima, xMassima) = std::minmax(verticeAngoloUno.x, verticeAngoloDue.x);
  std::tie(yMinima, yMassima) = std::minmax(verticeAngoloUno.y, verticeAngoloDue.y);
  std::tie(zMinima, zMassima) = std::minmax(verticeAngoloUno.z, verticeAngoloDue.z);
}

Vec3 Box::Clampa(Vec3 p) const {
  using BrenvikFramework::Limita;
  return {Limita(p.x, xMinima, xMassima), Limita(p.y, yMinima, yMassima), Limita(p.z, zMinima, zMassima)};
}

Vec3 Box::Random() const {
  Chance& chance = Chance::Get();
  float x = chance.Range(xMinima, xMassima), y = chance.Range(yMinima, yMassima), z = chance.Range(zMinima, zMassima);
  return {x, y, z};
}

Vec3 Sfera::RandomInside() const {
  Vec3 direction = Chance::Get().OnUnitSphere();
  // The volume grows with the cube of the radius, so the cube root spreads the points evenly. A
  // draw of 0.125 gives half the radius, and half the radius holds an eighth of the volume.
  return origineSfera + direction * (raggioSfera * std::cbrt(Chance::Get().Value()));
}

Vec3 Sfera::RandomOn() const { return origineSfera + Chance::Get().OnUnitSphere() * raggioSfera; }

void RandomizerNonRipete::AggiornaLimiti(int newMinimo, int newMassimo) {
  minimo = newMinimo;
  massimo = newMassimo;
  ResettaNumeriEstratti();
}

void RandomizerNonRipete::ResettaNumeriEstratti() {
  // The limits 3 and 6 give 3, 4 and 5. An empty or reversed range still gives `minimo`, so there
  // is something to draw.
  rimasti.resize(std::max(massimo - minimo, 1));
  std::iota(rimasti.begin(), rimasti.end(), minimo);
}

int RandomizerNonRipete::Estrai() {
  // The last number can turn up again just after a refill, and is then drawn anew. With a single
  // number left there is no other choice, and the loop would never end.
  int number = Chance::Get().Element(rimasti);
  while (number == ultimo && rimasti.size() > 1) number = Chance::Get().Element(rimasti);
  SetNumeroComeGiaEstratto(number - minimo);
  ++estrazioni;
  ultimo = number;
  return number;
}

void RandomizerNonRipete::SetNumeroComeGiaEstratto(int indiceDaSegnare) {
  // Erases by value, so marking a number that is already gone changes nothing.
  std::erase(rimasti, minimo + indiceDaSegnare);
  if (!rimasti.empty()) return;
  haEstrattoTutti = true;
  // Refilling here, not at the next draw, means that Estrai never meets an empty list.
  ResettaNumeriEstratti();
}
