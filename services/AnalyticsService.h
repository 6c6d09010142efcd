#pragma once

#include <functional>
#include <optional>
#include <string>

#include "services/TrackingExtraInfo.h"

// Counts what happens in the app, and takes its crash reports.
class AnalyticsService {
 public:
  virtual ~AnalyticsService() = default;

  static AnalyticsService& Get() { return *current; }
  // For phones and tests. The service must live until another one is set.
  static void Use(AnalyticsService& service) { current = &service; }
  // The one of this computer, which is in use from the start: sends to the addresses of the settings, and nothing
  // without them.
  static AnalyticsService& Web();

  // Answers with what is missing, or an empty text when it can be used. Both answer on the main thread.
  virtual void Check(std::function<void(std::string missing)> callback) = 0;
  virtual void Repair(std::function<void(bool isDone)> callback) = 0;

  // Under which the service knows this installation; nothing when the request was called off.
  virtual void GetInstallationId(std::function<void(std::optional<std::string>)> callback) = 0;

  virtual void EnableCollection() = 0;
  virtual void SetUserProperty(const std::string& key, const std::string& value) = 0;
  virtual void LogEvent(const std::string& name, const TrackingExtraInfo& parameters) = 0;

  // A line that goes out with the next report of an error. Neither of these logs anything itself.
  virtual void LogLine(const std::string& line) = 0;
  virtual void ReportError(const std::string& text) = 0;

 private:
  static AnalyticsService* current;
};
