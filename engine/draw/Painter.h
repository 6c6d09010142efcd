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

// Mirrored about its own middle.
struct Flip {
  bool x = false, y = false;
};

// Takes what a frame shows, in order, and hands it to the renderer in as few pieces as possible.
//
// Everything is given in the own space of the object that is being drawn; the list that calls Drawable::Draw has set
// place, opacity and clipping before. Nothing is allocated while frames are alike.
class Painter {
 public:
  // Fills `box` with the shape of a picture; its shadow reaches beyond the box. A sliced picture keeps its border.
  void Draw(const Picture& picture, Rect box, Color tint = {}, Flip flip = {});
  // The shape has its middle there, and is turned by an angle in degrees.
  void DrawTurned(const Picture& picture, Vec2 center, Vec2 shapeSize, float angle, Color tint = {});
  void Fill(Rect box, Color color);
  // The corners run around a convex shape.
  void FillConvex(std::span<const Vec2> corners, Color color);
  void FillCircle(Vec2 center, float radius, Color color);
  // A line with round joints and ends.
  void DrawLine(std::span<const Vec2> points, float thickness, Color color) {
    DrawLine(points, thickness, thickness, color);
  }
  // It grows thicker or thinner on its way.
  void DrawLine(std::span<const Vec2> points, float firstThickness, float lastThickness, Color color);

  // In a window that is wider than the play area, what lies beside it is darkened along.
  void ShadeMargins(Color color);

  // Until the matching PopClip, only what lies in `box` is seen.
  void PushClip(Rect box);
  void PopClip();
  void SetBlend(Blend newBlend) { blend = newBlend; }

  // ---- Place, for those who draw several things ----

  // The world's space is drawn in from here on.
  void SetPlace(const Matrix& place);
  // The plane of the picture is drawn in from here on, in units of the world.
  void SetPlaceToView();
  // Where a point of the world lies in that plane.
  Vec2 ToView(Vec3 point) const;
  void SetOpacity(float newOpacity) { opacity = newOpacity; }
  // How many pixels a unit of the present place covers, upwards.
  float PixelsPerUnit() const { return up.Length(); }

  // ---- For text, which is made for the pixels that it covers ----

  // Whether the present place is neither turned nor mirrored.
  bool IsUpright() const { return right.y == 0 && up.x == 0 && right.x > 0 && up.y < 0; }
  // In pixels from the top left of what is drawn to.
  Vec2 ToPixel(Vec2 point) const { return origin + right * point.x + up * point.y; }
  // A part of a texture, in texels, to a box in pixels.
  void DrawPixels(Texture& texture, Rect texels, Rect pixels, Color color);
  // The same to a box of the present place.
  void DrawTexels(Texture& texture, Rect texels, Rect box, Color color);

  // ---- For the window, and for the list of what is drawn ----

  // A box in pixels from the top left.
  struct Box {
    float left = 0, top = 0, right = 0, bottom = 0;

    bool operator==(const Box&) const = default;
    bool Overlaps(const Box& o) const { return left < o.right && o.left < right && top < o.bottom && o.top < bottom; }
    Box Within(const Box& o) const;
  };

  void Begin(const Projection& newProjection, Vec2 size);
  // A number for all that was drawn since Begin: what looks different has another one.
  std::uint64_t Look() const;
  // Has the textures brought that it takes to show this.
  void NeedTextures() const;
  // Gives the renderer what was drawn since Begin, and says in how many pieces.
  int Finish();
  // All shades together.
  Color MarginShade() const { return marginShade; }
  // Draws the same without a renderer, which takes several times as long. Only upright pictures and boxes are seen.
  // `left` is where the painter's own left side lies.
  void DrawInMemory(Bitmap& bitmap, int left) const;
  const Box& Clip() const { return clips.back(); }
  void SetClip(const Box& box) { clips.back() = box; }
  Box PixelBox(Rect box) const;
  // How far from the eye a point of the world is.
  float DepthOf(Vec3 point) const { return projection.forward.Dot(point); }

 private:
  struct Vertex {
    Vec2 pixel;
    std::uint32_t color;
    Vec2 texel;  // from 0 to 1
  };
  // The parts of the screen that something covers, in a grid of 16 x 16.
  struct Cover {
    std::array<std::uint16_t, 16> rows{};

    void Add(const Cover& o);
    bool Overlaps(const Cover& o) const;
  };
  // Of a line: a point on it, the way to both sides where half the thickness counts 1, and that half.
  struct CrossSection {
    Vec2 center, left, right;
    float halfWidth;
  };
  // What the renderer takes in one call.
  struct Batch {
    Texture* texture = nullptr;
    Box clip;
    Cover cover;
    // Of what is drawn largest.
    float texelsPerPixel = 0;
    std::vector<Vertex> vertices;
    std::vector<int> indices;
  };

  std::uint32_t Packed(Color color) const;
  Cover CoverOf(const Box& box) const;
  // Where something of that size on the screen goes: the last batch that fits, or an earlier one if nothing that came
  // after it is in the way. No texture stands for plain colour. None when it can't be seen.
  Batch* BatchFor(Texture* texture, const Box& bounds);
  void Quad(Texture& texture, Rect texels, const std::array<Vec2, 4>& corners, std::uint32_t color);
  void FillSections(Color color);
  void DrawSliced(const Picture& picture, Rect box, Color tint, Flip flip);
  // Between two opposite corners.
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
