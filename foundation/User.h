#pragma once

#include <array>
#include <string>

#include "foundation/ModelBase.h"

// Up to four numbers separated by dots, such as 1.2.3
using Version = std::array<int, 4>;

// The stored information about the user of the app.
class User : public ModelBase {
 public:
  User();
  static User& instance();

  // A random identifier of this installation, which is created when it is first needed.
  std::string id();

  // The version that was installed first.
  const std::string& firstAppVersion() const { return _firstAppVersion; }
  void SetFirstAppVersion(std::string version);
  Version firstAppVersionAsVersion{};

  // The last time that the app stopped responding.
  UtcTime lastANRAt = NEVER;
  UtcTime startConsentGivenAt = NEVER;
  bool startConsentGiven() const { return startConsentGivenAt != NEVER; }
  // Whether ads may be based on the user's interests.
  bool targetedAds = false;

  // Stores the current version as the first one.
  void AppInstalled();

  void Load() override;
  void Save() override;

 private:
  std::string _firstAppVersion;
};

// The app's own user record, which is registered for User.
class VellumoUser : public User {
 public:
  VellumoUser() { Load(); }
  static VellumoUser& instance() { return dynamic_cast<VellumoUser&>(User::instance()); }

  bool hapticFeedbackEnabled = true;

  void Load() override;
  void Save() override;
};
