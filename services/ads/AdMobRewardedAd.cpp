#include "services/ads/AdMobRewardedAd.h"

#include <utility>

#include "foundation/ThreadUtil.h"

namespace {

// The network may report the reward after the end of the ad.
constexpr float SECONDS_TO_WAIT_FOR_REWARD = 0.2f;

}  // namespace

void AdMobRewardedAd::FireCallback(const std::string& placement, CallbackReason reason, const std::string& adInfo) {
  // A reward that was earned is given, whatever happened to the ad after that.
  if (std::exchange(userEarnedReward, false)) {
    return AdMobAdBase::FireCallback(placement, CallbackReason::Success, adInfo);
  }
  if (reason != CallbackReason::Success) return AdMobAdBase::FireCallback(placement, reason, adInfo);
  ThreadUtil::CallLater(SECONDS_TO_WAIT_FOR_REWARD, WhileAlive([=](AdMobAdBase& ads) {
                          auto& self = static_cast<AdMobRewardedAd&>(ads);
                          self.AdMobAdBase::FireCallback(
                              placement,
                              self.userEarnedReward ? CallbackReason::Success : CallbackReason::UserCancelled, adInfo);
                        }));
}
