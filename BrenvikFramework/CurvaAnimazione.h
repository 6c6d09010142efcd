#pragma once

#include "engine/base/AnimationCurve.h"

enum class TipoCurvaAnimazione {
  Lineare,
  LineareInversa,
  Smooth,
  Esponenziale,
  Logaritmica,
  LogaritmicaInversa,
  BackOut,
  BackIn,
  Pulse,
};

// The framework's own curves, all from time 0 to time 1.
namespace CurvaAnimazione {

const AnimationCurve& Lineare();
const AnimationCurve& LineareInversa();
const AnimationCurve& Smooth();
// Starts slowly.
const AnimationCurve& Esponenziale();
// Ends slowly.
const AnimationCurve& Logaritmica();
const AnimationCurve& LogaritmicaInversa();
// Goes a fifth beyond its end and settles.
const AnimationCurve& BackOut();
// First draws back by a fifth.
const AnimationCurve& BackIn();
// Out and back again.
const AnimationCurve& Pulse();

// Returns Smooth for an unknown kind.
const AnimationCurve& TipoCurva(TipoCurvaAnimazione tipo);

}  // namespace CurvaAnimazione
