#pragma once

#include "engine/draw/Drawable.h"
#include "engine/draw/TextBlock.h"
#include "engine/ui/RectPlace.h"

constexpr Color INK = Hex(0x1F2A4A);

// The visible part of an interface element, drawn into its rectangle.
class Graphic : public Drawable {
 public:
  // Whether touches on the rectangle go to this object, or to its nearest ancestor that handles them.
  bool catchesTouches = true;
  // How far beyond each side of the rectangle a touch still counts, in canvas units.
  float touchMargin = 0;
  // Multiplied with the colour. Buttons and fades change this and leave the colour itself as it is.
  Color tint{};

  RectPlace& Place() const { return PlaceOf(Object()); }
  Rect LocalBox() const override { return Place().Box(); }
};

// A picture, stretched to the rectangle. Without a picture it fills the rectangle with its colour.
class Image : public Graphic {
 public:
  explicit Image(const Picture& picture = {}, Color newColor = {}) : picture(picture) { color = newColor; }

  Picture picture;
  Flip flip;

  void Draw(Painter& painter) const override;
};

// Darkens everything behind it, including the margins of a window that is wider than the play area.
class Dim : public Image {
 public:
  explicit Dim(Color newColor) : Image({}, newColor) {}

  void Draw(Painter& painter) const override;
};

// Invisible, but catches touches.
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
  // The text without marks.
  std::string PlainText() const { return block.PlainText(); }
  // Whether the text fits into the rectangle.
  bool Fits() const { return block.Fits(Place().Box().Size()); }
  // The id of the link at a pixel of the screen, or "".
  std::string LinkAt(Vec2 pixel) const;

  Vec2 ContentSize(float width) const override { return block.PreferredSize(width); }
  void Draw(Painter& painter) const override;

 private:
  TextBlock block;
};

// A line through points in the space of its object, with round joints and ends.
class Polyline : public Graphic {
 public:
  Polyline() { catchesTouches = false; }

  std::vector<Vec2> points;
  float thickness = 10;

  void Draw(Painter& painter) const override;
};

// Fades everything below it in the hierarchy, and can let touches through to whatever is behind.
class CanvasGroup : public DrawGroup {
 public:
  bool catchesTouches = true;
};

// Clips its object and everything below it to its rectangle.
class Mask : public DrawGroup {
 public:
  std::optional<Rect> ClipBox() const override { return PlaceOf(Object()).Box(); }
};

// Loads the pictures of a tree in the background, as it will soon be shown. Includes those of inactive objects.
void PrefetchPictures(const SceneObject& tree);

// ---- For scene builders ----

// If the placement has neither a size nor anchors that are apart, the picture's own size is used.
Image& AddImage(SceneObject& parent, std::string name, Placement placement, std::string_view picture, Color color = {});
// Adds an area in a plain colour.
Image& AddBox(SceneObject& parent, std::string name, const Placement& placement, Color color);
// Adds a Dim that reaches beyond its parent on all sides, so that it covers the screen even while the parent is still
// growing to its full size.
Dim& AddDim(SceneObject& parent, Color color);
Label& AddLabel(SceneObject& parent, std::string name, const Placement& placement, std::string text,
                const TextStyle& style, Color color = INK);
