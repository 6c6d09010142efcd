/*
 * Turns reports of correct and confused inputs into the decision whether to show a hint. A
 * confused input waits for a short delay, then ShowIfNeeded drops it if a correct one came just
 * now, and otherwise asks IsNeeded, tries the toast and counts the input. Correct inputs reset the
 * counters that these decisions use. Long inactivity, measured on each tick, takes the same path
 * as a confused input.
 */
#include "shell/match/SmartToast.h"

#include <algorithm>

#include "engine/input/Input.h"
#include "foundation/Enforce.h"
#include "foundation/Waiting.h"

namespace {

constexpr float SECONDS_BEFORE_DECISION = 0.1f;
// If the last correct input is this recent at the decision, the confused one is ignored.
constexpr int MS_OF_CORRECT_INPUT = 200;
// A player with this many correct inputs in this time is doing well.
constexpr int CORRECT_INPUTS_WHEN_WELL = 5;
constexpr int MS_FOR_DOING_WELL = 14000;
constexpr int MS_BEFORE_STUCK = 13500;

}  // namespace

void SmartToast::PointAt(SceneObject* object, PointDir direction) {
  if (!Enforce::NotNull(object)) return;
  pointAt = object;
  pointAtDir = direction;
}

void SmartToast::OnCorrectEvent() {
  correctEvents.AddEvent();
  nConfusedSinceCorrect = 0;
  nTimesSinceCorrect = 0;
}

void SmartToast::OnConfusedInputEvent(const ConfusedInput& input) {
  if (!parent) return;
  // The callback shares ownership, so the hint outlives the delay. This requires that the object
  // is held by a shared_ptr.
  Utils::DoAfterDelay(*parent, SECONDS_BEFORE_DECISION, [self = shared_from_this(), input] {
    const auto& callback = self->ShowIfNeeded(input) ? input.onChoseToShow : input.onChoseNotToShow;
    if (callback) callback();
  });
}

void SmartToast::CallOnConfusedAfter(float n, int minNBetweenShows, const ConfusedInput& input) {
  // Counts before comparing: with n = 3, the fourth call since the last correct input is the first
  // to pass.
  if (float(++nTimesSinceCorrect) <= n) return;
  ConfusedInput counted = input;
  counted.onHide = nullptr;
  counted.onChoseToShow = [self = shared_from_this(), minNBetweenShows, callback = input.onChoseToShow] {
    // Runs only if the hint was shown. With n = 3 and 3 between shows, a count of 4 falls to 1, so
    // two more calls are ignored and the third passes.
    self->nTimesSinceCorrect = std::max(0, self->nTimesSinceCorrect - minNBetweenShows);
    if (callback) callback();
  };
  OnConfusedInputEvent(counted);
}

bool SmartToast::ShowIfNeeded(const ConfusedInput& input) {
  if (correctEvents.LastTimeMsOrMax() < MS_OF_CORRECT_INPUT) return false;
  bool shown =
      IsNeeded(input) &&
      toast.Show(
          {.textOverride = input.textOverride, .pointAt = pointAt, .pointAtDir = pointAtDir, .onHide = input.onHide});
  // Counted after the decision, so IsNeeded sees only earlier confused inputs. It is counted even
  // if the toast wasn't shown.
  confusedEvents.AddEvent();
  ++nConfusedSinceCorrect;
  return shown;
}

bool SmartToast::IsNeeded(const ConfusedInput& input) const {
  bool neverCorrect = correctEvents.Count == 0;
  int shows = toast.GetNumShows();
  if (shows == 0 && neverCorrect) return true;

  bool doesWell = correctEvents.TimeMsOrMaxForNBack(CORRECT_INPUTS_WHEN_WELL - 1) < MS_FOR_DOING_WELL;
  // The current input isn't counted yet, so this needs the second confused input in a row, or the
  // third if the player does well.
  if (shows < input.limitForSecondCase && toast.ShowsThisGame < input.limitForSecondCasePerGame &&
      nConfusedSinceCorrect > (doesWell ? 1 : 0) &&
      confusedEvents.LastTimeMsOrMax() < correctEvents.LastTimeMsOrMax()) {
    return true;
  }

  return confusedEvents.Count >= 2 && !toast.GetLastShow() &&
         (neverCorrect || (input.allowFinalCaseAfterCorrectEvents && nConfusedSinceCorrect > 1));
}

void SmartToast::OnTickForStuckConsideration(float stucknessFactor) {
  if (!timeSinceLevelStart) timeSinceLevelStart.emplace();
  if (!timeSinceLastTap || !Input::Get().Touches().empty()) timeSinceLastTap.emplace();
  if (stucknessFactor <= -1) return;

  // The more often the hint was shown before, especially in the current game, the longer is the wait.
  float patience = 1 - stucknessFactor + 0.45f * float(toast.ShowsThisGame) + 0.3f * float(toast.GetNumShows());
  // With factor 0 and no earlier shows, patience is 1: 7.5 seconds without a touch and 16 since
  // the last correct input. One show in this game raises it to 1.75, so the first wait becomes
  // about 9.4 seconds.
  if (float(timeSinceLastTap->Ms()) <= (0.5f * patience + 1) * 5000) return;
  if (timeSinceLastGoodTap && float(timeSinceLastGoodTap->Ms()) <= (patience + 1) * 8000) return;
  if (timeSinceLevelStart->Ms() <= MS_BEFORE_STUCK) return;

  OnConfusedInputEvent();
  // Restarting the clocks makes the next hint wait in full again. Without any correct input so
  // far, this one stays empty and its check is skipped.
  if (timeSinceLastGoodTap) timeSinceLastGoodTap.emplace();
  timeSinceLastTap.emplace();
}
