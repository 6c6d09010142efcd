#include "toolkit/look/PaperStrip.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "toolkit/look/Look.h"

namespace {

// Steps in a second: at least, and more for each that the end is behind.
constexpr float SLOWEST = 8, CATCHING_UP = 22;
constexpr float SHADOW_DROP = 0.09f;  // of the thickness
constexpr float SHADOW_OPACITY = 0.2f;

}  // namespace

PaperStrip::PaperStrip(Color newColor, float thickness) : thickness(thickness) {
  color = newColor;
  catchesTouches = false;
}

void PaperStrip::RunThrough(std::vector<Vec2> newPoints) {
  auto common = float(std::ranges::mismatch(points, newPoints).in1 - points.begin());
  points = std::move(newPoints);
  stepsSeen = std::max(0.f, std::min(stepsSeen, common - 1));
  stepsWanted = std::max(0.f, float(points.size()) - 1);
  Cut();
}

void PaperStrip::Show(float steps) {
  stepsSeen = stepsWanted = steps;
  Cut();
}

void PaperStrip::OnFrame() {
  if (stepsSeen >= stepsWanted) return;
  float speed = SLOWEST + CATCHING_UP * (stepsWanted - stepsSeen);
  stepsSeen = std::min(stepsWanted, stepsSeen + speed * Clock::Get().DeltaTime());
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
