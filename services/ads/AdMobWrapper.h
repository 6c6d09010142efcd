#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "foundation/StateMachine.h"
#include "services/ads/AdNetwork.h"

// Starts the ad network once for all who need it, and tells it what the user has agreed to.
//
// It waits for the internet and for enough memory, as long as that takes.
class AdMobWrapper {
 public:
  static AdMobWrapper& instance();

  // The network's name in what is reported.
  static constexpr const char* TRACKING_NETWORK = "admob";

  // Calls back once when ads can be loaded, or never.
  void Initialize(std::function<void()> callback);
  bool ready() const { return stateMachine.state() == State::Ready; }
  bool failed() const { return stateMachine.state() == State::Failed; }
  bool initializeFinished() const { return ready() || failed(); }
  bool retryingInitialize() const { return stateMachine.state() == State::WaitForPreconditionsRetry; }

  // What goes out with every ad that is loaded.
  AdRequest CreateAppRequestBuilder(AdFormat format, std::string adUnit);
  // To be called before each ad.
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
  // As the network knows them.
  std::optional<bool> targetedAds;
  float volume = 1;
};
