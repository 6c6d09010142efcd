#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/base/Color.h"
#include "engine/core/Matrix.h"
#include "engine/draw/Picture.h"

enum class Blend { Normal, Additive };

// Mirrored about its own middle.
struct Flip {
  bool x = false, y = false;
};

// Takes what a frame shows, in order, and hands it to the renderer in as few pieces as possible.
//
// Everything is given in the own space of the object that is being drawn; the list that calls Drawable::Draw has set
// place, opacity and clipping before.
class Painter {
 public:
  // Fills `box` with the shape of a picture; its shadow reaches beyond the box. A sliced picture keeps its border.
  void Draw(const Picture& picture, Rect box, Color tint = {}, Flip flip = {});
  void Fill(Rect box, Color color);
  // The corners run around a convex shape.
  void FillConvex(std::span<const Vec2> corners, Color color);
  void FillCircle(Vec2 center, float radius, Color color);
  // A line with round joints and ends.
  void DrawLine(std::span<const Vec2> points, float thickness, Color color);

  // Until the matching PopClip, only what lies in `box` is seen.
  void PushClip(Rect box);
  void PopClip();
  void SetBlend(Blend newBlend) { blend = newBlend; }

  // ---- Place, for those who draw several things ----

  // The world's space is drawn in from here on.
  void SetPlace(const Matrix& place);
  void SetOpacity(float newOpacity) { opacity = newOpacity; }
  // How many pixels a unit of the present place covers, upwards.
  float PixelsPerUnit() const;

 private:
  Blend blend = Blend::Normal;
  float opacity = 1;
};
