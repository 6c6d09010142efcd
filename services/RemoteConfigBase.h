#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "engine/core/Routine.h"
#include "foundation/ModelBase.h"
#include "foundation/StateMachine.h"

// What the makers can change from afar. The last values that arrived are kept for the next start.
//
// The app's own class adds its values: Load and RetrieveValues call the base first, Save calls it last, and the
// constructor calls Load.
class RemoteConfigBase : public ModelBase {
 public:
  explicit RemoteConfigBase(std::string_view storageName) : ModelBase(storageName, std::nullopt) {}
  // The one that the app has registered.
  static RemoteConfigBase& instance();

  // In seconds; 0 leaves it to the app.
  int adsBannersInterval = 0, adsInterstitialsInterval = 0;
  // In MiB: with less than that free, no ads are loaded.
  int adsMinFreeRam = 32;
  std::string expiredVersions;
  // What tells whether the internet can be reached; empty for the address of the build settings.
  std::string pingUrl;
  // Whether the form of the consent service is shown at the start.
  bool showUMP = false;
  std::string testGroup;
  // One user in so many tells more about himself with each event; below 1 nobody does.
  int trackingsLogstashSampling = 1;

  // Gets the values, for as long as that takes. Once only.
  void Initialize();
  bool initialized() const { return stateMachine.state() == State::Initialized; }
  // The first try has failed, so nobody need wait.
  bool retryingInitialize() const { return stateMachine.state() == State::FetchRetry; }
  static Routine WaitForInitializedCo(float timeout);
  // Reports how long it took, if that was not too long.
  static Routine TrackInitializationDelay();

  void SetUserProperty(const std::string& key, const std::string& value);
  // Whether this version of the app should no longer be used.
  bool isAppVersionExpired() const;

  void Load() override;
  void Save() override;
  virtual void RetrieveValues();

 protected:
  // Calls back only when the makers have set that key. An exception is logged, so that they hear of it.
  using SuccessCallback = std::function<void(const std::string& value)>;
  static void GetConfigValue(std::string_view key, const SuccessCallback& successCallback);
  // These change `value` only when there is one, and it fits.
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
  // What the analytics service already knows.
  std::map<std::string, std::string> setUserProperties;
};
