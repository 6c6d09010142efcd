#pragma once

#include "BrenvikFramework/BTransition.h"
#include "BrenvikFramework/StringaTradotta.h"
#include "engine/ui/Graphic.h"
#include "foundation/Timers.h"
#include "shell/match/Toast.h"

// The bubble in which games give hints, with a finger that can point at something. It goes by itself after a while, or
// with a tap, and then takes no new message for some seconds.
class ToastHint : public Component {
 public:
  Ref<Label> text;
  Ref<RectPlace> textRect, background, icon;
  Ref<BTransition> transition;
  // Its middle is where the finger points.
  Ref<RectPlace> pointerHolderRect;

  // False when it can't take a message now.
  bool ShowToast(const std::string& message, float autoHideAfter, const ToastOptions& options);
  bool ShowToast(const StringaTradotta& message, float autoHideAfter, const ToastOptions& options) {
    return ShowToast(message.GetStringaTradotta(), autoHideAfter, options);
  }
  enum class Way { Animated, Instant };
  void Hide(Way way = Way::Animated);

  // From its showing until it begins to hide, and until it is surely gone.
  bool CurrentlyShowing() const { return currentlyShowing; }
  bool CurrentlyVisible() const { return currentlyVisible; }
  // Whether a point of the world lies under the bubble.
  bool Covers(Vec2 point) const;
  // Runs since it last began to hide; nothing before the first time.
  const std::optional<TimerExcludingAppPauses>& TimeSinceLastHid() const { return timeSinceLastHid; }

  void OnFrame() override;

 private:
  struct Layout {
    Vec2 text, background;  // their sizes
    float textY, backgroundY;
    Vec2 icon;  // its place
  };

  void LayOut(const ToastOptions& options);
  void ShowFinger(const SceneObject& pointAt, PointDir pointAtDir);
  void BecomeInvisibleLater();
  // In game time, and also while the toast itself is hidden.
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
  // Counts the messages, so that what was planned for one does not happen to the next.
  int message = 0;
};
