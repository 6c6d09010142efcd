#pragma once

#include "engine/ui/Canvas.h"
#include "engine/ui/RectPlace.h"

class Camera;

// Converts positions from the world to a canvas, and finds out where interface elements lie in the world.
namespace CanvasExtensions {

// Relative to the middle of the canvas, in its units. Without a camera, the main camera is used.
Vec2 WorldToCanvasPosition(const Canvas& canvas, Vec3 worldPosition, const Camera* camera = nullptr);

inline Vec2 ScreenToCanvasPosition(const Canvas& canvas, Vec2 screenPosition) {
  return canvas.FromPixel(screenPosition);
}
Vec2 ViewportToCanvasPosition(const Canvas& canvas, Vec2 viewportPosition);

// The upright box in the world from an element's lower left to its upper right corner.
Rect WorldBox(const RectPlace& place);
inline float WorldLeftX(const RectPlace& place) { return WorldBox(place).x; }
inline float WorldRightX(const RectPlace& place) { return WorldBox(place).Max().x; }
inline float WorldBottomY(const RectPlace& place) { return WorldBox(place).y; }
inline float WorldTopY(const RectPlace& place) { return WorldBox(place).Max().y; }

// Whether a point of the world lies in an element, edges included.
bool ContainsPoint(const RectPlace& place, Vec2 point);
// Also true for points beside the element, up to this fraction of its width or height.
bool ContainsPointWithLeniency(const RectPlace& place, Vec2 point, float leniencyRatio);

}  // namespace CanvasExtensions
