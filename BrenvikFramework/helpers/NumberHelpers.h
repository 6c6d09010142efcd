#pragma once

#include <functional>
#include <span>

#include "BrenvikFramework/helpers/Shapes.h"
#include "engine/base/AnimationCurve.h"
#include "engine/base/Random.h"

enum class TipoIncremento { Loop, Clamp };

// Small operations on numbers, chance and lists beyond those of the standard library and of Random.
namespace BrenvikFramework {

// ---- Numbers ----

// From one interval to another, also beyond its ends.
constexpr float Remap(float valore, float minimoOriginale, float massimoOriginale, float minimoNuovo,
                      float massimoNuovo) {
  return (valore - minimoOriginale) / (massimoOriginale - minimoOriginale) * (massimoNuovo - minimoNuovo) + minimoNuovo;
}
// The bounds in any order.
constexpr bool IsCompreso(float numero, float uno, float due, bool ancheUguale = true) {
  float minimo = std::min(uno, due), massimo = std::max(uno, due);
  return ancheUguale ? numero >= minimo && numero <= massimo : numero > minimo && numero < massimo;
}
// The next number below `tettoMassimo`; after the last one the first again, or the last for ever.
constexpr int Incrementa(int& numero, int tettoMassimo, TipoIncremento tipo = TipoIncremento::Loop,
                         int tettoMinimo = 0) {
  if (++numero >= tettoMassimo) numero = tipo == TipoIncremento::Loop ? tettoMinimo : tettoMassimo - 1;
  return numero;
}
constexpr int Decrementa(int& numero, int tettoMassimo, TipoIncremento tipo = TipoIncremento::Loop,
                         int tettoMinimo = 0) {
  if (--numero < tettoMinimo) numero = tipo == TipoIncremento::Loop ? tettoMassimo - 1 : tettoMinimo;
  return numero;
}

// ---- Chance ----

// Numbers come as often as the curve says.
inline float RandomCurva(float minimo, float massimo, const AnimationCurve& curvaDistribuzione) {
  return Lerp(minimo, massimo, curvaDistribuzione.Evaluate(Random::Get().Value()));
}
// `minimo` when there is no other.
int RandomEscludiNumero(int minimo, int massimo, int numeroDaEscludere);
// A place in the box farther than `raggio` from all of the given ones; the origin, and a line in the log, when none is
// found.
Vec3 RandomInsideBox(const Box& box, std::span<const Vec3> posizioniDaNonIntersecare, float raggio,
                     int tentativiMassimi = 100);
// So many places, none nearer to another than allowed; fewer when there is no room for more.
std::vector<Vec3> GeneraPosizioniCasuali(int numero, float distanzaMinima, const std::function<Vec3()>& posizione,
                                         int tentativiMassimi = 100);
// One of the values, as often as its share of all percentages.
template <class T>
const T& ValoreCasuale(const std::vector<T>& valoriPossibili, std::span<const float> percentuali) {
  float sum = 0;
  for (float share : percentuali) sum += share;
  float drawn = Random::Get().Value() * sum;
  for (std::size_t i = 0; i < std::min(valoriPossibili.size(), percentuali.size()); ++i) {
    if (drawn < percentuali[i]) return valoriPossibili[i];
    drawn -= percentuali[i];
  }
  return valoriPossibili.front();
}

// ---- Lists ----

// Moves everything by one place. What falls out comes in again at the other end, or an empty value does.
template <class List>
void Shift(List& list, bool loop = false, bool indietreggia = false) {
  auto begin = std::begin(list), end = std::end(list);
  if (begin == end) return;
  if (!loop) *(indietreggia ? begin : std::prev(end)) = {};
  std::rotate(begin, indietreggia ? std::next(begin) : std::prev(end), end);
}

}  // namespace BrenvikFramework
