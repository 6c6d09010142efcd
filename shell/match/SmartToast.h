#pragma once

#include <memory>
#include <optional>

#include "engine/core/Component.h"
#include "foundation/EventCounter.h"
#include "shell/match/Toast.h"

// An input of the player that made no sense, with settings for the hint.
struct ConfusedInput {
  // Replaces the hint's own message.
  std::string textOverride{};
  // Applies the last rule of SmartToast::IsNeeded even to players who have already done something right.
  bool allowFinalCaseAfterCorrectEvents = false;
  // The second rule of SmartToast::IsNeeded only applies until the hint was shown this often, in total and per game.
  int limitForSecondCase = 4;
  int limitForSecondCasePerGame = 2;
  std::function<void()> onChoseToShow{}, onChoseNotToShow{}, onHide{};

  // For mistakes that must be explained however often the hint was shown before.
  static ConfusedInput WithoutLimit(std::string textOverride = {}) {
    constexpr int MANY = 999999;
    return {.textOverride = std::move(textOverride), .limitForSecondCase = MANY, .limitForSecondCasePerGame = MANY};
  }
};

// A hint that decides whether the player needs it, based on the events that the game reports.
//
// New players get it on their first confused input, players who have already done something right only on a later one.
// Doing nothing for a long time also counts as a confused input. How long depends on how stuck the game thinks the
// player is.
class SmartToast : public std::enable_shared_from_this<SmartToast> {
 public:
  // Its delayed decisions are cancelled when `parent` is destroyed.
  SmartToast(Component& parent, Toast toast) : toast(std::move(toast)), parent(parent) {}

  void PointAt(SceneObject* object, PointDir direction = PointDir::DownRight);
  void PointAt(const Component& component, PointDir direction = PointDir::DownRight) {
    PointAt(&component.Object(), direction);
  }
  void ResetCount() { toast.ResetCount(); }

  void OnCorrectEvent();
  // Decides after a short delay, as a correct input may follow immediately.
  void OnConfusedInputEvent(const ConfusedInput& input);
  void OnConfusedInputEvent() { OnConfusedInputEvent(ConfusedInput()); }
  // For inputs that are often harmless: ignores the first `n` since the last correct input. After the hint was shown,
  // it takes `minNBetweenShows` more.
  void CallOnConfusedAfter(float n, int minNBetweenShows, const ConfusedInput& input);
  void CallOnConfusedAfter(float n) { CallOnConfusedAfter(n, 3, ConfusedInput()); }

  void OnLevelStartForStuckConsideration() { timeSinceLevelStart.emplace(); }
  void OnCorrectInputForStuckConsideration() { timeSinceLastGoodTap.emplace(); }
  // Call this in every frame. A larger factor shortens the wait; with -1 or less there is no hint.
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
