#include "Games/Separate/64_TAPMATCH/View/PowerView.h"

#include "Games/Separate/64_TAPMATCH/TapMatchUser.h"
#include "services/ads/AdNetwork.h"
#include "shell/match/GameView.h"

namespace TapMatch {
namespace {

// The level can't end while an ad is awaited, so one that never answers is given up.
constexpr float LONGEST_AD_SECONDS = 120;
// How long the power waits after an ad. The ad has disappeared then, so that the player sees what the power does.
constexpr float SECONDS_AFTER_AD = 0.65f;

}  // namespace

void PowerView::OnEnable() {
  isTutorialLevel = !forceAvailable && Board().level->number == GetPower().unlockLevelNumber;
  UpdateState();
}

// In the level that unlocks it, a power only becomes available with the tutorial.
bool PowerView::IsAvailable() const {
  if (forceAvailable) return true;
  const Power& power = GetPower();
  int reached = TapMatchUser::Instance().CurrentLevelNumberUncapped();
  return reached == power.unlockLevelNumber ? power.usedCount > 0 || tutorialRunning : !power.IsLocked();
}

bool PowerView::GetButtonIsInteractable() const {
  return Board().level->state == Level::State::Running && controller->CanAct() &&
         (GetPower().Amount() > 0 || isTutorialLevel || CanBeEarned());
}

// Without an ad network the frame shows an ad of its own.
bool PowerView::CanBeEarned() const { return !AdNetwork::Get() || GameView::Present().IsRewardedAdReady(); }

void PowerView::UpdateState() {
  // After a win the button no longer changes, as it would show what the next level unlocks.
  if (Board().level->IsWon()) return;
  bool interactable = GetButtonIsInteractable();
  if (button->IsActive() != interactable) button->SetActive(interactable);
  availableChild->SetActive(IsAvailable());
  lockedChild->SetActive(!IsAvailable());

  int amount = GetPower().Amount();
  availableFreeChild->SetActive(isTutorialLevel);
  availableValueChild->SetActive(amount > 0 && !isTutorialLevel);
  bool showAdd = amount <= 0 && !isTutorialLevel;
  availableAddChild->SetActive(showAdd && interactable);
  availableAddNoVideoChild->SetActive(showAdd && !CanBeEarned());
  ShowValue(amount);
}

void PowerView::ShowValue(int value) {
  if (std::exchange(shownAmount, value) != value) availableValueText->SetText(std::to_string(value));
}

void PowerView::ButtonPressed() {
  if (Board().IsInputBlocked() || Board().level->IsWon()) return;
  if (!IsAvailable()) return AnimatorUtil::Play(*animator, BASE_LAYER, POWER_BUTTON_TOOLTIP);
  Board().StartFinishableCoroutine(UsePowerCo());
}

Routine PowerView::UsePowerCo() {
  Power& power = GetPower();
  if (!isTutorialLevel && power.Amount() <= 0) {
    co_await TopUpCo();
    if (power.Amount() <= 0) co_return;
  }
  if (controller->PerformAction()) power.Use(isTutorialLevel ? Power::Cost::Free : Power::Cost::OneUse);
}

// If the ad is only rewarded after the wait was given up, the player keeps the use for later.
Routine PowerView::TopUpCo() {
  Board().BlockInput();
  auto answered = std::make_shared<bool>();
  GameView::Present().ShowRewardedAd([&power = GetPower(), answered](bool success, const std::string&) {
    *answered = true;
    if (success) power.Increase();
  });
  co_await UntilOrAfter(LONGEST_AD_SECONDS, [&] { return *answered; });
  if (GetPower().Amount() > 0) co_await Seconds(SECONDS_AFTER_AD);
  Board().UnblockInput();
}

}  // namespace TapMatch
