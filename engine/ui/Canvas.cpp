/*
 * Fits root canvases to the main camera's view and converts between screen pixels, canvas units
 * and world positions. Canvases enter themselves in a shared list when they are built or copied,
 * and FitAll goes through it. PixelToLocal and WorldToPixel use the root's place in the world, so
 * their results match the screen only once it has been fitted to the current view.
 */
#include "engine/ui/Canvas.h"

#include "engine/core/Layers.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/ui/RectPlace.h"

namespace {

std::vector<Canvas*>& Canvases() {
  static std::vector<Canvas*> all;
  return all;
}

}  // namespace

Canvas::Canvas(Unit unit) : unit(unit) {
  sortsByDepth = false;
  Canvases().push_back(this);
}

Canvas::Canvas(const Canvas& other)
    : SortingGroup(other),
      reference(other.reference),
      distance(other.distance),
      catchesTouches(other.catchesTouches),
      unit(other.unit) {
  // A default copy would be missing from the list, and FitAll would pass it over.
  Canvases().push_back(this);
}

Canvas::~Canvas() { std::erase(Canvases(), this); }

std::span<Canvas* const> Canvas::All() { return Canvases(); }

bool Canvas::IsRoot() const {
  SceneObject* parent = Object().Parent();
  return !parent || !parent->GetPlaceRule();
}

// Climbs from canvas to canvas until one is a root; null if there is none. A canvas that is no
// root has a parent, so the step upwards is valid.
Canvas* Canvas::RootOf(const SceneObject& element) {
  Canvas* root = element.GetInParents<Canvas>();
  while (root && !root->IsRoot()) root = root->Object().Parent()->GetInParents<Canvas>();
  return root;
}

float Canvas::PixelsPerUnit() const {
  if (unit == Unit::Pixel) return 1;
  Vec2 screen = Screen::Get().Size();
  // The smaller ratio lets the whole reference area fit. With a reference of 1000 x 500 and a
  // screen of 2000 x 1500, it is min(2, 3) = 2, and the canvas becomes 1000 x 750 units.
  return std::min(screen.x / reference.x, screen.y / reference.y);
}

float Canvas::UnitInWorld() const {
  return 2 * Camera::MainView().halfHeight * PixelsPerUnit() / Screen::Get().Size().y;
}

// The origin of a canvas is the middle of the screen: at 800 x 600 and 2 pixels per unit, pixel
// (500, 300) becomes (50, 0).
Vec2 Canvas::FromPixel(Vec2 pixel) const { return (pixel - Screen::Get().Size() / 2) / PixelsPerUnit(); }

Vec2 Canvas::ToPixel(Vec2 point) const { return point * PixelsPerUnit() + Screen::Get().Size() / 2; }

void Canvas::FitAll() {
  for (Canvas* canvas : All()) {
    if (canvas->IsRoot()) canvas->Fit();
  }
}

void Canvas::Fit() {
  View view = Camera::MainView();
  SceneObject& object = Object();
  PlaceOf(object).SetSize(Screen::Get().Size() / PixelsPerUnit());

  float scale = UnitInWorld();
  // The scale is set relative to the parent, so the parent's own is divided out, unless it is 0.
  if (object.Parent() && object.Parent()->Scale().x != 0) scale /= object.Parent()->Scale().x;
  Vec3 position = view.position + view.rotation * Vec3{0, 0, distance};
  // Only sets what has changed, as setting a position marks everything below the canvas as moved.
  Quaternion turned = view.rotation.Inverse() * object.Rotation();
  if (object.LocalScale().x != scale) object.SetLocalScale(scale);
  // For a unit quaternion, w is the cosine of half the angle between both rotations; its sign
  // doesn't matter, as q and -q turn alike.
  if (std::abs(turned.w) < 0.9999999f) object.SetRotation(view.rotation);
  if ((object.Position() - position).Length() > UnitInWorld() * 0.01f) object.SetPosition(position);
}

Canvas& AddCanvas(SceneObject& parent, std::string name, Canvas::Unit unit) {
  SceneObject& object = parent.AddChild(std::move(name));
  object.layer = Layer("UI");
  object.Add<RectPlace>();
  Canvas& canvas = object.Add<Canvas>(unit);
  Canvas::FitAll();
  return canvas;
}

Vec2 PixelToLocal(const SceneObject& element, Vec2 pixel) {
  Canvas* canvas = Canvas::RootOf(element);
  return canvas ? element.ToLocal(canvas->Object().ToWorld(canvas->FromPixel(pixel))).XY() : Vec2{};
}

Vec2 WorldToPixel(const SceneObject& element, Vec3 world) {
  Canvas* canvas = Canvas::RootOf(element);
  return canvas ? canvas->ToPixel(canvas->Object().ToLocal(world).XY()) : Vec2{};
}
