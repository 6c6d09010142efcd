/*
 * Tells what a viewer could read or touch by asking the objects of the world, not the drawn
 * picture. An object is judged by the pixel in its middle, which must lie on the screen, unclipped
 * and uncovered. ReadScreen collects texts this way, while FindOnScreen looks for one element and
 * may scroll a list to reach it. Pixel heights count upwards.
 */
#include "engine/app/ScreenReader.h"

#include "engine/base/Text.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/draw/WorldText.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Picking.h"
#include "engine/ui/ScrollView.h"

namespace {

std::optional<std::string> TextOf(const Drawable& drawable) {
  if (auto* label = dynamic_cast<const Label*>(&drawable)) return label->PlainText();
  if (auto* text = dynamic_cast<const WorldText*>(&drawable)) return text->block.PlainText();
  return std::nullopt;
}

// Elements with a place rule are measured by their place, others through the main camera. Without
// a camera the result lies off the screen, so IsOnTop rejects it.
Vec2 MiddleOf(const SceneObject& object) {
  if (object.GetPlaceRule()) return WorldToPixel(object, PlaceOf(object).WorldCenter());
  Camera* camera = Camera::Main();
  if (!camera) return {-1, -1};
  auto* drawable = object.Get<Drawable>();
  return camera->WorldToPixel(drawable ? drawable->WorldBounds().Center() : object.Position()).XY();
}

// Multiplies the alphas of the drawable, its tint and the groups above it. With 0.5 in two groups
// of 0.5 and 0.3 that is 0.075, below the limit of 0.1 that the callers use.
float OpacityOf(const Drawable& drawable) {
  float opacity = drawable.color.a;
  if (auto* graphic = dynamic_cast<const Graphic*>(&drawable)) opacity *= graphic->tint.a;
  for (const SceneObject* object = &drawable.Object(); object; object = object->Parent()) {
    for (auto* group : object->GetAll<DrawGroup>()) opacity *= group->opacity;
  }
  return opacity;
}

// A clip box is in its group's own space, so the pixel is converted anew for each ancestor.
bool IsClipped(const SceneObject& element, Vec2 pixel) {
  for (const SceneObject* object = &element; object; object = object->Parent()) {
    for (auto* group : object->GetAll<DrawGroup>()) {
      std::optional<Rect> box = group->ClipBox();
      if (box && !box->Contains(PixelToLocal(*object, pixel))) return true;
    }
  }
  return false;
}

// Whether the object's centre is visible: nothing that catches touches covers it, except parts of the object itself or
// of the same button.
bool IsOnTop(const SceneObject& object, Vec2 pixel) {
  if (!Rect{0, 0, Screen::Get().Size().x, Screen::Get().Size().y}.Contains(pixel) || IsClipped(object, pixel)) {
    return false;
  }
  std::vector<Graphic*> hits = PickGraphics(pixel);
  if (hits.empty()) return true;
  SceneObject& top = hits.front()->Object();
  if (top.IsWithin(object)) return true;
  auto* drawable = object.Get<Drawable>();
  // An element may be drawn over the hit without catching touches itself. For things of the world
  // this doesn't apply: there a hit outside the object and its button covers them.
  if (drawable && dynamic_cast<Graphic*>(drawable) && IsDrawnOver(*drawable, *hits.front())) return true;
  SceneObject* button = EventSystem::FindTapped(&top);
  return button && object.IsWithin(*button);
}

void ScrollTo(const SceneObject& object) {
  if (!object.GetPlaceRule()) return;
  if (auto* view = object.GetInParents<ScrollView>()) view->Reveal(PlaceOf(object));
}

// Scrolls only if the middle isn't visible yet, then measures again, as scrolling moves the
// object.
std::optional<Vec2> PlaceOnTop(const SceneObject& object) {
  Vec2 pixel = MiddleOf(object);
  if (IsOnTop(object, pixel)) return pixel;
  ScrollTo(object);
  pixel = MiddleOf(object);
  return IsOnTop(object, pixel) ? std::optional(pixel) : std::nullopt;
}

// Searches depth first and skips inactive branches. A covered object of the right name doesn't end
// the search, so a later one that can be touched is still found.
const SceneObject* FindNamed(const SceneObject& object, std::string_view name, std::optional<Vec2>& place) {
  if (!object.IsActive()) return nullptr;
  if (object.name == name && (place = PlaceOnTop(object))) return &object;
  for (const auto& child : object.Children()) {
    if (auto* found = FindNamed(*child, name, place)) return found;
  }
  return nullptr;
}

}  // namespace

std::vector<ReadText> ReadScreen() {
  Canvas::FitAll();
  std::vector<ReadText> texts;
  for (Drawable* drawable : World::Get().FindAll<Drawable>()) {
    if (!drawable->IsEnabled() || OpacityOf(*drawable) < 0.1f) continue;
    std::optional<std::string> text = TextOf(*drawable);
    if (!text || Trim(*text).empty()) continue;
    Vec2 pixel = MiddleOf(drawable->Object());
    if (IsOnTop(drawable->Object(), pixel)) texts.push_back({std::move(*text), pixel});
  }
  // The greatest height comes first. Texts at the same height keep the order in which the world
  // lists them.
  std::ranges::stable_sort(texts, std::greater(), [](const ReadText& read) { return read.pixel.y; });
  return texts;
}

std::optional<Vec2> FindOnScreen(std::string_view textOrName) {
  Canvas::FitAll();
  for (Drawable* drawable : World::Get().FindAll<Drawable>()) {
    if (!drawable->IsEnabled() || TextOf(*drawable) != textOrName || OpacityOf(*drawable) < 0.1f) continue;
    if (std::optional<Vec2> place = PlaceOnTop(drawable->Object())) return place;
  }
  // Names count only after all texts have failed. An object needs no drawable for this, just a
  // middle that isn't covered.
  std::optional<Vec2> place;
  for (const auto& root : World::Get().Roots()) {
    if (FindNamed(*root, textOrName, place)) return place;
  }
  return std::nullopt;
}
