#pragma once

#include <optional>

// Chooses the level packs of an installation. They depend on settings that were chosen at random once, and are stored
// with the game.
class FlowPackChoice {
 public:
  // How soon levels get harder, from -2 to 3. `oldSetting` only exists if an early version of the app has stored it,
  // and then takes precedence.
  int DifficultyCurve(std::optional<int> oldSetting, std::optional<int> setting);
  // The alternative set of easy levels that this installation plays, if any.
  static std::optional<int> AltEasySet(std::optional<int> setting);

 private:
  // Logs the value, but only the first time.
  void ReportBadValue(int index, int value);

  bool reportedBadAbValue = false;
};
