// Shows full-screen ads and the consent form without the rest of the app:
//
//   ./tool services_sample
//   ./tool services_sample --headless --script tools/Services/tour.txt

#include "engine/app/App.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "foundation/Container.h"
#include "foundation/ThreadUtil.h"
#include "foundation/User.h"
#include "services/RemoteConfigBase.h"
#include "services/ServiceSettings.h"
#include "services/ads/AdMobInterstitial.h"
#include "services/ads/AdMobRewardedAd.h"
#include "services/ads/AdMobWrapper.h"
#include "services/ads/AdsManager.h"
#include "services/ads/UMPManager.h"

namespace {

// Adds nothing to the base but a name, so that Build has a RemoteConfigBase to register.
struct SampleConfig : RemoteConfigBase {
  SampleConfig() : RemoteConfigBase("SampleConfig") {}
};

// Starts an ad or the consent form when a button is tapped, and shows in its caption how an ad
// ended. Build has to set `caption` before a result arrives.
struct Page : Component {
  Ref<Label> caption;

  AdCallback Tell() {
    // The callback keeps a Ref to the page because it runs after Tell has returned. An empty
    // adInfo is checked first, so it reads as no ad even if `success` is true.
    return [self = Ref(this)](bool success, const std::string& adInfo) {
      self->caption->SetText(adInfo.empty() ? "There was no ad" : success ? "Seen to its end" : "No reward");
    };
  }
  void ShowInterstitial() { AdsManager::instance().ShowInterstitial(AdPlacementKey::GAME_FINISHED, Tell()); }
  void ShowRewardedAd() { AdsManager::instance().ShowRewardedAd(AdPlacementKey::REWARD, Tell()); }
  void AskForConsent() { UMPManager::instance().ChangePrivacyOptions(); }
};

// The action is a method of Page, called on `page` at each click. The callers place the buttons
// 130 apart; at a height of 104, that leaves 26 between them.
void AddButton(SceneObject& canvas, Page& page, const char* text, float y, void (Page::*action)()) {
  Image& face = AddImage(canvas, text, At(CENTER, {0, y}, {480, 104}), "kit/button", Hex(0xFFC247));
  AddLabel(face.Object(), "Text", Filling(), text, {.size = 38, .weight = FontWeight::Bold});
  face.Object().Add<Button>().onClick.Bind(&page, action);
}

// The order matters: the settings, the services in the container and the ad units are in place
// before AdMobWrapper starts, and AdsManager is initialized only from the callback given to it.
void Build() {
  ServiceSettings::Get().ads = "on";
  Container::instance().RegisterSingleton<User, VellumoUser>();
  Container::instance().RegisterSingleton<RemoteConfigBase, SampleConfig>();
  ThreadUtil::Initialize();
  World::Get().LoadScene("Services", [](SceneObject& scene) {
    scene.AddChild("Camera").Add<Camera>();
    Page& page = scene.AddChild("Page").Add<Page>();
    SceneObject& canvas = AddCanvas(page.Object(), "Canvas").Object();
    page.caption = AddLabel(canvas, "Caption", At(CENTER, {0, 340}, {690, 80}), "Services", {.size = 56});
    AddButton(canvas, page, "Interstitial", 130, &Page::ShowInterstitial);
    AddButton(canvas, page, "Rewarded ad", 0, &Page::ShowRewardedAd);
    AddButton(canvas, page, "Consent", -130, &Page::AskForConsent);
  });
  // The keys here and in the next line are the placements that Page asks for; a new placement
  // there needs an entry here too.
  AdMobInterstitial::adUnitsByPlacement = {{AdPlacementKey::GAME_FINISHED, "local"}};
  AdMobRewardedAd::adUnitsByPlacement = {{AdPlacementKey::REWARD, "local"}};
  AdMobWrapper::instance().Initialize([] { AdsManager::instance().Initialize(); });
}

}  // namespace

int main(int argumentCount, char** arguments) { return RunApp(argumentCount, arguments, Build); }
