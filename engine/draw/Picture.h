#pragma once

#include <memory>
#include <string_view>

#include "engine/base/Math.h"

class Texture;
struct Bitmap;

// A picture to draw: a part of a texture, and how to lay it out. A small value; an empty one draws nothing.
struct Picture {
  // The size of the shape without its shadow, in canvas units.
  Vec2 size;
  // How far the shadow reaches beyond the shape's box, in canvas units; negative where the box is empty at its edge.
  Borders overhang;
  // The borders that keep their width when the picture is stretched, measured from the edge of the shadow, in canvas
  // units.
  Borders slices;

  explicit operator bool() const { return texture != nullptr; }
  // Whether both show the same thing.
  bool operator==(const Picture& o) const { return texture == o.texture && area == o.area; }

  // The same picture, larger or smaller, including its shadow and slices.
  Picture Scaled(float factor) const;
  // A part of the picture, in canvas units from the shape's bottom left.
  Picture Cut(Rect part) const;

  // Loads its texels in the background, as it will soon be shown.
  void Prefetch() const;

  // ---- For the painter ----

  std::shared_ptr<Texture> texture;
  // In texels from the top left, including the shadow.
  Rect area;
  // Whether it is opaque up to its edge, so that copies side by side must show no seam.
  bool fillsBox = false;
  // The number of transparent texels around the area, which smooth its edge when it is rotated. Only used if `fillsBox`
  // is true.
  float margin = 0;
};

// The picture of the SVG file with this path below assets/, such as "kit/panel". A wrong name is logged and gives an
// empty picture.
Picture FindPicture(std::string_view name);
bool HasPicture(std::string_view name);
// Frees the texels of all textures of which no picture is in use. They are loaded again when necessary.
void FreeUnusedPictures();

// Makes a picture from pixels, which can be changed later through its texture. `unitsPerPixel` determines its size.
Picture MakePicture(const Bitmap& bitmap, float unitsPerPixel = 0.5f);
// Makes a picture that a camera can draw into.
Picture MakeCameraTarget(Vec2Int pixels, float unitsPerPixel = 0.5f);

// ---- What cameras have drawn; all of this needs a window ----

Bitmap ReadPixels(const Picture& cameraTarget);
void Clear(const Picture& cameraTarget);
// Draws the second picture over the first one, stretched to its size.
void DrawOver(const Picture& cameraTarget, const Picture& otherCameraTarget);
