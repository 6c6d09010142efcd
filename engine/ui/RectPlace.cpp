/*
 * Computes rectangles when they are read and keeps the results until something changes. Reading
 * resolves the parent first; then either the parent's layout assigns the rectangle, or it follows
 * from the anchors, the content and the aspect. Writing changes the placement and marks the
 * results that depend on it as outdated. While `isPlacing` is set, the object is being moved from
 * here, and OnPlaced() and ResolvePlace() do nothing.
 */
#include "engine/ui/RectPlace.h"

#include "engine/ui/Layout.h"

namespace {

RectPlace* FindPlace(const SceneObject& object) { return dynamic_cast<RectPlace*>(object.GetPlaceRule()); }

}  // namespace

SceneObject& AddElement(SceneObject& parent, std::string name, const Placement& placement) {
  SceneObject& element = parent.AddChild(std::move(name));
  element.Add<RectPlace>(placement);
  return element;
}

RectPlace& PlaceOf(const SceneObject& object) {
  RectPlace* place = FindPlace(object);
  if (!place) throw std::logic_error("\"" + object.name + "\" is no interface element");
  return *place;
}

// ---- Reading ----

Vec2 RectPlace::Size() const {
  const_cast<RectPlace*>(this)->ResolvePlace();
  return resolved->size;
}

Rect RectPlace::Box() const {
  Vec2 size = Size();
  return {-placement.pivot.x * size.x, -placement.pivot.y * size.y, size.x, size.y};
}

std::array<Vec3, 4> RectPlace::WorldCorners() const {
  Rect box = Box();
  const Matrix& world = Object().WorldMatrix();
  Vec2 min = box.Min(), max = box.Max();
  return {world.Point(min), world.Point({min.x, max.y}), world.Point(max), world.Point({max.x, min.y})};
}

Vec3 RectPlace::WorldCenter() const { return Object().ToWorld(Box().Center()); }

Vec2 RectPlace::AnchoredPosition() const {
  const_cast<RectPlace*>(this)->ResolvePlace();
  return placement.position;
}

// ---- Writing ----

void RectPlace::SetSize(Vec2 size) {
  RectPlace* parent = ParentPlace();
  Vec2 span = placement.anchorMax - placement.anchorMin;
  // The placement stores only the difference to the area between the anchors: for a width of 360
  // in a parent of 400 with anchors at 0 and 1, that is -40.
  if (parent && span != Vec2{}) size = size - span * parent->Size();
  if (size == placement.size) return;
  placement.size = size;
  Changed();
}

void RectPlace::SetAnchoredPosition(Vec2 position) {
  ResolvePlace();
  if (position == placement.position) return;
  placement.position = position;
  // Children depend on this rectangle's size, not on its position, so nothing needs to be marked
  // as outdated.
  Place(resolved->anchor + position);
}

void RectPlace::SetPlacement(const Placement& newPlacement) {
  placement = newPlacement;
  Changed();
}

void RectPlace::SetAnchors(Vec2 min, Vec2 max) {
  if (min == placement.anchorMin && max == placement.anchorMax) return;
  placement.anchorMin = min;
  placement.anchorMax = max;
  Changed();
}

void RectPlace::SetPivot(Vec2 pivot) {
  placement.pivot = pivot;
  Changed();
}

void RectPlace::FitToContent(bool width, bool height) {
  fitsWidth = width;
  fitsHeight = height;
  Changed();
}

void RectPlace::SetAspect(float newAspect) {
  if (newAspect == aspect) return;
  aspect = newAspect;
  Changed();
}

void RectPlace::LeaveLayout(bool leaves) {
  leavesLayout = leaves;
  Changed();
}

void RectPlace::ContentChanged() {
  if (fitsWidth || fitsHeight) Changed();
}

// ---- Resolving ----

RectPlace* RectPlace::ParentPlace() const {
  SceneObject* parent = Object().Parent();
  return parent ? FindPlace(*parent) : nullptr;
}

Vec2 RectPlace::AnchorIn(const Rect& parentBox) const {
  // The pivot selects the point between the anchors: with anchors at 0.5 and 1 and a pivot of 1,
  // it is the parent's right or top edge.
  Vec2 part = placement.anchorMin + (placement.anchorMax - placement.anchorMin) * placement.pivot;
  return parentBox.Min() + parentBox.Size() * part;
}

Vec2 RectPlace::PreferredSize(float width) const {
  Vec2 size = placement.size;
  if (!fitsWidth && !fitsHeight) return size;
  auto* content = Object().Get<SizedContent>();
  if (!content) return size;
  // If the width is fixed, the content has to find its height for that width.
  if (!fitsWidth && width == 0) width = size.x;
  Vec2 wanted = content->ContentSize(width);
  return {fitsWidth ? wanted.x : size.x, fitsHeight ? wanted.y : size.y};
}

void RectPlace::ResolvePlace() {
  if (resolved->isCurrent || resolved->isPlacing) return;
  RectPlace* parent = ParentPlace();
  Rect parentBox = parent ? parent->Box() : Rect{};
  if (parent && TakesPartInLayout()) {
    if (auto* layout = parent->Object().Get<Layout>()) {
      layout->Arrange(parentBox);
      // The layout normally reaches this rectangle through Assign(). If it didn't, the anchors
      // decide.
      if (resolved->isCurrent) return;
    }
  }

  Vec2 size = placement.size + parentBox.Size() * (placement.anchorMax - placement.anchorMin);
  // Width comes before height, as the height of the content can depend on it.
  if (fitsWidth) size.x = PreferredSize(0).x;
  if (fitsHeight) size.y = PreferredSize(size.x).y;
  // Only the side that is too long shrinks: 400 x 300 with an aspect of 2 becomes 400 x 200.
  if (aspect > 0) size = {std::min(size.x, size.y * aspect), std::min(size.y, size.x / aspect)};
  resolved->size = size;
  resolved->anchor = AnchorIn(parentBox);
  resolved->isCurrent = true;
  Place(resolved->anchor + placement.position);
}

// `part` is in the parent's space, and the parent must have a rectangle too. `placement.size`
// stays as it is, since PreferredSize() needs it for the next arrangement, but
// `placement.position` is overwritten. A rectangle that leaves the layout therefore starts from
// where it was last put.
void RectPlace::Assign(Rect part) {
  resolved->size = part.Size();
  resolved->anchor = AnchorIn(ParentPlace()->Box());
  resolved->isCurrent = true;
  Vec2 position = part.Min() + part.Size() * placement.pivot;
  placement.position = position - resolved->anchor;
  Place(position);
}

void RectPlace::Place(Vec2 position) {
  resolved->isPlacing = true;
  Object().SetLocalPosition({position, Object().LocalPosition().z});
  resolved->isPlacing = false;
}

// Called when the object itself was moved, which moves the rectangle.
void RectPlace::OnPlaced() {
  if (resolved->isPlacing) return;
  resolved->isPlacing = true;
  // ResolvePlace() may move the object to its old place, so the new position is saved before and
  // restored afterwards. The anchor has to be resolved in between to express that position
  // relative to it.
  Vec3 wanted = Object().LocalPosition();
  resolved->isPlacing = false;
  ResolvePlace();
  placement.position = wanted.XY() - resolved->anchor;
  resolved->isPlacing = true;
  Object().SetLocalPosition(wanted);
  resolved->isPlacing = false;
}

// ---- Invalidation ----
//
// If a rectangle is not resolved, nothing below it is either. Marking can stop there, so a thousand changes cost little
// more than one.

void RectPlace::OnAttached() {
  Object().MarkMoved();
  // This rectangle isn't resolved yet, so Unresolve() would stop at it. Children that were
  // resolved without it must be marked here.
  for (const auto& child : Object().Children()) {
    if (RectPlace* place = FindPlace(*child)) place->Unresolve();
  }
  Changed();
}

void RectPlace::OnChildrenChanged() {
  if (Object().Get<Layout>()) Changed();
}

void RectPlace::Changed() {
  // In a layout, a new size can move the siblings and resize the parent. Marking therefore starts
  // at the highest ancestor that is reached through layouts without a gap.
  RectPlace* top = this;
  for (RectPlace* parent = ParentPlace(); parent; parent = parent->ParentPlace()) {
    if (!parent->Object().Get<Layout>()) break;
    top = parent;
  }
  top->Unresolve();
}

void RectPlace::Unresolve() {
  if (!resolved->isCurrent) return;
  resolved->isCurrent = false;
  Object().MarkMoved();
  for (const auto& child : Object().Children()) {
    if (RectPlace* place = FindPlace(*child)) place->Unresolve();
  }
}
