/*
 * Shows hints through a callback and records them by key: the number of shows as a preference, the
 * time of the last one only in memory. The ways to show a hint in ToastModel differ in their
 * condition and all end in its Show. A Toast ties one key, message and bubble to a shared model,
 * and also counts its own successful shows.
 */
#include "shell/match/Toast.h"

#include <limits>

#include "engine/base/Math.h"
#include "engine/base/Random.h"
#include "foundation/TextForm.h"
#include "services/SharedTracking.h"

namespace {

constexpr float TRACKED_SHARE_OF_SHOWS = 0.1f;

}  // namespace

std::string ToastOptions::ToString() const {
  return "[extendHeight:" + TextForm(extendHeight) + ", yOff:" + TextForm(yOffset) +
         ", pointAt:" + (pointAt ? pointAt->name : "") + ", pointAtDir:" + TextForm(pointAtDir) + "]";
}

bool ToastModel::Show(const std::string& key, const std::string& message, float duration, int timesShowedAlready,
                      const ToastOptions& options) {
  // Must come first: if the callback refuses, the count, the timer and the tracking stay
  // untouched.
  if (!showToast(key, message, duration, options)) return false;
  int numShows = CountUp(timesShowedAlready);
  // Overwrites the stored number with one based on the caller's, so timesShowedAlready must be up
  // to date.
  SetPrefInt(key, numShows);
  Save();
  // Replaces the timer of an earlier show, so that the time is measured from the latest one.
  timeSinceLastShow.insert_or_assign(key, Timer());
  if (Random::Get().Value() < TRACKED_SHARE_OF_SHOWS) {
    SharedTracking::TrackToastShow(storageId.value(), key, numShows);
  }
  return true;
}

bool ToastModel::ShowToast(const std::string& key, const std::string& message, float duration,
                           const ToastOptions& options) {
  return Show(key, message, duration, GetNumShows(key), options);
}

bool ToastModel::ShowToastIfNeverShowed(const std::string& key, const std::string& message, float duration,
                                        const ToastOptions& options) {
  // The 0 is the stored count here, as Show is only reached if there were no shows.
  return GetNumShows(key) == 0 && Show(key, message, duration, 0, options);
}

bool ToastModel::ShowToastIf(const std::string& key, const std::string& message, float duration,
                             const Condition& condition, const ToastOptions& options) {
  int numShows = GetNumShows(key);
  return condition(numShows, GetLastShow(key)) && Show(key, message, duration, numShows, options);
}

std::optional<Timer> ToastModel::GetLastShow(const std::string& key) const {
  auto found = timeSinceLastShow.find(key);
  return found == timeSinceLastShow.end() ? std::nullopt : std::optional(found->second);
}

bool Toast::Show(const Showing& showing) {
  ToastOptions options{.extendHeight = bubble.extendHeight,
                       .yOffset = bubble.yOffset,
                       .width = bubble.width,
                       .pointAt = showing.pointAt,
                       .pointAtDir = showing.pointAtDir,
                       .onHide = showing.onHide};
  // A replaced text keeps the key, so it is counted together with the usual message.
  if (!model->ShowToast(key, showing.textOverride.empty() ? message : showing.textOverride, bubble.seconds, options)) {
    return false;
  }
  ++ShowsThisGame;
  return true;
}

void Toast::ResetCount() {
  // Only the counts are reset. GetLastShow still reports an earlier show.
  model->ResetCount(key);
  ShowsThisGame = 0;
}

std::int64_t Toast::LastShowMsOrMax() const {
  std::optional<Timer> lastShow = GetLastShow();
  // The largest number lets callers check for "long enough ago" without treating a hint that
  // wasn't shown separately.
  return lastShow ? lastShow->Ms() : std::numeric_limits<std::int64_t>::max();
}
