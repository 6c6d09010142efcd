#pragma once

#include <functional>
#include <span>

#include "BrenvikFramework/helpers/Shapes.h"
#include "engine/base/AnimationCurve.h"
#include "engine/base/Random.h"

enum class TipoIncremento { Loop, Clamp };
enum class TipoPosizioneRandom { InsideBox, InsideSphere, OnSphere };

// Small operations on numbers and random values.
namespace BrenvikFramework {

// ---- Numbers ----

// Maps a number from one interval to another, also beyond their ends.
constexpr float Remap(float valore, float minimoOriginale, float massimoOriginale, float minimoNuovo,
                      float massimoNuovo) {
  return (valore - minimoOriginale) / (massimoOriginale - minimoOriginale) * (massimoNuovo - minimoNuovo) + minimoNuovo;
}
// The bounds can be given in any order.
constexpr bool IsCompreso(float numero, float uno, float due, bool ancheUguale = true) {
  float minimo = std::min(uno, due), massimo = std::max(uno, due);
  return ancheUguale ? numero >= minimo && numero <= massimo : numero > minimo && numero < massimo;
}
inline constexpr auto& Remappa = Remap;
constexpr float Clamp(float numero, float minimo, float massimo) { return Limita(numero, minimo, massimo); }
constexpr float Abs(float numero) { return numero < 0 ? -numero : numero; }
// Never negative.
inline float Modulo(float numero, float numeroDaDividere) { return std::fmod(Abs(numero), numeroDaDividere); }
constexpr float OneMinus(float numero) { return 1 - numero; }
constexpr int Segno(float numero) { return (numero > 0) - (numero < 0); }
// 0 is the opposite of both positive and negative numbers.
constexpr bool HaSegnoOpposto(float primo, float secondo) { return Segno(primo) != Segno(secondo); }
constexpr bool IsPari(int numero) { return numero % 2 == 0; }
constexpr bool IsDispari(int numero) { return !IsPari(numero); }
constexpr bool InvertiBooleana(bool variabile, bool devoInvertirla = true) { return variabile != devoInvertirla; }
constexpr bool IsUgualeApprossivamente(float numero, float valore, float differenzaMassima = 0.1f) {
  return IsCompreso(numero, valore - differenzaMassima, valore + differenzaMassima);
}
// Interpolates from x to y, and never goes beyond.
inline float Lerpa(Vec2 intervallo, float parametro, const AnimationCurve& curva = {}) {
  return Lerp(intervallo.x, intervallo.y, Clamp(curva ? curva.Evaluate(parametro) : parametro, 0, 1));
}
// The next number below `tettoMassimo`. After the last one, Loop starts again at `tettoMinimo`, and Clamp stays.
constexpr int Incrementa(int& numero, int tettoMassimo, TipoIncremento tipo = TipoIncremento::Loop,
                         int tettoMinimo = 0) {
  if (numero < tettoMassimo - 1) return ++numero;
  return numero = tipo == TipoIncremento::Loop ? tettoMinimo : tettoMassimo - 1;
}
constexpr int Decrementa(int& numero, int tettoMassimo, TipoIncremento tipo = TipoIncremento::Loop,
                         int tettoMinimo = 0) {
  if (numero > tettoMinimo) return --numero;
  return numero = tipo == TipoIncremento::Loop ? tettoMassimo - 1 : tettoMinimo;
}

// ---- Chance ----

inline float RandomIntervallo(Vec2 intervallo) { return Random::Get().Range(intervallo.x, intervallo.y); }
// y itself is excluded.
inline int RandomIntero(Vec2Int intervallo) { return Random::Get().Range(intervallo.x, intervallo.y); }
inline Vec3 RandomInsideBox(const Box& box) { return box.Random(); }
inline Vec3 RandomInsideBox(float xMinima, float xMassima, float yMinima, float yMassima, float zMinima = 0,
                            float zMassima = 0) {
  return Box(xMinima, xMassima, yMinima, yMassima, zMinima, zMassima).Random();
}
inline Vec3 RandomInsideBox(Vec3 verticeUno, Vec3 verticeDue) { return Box(verticeUno, verticeDue).Random(); }
inline Vec3 RandomInsideSphere(const Sfera& sfera) { return sfera.RandomInside(); }
inline Vec3 RandomInsideSphere(Vec3 origineSfera, float raggioSfera) {
  return Sfera{origineSfera, raggioSfera}.RandomInside();
}
inline Vec3 RandomOnSphere(const Sfera& sfera) { return sfera.RandomOn(); }
inline Vec3 RandomOnSphere(Vec3 origineSfera, float raggioSfera) { return Sfera{origineSfera, raggioSfera}.RandomOn(); }
// Maps a uniform random number through the curve: where the curve is flat, numbers are frequent.
inline float RandomCurva(float minimo, float massimo, const AnimationCurve& curvaDistribuzione) {
  return Lerp(minimo, massimo, curvaDistribuzione.Evaluate(Random::Get().Value()));
}
// A random number other than `numeroDaEscludere`; `minimo` when `tentativiMassimi` draws have given no other.
int RandomEscludiNumero(int minimo, int massimo, int numeroDaEscludere, int tentativiMassimi = 100);
// A place in the box farther than `raggio` from all of the given ones; the origin, and a line in the log, when none is
// found.
Vec3 RandomInsideBox(std::span<const Vec3> posizioniDaNonIntersecare, float raggio, const Box& box,
                     int tentativiMassimi = 100);
inline Vec3 RandomInsideBox(Vec3 posizioneDaNonIntersecare, float raggio, const Box& box, int tentativiMassimi = 100) {
  return RandomInsideBox(std::span(&posizioneDaNonIntersecare, 1), raggio, box, tentativiMassimi);
}
// Finds `numero` places that are at least `distanzaMinima` apart; fewer when it finds no room for more.
std::vector<Vec3> GeneraPosizioniCasuali(int numero, float distanzaMinima, const std::function<Vec3()>& posizione,
                                         int tentativiMassimi = 100);
inline std::vector<Vec3> RandomInsideBox(int numero, float distanzaMinima, const Box& box, int tentativiMassimi = 100) {
  return GeneraPosizioniCasuali(
      numero, distanzaMinima, [&] { return box.Random(); }, tentativiMassimi);
}
inline std::vector<Vec3> RandomInsideSphere(int numero, float distanzaMinima, const Sfera& sfera,
                                            int tentativiMassimi = 100) {
  return GeneraPosizioniCasuali(
      numero, distanzaMinima, [&] { return sfera.RandomInside(); }, tentativiMassimi);
}
inline std::vector<Vec3> RandomOnSphere(int numero, float distanzaMinima, const Sfera& sfera,
                                        int tentativiMassimi = 100) {
  return GeneraPosizioniCasuali(
      numero, distanzaMinima, [&] { return sfera.RandomOn(); }, tentativiMassimi);
}
// Logs a warning and returns no places when the shape for `tipoPosizioneRandom` is missing.
std::vector<Vec3> GeneraPosizioniCasuali(int numero, float distanzaMinima, TipoPosizioneRandom tipoPosizioneRandom,
                                         const std::optional<Sfera>& sfera = {}, const std::optional<Box>& box = {},
                                         int tentativiMassimi = 100);
// A random index, drawn with the given percentages. These are scaled in place so that their sum is about 1. If all are
// 0, the index is 0.
std::size_t IndiceCasuale(std::size_t count, std::span<float> percentuali);
template <class T>
const T& ValoreCasuale(const std::vector<T>& valoriPossibili, std::span<float> percentuali) {
  return valoriPossibili.at(IndiceCasuale(valoriPossibili.size(), percentuali));
}

}  // namespace BrenvikFramework
