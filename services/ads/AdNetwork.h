#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Color.h"
#include "foundation/ApplicationUtil.h"

// An ad that has been loaded. It is given back by destroying it.
class LoadedAd {
 public:
  // What happens to it while it is shown. After `closed` or `failedToShow` nothing more comes but a late reward.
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

  // Which of the network's partners it comes from, and its number there.
  std::string mediationAdapterClassName = "N/A", responseId = "N/A";
};

enum class AdFormat { Interstitial, Rewarded };

struct AdRequest {
  AdFormat format = AdFormat::Interstitial;
  std::string adUnit{};
  // Chosen without knowing anything of the user.
  bool nonPersonalized = false;
};

// A strip as wide as the screen, at its lower edge.
class BannerAd {
 public:
  virtual ~BannerAd() = default;
  // Gets the next picture, or what went wrong instead. Seen at once unless it was hidden.
  virtual void Load(const AdRequest& request, std::function<void(const std::string& error)> callback) = 0;
  virtual void SetVisible(bool visible) = 0;
  virtual float HeightInPixels() const = 0;

  // Which of the network's partners the present one comes from.
  std::string mediationAdapterClassName = "N/A";
};

// Delivers ads. It answers on the main thread.
class AdNetwork {
 public:
  // What the app advertises itself when the settings ask for its own ads.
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

  // Null without a network, and then there are no ads.
  static AdNetwork* Get() { return current ? current : FromSettings(); }
  // For phones and tests; null for the one that the settings ask for. The network must live until another one is set.
  static void Use(AdNetwork* network) { current = network; }

  // Tells whether ads can be had at all at the moment.
  virtual void CheckConnection(std::function<void(bool)> callback) {
    ApplicationUtil::CheckInternetConnection(std::move(callback));
  }
  // Answers with the partners that it could bring up.
  virtual void Initialize(std::function<void(const std::vector<Adapter>&)> callback) = 0;
  // To be called before, on systems that are too old for the partners.
  virtual void DisableMediation() {}
  // Whether the partners may choose ads by the user's interests.
  virtual void SetConsent(bool targetedAds) = 0;
  virtual void SetVolume(float volume) = 0;
  // Answers with an ad, or with what went wrong.
  virtual void Load(const AdRequest& request,
                    std::function<void(std::unique_ptr<LoadedAd>, const std::string& error)> callback) = 0;
  // Null where there are none.
  virtual std::unique_ptr<BannerAd> MakeBanner([[maybe_unused]] const std::string& adUnit) { return nullptr; }

 private:
  static AdNetwork* FromSettings();

  static inline AdNetwork* current = nullptr;
};
