#pragma once

#include <filesystem>
#include <string>
#include <string_view>

#include "engine/base/Json.h"

// Which services the app talks to. Out of the box there are none, and nothing leaves this device.
//
// The environment variable VELLUMO_SERVICES names a JSON file with those of an installation:
//
//   {"ads": "on", "metrics": "https://metrics.example.com/app", "remoteConfig": "/etc/vellumo.json"}
struct ServiceSettings {
  // "on" shows the app's own full-screen ads. For trying out what can go wrong with ads: "fail", "timeout",
  // "close-early" and "no-reward".
  std::string ads;
  // Web addresses to which JSON texts are sent.
  std::string metrics, analytics, crashReports;
  // An https address or a file with a JSON object.
  std::string remoteConfig;
  // The web server with the framework's connection test and its counter of installations.
  std::string frameworkServer;

  JSON_MEMBERS(ads, metrics, analytics, crashReports, remoteConfig, frameworkServer)

  // Reads the settings when it is first called.
  static ServiceSettings& Get();
  // Returns empty settings if the file can't be read. Invalid values are left out. Both are logged.
  static ServiceSettings Read(const std::filesystem::path& file);

 private:
  ServiceSettings Checked() const;
};

// Whether data that is sent to this address can't be read by anybody else on the way.
bool IsPrivateAddress(std::string_view url);
