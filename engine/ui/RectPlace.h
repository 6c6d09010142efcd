#pragma once

#include <array>

#include "engine/base/Math.h"
#include "engine/core/SceneObject.h"

// Corners and middles of a rectangle, as parts of its width and height.
constexpr Vec2 TOP_LEFT{0, 1}, TOP{0.5f, 1}, TOP_RIGHT{1, 1};
constexpr Vec2 LEFT{0, 0.5f}, CENTER{0.5f, 0.5f}, RIGHT{1, 0.5f};
constexpr Vec2 BOTTOM_LEFT{0, 0}, BOTTOM{0.5f, 0}, BOTTOM_RIGHT{1, 0};

// How a rectangle stands in the one of its parent. It hangs on two anchors there: when they are one point, it keeps its
// size; when they lie apart, it grows with the parent.
struct Placement {
  Vec2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f};
  // The point of the rectangle that is the object's own position, about which it turns and grows.
  Vec2 pivot{0.5f, 0.5f};
  // Of the pivot, from the anchors.
  Vec2 position{};
  // What the rectangle has more than the anchors span.
  Vec2 size{};
};

// The middle of the rectangle lies at `position` from a corner of the parent: At(TOP_LEFT, {66, -64}, {84, 84}).
constexpr Placement At(Vec2 corner, Vec2 position, Vec2 size) {
  return {.anchorMin = corner, .anchorMax = corner, .position = position, .size = size};
}
// As large as the parent, but for margins.
constexpr Placement Filling(Borders margins = {}) {
  return {.anchorMin = {0, 0},
          .anchorMax = {1, 1},
          .position = {(margins.left - margins.right) / 2, (margins.bottom - margins.top) / 2},
          .size = {-margins.left - margins.right, -margins.bottom - margins.top}};
}
// As wide as the parent but for margins, with its middle `y` above the part `edge` of the parent's height.
constexpr Placement Across(float edge, float y, float height, float margin = 0) {
  return {.anchorMin = {0, edge}, .anchorMax = {1, edge}, .position = {0, y}, .size = {-2 * margin, height}};
}

// What a rectangle can take its size from: a text, or the children that a layout arranges.
class SizedContent {
 public:
  // When it may be `width` wide; 0 is any width.
  virtual Vec2 ContentSize(float width) const = 0;

 protected:
  ~SizedContent() = default;
};

// The rectangle of an interface element, in canvas units. Its object's position is the rectangle's pivot.
//
// Places are worked out when they are read, so they are always right: also in the call that has just added, hidden or
// moved elements, and on objects that were never active.
class RectPlace final : public PlaceRule {
 public:
  RectPlace() = default;
  explicit RectPlace(const Placement& placement) : placement(placement) {}

  Vec2 Size() const;
  // In the object's own space, where the pivot is the origin.
  Rect Box() const;
  // Bottom left, top left, top right, bottom right.
  std::array<Vec3, 4> WorldCorners() const;
  Vec3 WorldCenter() const;

  // Makes it that large now, whatever the anchors span.
  void SetSize(Vec2 size);
  void SetWidth(float width) { SetSize({width, Size().y}); }
  void SetHeight(float height) { SetSize({Size().x, height}); }

  Vec2 AnchoredPosition() const;
  void SetAnchoredPosition(Vec2 position);

  const Placement& GetPlacement() const { return placement; }
  void SetPlacement(const Placement& newPlacement);
  // Position and size from the anchors stay the same numbers.
  void SetAnchors(Vec2 min, Vec2 max);
  void SetPivot(Vec2 pivot);

  // Takes its width or height from its content.
  void FitToContent(bool width, bool height);
  // Keeps width / height, as large as its area allows; 0 lets it go.
  void SetAspect(float newAspect);
  // From now on its own anchors hold it, although its parent arranges its children.
  void LeaveLayout(bool leaves);
  // The text or the picture that it takes its size from is another.
  void ContentChanged();

  // ---- For layouts ----

  bool TakesPartInLayout() const { return !leavesLayout && Object().IsActiveSelf(); }
  // The size that it wants where a layout places it; `width` is what it may take, 0 is any.
  Vec2 PreferredSize(float width) const;
  // Puts it into a part of its parent's box.
  void Assign(Rect part);

  void OnAttached() override;
  void ResolvePlace() override;
  void OnPlaced() override;
  void OnParentChanged() override { Unresolve(); }
  void OnChildrenChanged() override;

 private:
  // What is known of the last resolving. Copies start without.
  struct Resolved {
    bool isCurrent = false;
    bool isPlacing = false;
    Vec2 size{};
    Vec2 anchor{};  // where `placement.position` counts from, in the parent's space
  };

  RectPlace* ParentPlace() const;
  Vec2 AnchorIn(const Rect& parentBox) const;
  void Place(Vec2 position);
  // Everything that depends on this size or place is worked out anew when it is next read.
  void Changed();
  void Unresolve();

  Placement placement;
  float aspect = 0;
  bool fitsWidth = false, fitsHeight = false;
  bool leavesLayout = false;
  Transient<Resolved> resolved;
};

// A new interface element below another one.
SceneObject& AddElement(SceneObject& parent, std::string name, const Placement& placement);
// The rectangle of an interface element.
RectPlace& PlaceOf(const SceneObject& object);
