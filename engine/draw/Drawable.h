#pragma once

#include <optional>

#include "engine/base/Color.h"
#include "engine/core/Component.h"
#include "engine/draw/Painter.h"

// Later layers are drawn over earlier ones, whatever the `order` of their objects.
enum class SortingLayer { Below, Default, Tutorials, Popups };

// The base class of everything visible.
//
// The world is drawn sorted by layer, order, depth (farther first) and then hierarchy (an object before its children).
class Drawable : public Component {
 public:
  SortingLayer sortingLayer = SortingLayer::Default;
  int order = 0;
  Color color;

  // Draws in the object's own space. The painter already knows the opacity of the groups above.
  virtual void Draw(Painter& painter) const = 0;
  // The area that it covers in the object's own space; empty if that is not known.
  virtual Rect LocalBox() const { return {}; }
  // The area that it covers in the world. Also works for templates.
  Bounds WorldBounds() const;
};

// Makes a tree of objects a unit in the drawing order, so that nothing else is drawn between its parts.
class SortingGroup : public Component {
 public:
  SortingLayer sortingLayer = SortingLayer::Default;
  int order = 0;
  // Whether the parts are sorted by depth. Interface elements are sorted by the hierarchy instead.
  bool sortsByDepth = true;
  // Whether it is sorted with the objects of the world even if it is inside another group.
  bool standsAlone = false;
};

// Changes how everything at and below its object is drawn.
class DrawGroup : public Component {
 public:
  // Multiplied with the opacity of the objects in the group.
  float opacity = 1;
  // In the object's own space. Nothing outside this box is visible.
  virtual std::optional<Rect> ClipBox() const { return std::nullopt; }
};
