/*
 * Draws random numbers, points and weighted indices. Points that must keep their distance are
 * found by drawing and rejecting, with tentativiMassimi limiting the tries, so crowded input ends
 * in a fallback or a shorter list instead of an endless loop.
 */
#include "BrenvikFramework/helpers/NumberHelpers.h"

#include <numeric>
#include "engine/base/EngineLog.h"

namespace BrenvikFramework {

int RandomEscludiNumero(int minimo, int massimo, int numeroDaEscludere, int tentativiMassimi) {
  for (int i = 0; i < tentativiMassimi; ++i) {
    int number = Random::Get().Range(minimo, massimo);
    if (number != numeroDaEscludere) return number;
  }
  // Reached when each draw hit the excluded number or no tries were allowed.
  return minimo;
}

Vec3 RandomInsideBox(std::span<const Vec3> posizioniDaNonIntersecare, float raggio, const Box& box,
                     int tentativiMassimi) {
  for (int i = 0; i < tentativiMassimi; ++i) {
    Vec3 place = box.Random();
    // A point exactly raggio away is still rejected. Without obstacles the first draw is accepted.
    auto isFarther = [&](Vec3 other) { return (other - place).Length() > raggio; };
    if (std::ranges::all_of(posizioniDaNonIntersecare, isFarther)) return place;
  }
  EngineLog::Warning("RANDOM INSIDE BOX: non trovo punti che non intersechino gli ostacoli");
  return {};
}

std::vector<Vec3> GeneraPosizioniCasuali(int numero, float distanzaMinima, const std::function<Vec3()>& posizione,
                                         int tentativiMassimi) {
  std::vector<Vec3> places;
  for (int attempt = 0; int(places.size()) < numero && attempt <= tentativiMassimi; ++attempt) {
    Vec3 place = posizione();
    auto isTooNear = [&](Vec3 other) { return (other - place).Length() < distanzaMinima; };
    if (std::ranges::any_of(places, isTooNear)) continue;
    places.push_back(place);
    // The loop's increment turns this into 0, so the tries count anew for each place. With
    // tentativiMassimi 2, a place gets up to three.
    attempt = -1;
  }
  return places;
}

std::vector<Vec3> GeneraPosizioniCasuali(int numero, float distanzaMinima, TipoPosizioneRandom tipoPosizioneRandom,
                                         const std::optional<Sfera>& sfera, const std::optional<Box>& box,
                                         int tentativiMassimi) {
  // Has to come before the switch, which dereferences the chosen shape.
  if (tipoPosizioneRandom == TipoPosizioneRandom::InsideBox ? !box : !sfera) {
    EngineLog::Warning("RANDOM: Non hai specificato la forma geometrica corretta!");
    return {};
  }
  switch (tipoPosizioneRandom) {
    case TipoPosizioneRandom::InsideBox:
      return RandomInsideBox(numero, distanzaMinima, *box, tentativiMassimi);
    case TipoPosizioneRandom::InsideSphere:
      return RandomInsideSphere(numero, distanzaMinima, *sfera, tentativiMassimi);
    case TipoPosizioneRandom::OnSphere:
      return RandomOnSphere(numero, distanzaMinima, *sfera, tentativiMassimi);
  }
  return {};
}

std::size_t IndiceCasuale(std::size_t count, std::span<float> percentuali) {
  if (count != percentuali.size()) {
    EngineLog::Error("VALORE CASUALE: imposta tanti valori quante percentuali!");
    return 0;
  }
  float sum = std::accumulate(percentuali.begin(), percentuali.end(), 0.f);
  // Avoids a division by zero and also covers empty input, where 0 is no valid index.
  if (sum == 0) return 0;
  if (!IsUgualeApprossivamente(sum, 1, 0.01f)) {
    // Changes the caller's array: 1 and 3 become 0.25 and 0.75.
    for (float& share : percentuali) share /= sum;
  }
  float drawn = Random::Get().Value();
  for (std::size_t i = 0; i < count; ++i) {
    // With shares 0.25 and 0.75, a draw of 0.6 passes the first, leaves 0.35 and picks index 1.
    if (drawn < percentuali[i]) return i;
    drawn -= percentuali[i];
  }
  // Rounding, or a sum slightly below 1, can leave the draw beyond the last share.
  return 0;
}

}  // namespace BrenvikFramework
