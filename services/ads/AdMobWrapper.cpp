/*
 * Brings the ad network up step by step: Firebase answers, connection and free memory are checked,
 * the network starts, and the queued callbacks run. Each answer must find the state it belongs to,
 * or its transition is refused and it is dropped. Missing internet or memory leads to a retry; a
 * missing network or a start without a ready adapter ends in Failed, where queued callbacks stay
 * uncalled.
 */
#include "services/ads/AdMobWrapper.h"

#include "foundation/ApplicationUtil.h"
#include "foundation/Container.h"
#include "foundation/Log.h"
#include "foundation/ThreadUtil.h"
#include "foundation/Timers.h"
#include "foundation/User.h"
#include "services/FirebaseWrapper.h"
#include "services/ads/AdsManager.h"
#include "services/ads/UMPManager.h"

namespace {

constexpr float RETRY_SECONDS = 30;
constexpr int LAST_SYSTEM_WITHOUT_MEDIATION = 23;
// The pause after each of the last two steps of the start, so that they never happen in the same frame.
constexpr float SECONDS_TO_SETTLE = 0.1f;

// Whatever a callback throws is logged here, so that it can't stop the ones after it. An empty
// function throws too.
void CallGuarded(const std::function<void()>& callback) {
  try {
    callback();
  } catch (...) {
    Log::CurrentException();
  }
}

}  // namespace

AdMobWrapper& AdMobWrapper::instance() { return Container::instance().GetOrMake<AdMobWrapper>(); }

void AdMobWrapper::Initialize(std::function<void()> callback) {
  if (ready()) return CallGuarded(callback);
  onReady.push_back(std::move(callback));
  // Only the first caller sets off the start. Later ones just wait in the queue, so the callback
  // is stored before this test.
  if (stateMachine.state() != State::Blank) return;
  if (!AdNetwork::Get()) {
    // Fails at once, so that nothing waits for the internet.
    Log::Info("AdMobWrapper: There is no ad network");
    stateMachine.Transition(State::Blank, State::Failed);
    return;
  }
  stateMachine.Transition(State::Blank, State::WaitForFirebase);
  FirebaseWrapper::instance().Initialize([](bool) { instance().CheckPreconditions(); });
}

void AdMobWrapper::CheckPreconditions() {
  if (!stateMachine.Transition(State::WaitForFirebase, State::WaitForPreconditions)) return;
  AdNetwork::Get()->CheckConnection([](bool isConnected) { instance().OnInternetChecked(isConnected); });
}

void AdMobWrapper::OnInternetChecked(bool isConnected) {
  if (!stateMachine.Transition(State::WaitForPreconditions, State::WaitForPreconditionsCheck)) return;
  if (isConnected && AdsManager::enoughFreeRam()) return StartNetwork();
  stateMachine.Transition(State::WaitForPreconditionsCheck, State::WaitForPreconditionsRetry);
  // The rounds repeat without limit. If the connection returns 70 seconds after the first check,
  // those at about 30 and 60 seconds fail, and the one at about 90 can start the network.
  ThreadUtil::CallLater(RETRY_SECONDS, [] {
    AdNetwork::Get()->CheckConnection([](bool isConnected) {
      // The state only changes with this answer. Until then, retryingInitialize() tells others not to wait for ads.
      StateMachine<State>& stateMachine = instance().stateMachine;
      if (stateMachine.Transition(State::WaitForPreconditionsRetry, State::WaitForPreconditions)) {
        instance().OnInternetChecked(isConnected);
      }
    });
  });
}

void AdMobWrapper::StartNetwork() {
  stateMachine.Transition(State::WaitForPreconditionsCheck, State::WaitForAdMob);
  int system = ApplicationUtil::GetAndroidSDKVersion();
  // Systems 1 to 23 lose mediation. Version 24 keeps it, and so does a result of 0 or less.
  if (system >= 1 && system <= LAST_SYSTEM_WITHOUT_MEDIATION) {
    Log::Info("AdMobWrapper: Disabling Mediation due to old Android SDK");
    AdNetwork::Get()->DisableMediation();
  }
  Log::Info("AdMobWrapper: Initialize");
  Timer timer;
  AdNetwork::Get()->Initialize([](const std::vector<AdNetwork::Adapter>& adapters) {
    // The list is captured by copy, as the parameter is only a reference and this runs after the
    // callback has returned.
    ThreadUtil::CallLater(SECONDS_TO_SETTLE, [adapters] { instance().OnNetworkStarted(adapters); });
  });
  Log::Info("AdMobWrapper: Initialize took " + std::to_string(timer.Ms()) + "ms on the main thread");
}

void AdMobWrapper::OnNetworkStarted(const std::vector<AdNetwork::Adapter>& adapters) {
  bool anyReady = false;
  for (const AdNetwork::Adapter& adapter : adapters) {
    Log::Info("AdMobWrapper initStatus: " + adapter.name + " => " + (adapter.isReady ? "Ready" : "NotReady") +
              ", description: '" + adapter.description + "', latency: " + std::to_string(adapter.latencyMs));
    anyReady |= adapter.isReady;
  }
  // One ready adapter is enough, whatever the others report. An empty list gives Failed.
  if (!stateMachine.Transition(State::WaitForAdMob, anyReady ? State::Ready : State::Failed)) return;
  if (!anyReady) return Log::Error("AdMobWrapper: No adapters ready => Init failed");
  Log::Info("AdMobWrapper: Ready");
  ThreadUtil::CallLater(SECONDS_TO_SETTLE, [] {
    // The state is already Ready during the pause before this, so a callback passed to Initialize
    // meanwhile runs at once, ahead of the queue.
    for (const auto& callback : std::exchange(instance().onReady, {})) CallGuarded(callback);
  });
}

AdRequest AdMobWrapper::CreateAppRequestBuilder(AdFormat format, std::string adUnit) {
  bool targeted = User::instance().targetedAds;
  // If the consent form is in use, the network reads its result itself.
  if (!UMPManager::instance().umpApplies() && targetedAds != targeted) {
    // The stored value starts empty, which equals neither true nor false, so the first request
    // that gets here passes on even a refusal.
    targetedAds = targeted;
    AdNetwork::Get()->SetConsent(targeted);
  }
  return {.format = format, .adUnit = std::move(adUnit), .nonPersonalized = !targeted};
}

void AdMobWrapper::UpdateVolume() {
  float wanted = AdsManager::instance().volume;
  if (volume == wanted) return;
  volume = wanted;
  CallGuarded([=] { AdNetwork::Get()->SetVolume(wanted); });
}
