/*
 * Pixels of the screen are the common step between the world or viewport and a canvas, while the
 * hit tests compare a point directly with an element's box in the world.
 */
#include "toolkit/scene/CanvasExtensions.h"

#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"

Vec2 CanvasExtensions::WorldToCanvasPosition(const Canvas& canvas, Vec3 worldPosition, const Camera* camera) {
  // If there is no main camera either, the result is the zero vector, which can't be told from the
  // middle of the canvas.
  if (!camera) camera = Camera::Main();
  return camera ? canvas.FromPixel(camera->WorldToPixel(worldPosition).XY()) : Vec2{};
}

Vec2 CanvasExtensions::ViewportToCanvasPosition(const Canvas& canvas, Vec2 viewportPosition) {
  return canvas.FromPixel(viewportPosition * Screen::Get().Size());
}

Rect CanvasExtensions::WorldBox(const RectPlace& place) {
  auto corners = place.WorldCorners();
  return Rect::Between(corners[0].XY(), corners[2].XY());
}

bool CanvasExtensions::ContainsPoint(const RectPlace& place, Vec2 point) {
  return ContainsPointWithLeniency(place, point, 0);
}

bool CanvasExtensions::ContainsPointWithLeniency(const RectPlace& place, Vec2 point, float leniencyRatio) {
  Rect box = WorldBox(place);
  Vec2 leniency = box.Size() * leniencyRatio;
  Vec2 min = box.Min() - leniency, max = box.Max() + leniency;
  return point.x >= min.x && point.x <= max.x && point.y >= min.y && point.y <= max.y;
}
