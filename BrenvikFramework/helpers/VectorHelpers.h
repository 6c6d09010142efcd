#pragma once

#include <span>
#include <vector>

#include "engine/base/EngineLog.h"
#include "engine/core/SceneObject.h"

enum class Asse { X, Y, Z };
enum class Dimensioni { Dimensione2D, Dimensione3D };
enum class TipoSnap { Snap, Floor, Ceil };
enum class Direzione { Up, Down, Left, Right, Back, Front };

template <class T>
concept Vettore = std::is_same_v<T, Vec2> || std::is_same_v<T, Vec3>;

// Small operations on vectors. Those that change one axis return a new vector, unchanged if it lacks that axis.
namespace BrenvikFramework {

// Null for an axis that the vector does not have.
constexpr float* Componente(Vec2& v, Asse asse) { return asse == Asse::X ? &v.x : asse == Asse::Y ? &v.y : nullptr; }
constexpr float* Componente(Vec3& v, Asse asse) {
  return asse == Asse::X ? &v.x : asse == Asse::Y ? &v.y : asse == Asse::Z ? &v.z : nullptr;
}
constexpr float Coordinata(Vec3 v, Asse asse) { return asse == Asse::X ? v.x : asse == Asse::Y ? v.y : v.z; }
constexpr Vec3 Versore(Asse asse) {
  return {asse == Asse::X ? 1.f : 0, asse == Asse::Y ? 1.f : 0, asse == Asse::Z ? 1.f : 0};
}

// ---- One component ----

template <Vettore V>
constexpr V Modifica(V v, Asse asse, float valore) {
  if (float* componente = Componente(v, asse)) *componente = valore;
  return v;
}
template <Vettore V>
constexpr V ModificaX(V v, float valore) {
  return Modifica(v, Asse::X, valore);
}
template <Vettore V>
constexpr V ModificaY(V v, float valore) {
  return Modifica(v, Asse::Y, valore);
}
constexpr Vec3 ModificaZ(Vec3 v, float valore) { return Modifica(v, Asse::Z, valore); }

template <Vettore V>
constexpr V Aggiungi(V v, Asse asse, float valore) {
  if (float* componente = Componente(v, asse)) *componente += valore;
  return v;
}
constexpr Vec3 AzzeraAsse(Vec3 v, Asse asse = Asse::Z) { return Modifica(v, asse, 0); }
template <Vettore V>
constexpr V InvertiComponente(V v, Asse asse) {
  float* componente = Componente(v, asse);
  if (componente) *componente = -*componente;
  if (!componente && std::is_same_v<V, Vec2>) EngineLog::Warning("Non posso invertire la Z in un Vector2!");
  return v;
}
constexpr auto Inverti(Vettore auto v) { return -v; }
template <Vettore V>
constexpr V Moltiplica(V uno, V due) {
  return uno * due;
}
// If the minimum is above the maximum, numbers below the minimum become the minimum, and all others the maximum.
constexpr float Limita(float numero, float minimo, float massimo) {
  return numero < minimo ? minimo : numero > massimo ? massimo : numero;
}
template <Vettore V>
constexpr V Limita(V v, Asse asse, float minimo, float massimo) {
  if (float* componente = Componente(v, asse)) *componente = Limita(*componente, minimo, massimo);
  return v;
}
template <Vettore V>
constexpr V ClampaComponenti(V v, float minimo = 0, float massimo = 1) {
  for (Asse asse : {Asse::X, Asse::Y, Asse::Z}) v = Limita(v, asse, minimo, massimo);
  return v;
}
template <Vettore V>
constexpr V Abs(V v) {
  for (Asse asse : {Asse::X, Asse::Y, Asse::Z}) {
    if (float* componente = Componente(v, asse); componente && *componente < 0) *componente = -*componente;
  }
  return v;
}

// ---- Between two and three dimensions ----

constexpr Vec2 ToVector2(Vec3 v, Asse asseDaEliminare = Asse::Z) {
  switch (asseDaEliminare) {
    case Asse::X:
      return {v.y, v.z};
    case Asse::Y:
      return {v.x, v.z};
    case Asse::Z:
      return {v.x, v.y};
  }
  return {};
}
// With 0 on the new axis.
constexpr Vec3 ToVector3(Vec2 v, Asse asseDaAggiungere = Asse::Z) {
  switch (asseDaAggiungere) {
    case Asse::X:
      return {0, v.x, v.y};
    case Asse::Y:
      return {v.x, 0, v.y};
    case Asse::Z:
      return {v.x, v.y, 0};
  }
  return {};
}

// ---- Measures ----

inline float Distanza2D(Vec3 a, Vec3 b, Asse asseDaEscludere = Asse::Z) {
  return AzzeraAsse(a - b, asseDaEscludere).Length();
}
constexpr Vec3 PuntoMedio(Vec3 uno, Vec3 due) { return Lerp(uno, due, 0.5f); }
// The centre of all points. Without any, logs an error and returns the origin.
Vec3 Centroide(std::span<const Vec3> vettori);

// The angle from one direction to another about an axis, in degrees: clockwise above 0 and up to 360, anticlockwise
// from 0 to below 360.
float Angle360(Vec3 from, Vec3 to, Vec3 axis, bool antiorario = false);
constexpr float Angolo360ToSigned(float angolo) { return angolo > 180 ? angolo - 360 : angolo; }
constexpr float AngoloSignedTo360(float angolo) { return angolo < 0 ? angolo + 360 : angolo; }

inline bool IsUgualeApprossivamente(Vec3 uno, Vec3 due, float differenzaMassima) {
  return (uno - due).Length() <= differenzaMassima;
}
// Each axis with its own tolerance.
constexpr bool IsUgualeApprossivamente(Vec3 uno, Vec3 due, Vec3 differenzeMassime = {0.1f, 0.1f, 0.1f}) {
  Vec3 apart = Abs(uno - due), most = Abs(differenzeMassime);
  return apart.x <= most.x && apart.y <= most.y && apart.z <= most.z;
}
constexpr Direzione Inverso(Direzione direzione) {
  int numero = int(direzione);
  return numero < 0 || numero > 5 ? Direzione::Up : Direzione(numero ^ 1);
}
// Turns z onto `forward`, and y as near to `up` as that allows.
Quaternion LookRotation(Vec3 forward, Vec3 up = {0, 1, 0});
inline bool IsInside(Vec3 posizione, Vec3 centroSfera, float raggioSfera, bool superficieConsiderataInterno = true) {
  float distanza = (posizione - centroSfera).Length();
  return distanza < raggioSfera || (superficieConsiderataInterno && distanza == raggioSfera);
}

// ---- The greater or smaller of two along an axis; the second when they are equal ----

constexpr Vec3 PrendiPosizioneConCoordinataMaggiore(Vec3 uno, Vec3 due, Asse asse) {
  return Componente(uno, asse) && Coordinata(uno, asse) > Coordinata(due, asse) ? uno : due;
}
constexpr Vec3 PrendiPosizioneConCoordinataMinore(Vec3 uno, Vec3 due, Asse asse) {
  return Componente(uno, asse) && Coordinata(uno, asse) < Coordinata(due, asse) ? uno : due;
}
constexpr float PrendiCoordinataMaggiore(Vec3 uno, Vec3 due, Asse asse) {
  return std::max(Coordinata(uno, asse), Coordinata(due, asse));
}
constexpr float PrendiCoordinataMinore(Vec3 uno, Vec3 due, Asse asse) {
  return std::min(Coordinata(uno, asse), Coordinata(due, asse));
}

// The positions of the objects in the world.
std::vector<Vec3> ConvertiInVector3(std::span<SceneObject* const> oggetti);
// The nearest object, the first one if several are equally near; null for an empty list.
SceneObject* TrovaPiuVicino(Vec3 posizione, std::span<SceneObject* const> oggetti);
template <class T>
requires std::is_base_of_v<Component, T> SceneObject* TrovaPiuVicino(Vec3 posizione,
                                                                     const std::vector<T*>& componenti) {
  std::vector<SceneObject*> oggetti;
  for (const T* componente : componenti) oggetti.push_back(&componente->Object());
  return TrovaPiuVicino(posizione, std::span<SceneObject* const>(oggetti));
}

// ---- On a grid ----

// A number half-way between two grid lines is rounded up, also below 0.
float Snap(float coordinata, float dimensioneGriglia, TipoSnap tipoSnap = TipoSnap::Snap);
inline Vec2 Snap(Vec2 punto, float dimensioneGrigliaX, float dimensioneGrigliaY, TipoSnap tipoSnap = TipoSnap::Snap) {
  return {Snap(punto.x, dimensioneGrigliaX, tipoSnap), Snap(punto.y, dimensioneGrigliaY, tipoSnap)};
}
inline Vec3 Snap(Vec3 punto, Vec3 dimensioneGriglia, TipoSnap tipoSnap = TipoSnap::Snap) {
  return {Snap(punto.x, dimensioneGriglia.x, tipoSnap), Snap(punto.y, dimensioneGriglia.y, tipoSnap),
          Snap(punto.z, dimensioneGriglia.z, tipoSnap)};
}

}  // namespace BrenvikFramework
