/*
 * Fixes the axis of operations on vectors, so that callers need not pass it. The templates on
 * Vettore accept vectors of two or three dimensions, while the forms for Z take a Vec3, as a Vec2
 * has no such coordinate. The functions that choose one of two positions compare the coordinates
 * themselves; the others forward to the general form.
 */
#pragma once

#include "BrenvikFramework/helpers/VectorHelpers.h"

// The operations of VectorHelpers.h with the axis in their name.
namespace BrenvikFramework {

constexpr auto AggiungiX(Vettore auto v, float valore) { return Aggiungi(v, Asse::X, valore); }
constexpr auto AggiungiY(Vettore auto v, float valore) { return Aggiungi(v, Asse::Y, valore); }
constexpr Vec3 AggiungiZ(Vec3 v, float valore) { return Aggiungi(v, Asse::Z, valore); }

constexpr Vec3 AzzeraAsseX(Vec3 v) { return AzzeraAsse(v, Asse::X); }
constexpr Vec3 AzzeraAsseY(Vec3 v) { return AzzeraAsse(v, Asse::Y); }
constexpr Vec3 AzzeraAsseZ(Vec3 v) { return AzzeraAsse(v, Asse::Z); }

// InvertiY({1, 2, 3}) gives {1, -2, 3}.
constexpr auto InvertiX(Vettore auto v) { return InvertiComponente(v, Asse::X); }
constexpr auto InvertiY(Vettore auto v) { return InvertiComponente(v, Asse::Y); }
constexpr Vec3 InvertiZ(Vec3 v) { return InvertiComponente(v, Asse::Z); }

// The limits default to the range from 0 to 1: ClampaX({4, 4}) gives {1, 4}.
constexpr auto ClampaX(Vettore auto v, float minimo = 0, float massimo = 1) {
  return Limita(v, Asse::X, minimo, massimo);
}
constexpr auto ClampaY(Vettore auto v, float minimo = 0, float massimo = 1) {
  return Limita(v, Asse::Y, minimo, massimo);
}
constexpr Vec3 ClampaZ(Vec3 v, float minimo = 0, float massimo = 1) { return Limita(v, Asse::Z, minimo, massimo); }

// These take a Vec3 and, unlike Clampa, want both limits spelled out.
constexpr Vec3 LimitaX(Vec3 v, float minimo, float massimo) { return Limita(v, Asse::X, minimo, massimo); }
constexpr Vec3 LimitaY(Vec3 v, float minimo, float massimo) { return Limita(v, Asse::Y, minimo, massimo); }
constexpr Vec3 LimitaZ(Vec3 v, float minimo, float massimo) { return Limita(v, Asse::Z, minimo, massimo); }

// On equal coordinates the comparison fails and b is returned: for {1, 5} and {1, 6} that is {1,
// 6}.
constexpr Vec3 PrendiPosizioneConCoordinataMaggioreX(Vec3 a, Vec3 b) { return a.x > b.x ? a : b; }
constexpr Vec3 PrendiPosizioneConCoordinataMaggioreY(Vec3 a, Vec3 b) { return a.y > b.y ? a : b; }
constexpr Vec3 PrendiPosizioneConCoordinataMaggioreZ(Vec3 a, Vec3 b) { return a.z > b.z ? a : b; }

// These give the coordinate alone, not the position that it belongs to.
constexpr float PrendiCoordinataMaggioreX(Vec3 a, Vec3 b) { return PrendiCoordinataMaggiore(a, b, Asse::X); }
constexpr float PrendiCoordinataMaggioreY(Vec3 a, Vec3 b) { return PrendiCoordinataMaggiore(a, b, Asse::Y); }
constexpr float PrendiCoordinataMaggioreZ(Vec3 a, Vec3 b) { return PrendiCoordinataMaggiore(a, b, Asse::Z); }

// A tie goes to b here too, so with equal coordinates the larger and the smaller position are the
// same one.
constexpr Vec3 PrendiPosizioneConCoordinataMinoreX(Vec3 a, Vec3 b) { return a.x < b.x ? a : b; }
constexpr Vec3 PrendiPosizioneConCoordinataMinoreY(Vec3 a, Vec3 b) { return a.y < b.y ? a : b; }
constexpr Vec3 PrendiPosizioneConCoordinataMinoreZ(Vec3 a, Vec3 b) { return a.z < b.z ? a : b; }

constexpr float PrendiCoordinataMinoreX(Vec3 a, Vec3 b) { return PrendiCoordinataMinore(a, b, Asse::X); }
constexpr float PrendiCoordinataMinoreY(Vec3 a, Vec3 b) { return PrendiCoordinataMinore(a, b, Asse::Y); }
constexpr float PrendiCoordinataMinoreZ(Vec3 a, Vec3 b) { return PrendiCoordinataMinore(a, b, Asse::Z); }

}  // namespace BrenvikFramework
