#pragma once

#include <functional>
#include <string>

// The places for ads in the app. The texts are also used in reports.
namespace AdPlacementKey {
inline const std::string GAME_FINISHED = "GameFinished", REWARD = "Reward", IN_GAME = "InGame";
}

// The kinds of ads, as they are called in reports.
namespace AdTypeName {
inline const std::string INTERSTITIAL = "interstitial", REWARDED = "rewarded", BANNER = "Banner";
}

// `success` tells whether the ad was shown and closed or, for rewarded ads, whether the reward was earned. `adInfo`
// tells which ad it was; it is empty if none was shown.
using AdCallback = std::function<void(bool success, const std::string& adInfo)>;

// The interface to all full-screen ads of one kind.
class FullScreenAds {
 public:
  virtual ~FullScreenAds() = default;

  // Starts to load ads as soon as the ad service is ready.
  virtual void Initialize() = 0;
  virtual bool IsReady(const std::string& placement) = 0;
  // Calls back exactly once, whatever happens to the ad, as the game waits for that.
  virtual void Show(const std::string& placement, AdCallback callback) = 0;
  virtual bool showing() const = 0;
  // Whether it is loading an ad, and no others may be loaded or shown meanwhile.
  virtual bool blocksLoading() const = 0;
  // Reports that an ad was wanted, but not available.
  virtual void TrackNotReady(const std::string& placement) = 0;
};

// Strips at the lower edge of the screen.
class IBanner {
 public:
  using HeightListener = std::function<void(float pixels)>;

  virtual ~IBanner() = default;

  virtual void Initialize() = 0;
  virtual void Show(const std::string& placement) = 0;
  virtual void Hide(const std::string& placement) = 0;
  virtual bool IsActive(const std::string& placement) const = 0;
  virtual bool blocksLoading() const = 0;
  // Returns the id that RemoveHeightListener expects.
  virtual int AddHeightListener(const std::string& placement, HeightListener listener) = 0;
  virtual void RemoveHeightListener(const std::string& placement, int listener) = 0;
};
