/*
 * Turns stored settings into the numbers that name a level pack, and falls back to a usable value
 * when a setting is out of range.
 */
#include "Games/Separate/92_FLOW/FlowPackChoice.h"

#include <fmt/format.h>

#include "foundation/Enforce.h"
#include "foundation/Log.h"

int FlowPackChoice::DifficultyCurve(std::optional<int> oldSetting, std::optional<int> setting) {
  if (oldSetting) {
    if (*oldSetting >= 0 && *oldSetting <= 3) return *oldSetting;
    ReportBadValue(0, *oldSetting);
    return 1;
  }
  if (setting) {
    // Settings 0 to 4 stand for the curves -2 to 2, so 3 can only come from the old setting.
    int curve = *setting - 2;
    if (curve >= -2 && curve <= 2) return curve;
    // The report contains the shifted number: a stored 7 appears as 5.
    ReportBadValue(2, curve);
    return 0;
  }
  Log::Warning("DifficultyCurve - no abSetting for diffCurve, so returning default of 1!");
  return 1;
}

std::optional<int> FlowPackChoice::AltEasySet(std::optional<int> setting) {
  if (!setting || *setting == 0) return std::nullopt;
  if (*setting == 1 || *setting == 2) return *setting - 1;
  Enforce::Fail(fmt::format("Unexpected abValue at index 1 in Flow: {}", *setting));
  return std::nullopt;
}

void FlowPackChoice::ReportBadValue(int index, int value) {
  // Both settings share this flag, so one object reports at most one bad curve.
  if (reportedBadAbValue) return;
  reportedBadAbValue = true;
  Enforce::Fail(index == 0 ? fmt::format("Unexpected abValue at index 0 in Flow: {}", value)
                           : fmt::format("Unexpected adjusted value at index 2 in Flow: {}", value));
}
