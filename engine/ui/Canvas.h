#pragma once

#include "engine/core/SceneObject.h"
#include "engine/draw/Drawable.h"

// Holds interface elements, which are drawn as their hierarchy says.
//
// At the root it is a rectangle as large as the screen, measured in canvas units, and stands in the world just where
// the main camera sees it fill the screen: so elements have true places in the world, whatever game's camera is on.
// Within another canvas it is a part with a drawing order of its own, which can be closed to touches.
class Canvas : public SortingGroup {
 public:
  enum class Unit { Reference, Pixel };

  explicit Canvas(Unit unit = Unit::Reference);
  Canvas(const Canvas& other);
  ~Canvas() override;

  // As many units always fit on the screen; what is left over makes the canvas higher or wider.
  Vec2 reference{750, 1334};
  // How far in front of the camera it stands.
  float distance = 10;
  bool catchesTouches = true;

  // Inactive ones and those in templates, too.
  static std::span<Canvas* const> All();
  // Not within the rectangle of another one.
  bool IsRoot() const;
  // Of the canvas that holds an element, at the root; none where there is no canvas.
  static Canvas* RootOf(const SceneObject& element);

  float PixelsPerUnit() const;
  // How large a canvas unit is in the world.
  float UnitInWorld() const;

  // Pixels of the screen to the canvas's own space, where the middle is 0,0, and back.
  Vec2 FromPixel(Vec2 pixel) const;
  Vec2 ToPixel(Vec2 point) const;

  // Puts all canvases to where the main camera is now. This happens several times in a frame; only who has just changed
  // the camera and reads places of elements in the same call needs it.
  static void FitAll();

 private:
  void Fit();

  Unit unit;
};

// A new canvas, fitted to the screen at once. It is on the layer "UI", and so is what is put into it.
Canvas& AddCanvas(SceneObject& parent, std::string name, Canvas::Unit unit = Canvas::Unit::Reference);

// A pixel of the screen in the own space of an interface element, and back.
Vec2 PixelToLocal(const SceneObject& element, Vec2 pixel);
Vec2 WorldToPixel(const SceneObject& element, Vec3 world);
