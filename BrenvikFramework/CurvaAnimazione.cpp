/*
 * Supplies constant curves, each built on the first call of its function and shared by reference
 * afterwards. A key holds time, value, incoming slope and outgoing slope, and for Pulse two
 * weights as well. The worked values below follow from cubic interpolation between the keys.
 */
#include "BrenvikFramework/CurvaAnimazione.h"

namespace CurvaAnimazione {

const AnimationCurve& Lineare() {
  static const AnimationCurve curve{{0, 0, 1, 1}, {1, 1, 1, 1}};
  return curve;
}

const AnimationCurve& LineareInversa() {
  static const AnimationCurve curve{{0, 1, 1, -1}, {1, 0, -1, 1}};
  return curve;
}

const AnimationCurve& Smooth() {
  static const AnimationCurve curve{{0, 0, 0, 0}, {1, 1, 0, 0}};
  return curve;
}

// These slopes give t squared, so half the time yields 0.25.
const AnimationCurve& Esponenziale() {
  static const AnimationCurve curve{{0, 0, 0, 0}, {1, 1, 2, 2}};
  return curve;
}

// This is 2t - t squared, so half the time yields 0.75.
const AnimationCurve& Logaritmica() {
  static const AnimationCurve curve{{0, 0, 2, 2}, {1, 1, 0, 0}};
  return curve;
}

const AnimationCurve& LogaritmicaInversa() {
  static const AnimationCurve curve{{0, 1, 0, 0}, {1, 0, -2, 2}};
  return curve;
}

// Peaks at about 1.2 near time 0.77, then falls back to 1.
const AnimationCurve& BackOut() {
  static const AnimationCurve curve{{0, 0, 2, 2}, {1, 1, -1.85f, -1.85f}};
  return curve;
}

const AnimationCurve& BackIn() {
  static const AnimationCurve curve{{0, 0, -1.85f, -1.85f}, {1, 1, 2, 2}};
  return curve;
}

// Reaches 1 at half time and ends at 0, so a tween along it returns to its start.
const AnimationCurve& Pulse() {
  static const AnimationCurve curve{
      {0, 0, 4.2f, 4.2f, 0, 0.1f}, {0.5f, 1, 0, 0, 0.333f, 0.333f}, {1, 0, -4.2f, -4.2f, 0.1f, 0}};
  return curve;
}

const AnimationCurve& TipoCurva(TipoCurvaAnimazione tipo) {
  // Without a default label, compilers can warn when a new kind is not handled here.
  switch (tipo) {
    case TipoCurvaAnimazione::Lineare:
      return Lineare();
    case TipoCurvaAnimazione::LineareInversa:
      return LineareInversa();
    case TipoCurvaAnimazione::Esponenziale:
      return Esponenziale();
    case TipoCurvaAnimazione::Logaritmica:
      return Logaritmica();
    case TipoCurvaAnimazione::LogaritmicaInversa:
      return LogaritmicaInversa();
    case TipoCurvaAnimazione::BackOut:
      return BackOut();
    case TipoCurvaAnimazione::BackIn:
      return BackIn();
    case TipoCurvaAnimazione::Pulse:
      return Pulse();
    case TipoCurvaAnimazione::Smooth:
      break;
  }
  return Smooth();
}

}  // namespace CurvaAnimazione
