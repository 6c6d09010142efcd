#pragma once

#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

// Draws the line of a drag over objects. The line is on a canvas, but its points are given in the world, like those
// objects.
class DragLine : public Component {
 public:
  // Must be in the middle of the canvas, with its pivot in its own middle. Without it, the game draws the line itself.
  Ref<Polyline> lineRenderer;
  Ref<Canvas> canvas;
  // Copied for the bends and the end of lines. Without it, there are no circles.
  Ref<Image> circlePrefab;

  // Where a point of the world lies on the canvas, as seen by the main camera.
  Vec2 AdjustPoint(Vec2 p) const;
  void SetLineThickness(float thickness) { lineRenderer->thickness = thickness; }
  void SetLineColour(Color colour) { lineRenderer->color = colour; }

  // Puts a circle on each bend and on the end of a line. `circlesList` contains the circles of that line, and is
  // updated.
  void AddCirclesToCornersAndEnds(SceneObject& parent, const Polyline& renderer, std::vector<Ref<Image>>& circlesList);
  // Hides circles and keeps them for other lines. The list must not be used for a line afterwards.
  void FreeCircles(const std::vector<Ref<Image>>& circlesList);

 protected:
  // Draws the current line through points of the world.
  void ShowLine(std::span<const Vec2> points);

 private:
  Image& GetCircle(SceneObject& parent);

  std::vector<Ref<Image>> circles, circlesCache;
};
