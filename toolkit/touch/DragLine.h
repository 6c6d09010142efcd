#pragma once

#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

// The line that a drag over things leaves on the screen, with the touches in the coordinates of those things.
class DragLine : public Component {
 public:
  // Stands in the middle of the canvas, with its pivot in its own middle. Without one the game draws the line.
  Ref<Polyline> lineRenderer;
  Ref<Canvas> canvas;
  // Copied for the bends and the end of lines; without one there are no circles.
  Ref<Image> circlePrefab;

  // Where a point of the world lies on the canvas, as seen by the main camera.
  Vec2 AdjustPoint(Vec2 p) const;
  void SetLineThickness(float thickness) { lineRenderer->thickness = thickness; }
  void SetLineColour(Color colour) { lineRenderer->color = colour; }

  // Puts one circle on each bend and on the end of a line. The list belongs to that line; it grows and shrinks here.
  void AddCirclesToCornersAndEnds(SceneObject& parent, const Polyline& renderer, std::vector<Ref<Image>>& circlesList);
  // Hides circles and keeps them for other lines. The list must not be used for a line again.
  void FreeCircles(const std::vector<Ref<Image>>& circlesList);

 protected:
  // Draws the live line through points of the world.
  void ShowLine(std::span<const Vec2> points);

 private:
  Image& GetCircle(SceneObject& parent);

  std::vector<Ref<Image>> circles, circlesCache;
};
