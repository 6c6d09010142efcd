#include "engine/ui/Overlay.h"

#include "engine/base/Clock.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Picking.h"

namespace {

// How far apart two taps may be and still belong together. The distance is a part of the screen's shorter side.
constexpr double DOUBLE_TAP_SECONDS = 0.6;
constexpr float DOUBLE_TAP_REACH = 0.1f;

// Until people have seen what came up. Who still taps then needs a little longer, but not for ever.
constexpr double SECONDS_TO_SEE = 0.7, SECONDS_TO_STOP = 0.3, LONGEST_TO_SEE = 1.5;

}  // namespace

void Overlay::OnEnable() {
  static int appearances = 0;
  appearance = ++appearances;
  if (comes == Comes::Unasked) HurriedTouches::Get().OnUnasked(*this);
}

HurriedTouches& HurriedTouches::Get() {
  static HurriedTouches touches;
  return touches;
}

bool HurriedTouches::Accepts(Vec2 touch) {
  if (IsTooEarly()) return false;
  std::vector<Graphic*> hit = PickGraphics(touch);
  const auto* overlay = hit.empty() ? nullptr : hit.front()->Object().GetInParents<Overlay>();
  int appearance = overlay ? overlay->appearance : 0;

  double now = Clock::Get().FrameRealTime();
  Vec2 screen = Screen::Get().Size();
  bool isSecondTap = now - last.time < DOUBLE_TAP_SECONDS &&
                     (touch - last.place).Length() < DOUBLE_TAP_REACH * std::min(screen.x, screen.y);
  if (isSecondTap && appearance != last.appearance) return false;
  last = {now, touch, appearance};
  return true;
}

void HurriedTouches::OnUnasked(Overlay& overlay) {
  double now = Clock::Get().FrameRealTime();
  unseen = overlay;
  seenAt = now + SECONDS_TO_SEE;
  seenAtLast = now + LONGEST_TO_SEE;
}

bool HurriedTouches::IsUnseen() const {
  return unseen && unseen->Object().IsActive() && Clock::Get().FrameRealTime() < seenAt;
}

bool HurriedTouches::IsTooEarly() {
  if (!IsUnseen()) return false;
  seenAt = std::min(seenAtLast, std::max(seenAt, Clock::Get().FrameRealTime() + SECONDS_TO_STOP));
  return true;
}
