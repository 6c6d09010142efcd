/*
 * Gives tests of services their own surroundings, in which time and the main thread move only as
 * the test wants. The fixture sets the clock, registers new models and runs a first frame, and
 * takes all of this down again afterwards, the trackings first. In between, a test calls Pass,
 * which moves the clock and runs a frame in turn, so that delayed and queued work happens.
 * FakeAnalytics replaces the web service for as long as it lives.
 */
#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "foundation/Container.h"
#include "foundation/TestStore.h"
#include "foundation/ThreadUtil.h"
#include "foundation/User.h"
#include "services/AnalyticsService.h"
#include "services/RemoteConfigBase.h"
#include "services/SharedTracking.h"

// Loads at once, so a new object begins with the values that an earlier one has stored.
struct TestRemoteConfig : RemoteConfigBase {
  TestRemoteConfig() : RemoteConfigBase("TestRemoteConfig") { Load(); }
};

// Can be set to fail its first checks, and records everything that it gets.
class FakeAnalytics : public AnalyticsService {
 public:
  FakeAnalytics() { Use(*this); }
  ~FakeAnalytics() override { Use(Web()); }
  // An empty text means that nothing is missing. With failures = 1, the first check names a part
  // and the second finds nothing.
  void Check(std::function<void(std::string)> callback) override { callback(checks++ < failures ? "a part" : ""); }
  void Repair(std::function<void(bool)> callback) override { callback(true); }
  void GetInstallationId(std::function<void(std::optional<std::string>)> callback) override { callback("secret-7"); }
  void EnableCollection() override {}
  void SetUserProperty(const std::string& key, const std::string& value) override { seen.push_back(key + "=" + value); }
  void LogEvent(const std::string& name, const TrackingExtraInfo& parameters) override {
    seen.push_back(name + " " + parameters.ToString());
  }
  void LogLine(const std::string& line) override { seen.push_back(line); }
  void ReportError(const std::string& text) override { seen.push_back("! " + text); }

  int checks = 0, failures = 0;
  std::vector<std::string> seen;
};

// For tests of services. Time only passes when Pass is called, the queue of the main thread works, and all models are
// new.
class ServicesTest : public testing::Test {
 protected:
  ServicesTest() {
    Clock::Get().DriveByHand(NEVER + std::chrono::days(740000));
    Clock::Get().timeScale = 1;
    Container::instance().RegisterSingleton<User, VellumoUser>();
    Container::instance().RegisterSingleton<RemoteConfigBase, TestRemoteConfig>();
    ThreadUtil::Initialize();
    World::Get().Frame();
  }
  ~ServicesTest() override {
    SharedTracking::Clear();
    World::Get().Clear();
    Container::instance().Clear();
    Clock::Get().timeScale = 1;
  }

  static void Pass(double seconds, double step = 0.05) {
    // The last step is cut to fit: 0.12 seconds become 0.05, 0.05 and 0.02. The small tolerance
    // avoids an extra frame when the sum of the steps is a rounding error short.
    for (double passed = 0; passed < seconds - 1e-6; passed += step) {
      Clock::Get().Advance(std::min(step, seconds - passed));
      World::Get().Frame();
    }
  }

  TestStore store;
};
