#pragma once

#include <optional>

// Chooses the level packs that this installation plays. They depend on settings that each installation draws at random
// once, and keeps.
class FlowPackChoice {
 public:
  // How soon levels get hard, from -2 (late) to 3 (soon). `oldSetting` only exists if an early version of the app has
  // stored it, and then takes precedence.
  int DifficultyCurve(std::optional<int> oldSetting, std::optional<int> setting);
  // The alternative set of easy levels that this installation plays, if any.
  static std::optional<int> AltEasySet(std::optional<int> setting);

 private:
  // Logs the value, but only the first time.
  void ReportBadValue(int index, int value);

  bool reportedBadAbValue = false;
};
