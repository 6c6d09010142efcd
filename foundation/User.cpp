/*
 * Keeps the user's record in stored preferences. Load copies them into the fields, and Save writes
 * the fields back and ends with ModelBase::Save. The identifier has no field: it is read from the
 * preferences on each call.
 */
#include "foundation/User.h"

#include <fmt/format.h>

#include "engine/base/Culture.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "foundation/BuildSettings.h"
#include "foundation/Container.h"
#include "foundation/Log.h"

namespace {

constexpr std::string_view ID_PREF = "id";
constexpr std::string_view FIRST_APP_VERSION_PREF = "firstAppVersion";
constexpr std::string_view LAST_ANR_AT_PREF = "lastANRAt";
constexpr std::string_view START_CONSENT_GIVEN_AT_PREF = "startConsentGivenAt";
constexpr std::string_view TARGETED_ADS_PREF = "targetedAds";
constexpr std::string_view HAPTIC_PREF = "haptic";

// Missing parts stay 0, so "1.2.3" gives 1, 2, 3, 0. Empty text gives zeros silently, as nothing
// may be stored yet; other invalid text, such as "5", also logs an error.
Version ParseVersion(const std::string& text) {
  std::vector<std::string> parts = Split(text, '.');
  Version version{};
  bool isValid = parts.size() >= 2 && parts.size() <= version.size();
  for (std::size_t i = 0; isValid && i < parts.size(); ++i) {
    auto number = ParseInteger(parts[i]);
    isValid = number && *number >= 0 && *number <= INT32_MAX;
    if (isValid) version[i] = int(*number);
  }
  if (isValid) return version;
  if (!text.empty()) Log::Error("Cannot parse version: " + text + " - not two to four numbers between dots");
  return {};
}

}  // namespace

// Virtual calls don't reach a derived class from here, so VellumoUser loads again in its own
// constructor.
User::User() : ModelBase("User", std::nullopt) { User::Load(); }

User& User::instance() { return Container::instance().GetInstance<User>(); }

std::string User::id() {
  std::string id = GetPrefString(ID_PREF, "");
  if (id.empty()) {
    Random random(Random::FreshSeed());
    // Two 64-bit numbers, padded with zeros, always give 32 hexadecimal digits.
    id = fmt::format("{:016x}{:016x}", random.NextBits(), random.NextBits());
    SetPrefString(ID_PREF, id);
    // Not the virtual Save, which would also write the other fields as they are in memory.
    ModelBase::Save();
  }
  return id;
}

void User::SetFirstAppVersion(std::string version) {
  // Parsed first, because the next line moves the text away.
  firstAppVersionAsVersion = ParseVersion(version);
  _firstAppVersion = std::move(version);
}

void User::AppInstalled() {
  SetFirstAppVersion(std::string(BuildSettings::APP_VERSION));
  Save();
}

void User::Load() {
  SetFirstAppVersion(GetPrefString(FIRST_APP_VERSION_PREF, ""));
  lastANRAt = GetPrefDateTime(LAST_ANR_AT_PREF, NEVER);
  startConsentGivenAt = GetPrefDateTime(START_CONSENT_GIVEN_AT_PREF, NEVER);
  targetedAds = GetPrefBool(TARGETED_ADS_PREF, false);
}

void User::Save() {
  SetPrefString(FIRST_APP_VERSION_PREF, _firstAppVersion);
  SetPrefDateTime(LAST_ANR_AT_PREF, lastANRAt);
  SetPrefDateTime(START_CONSENT_GIVEN_AT_PREF, startConsentGivenAt);
  SetPrefBool(TARGETED_ADS_PREF, targetedAds);
  ModelBase::Save();
}

void VellumoUser::Load() {
  User::Load();
  hapticFeedbackEnabled = GetPrefBool(HAPTIC_PREF, true);
}

void VellumoUser::Save() {
  // Set before User::Save, which finishes with ModelBase::Save.
  SetPrefBool(HAPTIC_PREF, hapticFeedbackEnabled);
  User::Save();
}
