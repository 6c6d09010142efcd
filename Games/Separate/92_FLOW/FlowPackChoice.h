#pragma once

#include <optional>

// Which packs an installation plays. Both come from settings that were drawn once and are stored with the game.
class FlowPackChoice {
 public:
  // How soon levels get harder, from -2 to 3. `oldSetting` still exists where an early version of the app stored it and
  // then goes first.
  int DifficultyCurve(std::optional<int> oldSetting, std::optional<int> setting);
  // The other set of easy levels that this installation plays, if any.
  static std::optional<int> AltEasySet(std::optional<int> setting);

 private:
  // Writes it to the log, once in the life of the game.
  void ReportBadValue(int index, int value);

  bool reportedBadAbValue = false;
};
