#include "toolkit/look/PaperStrip.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "toolkit/look/Look.h"

namespace {

// In steps per second: the lowest speed of the end, and the additional speed for each step that it still has to go.
constexpr float SLOWEST = 8, CATCHING_UP = 22;
constexpr float SHADOW_DROP = 0.09f;  // relative to the thickness
constexpr float SHADOW_OPACITY = 0.2f;

}  // namespace

PaperStrip::PaperStrip(Color newColor, float thickness) : thickness(thickness) {
  color = newColor;
  catchesTouches = false;
}

void PaperStrip::RunThrough(std::vector<Vec2> newPoints) {
  auto common = std::ranges::mismatch(points, newPoints).in2 - newPoints.begin();
  stepsWanted = std::max(0.f, float(newPoints.size()) - 1);
  // If the strip has only become shorter, it keeps the old points, so that its end can run back along them.
  if (common == std::ssize(newPoints)) return;
  points = std::move(newPoints);
  stepsSeen = std::clamp(stepsSeen, 0.f, std::max(0.f, float(common) - 1));
  Cut();
}

void PaperStrip::Show(float steps) {
  stepsSeen = stepsWanted = steps;
  Cut();
}

void PaperStrip::OnFrame() {
  float missing = stepsWanted - stepsSeen;
  if (missing == 0) return;
  float steps = (SLOWEST + CATCHING_UP * std::abs(missing)) * Clock::Get().DeltaTime();
  stepsSeen += std::clamp(missing, -steps, steps);
  Cut();
}

void PaperStrip::Cut() {
  seen.clear();
  for (std::size_t i = 0; i < points.size() && float(i) < stepsSeen + 1; ++i) {
    float missing = float(i) - stepsSeen;
    seen.push_back(missing > 0 ? Lerp(points[i], points[i - 1], missing) : points[i]);
  }
  shadow = seen;
  for (Vec2& point : shadow) point.y -= thickness * SHADOW_DROP;
}

void PaperStrip::Draw(Painter& painter) const {
  if (seen.size() < 2) return;
  painter.DrawLine(shadow, thickness, Look::SHADOW.WithAlpha(SHADOW_OPACITY));
  painter.DrawLine(seen, thickness, color * tint);
}

PaperStrip& AddStrip(SceneObject& parent, Color color, float thickness, std::vector<Vec2> points) {
  auto& strip = AddElement(parent, "Strip", At(CENTER, {}, {})).Add<PaperStrip>(color, thickness);
  strip.RunThrough(std::move(points));
  return strip;
}
