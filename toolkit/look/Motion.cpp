/*
 * Turns pairs of Bézier control points into weighted two-key curves; each named curve is built at
 * its first use and then shared.
 */
#include "toolkit/look/Motion.h"

AnimationCurve Look::Bezier(Vec2 first, Vec2 second) {
  float in = 1 - second.x;
  // A tangent is the slope towards a control point and a weight its horizontal share. Out gets
  // slope 4 with weight 0.2 at the start, and slope 0 with weight 0.7 at the end.
  return {{.time = 0, .value = 0, .outTangent = first.y / first.x, .outWeight = first.x},
          {.time = 1, .value = 1, .inTangent = (1 - second.y) / in, .inWeight = in}};
}

const AnimationCurve& Look::Out() {
  static const AnimationCurve curve = Bezier({0.2f, 0.8f}, {0.3f, 1});
  return curve;
}

const AnimationCurve& Look::Back() {
  static const AnimationCurve curve = Bezier({0.3f, 1.35f}, {0.5f, 1});
  return curve;
}

const AnimationCurve& Look::In() {
  static const AnimationCurve curve = Bezier({0.5f, 0}, {0.9f, 0.4f});
  return curve;
}

const AnimationCurve& Look::InOut() {
  static const AnimationCurve curve = Bezier({0.45f, 0}, {0.55f, 1});
  return curve;
}
