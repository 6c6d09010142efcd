#pragma once

#include "engine/draw/Drawable.h"
#include "engine/draw/TextBlock.h"
#include "engine/ui/RectPlace.h"

constexpr Color INK = Hex(0x1F2A4A);

// What is seen of an interface element, drawn into its rectangle.
class Graphic : public Drawable {
 public:
  // Touches on the rectangle are for this object, or for the nearest one above it that handles them.
  bool catchesTouches = true;
  // How far beyond each side of the rectangle a touch still counts.
  float touchMargin = 0;
  // Multiplies with the colour: what buttons and fades change, so that the colour stays what it is.
  Color tint{};

  RectPlace& Place() const { return PlaceOf(Object()); }
  Rect LocalBox() const override { return Place().Box(); }
};

// A picture, stretched over the rectangle. Without a picture it is a plain area of its colour.
class Image : public Graphic {
 public:
  explicit Image(const Picture& picture = {}, Color newColor = {}) : picture(picture) { color = newColor; }

  Picture picture;
  Flip flip;

  void Draw(Painter& painter) const override;
};

// Darkens what lies behind, in a window that is wider than the play area up to its sides.
class Dim : public Image {
 public:
  explicit Dim(Color newColor) : Image({}, newColor) {}

  void Draw(Painter& painter) const override;
};

// Catches touches and shows nothing.
class TouchArea : public Graphic {
 public:
  void Draw(Painter&) const override {}
};

class Label : public Graphic, public SizedContent {
 public:
  explicit Label(std::string text = "", const TextStyle& style = {}, Color newColor = INK);

  const std::string& Text() const { return block.text; }
  void SetText(std::string_view text);
  const TextStyle& Style() const { return block.style; }
  void SetStyle(const TextStyle& style);
  // As it is read, without marks.
  std::string PlainText() const { return block.PlainText(); }
  // Whether the text stays in the rectangle.
  bool Fits() const { return block.Fits(Place().Box().Size()); }
  // The id of the link at a pixel of the screen, or "".
  std::string LinkAt(Vec2 pixel) const;

  Vec2 ContentSize(float width) const override { return block.PreferredSize(width); }
  void Draw(Painter& painter) const override;

 private:
  TextBlock block;
};

// A line through points in the own space of its object, with round joints and ends.
class Polyline : public Graphic {
 public:
  Polyline() { catchesTouches = false; }

  std::vector<Vec2> points;
  float thickness = 10;

  void Draw(Painter& painter) const override;
};

// Fades everything below it, and can let touches through to what lies behind.
class CanvasGroup : public DrawGroup {
 public:
  bool catchesTouches = true;
};

// Shows only what lies in its rectangle.
class Mask : public DrawGroup {
 public:
  std::optional<Rect> ClipBox() const override { return PlaceOf(Object()).Box(); }
};

// Brings the pictures of a tree that will soon be seen, active or not.
void PrefetchPictures(const SceneObject& tree);

// ---- For scene builders ----

// With no size given the picture has its own.
Image& AddImage(SceneObject& parent, std::string name, Placement placement, std::string_view picture, Color color = {});
// A plain area of a colour.
Image& AddBox(SceneObject& parent, std::string name, const Placement& placement, Color color);
// Larger than the screen, as what holds it may grow while it appears.
Dim& AddDim(SceneObject& parent, Color color);
Label& AddLabel(SceneObject& parent, std::string name, const Placement& placement, std::string text,
                const TextStyle& style, Color color = INK);
