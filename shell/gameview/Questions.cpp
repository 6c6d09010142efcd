/*
 * Asks the player whether to continue, restart or leave, carries out the answers, and runs the ads
 * for a reward. Ask shows a popup, remembers it in `question` and blocks taps under an index; the
 * handler of the answer calls CloseQuestion and, if the game goes on, releases the same index.
 * Texts are adjusted before each showing, because the popups are reused. OnFrame turns Escape into
 * the answer or button that fits what is open.
 */
#include <fmt/format.h>

#include <algorithm>
#include <array>

#include "engine/input/Input.h"
#include "foundation/Enforce.h"
#include "services/ads/AdsManager.h"
#include "shell/gameview/GameViewTexts.h"
#include "shell/gameview/VellumoGameView.h"
#include "shell/match/WayOut.h"
#include "shell/popups/HouseAdPopupView.h"
#include "shell/popups/LoaderView.h"
#include "shell/popups/PopupManager.h"

// The questions to the player during a game, and the ads that the player chooses to watch.

namespace {

constexpr int HOUSE_AD_SECONDS = 15, FAST_HOUSE_AD_SECONDS = 3;

// The game's own text or, if there is none, the other one.
std::string Or(const StringaTradotta& own, const StringaTradotta& other) {
  // The English text decides for all languages: if it is empty, the other text is used whatever
  // language is selected.
  return (own.english.empty() ? other : own).GetStringaTradotta();
}

}  // namespace

void VellumoGameView::Ask(const Ref<ConfirmationPopupView>& newQuestion, CanTapIndex index) {
  question = newQuestion;
  if (question->disc) question->disc->color = gameInfo->gameColor;
  question->Show();
  UpdateCanTap(index, false);
}

// Answered questions and the end screen count until they have disappeared.
bool VellumoGameView::IsAsking() const {
  if (languageSelect && languageSelect->list->IsActive()) return true;
  // Looks at the popup objects and not at `question`, which CloseQuestion clears while the popup
  // may still be disappearing.
  return EndScreen() || std::ranges::any_of(std::array{restartPopup, resumePopup, confirmClosePopup},
                                            [](const auto& popup) { return popup && popup->Object().IsActive(); });
}

// Runs the action before returning if nothing interrupts the level, otherwise in a later frame.
// Callers can't rely on it having run.
void VellumoGameView::WhenNothingIsAsked(Action action) {
  if (!LevelController::isInterrupted()) return action();
  // The action is passed as a parameter, so that the coroutine keeps its own copy. A captured one
  // would be gone with the temporary lambda as soon as the coroutine first waits.
  waitingForAnswer = Start([](Action action) -> Routine {
    co_await Until([] { return !LevelController::isInterrupted(); });
    action();
  }(std::move(action)));
}

void VellumoGameView::CloseQuestion() {
  if (question) question->Hide();
  question = nullptr;
}

// ---- Continue? ----

void VellumoGameView::ShowResumePopup() {
  // Right after an interstitial the game resumes without a question.
  if (justShowedInGameInterstitial) {
    RecallBestToBeat();
    if (Enforce::NotNull(levelControllerExt)) levelControllerExt->OnResumeYes();
    return;
  }
  // Taps are blocked before the wait, since the question itself may come much later. Ask repeats
  // this with the same index, which OnResumeYes or OnResumeNo releases.
  UpdateCanTap(CanTapIndex::ResumePopupShowing, false);
  WhenNothingIsAsked([this] {
    AdjustResumeTexts();
    // The sound comes when the question becomes visible.
    bool isCovered = LoaderView::instance->loaderCover->IsActive();
    // Set in both cases, or the popup would keep the delay of an earlier showing.
    resumePopup->popup->entryAnimation.sound.delay = isCovered ? LoadingCover::SECONDS_TO_MIDDLE : 0;
    Ask(resumePopup, CanTapIndex::ResumePopupShowing);
  });
}

void VellumoGameView::AdjustResumeTexts() {
  // The branches below replace only some of the texts, so the ones from an earlier showing have to
  // go first.
  resumePopup->ResetTexts();
  if (!gameInfo->resumeTitle.english.empty()) {
    resumePopup->AdjustTitle(gameInfo->resumeTitle.GetStringaTradotta());
  } else if (gameInfo->hasStreakAsScore) {
    resumePopup->AdjustTitle(GameViewTexts::CONTINUE_PUZZLE.GetStringaTradotta());
  }
  if (gameInfo->hasStreakAsScore) {
    resumePopup->AdjustNoText(GameViewTexts::NEW.GetStringaTradotta());
    if (IsStreakAtStake()) {
      resumePopup->AdjustDescription(GameViewTexts::STREAK_ENDS_UNLESS_CONTINUED.GetStringaTradotta());
    }
  }
}

void VellumoGameView::OnResumeYes() {
  CloseQuestion();
  RecallBestToBeat();
  extraTrackingInf.Set("did_resume", true);
  extraTrackingInf.Set("score_on_resume", scores.GetAsDouble(Player::RED));
  UpdateCanTap(CanTapIndex::ResumePopupShowing, true, When::Soon);
  if (Enforce::NotNull(levelControllerExt)) levelControllerExt->OnResumeYes();
}

// Gives up the unfinished game and starts a new one. The fallback to OnResumeYes comes before
// CloseQuestion, as that method closes the question itself.
void VellumoGameView::OnResumeNo() {
  // If the game can't start over, it is resumed.
  if (!Enforce::True(CanReplay(), "Not-resuming requires restart functionality")) return OnResumeYes();
  CloseQuestion();
  // Must come before DoRestart, because it asks about the game that is being given up.
  if (GameHasDoneSomething()) ResetStreak();
  levelControllerExt->DoRestart();
  UpdateScorePostStart();
  UpdateCanTap(CanTapIndex::ResumePopupShowing, true, When::Soon);
}

// ---- Restart? ----

void VellumoGameView::ActivateRestartButton(Action declined) {
  // Kept even if there is no button. Each call replaces the previous action, and OnRestartNo skips
  // an empty one.
  onRestartDeclined = std::move(declined);
  if (Enforce::NotNull(restartButton)) restartButton->Object().SetActive(true);
}

void VellumoGameView::OnRestartButtonTapped() {
  // Without a levelControllerExt nothing can object, and the question is asked.
  if (levelControllerExt && (!levelControllerExt->canTap() || !levelControllerExt->CanRestartRightNow())) return;
  AdjustRestartTexts();
  Ask(restartPopup, CanTapIndex::RestartPopupShowing);
}

void VellumoGameView::AdjustRestartTexts() {
  restartPopup->ResetTexts();
  if (gameInfo->hasStreakAsScore) {
    restartPopup->AdjustTitle(Or(gameInfo->restartTitle, GameViewTexts::NEW_PUZZLE));
    bool endsStreak = IsStreakAtStake();
    // If a streak is at stake, there is a shared text to fall back on. Otherwise the game's own
    // description is set even when it is empty.
    restartPopup->AdjustDescription(
        endsStreak ? Or(gameInfo->restartDescriptionWhenWillEndStreak, GameViewTexts::STREAK_ENDS_UNLESS_FINISHED)
                   : gameInfo->restartDescription.GetStringaTradotta());
  } else {
    if (!gameInfo->restartTitle.english.empty()) {
      restartPopup->AdjustTitle(gameInfo->restartTitle.GetStringaTradotta());
    }
    if (!gameInfo->restartDescription.english.empty()) {
      restartPopup->AdjustDescription(gameInfo->restartDescription.GetStringaTradotta());
    }
  }
  // The scene builds this popup without button texts, so both are set in every case.
  restartPopup->AdjustYesText(
      Or(gameInfo->restartYesText, gameInfo->hasStreakAsScore ? GameViewTexts::NEW : GameViewTexts::RESTART));
  restartPopup->AdjustNoText(GameViewTexts::CANCEL.GetStringaTradotta());
}

void VellumoGameView::OnRestartYes() {
  Log::Info("OnRestartYes()");
  CloseQuestion();
  // The streak and the end reason belong to the old game, so both are dealt with before
  // DoEndOrRestart.
  if (GameHasDoneSomething()) ResetStreak();
  NoteEndReason("restart");
  DoEndOrRestart(Next::SameGameAtOnce);
  UpdateCanTap(CanTapIndex::RestartPopupShowing, true, When::Soon);
}

void VellumoGameView::OnRestartNo() {
  CloseQuestion();
  if (onRestartDeclined) onRestartDeclined();
  UpdateCanTap(CanTapIndex::RestartPopupShowing, true, When::Soon);
}

// ---- Leave? ----

void VellumoGameView::OnCloseButtonTapped() {
  const PrefixedLog log("OnCloseButtonTapped()");
  log.Info(fmt::format("game:{}, confirmation needed: {}", gameId(), gameInfo && gameInfo->closeNeedsConfirmation));
  const LevelController* level = GetLevelController();
  if (!level) return log.Warning("levelController is null, so ignoring close");
  if (!level->inited) return log.Warning("levelController not finished initing, so ignoring close");
  if (question) return log.Warning("another question is open, so ignoring close");
  // This check comes last, so that a tap ignored for another reason doesn't set the flag. Once
  // set, it blocks further taps until OnConfirmCloseNo clears it.
  if (std::exchange(closingAlready, true)) return log.Warning("closing already, so ignoring close");
  if (gameInfo->closeNeedsConfirmation && GameHasDoneSomething()) {
    AdjustCloseTexts();
    return Ask(confirmClosePopup, CanTapIndex::CloseConfirmationPopupShowing);
  }
  NoteCloseForTracking();
  Exit();
}

void VellumoGameView::AdjustCloseTexts() {
  confirmClosePopup->ResetTexts();
  if (!IsStreakAtStake()) return;
  confirmClosePopup->AdjustDescription(MatchTexts::STREAK_ENDS_UNLESS_FINISHED.GetStringaTradotta());
}

// When the first answer comes, closingAlready is already true from OnCloseButtonTapped, but
// `question` is still set, so it passes. CloseQuestion then clears `question`, and a second answer
// returns at the check.
void VellumoGameView::OnConfirmCloseYes() {
  // A second answer must not lead to the menu a second time.
  if (std::exchange(closingAlready, true) && !question) return;
  CloseQuestion();
  NoteCloseForTracking();
  Exit();
}

void VellumoGameView::OnConfirmCloseNo() {
  // Without this, the close button would ignore every later tap.
  closingAlready = false;
  CloseQuestion();
  UpdateCanTap(CanTapIndex::CloseConfirmationPopupShowing, true, When::Soon);
}

void VellumoGameView::NoteCloseForTracking() {
  // A game whose result is already booked doesn't get "close" as its end reason.
  if (!resultIsBooked) NoteEndReason("close");
  extraTrackingInf.Set("score", scores.GetAsDouble(Player::RED));
}

void VellumoGameView::OnFrame() {
  if (GameFailedToStart()) return GiveGameUp();
  if (!game || !Input::Get().WentDown(Key::Escape)) return;
  // Escape is ignored during ads, while popups of the PopupManager are open or closing, and while
  // the loader fades, so that it can't act on something hidden behind them.
  if (adBreakPopup->IsActive() || AdsManager::instance().showing()) return;
  const PopupManager& popups = *PopupManager::instance;
  if (!popups.hasOpenPopups() && !popups.hasClosingPopups() && !LoaderView::instance->IsFading()) GoBack();
}

// Does one thing per press, for the first part in this order that is open: the language list, a
// question, the extra life offer, the end screen, the game's own way out, and last the close
// button.
void VellumoGameView::GoBack() {
  auto isOpen = [](const auto& part) { return part && part->Object().IsActive(); };
  if (languageSelect && languageSelect->list->IsActive()) return languageSelect->CloseList();
  // Escape chooses the answer with which the player loses nothing.
  auto press = [](const Ref<Label>& answer) { answer->Object().GetInParents<BButton>()->Tap(); };
  if (isOpen(confirmClosePopup)) return press(confirmClosePopup->noText);
  if (isOpen(restartPopup)) return press(restartPopup->noText);
  if (isOpen(resumePopup)) return press(resumePopup->yesText);
  if (isOpen(gameOverExtraLife)) return gameOverExtraLife->OnHomeClick();
  if (GameOver* screen = EndScreen()) return screen->OnCloseClick();
  if (const auto* wayOut = game->GetInChildren<WayOut>()) return wayOut->Object().Get<BButton>()->Tap();
  if (closeButton->IsActive()) OnCloseButtonTapped();
}

// ---- Ads for a reward ----

bool VellumoGameView::IsRewardedAdReady() const {
  return AdsManager::instance().IsRewardedAdReady(AdPlacementKey::REWARD);
}

void VellumoGameView::ShowRewardedAd(RewardedAdCallback callback, RewardedAdReason reason, Action onEarned) {
  Log::Info(fmt::format("ShowRewardedAd #INTERSTITIAL - reason:{}", EnumName(reason)));
  auto earn = [onEarned = std::move(onEarned)] {
    if (onEarned) onEarned();
  };
  // The view may be gone when the ad ends. Then the time of the ad isn't noted, but the caller
  // still gets its answer.
  auto answer = [self = Ref(this), callback](bool success, const std::string& adInfo) {
    if (success && self) self->menu->rewardedAdLastShow.emplace();
    if (callback) callback(success, adInfo);
  };
  // Asked once and kept, so that the tracking and the choice below agree.
  bool isHouseAd = !IsRewardedAdReady();
  Tracking::TrackRewardedAd(Tracked(), isHouseAd, EnumName(reason));
  if (isHouseAd) {
    // The player waits 3 seconds with FasterHouseAds and 15 without.
    int seconds = menu->FasterHouseAds ? FAST_HOUSE_AD_SECONDS : HOUSE_AD_SECONDS;
    HouseAdPopupView::Open(
        seconds, [answer] { answer(true, ""); }, earn);
  } else {
    AdsManager::instance().ShowRewardedAd(AdPlacementKey::REWARD, [=](bool success, const std::string& adInfo) {
      // The reward is given before the caller hears of the success. A failed ad gives none, but is
      // still answered.
      if (success) earn();
      answer(success, adInfo);
    });
  }
}

void VellumoGameView::ShowHouseAd(int countdownSeconds, Action callback) {
  HouseAdPopupView::Open(countdownSeconds, std::move(callback));
}
