/*
 * Adds two waiting times for ads within a game to the remote configuration. Each of the three
 * methods also calls its base version, so the common values are treated along with these.
 */
#include "shell/menu/VellumoRemoteConfig.h"

#include <algorithm>

namespace {

// Both names serve as keys for the stored preferences and for the remote values, so a change
// affects both.
constexpr std::string_view INITIAL_DELAY_PREF = "adsInGameInterstitialsInitialDelay";
constexpr std::string_view INTERVAL_PREF = "adsInGameInterstitialsInterval";

}  // namespace

void VellumoRemoteConfig::Load() {
  RemoteConfigBase::Load();
  adsInGameInterstitialsInitialDelay = GetPrefFloat(INITIAL_DELAY_PREF, 0);
  adsInGameInterstitialsInterval = GetPrefFloat(INTERVAL_PREF, 0);
}

void VellumoRemoteConfig::Save() {
  SetPrefFloat(INITIAL_DELAY_PREF, adsInGameInterstitialsInitialDelay);
  SetPrefFloat(INTERVAL_PREF, adsInGameInterstitialsInterval);
  RemoteConfigBase::Save();
}

void VellumoRemoteConfig::RetrieveValues() {
  RemoteConfigBase::RetrieveValues();
  GetConfigValue(INITIAL_DELAY_PREF, adsInGameInterstitialsInitialDelay);
  GetConfigValue(INTERVAL_PREF, adsInGameInterstitialsInterval);
  // Negative values count as 0.
  adsInGameInterstitialsInitialDelay = std::max(0.f, adsInGameInterstitialsInitialDelay);
  // An interval of -5 becomes 0, for example, and so means the menu's value.
  adsInGameInterstitialsInterval = std::max(0.f, adsInGameInterstitialsInterval);
}
