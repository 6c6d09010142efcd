/*
 * Sends events and error reports as text to the addresses in the settings. Events flow only after
 * EnableCollection has found an analytics address, whereas reports depend just on their own
 * address and take the latest log lines along. A single static object does this, and it is the
 * current service until Use sets another.
 */
#include "services/AnalyticsService.h"

#include <deque>
#include <map>

#include "foundation/BuildSettings.h"
#include "foundation/User.h"
#include "services/Sender.h"
#include "services/ServiceSettings.h"

namespace {

constexpr std::size_t LINES_WITH_A_REPORT = 60;

class WebAnalytics : public AnalyticsService {
 public:
  // Nothing can be missing here, so the callback runs before Check returns.
  void Check(std::function<void(std::string)> callback) override { callback(""); }
  void Repair(std::function<void(bool)> callback) override { callback(true); }
  // This id is also sent with every event and report.
  void GetInstallationId(std::function<void(std::optional<std::string>)> callback) override {
    callback(User::instance().id());
  }

  // The address is checked at this moment only; a later change of the settings doesn't switch
  // collection on.
  void EnableCollection() override { collects = !ServiceSettings::Get().analytics.empty(); }
  void SetUserProperty(const std::string& key, const std::string& value) override { userProperties[key] = value; }

  void LogEvent(const std::string& name, const TrackingExtraInfo& parameters) override {
    if (!collects) return;
    TrackingExtraInfo event = About();
    event.Set("event", name);
    // Properties are sent as they stand now, so setting one later affects only later events.
    event.Set("properties", userProperties);
    event.SetAll(parameters);
    sender.Send(ServiceSettings::Get().analytics, event.ToString());
  }

  void LogLine(const std::string& line) override {
    if (ServiceSettings::Get().crashReports.empty()) return;
    lines.push_back(line);
    // The 61st line pushes out the oldest.
    if (lines.size() > LINES_WITH_A_REPORT) lines.pop_front();
  }
  void ReportError(const std::string& text) override {
    if (ServiceSettings::Get().crashReports.empty()) return;
    TrackingExtraInfo report = About();
    report.Set("error", text);
    // The lines are kept, so the next report can repeat them.
    report.Set("log", lines);
    sender.Send(ServiceSettings::Get().crashReports, report.ToString());
  }

 private:
  static TrackingExtraInfo About() {
    TrackingExtraInfo info;
    info.Set("user", User::instance().id());
    info.Set("v", BuildSettings::APP_VERSION);
    return info;
  }

  Sender sender;
  std::map<std::string, std::string> userProperties;
  std::deque<std::string> lines;
  bool collects = false;
};

WebAnalytics web;

}  // namespace

AnalyticsService* AnalyticsService::current = &web;

AnalyticsService& AnalyticsService::Web() { return web; }
