#pragma once

#include <array>
#include <string>

#include "foundation/ModelBase.h"

// Up to four numbers between dots, the most important first: 1.2.3
using Version = std::array<int, 4>;

// What the app remembers about the person who uses it.
class User : public ModelBase {
 public:
  User();
  static User& instance();

  // An identifier of this installation, made by chance when it is first asked for.
  std::string id();

  // The version that was installed first.
  const std::string& firstAppVersion() const { return _firstAppVersion; }
  void SetFirstAppVersion(std::string version);
  Version firstAppVersionAsVersion{};

  // The last time the app had stopped responding.
  UtcTime lastANRAt = NEVER;
  UtcTime startConsentGivenAt = NEVER;
  bool startConsentGiven() const { return startConsentGivenAt != NEVER; }
  // Whether ads may be chosen by interests.
  bool targetedAds = false;

  // Remembers the running version as the first one.
  void AppInstalled();

  void Load() override;
  void Save() override;

 private:
  std::string _firstAppVersion;
};

// The app's own user record, the one that is registered for User.
class VellumoUser : public User {
 public:
  VellumoUser() { Load(); }
  static VellumoUser& instance() { return dynamic_cast<VellumoUser&>(User::instance()); }

  bool hapticFeedbackEnabled = true;

  void Load() override;
  void Save() override;
};
