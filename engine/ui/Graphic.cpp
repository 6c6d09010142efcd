/*
 * Draws the visible interface elements and provides the functions with which scene builders add
 * them. Each element draws into the box of its RectPlace, in its colour multiplied by its tint.
 * Labels also report changes of their content to their place, because their size can depend on the
 * text.
 */
#include "engine/ui/Graphic.h"

#include "engine/draw/Particles.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/Canvas.h"

void Image::Draw(Painter& painter) const {
  if (picture) {
    painter.Draw(picture, Place().Box(), color * tint, flip);
  } else {
    painter.Fill(Place().Box(), color * tint);
  }
}

void Dim::Draw(Painter& painter) const {
  Image::Draw(painter);
  painter.ShadeMargins(color * tint);
}

// A label lets touches through, so that text on a button doesn't keep them from it.
Label::Label(std::string text, const TextStyle& style, Color newColor) : block{std::move(text), style} {
  color = newColor;
  catchesTouches = false;
}

void Label::SetText(std::string_view text) {
  // Setting the same text again costs nothing: the place hears only of real changes.
  if (text == block.text) return;
  block.text = text;
  Place().ContentChanged();
}

void Label::SetStyle(const TextStyle& style) {
  if (style == block.style) return;
  block.style = style;
  Place().ContentChanged();
}

std::string Label::LinkAt(Vec2 pixel) const { return block.LinkAt(PixelToLocal(Object(), pixel), Place().Box()); }

void Label::Draw(Painter& painter) const { block.Draw(painter, Place().Box(), color * tint); }

void Polyline::Draw(Painter& painter) const {
  // A line needs two points; with fewer, nothing is drawn.
  if (points.size() > 1) painter.DrawLine(points, thickness, color * tint);
}

void PrefetchPictures(const SceneObject& tree) {
  for (const Image* image : tree.GetAllInChildren<Image>(Search::All)) image->picture.Prefetch();
  for (const Sprite* sprite : tree.GetAllInChildren<Sprite>(Search::All)) sprite->picture.Prefetch();
  for (const Particles* effect : tree.GetAllInChildren<Particles>(Search::All)) {
    for (const Picture& picture : effect->style.pictures) picture.Prefetch();
  }
}

Image& AddImage(SceneObject& parent, std::string name, Placement placement, std::string_view picture, Color color) {
  Picture found = FindPicture(picture);
  if (placement.size == Vec2{} && placement.anchorMin == placement.anchorMax) placement.size = found.size;
  return AddElement(parent, std::move(name), placement).Add<Image>(found, color);
}

Image& AddBox(SceneObject& parent, std::string name, const Placement& placement, Color color) {
  // The empty picture makes Image::Draw fill the box with the colour.
  return AddElement(parent, std::move(name), placement).Add<Image>(Picture{}, color);
}

Dim& AddDim(SceneObject& parent, Color color) {
  // Negative borders enlarge the box: in a parent 750 units wide, the Dim is 750 + 200 + 200 =
  // 1150 wide.
  return AddElement(parent, "Dim", Filling({-200, -200, -200, -200})).Add<Dim>(color);
}

Label& AddLabel(SceneObject& parent, std::string name, const Placement& placement, std::string text,
                const TextStyle& style, Color color) {
  return AddElement(parent, std::move(name), placement).Add<Label>(std::move(text), style, color);
}
