#pragma once

#include <array>

#include "engine/base/Math.h"
#include "engine/core/SceneObject.h"

// Corners, edges and centre of a rectangle, relative to its width and height.
constexpr Vec2 TOP_LEFT{0, 1}, TOP{0.5f, 1}, TOP_RIGHT{1, 1};
constexpr Vec2 LEFT{0, 0.5f}, CENTER{0.5f, 0.5f}, RIGHT{1, 0.5f};
constexpr Vec2 BOTTOM_LEFT{0, 0}, BOTTOM{0.5f, 0}, BOTTOM_RIGHT{1, 0};

// The position and size of a rectangle within that of its parent. It is attached to two anchors, which are given as
// fractions of the parent's width and height. If they are the same point, it keeps its size; otherwise it grows with
// the parent.
struct Placement {
  Vec2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f};
  // The point of the rectangle that is the object's position, about which it is rotated and scaled.
  Vec2 pivot{0.5f, 0.5f};
  // The position of the pivot relative to the anchors.
  Vec2 position{};
  // How much larger the rectangle is than the area between the anchors.
  Vec2 size{};
};

// Places the centre of the rectangle relative to a point of the parent: At(TOP_LEFT, {66, -64}, {84, 84}).
constexpr Placement At(Vec2 corner, Vec2 position, Vec2 size) {
  return {.anchorMin = corner, .anchorMax = corner, .position = position, .size = size};
}
// As large as the parent, minus the margins.
constexpr Placement Filling(Borders margins = {}) {
  return {.anchorMin = {0, 0},
          .anchorMax = {1, 1},
          .position = {(margins.left - margins.right) / 2, (margins.bottom - margins.top) / 2},
          .size = {-margins.left - margins.right, -margins.bottom - margins.top}};
}
// As wide as the parent, minus the margins. Its centre is `y` above the fraction `edge` of the parent's height.
constexpr Placement Across(float edge, float y, float height, float margin = 0) {
  return {.anchorMin = {0, edge}, .anchorMax = {1, edge}, .position = {0, y}, .size = {-2 * margin, height}};
}

// Content that can determine the size of a rectangle: a text, or the children that a layout arranges.
class SizedContent {
 public:
  // The size if it may be at most `width` wide; 0 means any width.
  virtual Vec2 ContentSize(float width) const = 0;

 protected:
  ~SizedContent() = default;
};

// The rectangle of an interface element, in canvas units. Its object's position is the rectangle's pivot.
//
// Positions are computed when they are read, so they are always correct, even right after elements were added, hidden
// or moved, and on objects that were never active.
class RectPlace final : public PlaceRule {
 public:
  RectPlace() = default;
  explicit RectPlace(const Placement& placement) : placement(placement) {}

  Vec2 Size() const;
  // In the object's own space, whose origin is the pivot.
  Rect Box() const;
  // Bottom left, top left, top right, bottom right.
  std::array<Vec3, 4> WorldCorners() const;
  Vec3 WorldCenter() const;

  // Sets the current size, whatever the distance of the anchors.
  void SetSize(Vec2 size);
  void SetWidth(float width) { SetSize({width, Size().y}); }
  void SetHeight(float height) { SetSize({Size().x, height}); }

  Vec2 AnchoredPosition() const;
  void SetAnchoredPosition(Vec2 position);

  const Placement& GetPlacement() const { return placement; }
  void SetPlacement(const Placement& newPlacement);
  // `position` and `size` of the placement keep their values.
  void SetAnchors(Vec2 min, Vec2 max);
  void SetPivot(Vec2 pivot);

  // Makes the content determine its width or height.
  void FitToContent(bool width, bool height);
  // Keeps this ratio of width to height, as large as fits into its area; 0 ends that.
  void SetAspect(float newAspect);
  // If set, its own anchors determine its position even if its parent has a layout.
  void LeaveLayout(bool leaves);
  // Call this when the content that determines its size has changed.
  void ContentChanged();

  // ---- For layouts ----

  bool TakesPartInLayout() const { return !leavesLayout && Object().IsActiveSelf(); }
  // The size that it should have in a layout, if it may be at most `width` wide; 0 means any width.
  Vec2 PreferredSize(float width) const;
  // Makes it fill a part of its parent's box.
  void Assign(Rect part);

  void OnAttached() override;
  void ResolvePlace() override;
  void OnPlaced() override;
  void OnParentChanged() override { Unresolve(); }
  void OnChildrenChanged() override;

 private:
  // The result of the last computation. Copies start without it.
  struct Resolved {
    bool isCurrent = false;
    bool isPlacing = false;
    Vec2 size{};
    Vec2 anchor{};  // the origin of `placement.position` in the parent's space
  };

  RectPlace* ParentPlace() const;
  Vec2 AnchorIn(const Rect& parentBox) const;
  void Place(Vec2 position);
  // Everything that depends on this rectangle will be recomputed when it is next read.
  void Changed();
  void Unresolve();

  Placement placement;
  float aspect = 0;
  bool fitsWidth = false, fitsHeight = false;
  bool leavesLayout = false;
  Transient<Resolved> resolved;
};

// Adds an interface element to another one.
SceneObject& AddElement(SceneObject& parent, std::string name, const Placement& placement);
// The rectangle of an interface element.
RectPlace& PlaceOf(const SceneObject& object);
