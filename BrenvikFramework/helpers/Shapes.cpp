#include "BrenvikFramework/helpers/Shapes.h"

#include <numeric>

#include "engine/base/Random.h"

using Chance = ::Random;

void Box::Aggiorna() {
  if (!transforms[0] || !transforms[1]) return;
  for (int i = 0; i < 2; ++i) vertici[i] = transforms[i]->Position();
}

Bounds Box::Limiti() const {
  Bounds bounds{vertici[0], vertici[0]};
  bounds.Include(vertici[1]);
  return bounds;
}

Vec3 Box::Clampa(Vec3 p) const {
  Bounds b = Limiti();
  return {std::clamp(p.x, b.min.x, b.max.x), std::clamp(p.y, b.min.y, b.max.y), std::clamp(p.z, b.min.z, b.max.z)};
}

Vec3 Box::Random() const {
  Bounds b = Limiti();
  Chance& chance = Chance::Get();
  float x = chance.Range(b.min.x, b.max.x), y = chance.Range(b.min.y, b.max.y), z = chance.Range(b.min.z, b.max.z);
  return {x, y, z};
}

Vec3 Sfera::RandomInside() const {
  Vec3 direction = Chance::Get().OnUnitSphere();
  return origineSfera + direction * (raggioSfera * std::cbrt(Chance::Get().Value()));
}

Vec3 Sfera::RandomOn() const { return origineSfera + Chance::Get().OnUnitSphere() * raggioSfera; }

void RandomizerNonRipete::AggiornaLimiti(int newMinimo, int newMassimo) {
  minimo = newMinimo;
  massimo = newMassimo;
  ResettaNumeriEstratti();
}

void RandomizerNonRipete::ResettaNumeriEstratti() {
  rimasti.resize(std::max(massimo - minimo, 1));
  std::iota(rimasti.begin(), rimasti.end(), minimo);
}

int RandomizerNonRipete::Estrai() {
  int number = Chance::Get().Element(rimasti);
  while (number == ultimo && rimasti.size() > 1) number = Chance::Get().Element(rimasti);
  SetNumeroComeGiaEstratto(number - minimo);
  ++estrazioni;
  ultimo = number;
  return number;
}

void RandomizerNonRipete::SetNumeroComeGiaEstratto(int indiceDaSegnare) {
  std::erase(rimasti, minimo + indiceDaSegnare);
  if (!rimasti.empty()) return;
  haEstrattoTutti = true;
  ResettaNumeriEstratti();
}
