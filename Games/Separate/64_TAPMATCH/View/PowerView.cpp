#include "Games/Separate/64_TAPMATCH/View/PowerView.h"

#include "Games/Separate/64_TAPMATCH/TapMatchUser.h"
#include "shell/match/GameView.h"

namespace TapMatch {
namespace {

// The level can't end while an ad is awaited, so one that never answers is given up.
constexpr float LONGEST_AD_SECONDS = 120;

}  // namespace

void PowerView::OnFirstFrame() {
  isTutorialLevel = Board().level->Number() == GetPower().unlockLevelNumber;
  UpdateState();
}

// On its own level a power waits for the tutorial.
bool PowerView::IsAvailable() const {
  const Power& power = GetPower();
  int reached = TapMatchUser::Instance().CurrentLevelNumberUncapped();
  return reached == power.unlockLevelNumber ? power.usedCount > 0 || tutorialRunning : !power.IsLocked();
}

bool PowerView::GetButtonIsInteractable() const {
  if (Board().level->state != Level::State::Running || !controller->CanAct()) return false;
  return GetPower().Amount() > 0 || isTutorialLevel || GameView::Present().IsRewardedAdReady();
}

void PowerView::UpdateState() {
  // What the next level unlocks is not given away.
  if (Board().level->finished) return;
  bool interactable = GetButtonIsInteractable();
  if (button->IsActive() != interactable) button->SetActive(interactable);
  availableChild->SetActive(IsAvailable());
  lockedChild->SetActive(!IsAvailable());

  int amount = GetPower().Amount();
  bool showAdd = amount <= 0 && !isTutorialLevel;
  bool rewardedAdReady = GameView::Present().IsRewardedAdReady();
  availableFreeChild->SetActive(isTutorialLevel);
  availableValueChild->SetActive(amount > 0 && !isTutorialLevel);
  availableAddChild->SetActive(showAdd && rewardedAdReady && interactable);
  availableAddNoVideoChild->SetActive(showAdd && !rewardedAdReady);
  if (std::exchange(shownAmount, amount) != amount) availableValueText->SetText(std::to_string(amount));
}

void PowerView::ButtonPressed() {
  // With the last tile off the board the level is won, whatever still moves.
  if (Board().IsInputBlocked() || Board().level->remainingTiles.empty()) return;
  if (!IsAvailable()) return AnimatorUtil::Play(*animator, BASE_LAYER, POWER_BUTTON_TOOLTIP);
  Board().StartFinishableCoroutine(UsePowerCo());
}

Routine PowerView::UsePowerCo() {
  Power& power = GetPower();
  if (isTutorialLevel || power.Amount() > 0) {
    if (controller->PerformAction()) power.Use(isTutorialLevel ? Power::Cost::Free : Power::Cost::OneUse);
    co_return;
  }

  auto answered = std::make_shared<bool>();
  GameView::Present().ShowRewardedAd([self = Ref(this), &power, answered](bool success, const std::string&) {
    *answered = true;
    if (!success) return;
    power.Increase();
    if (self) self->ButtonPressed();
  });
  co_await UntilOrAfter(LONGEST_AD_SECONDS, [&] { return *answered; });
}

}  // namespace TapMatch
