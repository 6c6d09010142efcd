#pragma once

#include <optional>

#include "engine/base/Color.h"
#include "engine/core/Component.h"
#include "engine/draw/Painter.h"

// Later ones are drawn over earlier ones, whatever the orders within them.
enum class SortingLayer { Below, Default, Tutorials, Popups };

// Everything that is seen derives from this.
//
// The world is drawn sorted by layer, order, depth (farther first) and then hierarchy (an object before its children).
class Drawable : public Component {
 public:
  SortingLayer sortingLayer = SortingLayer::Default;
  int order = 0;
  Color color;

  // Draws in the object's own space. The painter already knows the opacity of the groups above.
  virtual void Draw(Painter& painter) const = 0;
  // What it covers in the object's own space; empty when that is not known.
  virtual Rect LocalBox() const { return {}; }
  // What it covers in the world. Works for templates, too.
  Bounds WorldBounds() const;
};

// Makes a tree of objects one thing in the drawing order: nothing else comes between its parts.
class SortingGroup : public Component {
 public:
  SortingLayer sortingLayer = SortingLayer::Default;
  int order = 0;
  // Whether depth counts among the parts. Interface elements lie as the hierarchy says.
  bool sortsByDepth = true;
  // Sorted among the things of the world although it stands within another group.
  bool standsAlone = false;
};

// Changes how everything at and below its object is drawn.
class DrawGroup : public Component {
 public:
  // Multiplies with the own opacity of what it holds.
  float opacity = 1;
  // In the object's own space: nothing is seen outside of it.
  virtual std::optional<Rect> ClipBox() const { return std::nullopt; }
};
