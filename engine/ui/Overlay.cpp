#include "engine/ui/Overlay.h"

#include "engine/base/Clock.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Picking.h"

namespace {

// The longest time and distance between the two taps of a double tap. The distance is relative to the screen's shorter
// side.
constexpr double DOUBLE_TAP_SECONDS = 0.6;
constexpr float DOUBLE_TAP_REACH = 0.1f;

// The time that people need to see what has appeared, in seconds. If they are still tapping then, they get a little
// longer, up to a limit.
constexpr double SECONDS_TO_STOP = 0.3;
struct Patience {
  double toSee, longest;
};
constexpr Patience FOR_BUSY{0.7, 1.5}, FOR_WAITING{0.35, 0.7};
// After this time without a touch or key, players are waiting for something to happen, and notice it sooner.
constexpr double BUSY_SECONDS = 0.6;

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

InputFilter::Answer HurriedTouches::Accepts(Vec2 touch) {
  if (IsTooEarly()) return Answer::No;
  if (IsSecondTapOnSomethingElse(touch)) {
    EngineLog::Announce("A touch so soon after one at the same place is no tap, as something else lies there now");
    return Answer::OnceItMoves;
  }
  last = {Clock::Get().FrameRealTime(), touch, AppearanceAt(touch)};
  return Answer::Yes;
}

int HurriedTouches::AppearanceAt(Vec2 touch) {
  std::vector<Graphic*> hit = PickGraphics(touch);
  const auto* overlay = hit.empty() ? nullptr : hit.front()->Object().GetInParents<Overlay>();
  return overlay ? overlay->appearance : 0;
}

bool HurriedTouches::IsTimeFor(Vec2 touch) const { return !IsUnseen() && !IsSecondTapOnSomethingElse(touch); }

bool HurriedTouches::IsSecondTapOnSomethingElse(Vec2 touch) const {
  Vec2 screen = Screen::Get().Size();
  bool isSecondTap = Clock::Get().FrameRealTime() - last.time < DOUBLE_TAP_SECONDS &&
                     (touch - last.place).Length() < DOUBLE_TAP_REACH * std::min(screen.x, screen.y);
  return isSecondTap && AppearanceAt(touch) != last.appearance;
}

void HurriedTouches::OnUnasked(Overlay& overlay) {
  double now = Clock::Get().FrameRealTime();
  unseen = overlay;
  const Patience& patience = now - lastTime < BUSY_SECONDS ? FOR_BUSY : FOR_WAITING;
  seenAt = now + patience.toSee;
  seenAtLast = now + patience.longest;
}

bool HurriedTouches::IsUnseen() const {
  return unseen && unseen->Object().IsActive() && Clock::Get().FrameRealTime() < seenAt;
}

bool HurriedTouches::IsTooEarly() {
  lastTime = Clock::Get().FrameRealTime();
  if (!IsUnseen()) return false;
  seenAt = std::min(seenAtLast, std::max(seenAt, lastTime + SECONDS_TO_STOP));
  return true;
}
