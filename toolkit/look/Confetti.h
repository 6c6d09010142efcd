#pragma once

#include "engine/draw/Particles.h"
#include "engine/ui/RectPlace.h"

// For the screen of a win: behind all that it shows but its first child.
inline Particles& AddConfetti(SceneObject& screen, const Placement& placement) {
  // Effects are measured in units of the world, here as the app's own camera sees them.
  constexpr float CANVAS_UNITS_IN_WORLD_UNIT = 133;
  SceneObject& confetti = AddElement(screen, "Confetti", placement);
  confetti.SetSiblingIndex(1);
  confetti.SetLocalScale(CANVAS_UNITS_IN_WORLD_UNIT);
  return confetti.Add<Particles>(Effects::Confetti());
}
