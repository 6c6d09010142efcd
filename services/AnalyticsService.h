#pragma once

#include <functional>
#include <optional>
#include <string>

#include "services/TrackingExtraInfo.h"

// Receives the app's events and its crash reports.
class AnalyticsService {
 public:
  virtual ~AnalyticsService() = default;

  static AnalyticsService& Get() { return *current; }
  // For phones and tests. The service must live until another one is set.
  static void Use(AnalyticsService& service) { current = &service; }
  // The default service. It sends everything to the addresses in the settings, and nothing if there are none.
  static AnalyticsService& Web();

  // Calls back with what is missing, or with an empty text if the service can be used. Check and Repair call back on
  // the main thread.
  virtual void Check(std::function<void(std::string missing)> callback) = 0;
  virtual void Repair(std::function<void(bool isDone)> callback) = 0;

  // Calls back with the id that the service uses for this installation, or with nullopt if the request was cancelled.
  virtual void GetInstallationId(std::function<void(std::optional<std::string>)> callback) = 0;

  virtual void EnableCollection() = 0;
  virtual void SetUserProperty(const std::string& key, const std::string& value) = 0;
  virtual void LogEvent(const std::string& name, const TrackingExtraInfo& parameters) = 0;

  // LogLine adds a line that is sent with later error reports. Neither LogLine nor ReportError may write to the log
  // itself.
  virtual void LogLine(const std::string& line) = 0;
  virtual void ReportError(const std::string& text) = 0;

 private:
  static AnalyticsService* current;
};
