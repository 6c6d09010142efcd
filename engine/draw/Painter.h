#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <vector>

#include "engine/base/Color.h"
#include "engine/core/Matrix.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Projection.h"

enum class Blend { Normal, Additive };

// Mirrors a picture about its centre.
struct Flip {
  bool x = false, y = false;
};

// Collects everything that a frame shows, in order, and passes it to the renderer in as few batches as possible.
//
// Unless a method says otherwise, coordinates are in the space of the object that is being drawn. The DrawList sets
// place, opacity and clipping before it calls Drawable::Draw. No memory is allocated as long as the frames are similar.
class Painter {
 public:
  // Fills `box` with the shape of a picture; its shadow reaches beyond the box. A sliced picture keeps its border.
  void Draw(const Picture& picture, Rect box, Color tint = {}, Flip flip = {});
  // Draws the shape with its centre at `center`, rotated by an angle in degrees.
  void DrawTurned(const Picture& picture, Vec2 center, Vec2 shapeSize, float angle, Color tint = {});
  void Fill(Rect box, Color color);
  // The corners of a convex shape, in order.
  void FillConvex(std::span<const Vec2> corners, Color color);
  void FillCircle(Vec2 center, float radius, Color color);
  // A line with round joints and ends.
  void DrawLine(std::span<const Vec2> points, float thickness, Color color) {
    DrawLine(points, thickness, thickness, color);
  }
  // The thickness changes along the line.
  void DrawLine(std::span<const Vec2> points, float firstThickness, float lastThickness, Color color);

  // Darkens the margins beside the play area, if the window is wider. For drawables that darken the whole play area.
  void ShadeMargins(Color color);

  // Until the matching PopClip, only what is inside `box` is visible.
  void PushClip(Rect box);
  void PopClip();
  void SetBlend(Blend newBlend) { blend = newBlend; }

  // ---- Place, for drawables that draw in several places ----

  // From now on coordinates are in the space that `place` maps to the world.
  void SetPlace(const Matrix& place);
  // From now on coordinates are in the plane of the view, in world units.
  void SetPlaceToView();
  // Projects a point of the world onto that plane.
  Vec2 ToView(Vec3 point) const;
  void SetOpacity(float newOpacity) { opacity = newOpacity; }
  // The height of a unit of the current place, in pixels.
  float PixelsPerUnit() const { return up.Length(); }

  // ---- For text, which is rendered for exactly the pixels that it covers ----

  // Whether the current place is neither rotated nor mirrored.
  bool IsUpright() const { return right.y == 0 && up.x == 0 && right.x > 0 && up.y < 0; }
  // In pixels from the top left of the target.
  Vec2 ToPixel(Vec2 point) const { return origin + right * point.x + up * point.y; }
  // Draws a part of a texture, in texels, into a box in pixels.
  void DrawPixels(Texture& texture, Rect texels, Rect pixels, Color color);
  // The same into a box in the current place.
  void DrawTexels(Texture& texture, Rect texels, Rect box, Color color);

  // ---- For Window and DrawList ----

  // A box in pixels from the top left.
  struct Box {
    float left = 0, top = 0, right = 0, bottom = 0;

    bool operator==(const Box&) const = default;
    bool Overlaps(const Box& o) const { return left < o.right && o.left < right && top < o.bottom && o.top < bottom; }
    Box Within(const Box& o) const;
  };

  void Begin(const Projection& newProjection, Vec2 size);
  // A hash of everything that was drawn since Begin. If two frames have the same, they look the same.
  std::uint64_t Look() const;
  // Starts loading the textures that are needed to show what was drawn since Begin.
  void NeedTextures() const;
  // Passes everything that was drawn since Begin to the renderer, and returns the number of draw calls.
  int Finish();
  // The combined effect of all calls of ShadeMargins.
  Color MarginShade() const { return marginShade; }
  // Draws everything that was drawn since Begin into a bitmap, without a renderer. This takes several times as long,
  // and leaves out everything except pictures and boxes that are not rotated. `left` is the position of the painter's
  // left side in the bitmap.
  void DrawInMemory(Bitmap& bitmap, int left) const;
  const Box& Clip() const { return clips.back(); }
  void SetClip(const Box& box) { clips.back() = box; }
  Box PixelBox(Rect box) const;
  // The distance of a point in the world along the view direction.
  float DepthOf(Vec3 point) const { return projection.forward.Dot(point); }

 private:
  struct Vertex {
    Vec2 pixel;
    std::uint32_t color;
    Vec2 texel;  // from 0 to 1
  };
  // The parts of the screen that are covered, in a grid of 16 x 16.
  struct Cover {
    std::array<std::uint16_t, 16> rows{};

    void Add(const Cover& o);
    bool Overlaps(const Cover& o) const;
  };
  // A cross-section of a line. `left` and `right` lead from its centre to the two edges, in units of `halfWidth`.
  struct CrossSection {
    Vec2 center, left, right;
    float halfWidth;
  };
  // What is drawn with a single call to the renderer.
  struct Batch {
    Texture* texture = nullptr;
    Box clip;
    Cover cover;
    // For the part that is drawn largest.
    float texelsPerPixel = 0;
    std::vector<Vertex> vertices;
    std::vector<int> indices;
  };

  std::uint32_t Packed(Color color) const;
  Cover CoverOf(const Box& box) const;
  // The batch to which something with these bounds can be added: the latest one that fits, if nothing that was drawn
  // since overlaps, or else a new one. `texture` is null for plain colours. Returns null if nothing would be visible.
  Batch* BatchFor(Texture* texture, const Box& bounds);
  void Quad(Texture& texture, Rect texels, const std::array<Vec2, 4>& corners, std::uint32_t color);
  void FillSections(Color color);
  void DrawSliced(const Picture& picture, Rect box, Color tint, Flip flip);
  // Draws the box between two opposite corners.
  static void DrawBoxInMemory(const Batch& batch, const Vertex& first, const Vertex& last, Bitmap& bitmap, int left);

  Projection projection;
  Vec2 size;
  Vec2 right{1, 0}, up{0, -1}, origin;
  Blend blend = Blend::Normal;
  float opacity = 1;
  bool premultiplies = true;
  Color marginShade;
  std::vector<Box> clips{{}};

  std::vector<Batch> batches;
  int batchCount = 0;
  std::vector<Vec2> pixels;
  std::vector<CrossSection> sections;
};
