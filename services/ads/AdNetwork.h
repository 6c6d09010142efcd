#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Color.h"
#include "foundation/ApplicationUtil.h"

// A loaded ad. Destroying it returns it to the network.
class LoadedAd {
 public:
  // Called while the ad is shown. After `closed`, only a late reward can follow. The same applies to `failedToShow`,
  // unless the ad is shown after all.
  struct Events {
    std::function<void()> opened, closed;
    std::function<void(const std::string& error)> failedToShow;
    std::function<void(double amount)> rewarded;
    // In millionths of the currency.
    std::function<void(std::int64_t micros, const std::string& currency, int precision)> paid;
  };

  virtual ~LoadedAd() = default;
  virtual bool CanShow() const = 0;
  virtual void Show(Events events) = 0;

  // The partner of the network that has delivered the ad, and the ad's id there.
  std::string mediationAdapterClassName = "N/A", responseId = "N/A";
};

enum class AdFormat { Interstitial, Rewarded };

struct AdRequest {
  AdFormat format = AdFormat::Interstitial;
  std::string adUnit{};
  // Whether the ad must be chosen without any data about the user.
  bool nonPersonalized = false;
};

// A strip as wide as the screen, at its lower edge.
class BannerAd {
 public:
  virtual ~BannerAd() = default;
  // Loads the next ad, and calls back with an error or an empty text. The ad is visible at once, unless it was hidden.
  virtual void Load(const AdRequest& request, std::function<void(const std::string& error)> callback) = 0;
  virtual void SetVisible(bool visible) = 0;
  virtual float HeightInPixels() const = 0;

  // The partner of the network that has delivered the current ad.
  std::string mediationAdapterClassName = "N/A";
};

// Delivers ads. It calls back on the main thread.
class AdNetwork {
 public:
  // A game that the app advertises if the settings ask for its own ads.
  struct OwnGame {
    std::string picture;
    Color color;
  };
  static inline std::vector<OwnGame> ownGames;

  struct Adapter {
    std::string name;
    bool isReady = false;
    std::string description{};
    int latencyMs = 0;
  };

  virtual ~AdNetwork() = default;

  // Null if there is no network, and therefore no ads.
  static AdNetwork* Get() { return current ? current : FromSettings(); }
  // For phones and tests; null selects the one from the settings. The network must live until another one is set.
  static void Use(AdNetwork* network) { current = network; }

  // Calls back with whether ads are available at all at the moment.
  virtual void CheckConnection(std::function<void(bool)> callback) {
    ApplicationUtil::CheckInternetConnection(std::move(callback));
  }
  // Calls back with the network's partners, and whether each one is ready.
  virtual void Initialize(std::function<void(const std::vector<Adapter>&)> callback) = 0;
  // Called before Initialize on systems that are too old for the partners.
  virtual void DisableMediation() {}
  // Whether the partners may choose ads by the user's interests.
  virtual void SetConsent(bool targetedAds) = 0;
  virtual void SetVolume(float volume) = 0;
  // Calls back with an ad, or with an error.
  virtual void Load(const AdRequest& request,
                    std::function<void(std::unique_ptr<LoadedAd>, const std::string& error)> callback) = 0;
  // Null if the network has no banners.
  virtual std::unique_ptr<BannerAd> MakeBanner([[maybe_unused]] const std::string& adUnit) { return nullptr; }

 private:
  static AdNetwork* FromSettings();

  static inline AdNetwork* current = nullptr;
};
