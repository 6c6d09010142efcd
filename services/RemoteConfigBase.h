#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "engine/core/Routine.h"
#include "foundation/ModelBase.h"
#include "foundation/StateMachine.h"

// Values that the developers can change remotely. The last ones that arrived are stored for the next start.
//
// The app's own class adds its values. Its Load and RetrieveValues must call the base first, its Save must call it
// last, and its constructor must call Load.
class RemoteConfigBase : public ModelBase {
 public:
  explicit RemoteConfigBase(std::string_view storageName) : ModelBase(storageName, std::nullopt) {}
  // The instance that the app has registered.
  static RemoteConfigBase& instance();

  // In seconds; 0 means the app's default.
  int adsBannersInterval = 0, adsInterstitialsInterval = 0;
  // In MiB. If less memory is free, no ads are loaded.
  int adsMinFreeRam = 32;
  std::string expiredVersions;
  // The address that is used to check the internet connection; empty for the one in the build settings.
  std::string pingUrl;
  // Whether the form of the consent service is shown at the start.
  bool showUMP = false;
  std::string testGroup;
  // One in this many users sends more details with each event; below 1, nobody does.
  int trackingsLogstashSampling = 1;

  // Fetches the values, with retries if that fails. Must only be called once.
  void Initialize();
  bool initialized() const { return stateMachine.state() == State::Initialized; }
  // Whether the last attempt has failed, so that it makes no sense to wait.
  bool retryingInitialize() const { return stateMachine.state() == State::FetchRetry; }
  static Routine WaitForInitializedCo(float timeout);
  // Reports how long it took to get the values, if they arrive within a minute.
  static Routine TrackInitializationDelay();

  void SetUserProperty(const std::string& key, const std::string& value);
  // Whether this version of the app should no longer be used.
  bool isAppVersionExpired() const;

  void Load() override;
  void Save() override;
  virtual void RetrieveValues();

 protected:
  // Only calls back if the developers have set that key. An exception of the callback is logged, so that it is reported
  // to them.
  using SuccessCallback = std::function<void(const std::string& value)>;
  static void GetConfigValue(std::string_view key, const SuccessCallback& successCallback);
  // These only change `value` if the key is set, and its text is valid for the type.
  static void GetConfigValue(std::string_view key, int& value);
  static void GetConfigValue(std::string_view key, float& value);
  static void GetConfigValue(std::string_view key, bool& value);
  static void GetConfigValue(std::string_view key, std::string& value);

 private:
  enum class State {
    Blank,
    WaitForFirebase,
    SetDefaults,
    EnsureInit,
    Fetch,
    FetchRetry,
    CheckFetchResult,
    Activate,
    RetrieveValues,
    Initialized,
    Failed
  };
  static Routine FetchAll();
  void OnFirebaseReady(bool success);
  void TakeSampling(const std::string& samplings);
  void TakeTestGroup(const std::string& group);

  StateMachine<State> stateMachine{State::Blank};
  double initializeStartedAt = 0;
  float initializationDelay = 0;
  // The properties that were already sent to the analytics service.
  std::map<std::string, std::string> setUserProperties;
};
