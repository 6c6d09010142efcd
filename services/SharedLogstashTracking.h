#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/EngineLog.h"
#include "services/ErrorNews.h"
#include "services/Sender.h"
#include "services/SharedTracking.h"
#include "services/TrackingExtraInfo.h"

// Sends everything that happens in the services, and errors, to the app's metrics server. Without an address it sends
// nothing.
//
// The app's own class adds the events of its games:
//
//   void Initialize() override {
//     SharedLogstashTracking::Initialize();
//     Listen(Tracking::OnLevelBegin, [this](const TrackedLevel& level, const TrackingExtraInfo& extraInfo) {
//       TrackingExtraInfo fields = GetFields("level_begin");
//       fields.Set("level_name", level.levelName);
//       Track(std::move(fields));
//     });
//   }
class SharedLogstashTracking : public ITracking {
 public:
  explicit SharedLogstashTracking(std::string targetUrl) : targetUrl(std::move(targetUrl)) {}
  ~SharedLogstashTracking() override;

  bool trackIfSandboxBroken() const override { return false; }
  void Initialize() override;

 protected:
  // The handler is called as long as this object exists, on the thread that raises the event.
  template <class... Args>
  void Listen(Multicast<Args...>& event, typename Multicast<Args...>::Handler handler) {
    int subscription = event.Add(std::move(handler));
    unsubscribe.push_back([&event, subscription] { event.Remove(subscription); });
  }

  // The fields with which every event begins.
  static TrackingExtraInfo GetFields(std::string_view action);
  // Can be called on any thread.
  void Track(TrackingExtraInfo fields);
  // Called when an event is sent, to add more details for some of the users.
  virtual void PopulateFields(TrackingExtraInfo& fields) const;

 private:
  void ListenToAds();
  void HandleEngineLog(const EngineLog::Entry& entry);

  std::string targetUrl;
  Sender sender;
  std::vector<std::function<void()>> unsubscribe;
  ErrorNews errors;
  bool isReportingError = false;
  // Tells tasks for the main thread whether this object still exists, as they may run after it was destroyed.
  std::shared_ptr<SharedLogstashTracking*> self = std::make_shared<SharedLogstashTracking*>(this);
};
