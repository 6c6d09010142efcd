#pragma once

#include <memory>
#include <optional>

#include "engine/core/Component.h"
#include "foundation/EventCounter.h"
#include "shell/match/Toast.h"

// An input of the player that made no sense, and how the hint for it is judged.
struct ConfusedInput {
  // In place of the hint's own message.
  std::string textOverride{};
  // Lets the last rule help also those who have already done something right.
  bool allowFinalCaseAfterCorrectEvents = false;
  // How often those who once knew may be reminded, ever and in one game.
  int limitForSecondCase = 4;
  int limitForSecondCasePerGame = 2;
  std::function<void()> onChoseToShow{}, onChoseNotToShow{}, onHide{};

  // For what must be explained each time.
  static ConfusedInput WithoutLimit(std::string textOverride = {}) {
    constexpr int MANY = 999999;
    return {.textOverride = std::move(textOverride), .limitForSecondCase = MANY, .limitForSecondCasePerGame = MANY};
  }
};

// A hint that finds out by itself whether the player needs it, from what the game reports.
//
// A new player gets it on the first confused input; one who has done something right, only after more confusion; one
// who does nothing for long, when the game says how easy it is to be stuck.
class SmartToast : public std::enable_shared_from_this<SmartToast> {
 public:
  // Its delayed decisions live as long as `parent`.
  SmartToast(Component& parent, Toast toast) : toast(std::move(toast)), parent(parent) {}

  void PointAt(SceneObject* object, PointDir direction = PointDir::DownRight);
  void PointAt(const Component& component, PointDir direction = PointDir::DownRight) {
    PointAt(&component.Object(), direction);
  }
  void ResetCount() { toast.ResetCount(); }

  void OnCorrectEvent();
  // Decides a moment later, as a correct input may follow at once.
  void OnConfusedInputEvent(const ConfusedInput& input);
  void OnConfusedInputEvent() { OnConfusedInputEvent(ConfusedInput()); }
  // For inputs that often mean nothing: counts only from the one after `n` since the last correct input. After a
  // showing it takes `minNBetweenShows` more.
  void CallOnConfusedAfter(float n, int minNBetweenShows, const ConfusedInput& input);
  void CallOnConfusedAfter(float n) { CallOnConfusedAfter(n, 3, ConfusedInput()); }

  void OnLevelStartForStuckConsideration() { timeSinceLevelStart.emplace(); }
  void OnCorrectInputForStuckConsideration() { timeSinceLastGoodTap.emplace(); }
  // Called in every frame. A larger factor shortens the wait; with -1 or less there is no hint.
  void OnTickForStuckConsideration(float stucknessFactor);

  int NumCorrectThisSession() const { return correctEvents.Count; }
  int NumConfusedThisSession() const { return confusedEvents.Count; }

  Toast toast;

 private:
  bool ShowIfNeeded(const ConfusedInput& input);
  bool IsNeeded(const ConfusedInput& input) const;

  Ref<Component> parent;
  EventCounter correctEvents, confusedEvents;
  int nConfusedSinceCorrect = 0;
  int nTimesSinceCorrect = 0;
  Ref<SceneObject> pointAt;
  PointDir pointAtDir = PointDir::DownRight;
  std::optional<TimerExcludingAppPauses> timeSinceLastTap, timeSinceLastGoodTap, timeSinceLevelStart;
};
