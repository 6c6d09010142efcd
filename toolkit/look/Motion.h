#pragma once

#include "engine/base/AnimationCurve.h"
#include "engine/base/Math.h"

// Curves for the app's movements: quick starts, soft landings, and a small overshoot only for things that appear.
namespace Look {

// A Bézier curve from 0,0 to 1,1 with these control points. The x of both must be more than 0 and less than 1.
AnimationCurve Bezier(Vec2 first, Vec2 second);

const AnimationCurve& Out();    // for movements that the player causes
const AnimationCurve& Back();   // overshoots slightly, for things that appear
const AnimationCurve& In();     // for things that disappear, but not for fades, which would end abruptly
const AnimationCurve& InOut();  // for movements that the player doesn't cause

}  // namespace Look
