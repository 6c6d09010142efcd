#pragma once

#include <optional>
#include <set>
#include <string>
#include <vector>

#include "foundation/Model.h"
#include "services/TrackingExtraInfo.h"

// The variants of a few numbered settings that this install plays, so that the makers can compare them. Each is drawn
// once and kept.
class AbSettings {
 public:
  // How many variants each setting has, and which settings are no longer drawn.
  struct Ranges {
    std::vector<int> variants;
    std::set<int> deprecated{};
  };

  AbSettings(const std::string& key, std::vector<int> ranges, std::set<int> deprecated = {});

  // Reads the variants that were drawn before, and draws those of a new installation.
  void Init();
  // Nothing while the setting has no variant.
  std::optional<int> TryGetAbSetting(int index) const;
  // The same for a set that may not exist, which is reported.
  static std::optional<int> TryGetAbSetting(const AbSettings* abSettings, int index);

  // Draws a setting that an update of the app has added; on request only after it was asked for so many times, at most
  // once in 90 seconds of play.
  void EnsureAbSettingSet(int index, int waitNTimesAfterUpgrade = 0);
  // Draws all of them anew.
  void ReRandomize();
  void DisableAllSettings();
  // For whoever has changed Values.
  void SaveAnyChanges();

  // Whether the set belongs to one game or to the whole app.
  enum class Scope { Game, Global };
  void AddToExtraInf(TrackingExtraInfo& extraInf, Scope scope = Scope::Game) const;
  // "[2, 0, -1]"; "null" without settings.
  std::string ToString() const;

  // -1 for those without a variant.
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
