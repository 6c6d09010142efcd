#pragma once

#include "engine/ui/Canvas.h"
#include "engine/ui/RectPlace.h"

class Camera;

// Where interface elements lie among the things of the world.
namespace CanvasExtensions {

// From the middle of the canvas, in its units; seen by the main camera when none is given.
Vec2 WorldToCanvasPosition(const Canvas& canvas, Vec3 worldPosition, const Camera* camera = nullptr);

inline Vec2 ScreenToCanvasPosition(const Canvas& canvas, Vec2 screenPosition) {
  return canvas.FromPixel(screenPosition);
}
Vec2 ViewportToCanvasPosition(const Canvas& canvas, Vec2 viewportPosition);

// The upright box around an element in the world.
Rect WorldBox(const RectPlace& place);
inline float WorldLeftX(const RectPlace& place) { return WorldBox(place).x; }
inline float WorldRightX(const RectPlace& place) { return WorldBox(place).Max().x; }
inline float WorldBottomY(const RectPlace& place) { return WorldBox(place).y; }
inline float WorldTopY(const RectPlace& place) { return WorldBox(place).Max().y; }

// Whether a point of the world lies in an element, edges included.
bool ContainsPoint(const RectPlace& place, Vec2 point);
// A point also counts when it lies beside the element by up to this part of its width or height.
bool ContainsPointWithLeniency(const RectPlace& place, Vec2 point, float leniencyRatio);

}  // namespace CanvasExtensions
