/*
 * Puts the points of a drag on the canvas and covers the bends and the end of the line with
 * circles. ShowLine converts the points first, because the circles are placed at the converted
 * ones. Circles go back and forth between the list of a line and a shared cache, and the prefab is
 * copied only when both have none left.
 */
#include "toolkit/touch/DragLine.h"

#include "engine/draw/Camera.h"
#include "foundation/Enforce.h"
#include "foundation/ListExtensions.h"

namespace {

// Relative to the line's thickness, as a circle of the full width would be visible beside the line.
constexpr float CIRCLE_SIZE = 0.975f;

// Compares the step to a point with the step after it, so `i` must be at least 1. From (0,0) over
// (1,0) to (2,0) the change is (0,0), which is no bend; going on to (1,1) instead gives (-1,1),
// which is one.
bool IsBendOrEnd(const std::vector<Vec2>& points, std::size_t i) {
  if (i + 1 == points.size()) return true;
  Vec2 change = (points[i + 1] - points[i]) - (points[i] - points[i - 1]);
  return std::abs(change.x) >= 0.001f || std::abs(change.y) >= 0.001f;
}

}  // namespace

Vec2 DragLine::AdjustPoint(Vec2 p) const {
  Camera* camera = Camera::Main();
  return Enforce::NotNull(camera) ? canvas->FromPixel(camera->WorldToPixel(p).XY()) : p;
}

void DragLine::ShowLine(std::span<const Vec2> points) {
  if (!lineRenderer) return;
  lineRenderer->points.clear();
  for (Vec2 p : points) lineRenderer->points.push_back(AdjustPoint(p));
  if (circlePrefab) AddCirclesToCornersAndEnds(canvas->Object(), *lineRenderer, circles);
}

void DragLine::AddCirclesToCornersAndEnds(SceneObject& parent, const Polyline& renderer,
                                          std::vector<Ref<Image>>& circlesList) {
  // Drops the references to circles that were destroyed meanwhile, since the loop dereferences
  // every entry it reuses.
  std::erase(circlesList, Ref<Image>());
  std::size_t used = 0;
  // Starts at 1, so the first point of the line gets no circle.
  for (std::size_t i = 1; i < renderer.points.size(); ++i) {
    if (!IsBendOrEnd(renderer.points, i)) continue;
    if (used == circlesList.size()) circlesList.emplace_back(GetCircle(parent));
    Image& circle = *circlesList[used++];
    circle.Place().SetAnchoredPosition(renderer.points[i]);
    circle.Place().SetSize(Vec2{1, 1} * renderer.thickness * CIRCLE_SIZE);
    circle.color = renderer.color;
    // A circle from the cache was hidden by FreeCircles.
    circle.Object().SetActive(true);
  }
  while (circlesList.size() > used) FreeCircles({ListExtensions::RemoveLast(circlesList)});
}

void DragLine::FreeCircles(const std::vector<Ref<Image>>& circlesList) {
  for (const Ref<Image>& circle : circlesList) {
    if (!circle) continue;
    circle->Object().SetActive(false);
    circlesCache.push_back(circle);
  }
}

Image& DragLine::GetCircle(SceneObject& parent) {
  // A circle is destroyed together with the object to which it was last added.
  std::erase(circlesCache, Ref<Image>());
  if (circlesCache.empty()) return *circlePrefab->Object().CopyTo(&parent, {}).Get<Image>();
  Image& circle = *ListExtensions::RemoveLast(circlesCache);
  if (circle.Object().Parent() != &parent) circle.Object().SetParent(&parent, Keep::LocalPlace);
  return circle;
}
