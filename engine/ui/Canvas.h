#pragma once

#include "engine/core/SceneObject.h"
#include "engine/draw/Drawable.h"

// Contains interface elements, which are drawn in the order of their hierarchy.
//
// A root canvas is a rectangle as large as the screen, measured in canvas units. It is positioned in the world so that
// it fills the view of the main camera. Elements thus have real positions in the world, whichever game's camera is
// used. A canvas inside another one has a drawing order of its own, and can be closed to touches.
class Canvas : public SortingGroup {
 public:
  enum class Unit { Reference, Pixel };

  explicit Canvas(Unit unit = Unit::Reference);
  Canvas(const Canvas& other);
  ~Canvas() override;

  // With Unit::Reference, at least this many units fit on the screen; the canvas is higher or wider if there is more
  // space.
  Vec2 reference{750, 1334};
  // Its distance from the camera, in world units.
  float distance = 10;
  bool catchesTouches = true;

  // All canvases, including inactive ones and those in templates.
  static std::span<Canvas* const> All();
  // Whether it is not inside another canvas.
  bool IsRoot() const;
  // The root canvas that contains an element; null if there is none.
  static Canvas* RootOf(const SceneObject& element);

  float PixelsPerUnit() const;
  // The size of a canvas unit in the world.
  float UnitInWorld() const;

  // Converts pixels of the screen to the canvas's own space, whose centre is 0,0, and back.
  Vec2 FromPixel(Vec2 pixel) const;
  Vec2 ToPixel(Vec2 point) const;

  // Moves all canvases in front of the main camera. This happens automatically several times per frame. Only call it if
  // you have just changed the camera and need the positions of elements right away.
  static void FitAll();

 private:
  void Fit();

  Unit unit;
};

// Adds a canvas, which fits the screen at once. It is on the layer "UI", like everything that is added to it.
Canvas& AddCanvas(SceneObject& parent, std::string name, Canvas::Unit unit = Canvas::Unit::Reference);

// Converts a pixel of the screen to the space of an interface element.
Vec2 PixelToLocal(const SceneObject& element, Vec2 pixel);
// Converts a position in the world to a pixel of the screen, using the canvas that contains the element.
Vec2 WorldToPixel(const SceneObject& element, Vec3 world);
