#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "foundation/StateMachine.h"
#include "services/ads/AdNetwork.h"

// Starts the ad network once for everything that needs it, and tells it what the user has agreed to.
//
// It waits for the internet and for enough memory, as long as that takes.
class AdMobWrapper {
 public:
  static AdMobWrapper& instance();

  // The network's name in reports.
  static constexpr const char* TRACKING_NETWORK = "admob";

  // Calls back once, when ads can be loaded. That may never happen.
  void Initialize(std::function<void()> callback);
  bool ready() const { return stateMachine.state() == State::Ready; }
  bool failed() const { return stateMachine.state() == State::Failed; }
  bool initializeFinished() const { return ready() || failed(); }
  bool retryingInitialize() const { return stateMachine.state() == State::WaitForPreconditionsRetry; }

  // Creates the request for an ad, and tells the network if the user's consent has changed.
  AdRequest CreateAppRequestBuilder(AdFormat format, std::string adUnit);
  // Call this before showing an ad.
  void UpdateVolume();

 private:
  enum class State {
    Blank,
    WaitForFirebase,
    WaitForPreconditions,
    WaitForPreconditionsCheck,
    WaitForPreconditionsRetry,
    WaitForAdMob,
    Ready,
    Failed
  };

  void CheckPreconditions();
  void OnInternetChecked(bool isConnected);
  void StartNetwork();
  void OnNetworkStarted(const std::vector<AdNetwork::Adapter>& adapters);

  StateMachine<State> stateMachine{State::Blank};
  std::vector<std::function<void()>> onReady;
  // The values that were last passed to the network.
  std::optional<bool> targetedAds;
  float volume = 1;
};
