#pragma once

#include <memory>
#include <string_view>

#include "engine/base/Math.h"

class Texture;
struct Bitmap;

// A picture to draw: a part of a texture, and how it wants to be laid out. A small value; an empty one draws nothing.
struct Picture {
  // Of the shape, in canvas units, without the room that its shadow takes.
  Vec2 size;
  // How far the shadow reaches beyond the shape, in canvas units; below 0 where the shape's box is empty at its edge.
  Borders overhang;
  // The outer strips that keep their width when the picture is stretched, from the edge of the shadow, in canvas units.
  Borders slices;

  explicit operator bool() const { return texture != nullptr; }
  // Whether both show the same thing.
  bool operator==(const Picture& o) const { return texture == o.texture && area == o.area; }

  // The same picture, drawn larger or smaller with all that belongs to it.
  Picture Scaled(float factor) const;
  // A piece of the picture, measured in canvas units from the shape's bottom left.
  Picture Cut(Rect part) const;

  // It will soon be seen: its texels are brought while there is time.
  void Prefetch() const;

  // ---- For the painter ----

  std::shared_ptr<Texture> texture;
  // In texels, from the top left, shadow included.
  Rect area;
  // Opaque along its whole edge: copies that lie side by side must show no seam.
  bool fillsBox = false;
  // Texels around the area that are clear, and smooth its edge when it is turned.
  float margin = 0;
};

// The picture of the SVG file of that name below assets/: "kit/panel". A wrong name is logged and gives an empty
// picture.
Picture FindPicture(std::string_view name);
bool HasPicture(std::string_view name);
// Frees the texels of the files that nobody holds a picture of. Those that are found later bring them again.
void FreeUnusedPictures();

// A picture of its own, made from pixels, which its texture may exchange later; `unitsPerPixel` gives its size.
Picture MakePicture(const Bitmap& bitmap, float unitsPerPixel = 0.5f);
// What a camera can draw into.
Picture MakeCameraTarget(Vec2Int pixels, float unitsPerPixel = 0.5f);

// ---- What cameras have drawn; all of this needs a window ----

Bitmap ReadPixels(const Picture& cameraTarget);
void Clear(const Picture& cameraTarget);
// Over all that it holds, and as large.
void DrawOver(const Picture& cameraTarget, const Picture& otherCameraTarget);
