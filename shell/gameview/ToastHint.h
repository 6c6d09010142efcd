#pragma once

#include "BrenvikFramework/BTransition.h"
#include "BrenvikFramework/StringaTradotta.h"
#include "engine/ui/Graphic.h"
#include "foundation/Timers.h"
#include "shell/match/Toast.h"

// The bubble in which games show hints, with a finger that can point at something. It disappears after a while or with
// a tap, and then accepts no new message for several seconds.
class ToastHint : public Component {
 public:
  Ref<Label> text;
  Ref<RectPlace> textRect, background, icon;
  Ref<BTransition> transition;
  // The parent of the finger, whose tip is at the parent's centre.
  Ref<RectPlace> pointerHolderRect;

  // Returns false if it can't show a message now.
  bool ShowToast(const std::string& message, float autoHideAfter, const ToastOptions& options);
  bool ShowToast(const StringaTradotta& message, float autoHideAfter, const ToastOptions& options) {
    return ShowToast(message.GetStringaTradotta(), autoHideAfter, options);
  }
  enum class Way { Animated, Instant };
  void Hide(Way way = Way::Animated);

  // CurrentlyShowing is true until the bubble starts to hide, CurrentlyVisible until the bubble has certainly
  // disappeared.
  bool CurrentlyShowing() const { return currentlyShowing; }
  bool CurrentlyVisible() const { return currentlyVisible; }
  // Whether the bubble covers a point in the world.
  bool Covers(Vec2 point) const;
  // The time since it last started to hide; nothing before the first time.
  const std::optional<TimerExcludingAppPauses>& TimeSinceLastHid() const { return timeSinceLastHid; }

  void OnFrame() override;

 private:
  struct Layout {
    Vec2 text, background;  // their sizes
    float textY, backgroundY;
    Vec2 icon;  // its position
  };

  void LayOut(const ToastOptions& options);
  void ShowFinger(const SceneObject& pointAt, PointDir pointAtDir);
  void BecomeInvisibleLater();
  // Calls `action` after this many seconds of game time, even if the bubble is hidden by then.
  static void Later(float seconds, std::function<void()> action);

  std::optional<Layout> original;
  std::optional<Vec3> originalFingerScale;
  std::function<void()> onHide;
  bool currentlyShowing = false;
  bool currentlyVisible = false;
  bool hadTouchDown = false;
  float secondsAtLeast = 0;
  TimerExcludingAppPauses timeShowing;
  std::optional<TimerExcludingAppPauses> timeSinceLastHid;
  // Counts the messages, so that delayed actions for one don't affect the next.
  int message = 0;
};
