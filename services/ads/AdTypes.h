#pragma once

#include <functional>
#include <string>

// Where the app shows ads. The texts are also what is reported.
namespace AdPlacementKey {
inline const std::string GAME_FINISHED = "GameFinished", REWARD = "Reward", IN_GAME = "InGame";
}

// The kinds of ads, as they are reported.
namespace AdTypeName {
inline const std::string INTERSTITIAL = "interstitial", REWARDED = "rewarded", BANNER = "Banner";
}

// Whether the ad was seen to its end (for rewarded ones: whether the reward was earned), and which ad it was; empty
// when none was shown.
using AdCallback = std::function<void(bool success, const std::string& adInfo)>;

// All ads of a kind that covers the screen, as the rest of the app sees them.
class FullScreenAds {
 public:
  virtual ~FullScreenAds() = default;

  // Gets ready as soon as the ad service is.
  virtual void Initialize() = 0;
  virtual bool IsReady(const std::string& placement) = 0;
  // Calls back once, whatever becomes of the ad: the game waits for that.
  virtual void Show(const std::string& placement, AdCallback callback) = 0;
  virtual bool showing() const = 0;
  // While one loads, nothing else may load or show.
  virtual bool blocksLoading() const = 0;
  // An ad was wanted, but there was none.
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
  // Gives the number that RemoveHeightListener takes.
  virtual int AddHeightListener(const std::string& placement, HeightListener listener) = 0;
  virtual void RemoveHeightListener(const std::string& placement, int listener) = 0;
};
