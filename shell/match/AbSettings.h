#pragma once

#include <optional>
#include <set>
#include <string>
#include <vector>

#include "foundation/Model.h"
#include "services/TrackingExtraInfo.h"

// Settings with several variants, which the developers can compare. Each installation draws a random variant for each
// setting, and keeps it.
class AbSettings {
 public:
  // The number of variants of each setting, and the settings that are no longer drawn.
  struct Ranges {
    std::vector<int> variants;
    std::set<int> deprecated{};
  };

  AbSettings(const std::string& key, std::vector<int> ranges, std::set<int> deprecated = {});

  // Loads the variants, or draws them in a new installation.
  void Init();
  // Nothing if the setting has no variant.
  std::optional<int> TryGetAbSetting(int index) const;
  // The same for a pointer that may be null. In that case, an error is logged, and nothing is returned.
  static std::optional<int> TryGetAbSetting(const AbSettings* abSettings, int index);

  // Draws a variant for a setting that has none, as after an update of the app that added the setting. With
  // `waitNTimesAfterUpgrade`, it does so only after more than that many calls, of which at most one per 90 seconds of
  // play counts.
  void EnsureAbSettingSet(int index, int waitNTimesAfterUpgrade = 0);
  // Draws all settings again, except deprecated ones, which lose their variants.
  void ReRandomize();
  void DisableAllSettings();
  // Call this after changing Values.
  void SaveAnyChanges();

  // Whether the settings belong to one game or to the whole app.
  enum class Scope { Game, Global };
  void AddToExtraInf(TrackingExtraInfo& extraInf, Scope scope = Scope::Game) const;
  // "[2, 0, -1]"; "null" without settings.
  std::string ToString() const;

  // The variant of each setting; -1 if it has none.
  std::vector<int> Values;

 private:
  static constexpr int UNSET = -1;

  int Draw(int index) const;
  bool HasWaitedEnough(int index, int times);
  void Store();

  Model model;
  std::vector<int> ranges;
  std::set<int> deprecated;
};
