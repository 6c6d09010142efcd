/*
 * Keeps one variant per setting in Values, where the position identifies the setting in storage,
 * in ranges and in the tracking keys. Init loads and repairs the stored list, EnsureAbSettingSet
 * fills gaps later, and both write back through Store. New settings must therefore be appended to
 * ranges, as inserting one would shift the variants of those behind it.
 */
#include "shell/match/AbSettings.h"

#include <algorithm>
#include <map>

#include "engine/base/Math.h"
#include "engine/base/Random.h"
#include "foundation/Enforce.h"
#include "foundation/Timers.h"

namespace {

constexpr int MS_BETWEEN_WAITS = 90000;

}  // namespace

AbSettings::AbSettings(const std::string& key, std::vector<int> ranges, std::set<int> deprecated)
    : model(key), ranges(std::move(ranges)), deprecated(std::move(deprecated)) {
  Init();
}

void AbSettings::Init() {
  // The first fallback covers a failed read, the second a value that is present but null; both
  // count as a new installation.
  std::vector<int> stored =
      model.TryGet<std::optional<std::vector<int>>>("values").value_or(std::nullopt).value_or(std::vector<int>());
  bool isNew = stored.empty();
  Values = std::move(stored);
  // This must be worked out before the loop, which fills Values up. With stored [1] and ranges {2,
  // 3}, Values becomes [1, -1] and is saved.
  bool hasChanged = Values.size() < ranges.size();
  for (int i = 0; i < int(ranges.size()); ++i) {
    if (i >= int(Values.size())) {
      // Settings that were added by an update are drawn by EnsureAbSettingSet.
      Values.push_back(isNew && !deprecated.contains(i) ? Draw(i) : UNSET);
    } else if (Values[i] < UNSET || Values[i] >= std::max(1, ranges[i])) {
      // An invalid variant is replaced, as games use variants as indexes.
      Values[i] = Draw(i);
      hasChanged = true;
    }
  }
  Enforce::Equal(ranges.size(), Values.size());
  if (hasChanged) Store();
}

int AbSettings::Draw(int index) const { return Random::Get().Below(ranges[index]); }

std::optional<int> AbSettings::TryGetAbSetting(int index) const {
  if (!Enforce::InRange(index, 0, Values.size()) || Values[index] == UNSET) return std::nullopt;
  return Values[index];
}

std::optional<int> AbSettings::TryGetAbSetting(const AbSettings* abSettings, int index) {
  return Enforce::NotNull(abSettings) ? abSettings->TryGetAbSetting(index) : std::nullopt;
}

void AbSettings::EnsureAbSettingSet(int index, int waitNTimesAfterUpgrade) {
  if (!Enforce::InRange(index, 0, std::min(Values.size(), ranges.size()))) return;
  // The order matters: a setting that already has a variant returns before HasWaitedEnough can
  // count the call.
  if (Values[index] != UNSET || !HasWaitedEnough(index, waitNTimesAfterUpgrade)) return;
  Values[index] = Draw(index);
  SaveAnyChanges();
}

// The count lives in the model, but the timers only in memory, so the first call after a launch
// counts at once. CountUp also raises waited itself: with times = 2, the counted calls give 1, 2
// and 3, and the third returns true.
bool AbSettings::HasWaitedEnough(int index, int times) {
  if (times <= 0) return true;
  static std::map<std::string, TimerExcludingAppPauses> timeSinceLastInc;
  std::string field = "timesWaited_" + std::to_string(index);
  int waited = model.GetInt(field);
  // All AbSettings objects share the map, so its key comes from the model and not from the index
  // alone.
  std::string key = model.GetPrefKey(std::to_string(index));
  auto last = timeSinceLastInc.find(key);
  if (last == timeSinceLastInc.end() || last->second.Ms() >= MS_BETWEEN_WAITS) {
    timeSinceLastInc.insert_or_assign(key, TimerExcludingAppPauses());
    model.SetInt(field, CountUp(waited));
  }
  return waited > times;
}

void AbSettings::ReRandomize() {
  // Without stored values, Init takes the path of a new installation.
  model.Remove("values");
  model.Save();
  Init();
}

void AbSettings::DisableAllSettings() {
  // Init accepts UNSET as valid, so the settings stay off after a reload until something draws
  // them again.
  std::ranges::fill(Values, UNSET);
  SaveAnyChanges();
}

void AbSettings::SaveAnyChanges() {
  Log::Warning("ABSettings.SaveAnyChanges() - Saving changed values: " + ToString());
  Store();
}

void AbSettings::Store() {
  model.Set("values", Values);
  model.Save();
}

void AbSettings::AddToExtraInf(TrackingExtraInfo& extraInf, Scope scope) const {
  for (int i = 0; i < int(Values.size()); ++i) {
    // Other settings without a variant are still sent, as -1.
    if (Values[i] == UNSET && deprecated.contains(i)) continue;
    extraInf.Set((scope == Scope::Global ? "gab_" : "ab_var_") + std::to_string(i), Values[i]);
  }
}

std::string AbSettings::ToString() const { return Values.empty() ? "null" : TextForm(Values); }
