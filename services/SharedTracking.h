#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Routine.h"
#include "foundation/Waiting.h"

// The base class of event hubs.
class TrackingBase {
 protected:
  // Calls every listener, even if earlier ones throw exceptions. The caller never gets these.
  template <class... Args>
  static void Track(const Multicast<Args...>& handlers, const std::type_identity_t<Args>&... arguments) {
    DelegateUtil::Invoke(handlers, arguments...);
  }
};

// A listener for the events of the app.
class ITracking {
 public:
  virtual ~ITracking() = default;
  virtual bool trackIfSandboxBroken() const = 0;
  // Subscribes to the events.
  virtual void Initialize() = 0;
};

// Which ad an event is about.
struct TrackedAd {
  std::string network, adType, placement;
};

// The events of the app's services, which don't know the listeners. An event without listeners is lost.
//
// Events can be raised on any thread, and the listeners are called on the same one.
class SharedTracking : TrackingBase {
 public:
  using Maker = std::function<std::unique_ptr<ITracking>()>;

  static inline Multicast<TrackedAd, std::string> OnAdFailedToLoad, OnAdFailedToShow;  // with the error
  static inline Multicast<TrackedAd> OnAdImpression, OnAdNotReady, OnAdRequest;
  static inline Multicast<TrackedAd, float, float> OnAdLoaded;  // seconds since the start, and seconds of loading
  static inline Multicast<TrackedAd, float> OnAdOpenDelay;
  static inline Multicast<bool> OnAppPause;
  static inline Multicast<std::string, int> OnFirebaseInstallState;
  static inline Multicast<std::string> OnNotificationClick;
  static inline Multicast<int> OnRating;
  static inline Multicast<float> OnRemoteConfigDelay;
  static inline Multicast<bool, bool> OnStartConsent;
  static inline Multicast<> OnStartSession, OnShare;
  static inline Multicast<std::string, std::string, int> OnToastShow;

  static void TrackAdFailedToLoad(const TrackedAd& ad, const std::string& error) { Track(OnAdFailedToLoad, ad, error); }
  static void TrackAdFailedToShow(const TrackedAd& ad, const std::string& error) { Track(OnAdFailedToShow, ad, error); }
  static void TrackAdImpression(const TrackedAd& ad) { Track(OnAdImpression, ad); }
  static void TrackAdNotReady(const TrackedAd& ad) { Track(OnAdNotReady, ad); }
  static void TrackAdRequest(const TrackedAd& ad) { Track(OnAdRequest, ad); }
  static void TrackAdLoaded(const TrackedAd& ad, float timeSinceStartup, float loadDuration) {
    Track(OnAdLoaded, ad, timeSinceStartup, loadDuration);
  }
  static void TrackAdOpenDelay(const TrackedAd& ad, float delay) { Track(OnAdOpenDelay, ad, delay); }
  static void TrackApplicationPause(bool paused) { Track(OnAppPause, paused); }
  static void TrackFirebaseInstallState(const std::string& state, int initializeCount) {
    Track(OnFirebaseInstallState, state, initializeCount);
  }
  static void TrackNotificationClick(const std::string& key) { Track(OnNotificationClick, key); }
  static void TrackRating(int stars) { Track(OnRating, stars); }
  static void TrackRemoteConfigDelay(float delay) { Track(OnRemoteConfigDelay, delay); }
  static void TrackStartConsent(bool targetedAds, bool attAuthorized) {
    Track(OnStartConsent, targetedAds, attAuthorized);
  }
  static void TrackStartSession() { Track(OnStartSession); }
  static void TrackShare() { Track(OnShare); }
  static void TrackToastShow(const std::string& gameId, const std::string& toastKey, int totalShows) {
    Track(OnToastShow, gameId, toastKey, totalShows);
  }

  // Creates and initialises the listeners, which exist as long as the app. Only the first call has an effect.
  static void Initialize(const std::vector<Maker>& trackingTypes);
  static bool initialized() { return isInitialized; }
  // For code that must not raise events before there are listeners. Ends after `timeout` real seconds in any case.
  static Routine WaitForInitializedCo(float timeout);
  // Destroys the listeners, for the next test.
  static void Clear();

  // Set by a platform that can tell that somebody has tampered with the app.
  static inline bool isSandboxBroken = false;

 private:
  static inline bool isInitialized = false;
  // Created later than all events, and so destroyed earlier, as the listeners unsubscribe when they are destroyed.
  static std::vector<std::unique_ptr<ITracking>>& Sinks();
};
