/*
 * Converts world points, and the steps that Trail records as its object moves, into the view's own
 * units and draws them as lines. Both Draw methods call SetPlaceToView first, because ToView
 * divides by the axes it sets.
 */
#include "engine/draw/Line.h"

#include "engine/base/Clock.h"
#include "engine/core/SceneObject.h"

namespace {

// An empty list for points that are projected onto the plane of the view. Its memory is reused.
std::vector<Vec2>& PointsOnView() {
  static std::vector<Vec2> points;
  points.clear();
  return points;
}

}  // namespace

void Line::Draw(Painter& painter) const {
  if (points.size() < 2) return;
  painter.SetPlaceToView();
  std::vector<Vec2>& onView = PointsOnView();
  for (Vec3 point : points) onView.push_back(painter.ToView(point));
  painter.DrawLine(onView, thickness, endThickness, color);
}

void Trail::OnAfterFrame() {
  double now = Clock::Get().Time();
  std::erase_if(*steps, [&](const Step& step) { return step.time < now - seconds; });
  // The first step after a pause starts a new line, so nothing is drawn across a jump.
  if (leavesMore) steps->push_back({Object().Position(), now, !wasLeaving});
  wasLeaving = leavesMore;
}

void Trail::Draw(Painter& painter) const {
  painter.SetPlaceToView();
  std::vector<Vec2>& onView = PointsOnView();
  double now = Clock::Get().Time();
  // With thickness 0.2 and 0.3 seconds, a step 0.15 seconds old is 0.1 thick.
  auto thicknessAt = [&](const Step& step) { return thickness * (1 - float((now - step.time) / seconds)); };
  for (std::size_t i = 0, first = 0; i < steps->size(); ++i) {
    const Step& step = (*steps)[i];
    onView.push_back(painter.ToView(step.place));
    bool isLast = i + 1 == steps->size() || (*steps)[i + 1].isFirst;
    if (!isLast) continue;
    if (onView.size() > 1) painter.DrawLine(onView, thicknessAt((*steps)[first]), thicknessAt(step), color);
    onView.clear();
    first = i + 1;
  }
}
