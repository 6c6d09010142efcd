#pragma once

#include "engine/draw/Particles.h"
#include "engine/ui/RectPlace.h"

// Adds confetti to the screen after a win, behind everything except the screen's first child.
inline Particles& AddConfetti(SceneObject& screen, const Placement& placement) {
  // Effects are measured in units of the world. The number is valid for the app's own camera.
  constexpr float CANVAS_UNITS_IN_WORLD_UNIT = 133;
  SceneObject& confetti = AddElement(screen, "Confetti", placement);
  confetti.SetSiblingIndex(1);
  confetti.SetLocalScale(CANVAS_UNITS_IN_WORLD_UNIT);
  return confetti.Add<Particles>(Effects::Confetti());
}
