#pragma once

#include "engine/base/AnimationCurve.h"
#include "engine/base/Math.h"

// How paper moves: quick starts, soft landings, a small overshoot only for things that appear.
namespace Look {

// From 0,0 to 1,1, drawn towards two points; each lies at a time between 0 and 1, without its ends.
AnimationCurve Bezier(Vec2 first, Vec2 second);

const AnimationCurve& Out();    // for what was set in motion by the player
const AnimationCurve& Back();   // goes a little too far, for what appears
const AnimationCurve& In();     // for what leaves; too steep at its end for a fade, which would break off
const AnimationCurve& InOut();  // for what moves on by itself

}  // namespace Look
