/*
 * Angles, rotations, centres, nearest objects and grid positions, all computed from the arguments
 * alone; where an empty list or a zero grid size leaves no answer, the functions log a message and
 * return a fallback.
 */
#include "BrenvikFramework/helpers/VectorHelpers.h"

namespace BrenvikFramework {

Vec3 Centroide(std::span<const Vec3> vettori) {
  if (vettori.empty()) EngineLog::Error("Centroide richiede un array di Vector3!");
  Vec3 sum;
  for (Vec3 v : vettori) sum += v;
  return vettori.empty() ? sum : sum / float(vettori.size());
}

float Angle360(Vec3 from, Vec3 to, Vec3 axis, bool antiorario) {
  float lengths = std::sqrt(from.LengthSquared() * to.LengthSquared());
  // Rounding can push the quotient just past 1, where acos gives NaN, hence the clamp. A zero
  // vector counts as an angle of 0.
  float cosine = lengths < 1e-15f ? 1 : std::clamp(from.Dot(to) / lengths, -1.f, 1.f);
  float degrees = std::acos(cosine) * (180 / std::numbers::pi_v<float>);
  if (axis.Dot(from.Cross(to)) < 0 && degrees > 0) degrees = 360 - degrees;
  // From x to y about z, the cross product points along z, so this gives 90 anticlockwise and 270
  // clockwise.
  return antiorario ? degrees : 360 - degrees;
}

Quaternion LookRotation(Vec3 forward, Vec3 up) {
  Quaternion facing = Quaternion::Between({0, 0, 1}, forward);
  // The twist about z is applied before `facing`, so it turns y towards `up` without moving z off
  // `forward`.
  float twist = std::atan2(-up.Dot(facing * Vec3{1, 0, 0}), up.Dot(facing * Vec3{0, 1, 0}));
  return facing * Quaternion::AroundZ(twist * 180 / std::numbers::pi_v<float>);
}

std::vector<Vec3> ConvertiInVector3(std::span<SceneObject* const> oggetti) {
  std::vector<Vec3> places;
  for (const SceneObject* object : oggetti) places.push_back(object->Position());
  return places;
}

SceneObject* TrovaPiuVicino(Vec3 posizione, std::span<SceneObject* const> oggetti) {
  if (oggetti.empty()) {
    EngineLog::Warning("TROVA PIU VICINO: hai passato un array vuoto");
    return nullptr;
  }
  return *std::ranges::min_element(
      oggetti, {}, [&](const SceneObject* object) { return (object->Position() - posizione).LengthSquared(); });
}

float Snap(float coordinata, float dimensioneGriglia, TipoSnap tipoSnap) {
  if (dimensioneGriglia == 0) {
    EngineLog::Error("SNAP: hai assegnato ZERO come dimensione griglia!");
    return coordinata;
  }
  float grid = std::abs(dimensioneGriglia), lines = coordinata / grid;
  switch (tipoSnap) {
    case TipoSnap::Floor:
      return std::floor(lines) * grid;
    case TipoSnap::Ceil:
      return std::ceil(lines) * grid;
    default:
      // Coordinate -3 on a grid of 2 lies at line -1.5; floor(-1) gives line -1, so the result is
      // -2.
      return std::floor(lines + 0.5f) * grid;
  }
}

}  // namespace BrenvikFramework
