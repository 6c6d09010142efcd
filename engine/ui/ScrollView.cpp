#include "engine/ui/ScrollView.h"

#include <cmath>

#include "engine/draw/Screen.h"
#include "engine/ui/Canvas.h"

namespace {

// A finger that moves farther than this in one frame is flicking, and not just slipping during a tap. Relative to the
// screen's shorter side.
constexpr float FLICK = 0.13f;
// The fraction of the speed that is left after gliding for a second.
constexpr float GLIDE_REST = 0.135f;
// Below this speed, in units per second, it stops.
constexpr float REST_SPEED = 10;
// How fast the content returns from beyond its end: the frequency of a spring, in radians per second.
constexpr float SPRING = 14;
// How quickly the measured speed follows that of the finger, in seconds.
constexpr float SPEED_MEMORY = 0.04f;
// The highest speed that is measured, in units per second. Movements during a long frame may be reported with the short
// one after it, and seem faster.
constexpr float FASTEST = 6000;
constexpr float WHEEL_STEP = 130;
constexpr float WHEEL_SECONDS = 0.06f;
// Beyond its end the content follows the finger less and less, and never farther than the length of the view.
constexpr float STRETCH = 0.55f;
constexpr float SMALLEST_HANDLE = 0.08f;

bool IsFlick(const PointerEvent& event) {
  Vec2 screen = Screen::Get().Size();
  return event.movement.Length() > FLICK * std::min(screen.x, screen.y);
}

float Stretched(float beyond, float view) { return view * (1 - 1 / (beyond * STRETCH / view + 1)); }
float Unstretched(float beyond, float view) { return view / STRETCH * (1 / (1 - std::min(beyond / view, 0.99f)) - 1); }

// Applies `bend` to the part of an offset that lies beyond the ends.
template <class Bend>
float Beyond(float offset, float max, float view, Bend bend) {
  if (offset < 0) return -bend(-offset, view);
  if (offset > max) return max + bend(offset - max, view);
  return offset;
}

void Glide(float& offset, float& velocity, float max, float seconds) {
  float end = std::clamp(offset, 0.f, max);
  if (offset == end) {
    float rest = std::pow(GLIDE_REST, seconds);
    offset += velocity * (rest - 1) / std::log(GLIDE_REST);
    velocity *= rest;
    if (std::abs(velocity) < REST_SPEED) velocity = 0;
    return;
  }
  // A critically damped spring.
  float beyond = offset - end, push = velocity + SPRING * beyond, decay = std::exp(-SPRING * seconds);
  velocity = (velocity - SPRING * push * seconds) * decay;
  offset = end + (beyond + push * seconds) * decay;
  if (std::abs(offset - end) < 0.5f && std::abs(velocity) < REST_SPEED) {
    offset = end;
    velocity = 0;
  }
}

}  // namespace

// ---- Where the content is ----

Vec2 ScrollView::Offset() const {
  Vec2 position = content->AnchoredPosition();
  return {-position.x, position.y};
}

void ScrollView::SetOffset(Vec2 offset) { content->SetAnchoredPosition({-offset.x, offset.y}); }

Vec2 ScrollView::MaxOffset() const {
  Vec2 more = content->Size() - PlaceOf(Object()).Size();
  return {std::max(more.x, 0.f), std::max(more.y, 0.f)};
}

float ScrollView::VerticalPosition() const {
  float max = content ? MaxOffset().y : 0;
  return max > 0 ? 1 - Offset().y / max : 1;
}

void ScrollView::SetVerticalPosition(float position) {
  if (!content) return;
  *motion = {};
  SetOffset({Offset().x, (1 - position) * MaxOffset().y});
}

void ScrollView::Reveal(const RectPlace& element) {
  if (!content) return;
  *motion = {};
  auto corners = element.WorldCorners();
  Vec2 min = Object().ToLocal(corners[0]).XY(), max = Object().ToLocal(corners[2]).XY();
  Rect view = PlaceOf(Object()).Box();
  Vec2 offset = Offset(), end = MaxOffset();
  if (max.y > view.Max().y) offset.y -= max.y - view.Max().y;
  if (min.y < view.y) offset.y += view.y - min.y;
  if (max.x > view.Max().x) offset.x += max.x - view.Max().x;
  if (min.x < view.x) offset.x -= view.x - min.x;
  SetOffset({std::clamp(offset.x, 0.f, end.x), std::clamp(offset.y, 0.f, end.y)});
}

// ---- Under the finger ----

// Touching the content stops it from gliding.
void ScrollView::OnPotentialDrag(PointerEvent&) { motion->velocity = {}; }

void ScrollView::OnBeginDrag(PointerEvent& event) {
  if (!content) return;
  Vec2 view = PlaceOf(Object()).Size(), max = MaxOffset(), offset = Offset();
  // The first movement only shows that it is a drag, and doesn't scroll yet. It does if it is a whole flick, as may
  // happen in a long frame.
  *motion = {
      .mode = Mode::Dragged,
      .fingerAtStart = PixelToLocal(Object(), event.position - (IsFlick(event) ? event.movement : Vec2{})),
      .offsetAtStart = {Beyond(offset.x, max.x, view.x, Unstretched), Beyond(offset.y, max.y, view.y, Unstretched)},
      .offsetBefore = offset};
}

void ScrollView::OnDrag(PointerEvent& event) {
  if (motion->mode != Mode::Dragged || !content) return;
  Vec2 view = PlaceOf(Object()).Size(), max = MaxOffset();
  Vec2 moved = PixelToLocal(Object(), event.position) - motion->fingerAtStart;
  Vec2 offset = motion->offsetAtStart + Vec2{-moved.x, moved.y};
  // Content that fits into the view can't be scrolled.
  SetOffset({max.x > 0 ? Beyond(offset.x, max.x, view.x, Stretched) : 0,
             max.y > 0 ? Beyond(offset.y, max.y, view.y, Stretched) : 0});
}

void ScrollView::OnEndDrag(PointerEvent& event) {
  if (motion->mode != Mode::Dragged) return;
  // A flick may start and end in the same frame.
  if (IsFlick(event)) MeasureSpeed();
  motion->mode = Mode::Gliding;
}

void ScrollView::MeasureSpeed() {
  float seconds = Clock::Get().UnscaledDeltaTime();
  if (seconds <= 0) return;
  Vec2 offset = Offset(), speed = (offset - motion->offsetBefore) / seconds;
  if (speed.Length() > FASTEST) speed = speed * (FASTEST / speed.Length());
  motion->velocity = Lerp(motion->velocity, speed, 1 - std::exp(-seconds / SPEED_MEMORY));
  motion->offsetBefore = offset;
}

void ScrollView::OnWheel(Vec2 notches) {
  if (!content) return;
  Vec2 from = motion->mode == Mode::Wheeled ? motion->wheelTarget : Offset(), max = MaxOffset();
  motion->wheelTarget = {std::clamp(from.x + notches.x * WHEEL_STEP, 0.f, max.x),
                         std::clamp(from.y - notches.y * WHEEL_STEP, 0.f, max.y)};
  motion->mode = Mode::Wheeled;
}

// ---- Every frame ----

void ScrollView::OnFrame() {
  float seconds = Clock::Get().UnscaledDeltaTime();
  if (!content || seconds <= 0) return;
  Vec2 offset = Offset(), max = MaxOffset();
  Vec2& velocity = motion->velocity;
  switch (motion->mode) {
    case Mode::Resting:
      if (offset.x > max.x || offset.y > max.y) motion->mode = Mode::Gliding;
      break;
    case Mode::Dragged:
      MeasureSpeed();
      break;
    case Mode::Gliding:
      Glide(offset.x, velocity.x, max.x, seconds);
      Glide(offset.y, velocity.y, max.y, seconds);
      SetOffset(offset);
      if (velocity == Vec2{} && offset.x >= 0 && offset.y >= 0 && offset.x <= max.x && offset.y <= max.y) *motion = {};
      break;
    case Mode::Wheeled: {
      Vec2 left = motion->wheelTarget - offset;
      velocity = left / WHEEL_SECONDS;
      bool arrives = left.Length() < 0.5f;
      SetOffset(arrives ? motion->wheelTarget : offset + left * (1 - std::exp(-seconds / WHEEL_SECONDS)));
      if (arrives) *motion = {};
      break;
    }
  }
  UpdateHandle();
}

void ScrollView::UpdateHandle() {
  if (!handle) return;
  float view = PlaceOf(Object()).Size().y, all = std::max(content->Size().y, view);
  if (all <= 0) return;
  float top = std::clamp(1 - Offset().y / all, SMALLEST_HANDLE, 1.f);
  float bottom = std::clamp(1 - (Offset().y + view) / all, 0.f, top - SMALLEST_HANDLE);
  const Placement& placement = handle->GetPlacement();
  handle->SetAnchors({placement.anchorMin.x, bottom}, {placement.anchorMax.x, top});
}

ScrollView& AddScrollView(SceneObject& parent, std::string name, const Placement& placement) {
  SceneObject& object = AddElement(parent, std::move(name), placement);
  object.Add<TouchArea>();
  auto& view = object.Add<ScrollView>();
  view.content = PlaceOf(AddElement(object, "Content", {.anchorMin = {0, 1}, .anchorMax = {1, 1}, .pivot = {0, 1}}));
  return view;
}
