/*
 * Shows one hint at a time in a bubble and refuses a new one while the last is up or has only just
 * gone. ShowToast fits the bubble to the text, then schedules the finger and the automatic hiding;
 * OnFrame can end it earlier after a tap. Both endings go through Hide, which starts the cooldown
 * and passes on onHide. Each message has a number, which delayed steps compare before they touch
 * the bubble.
 */
#include "shell/gameview/ToastHint.h"

#include <fmt/format.h>

#include "engine/input/Input.h"
#include "foundation/Waiting.h"
#include "shell/match/GameFrame.h"

namespace {

constexpr int MS_BETWEEN_MESSAGES = 3000;
constexpr float SECONDS_BEFORE_FINGER = 0.9f;
constexpr float FINGER_DISTANCE = 25;
// The distance between the bubble and the object below it.
constexpr float GAP = 12;
// The height of the frame's bar at the upper edge.
constexpr float BAR = 120;

void SetAnchoredY(RectPlace& place, float y) { place.SetAnchoredPosition({place.AnchoredPosition().x, y}); }

// The height of an object's top above the lower edge of `space`, in its units. Objects without a rectangle are points.
float HeightOfTop(const SceneObject& object, const RectPlace& space) {
  auto heightOf = [&](Vec3 point) { return space.Object().ToLocal(point).y; };
  // Compares the corners by their height in `space`, so rotated or scaled rectangles are measured
  // correctly too.
  auto heights = [&](const RectPlace& place) { return std::ranges::minmax(place.WorldCorners(), {}, heightOf); };
  const auto* rectangle = object.Get<RectPlace>();
  return heightOf(rectangle ? heights(*rectangle).max : object.Position()) - heightOf(heights(space).min);
}

bool AnyTouch(TouchPhase phase) {
  return std::ranges::any_of(Input::Get().Touches(), [&](const Touch& touch) { return touch.phase == phase; });
}

}  // namespace

bool ToastHint::ShowToast(const std::string& txt, float autoHideAfter, const ToastOptions& options) {
  Log::Info(fmt::format("ToastHint.ShowToast() #TOAST - currentlyShowing:{}, autoHideAfter:{}, txt:'{}', opts:{}",
                        currentlyShowing, autoHideAfter, txt, options.ToString()));
  // The cooldown counts from the start of hiding: after 2999 ms a message is still refused, after
  // 3000 ms accepted. Before the first hiding there is no timer and no wait.
  if (currentlyShowing || (timeSinceLastHid && timeSinceLastHid->Ms() < MS_BETWEEN_MESSAGES)) return false;
  text->SetText(txt);
  LayOut(options);
  onHide = options.onHide;
  secondsAtLeast = options.secondsAtLeast;
  currentlyShowing = currentlyVisible = true;
  timeShowing.Reset();
  hadTouchDown = false;
  pointerHolderRect->Object().SetActive(false);
  Object().SetActive(true);
  if (transition) transition->Appari();

  ++message;
  // Example: message 1 should hide after 8 s but is tapped away at 2 s, and message 2 appears at 6
  // s. At 8 s the old action finds number 2 instead of 1 and leaves the new bubble alone.
  auto ifStillUp = [this](auto action) {
    return [self = Ref(this), shown = message, action] {
      if (self && self->currentlyShowing && self->message == shown) action(*self);
    };
  };
  if (options.pointAt) {
    Later(SECONDS_BEFORE_FINGER,
          ifStillUp([pointAt = options.pointAt, direction = options.pointAtDir](ToastHint& toast) {
            if (pointAt) toast.ShowFinger(*pointAt, direction);
          }));
  }
  Later(autoHideAfter, ifStillUp([](ToastHint& toast) { toast.Hide(); }));
  return true;
}

void ToastHint::Later(float seconds, std::function<void()> action) {
  if (GameView::instance) Utils::DoAfterDelay(*GameView::instance, seconds, std::move(action));
}

void ToastHint::LayOut(const ToastOptions& options) {
  // Stored only once, before the first change, so that each message starts from these values and
  // adjustments don't add up.
  if (!original) {
    original = {.text = textRect->Size(),
                .background = background->Size(),
                .textY = textRect->AnchoredPosition().y,
                .backgroundY = background->AnchoredPosition().y,
                .icon = icon->AnchoredPosition()};
  }
  float wider = options.width.value_or(original->background.x) - original->background.x;
  // In some languages the text needs more lines than the game expects.
  float needed = text->ContentSize(original->text.x + wider).y - original->text.y;
  // If the text area is 60 high, the text needs 100 and extendHeight is 20, both grow by 40. For
  // short text `needed` can be negative, and extendHeight wins.
  float extra = std::max(options.extendHeight, needed);
  textRect->SetSize(original->text + Vec2{wider, extra});
  background->SetSize(original->background + Vec2{wider, extra});
  float yOffset = options.yOffset;
  // Measured in the parent, as the toast itself moves while it appears.
  if (options.above) {
    const RectPlace& space = PlaceOf(*Object().Parent());
    float highest = space.Size().y - BAR - background->Size().y;
    // Needs the background's new size. With a space 1000 high and a bubble of 200, `highest` is
    // 680, so an object whose top is at 700 gets 680 rather than 712.
    yOffset = std::min(HeightOfTop(*options.above, space) + GAP, highest) - original->backgroundY;
  }
  SetAnchoredY(*textRect, original->textY + yOffset);
  SetAnchoredY(*background, original->backgroundY + yOffset);
  icon->SetAnchoredPosition(original->icon + Vec2{-wider / 2, yOffset + extra / 2});
}

void ToastHint::Hide(Way way) {
  const PrefixedLogWithTimer log(fmt::format("ToastHint.Hide({})", way == Way::Instant));
  if (!currentlyShowing) {
    if (way == Way::Animated) return BecomeInvisibleLater();
    Object().SetActive(false);
    currentlyVisible = false;
    return;
  }
  currentlyShowing = false;
  timeSinceLastHid.emplace();
  if (way == Way::Animated && transition) {
    transition->Scompari();
    BecomeInvisibleLater();
  } else {
    Object().SetActive(false);
    currentlyVisible = false;
  }
  // Emptied before the call, so that each message's callback is used at most once. After an
  // animated hide it waits until the bubble has gone; otherwise it runs at once.
  auto callback = std::exchange(onHide, nullptr);
  if (!callback) return;
  if (currentlyVisible) {
    Later(GameFrame::waitBeforeSetNotShowing, callback);
  } else {
    callback();
  }
}

void ToastHint::BecomeInvisibleLater() {
  Later(GameFrame::waitBeforeSetNotShowing, [self = Ref(this), hidden = message] {
    if (self && self->message == hidden) self->currentlyVisible = false;
  });
}

bool ToastHint::Covers(Vec2 point) const {
  return currentlyVisible && background->Box().Contains(background->Object().ToLocal(point).XY());
}

void ToastHint::OnFrame() {
  if (currentlyShowing && timeShowing.Seconds() > secondsAtLeast) {
    // Evaluated before hadTouchDown is updated, so the press must come from an earlier frame.
    // Presses before secondsAtLeast don't count: with 1 s, a finger down at 0.8 s and up at 1.2 s
    // hides nothing.
    bool ended = AnyTouch(TouchPhase::Ended) && hadTouchDown;
    hadTouchDown |= AnyTouch(TouchPhase::Began);
    if (ended) Hide();
  }
}

void ToastHint::ShowFinger(const SceneObject& pointAt, PointDir pointAtDir) {
  RectPlace& holder = *pointerHolderRect;
  if (!originalFingerScale) originalFingerScale = holder.Object().LocalScale();

  const auto* rectangle = pointAt.Get<RectPlace>();
  Vec3 target = holder.Object().Parent()->ToLocal(rectangle ? rectangle->WorldCenter() : pointAt.Position());
  // The finger points down right, or up left if it is mirrored.
  float side = pointAtDir == PointDir::DownRight ? 1 : -1;
  // Always derived from the original scale, so an earlier mirroring isn't carried over. For a
  // target at (100, 50) the holder goes to (75, 75), or mirrored to (125, 25).
  holder.Object().SetLocalScale({originalFingerScale->x * side, originalFingerScale->y * side, originalFingerScale->z});
  holder.SetAnchoredPosition({target.x - FINGER_DISTANCE * side, target.y + FINGER_DISTANCE * side});
  holder.Object().SetActive(true);
}
