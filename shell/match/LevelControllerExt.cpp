/*
 * Connects a game to the frame around it, which shows the ads, toasts and popups and handles
 * restarts and tracking. Calls that open something over the board block taps under an index of
 * their own and free them in the frame's callback, which first checks that the game still exists.
 * Tracking data is handed over before the game ends or shuts down, and when the language or
 * difficulty switches. After DoShutdown, calls that would end the game or book a result are
 * refused with a warning.
 */
#include "shell/match/LevelControllerExt.h"

#include "foundation/Enforce.h"
#include "foundation/ThreadUtil.h"

namespace {

// An ad break only comes this long after the last touch, the last hint, the start of the game and the last offer.
constexpr int REST_MS = 2000;
constexpr int MS_SINCE_HINT = 5000;
constexpr float PLAY_SECONDS = 90;
constexpr int MS_SINCE_LAST_OFFER = 3000;

// The least time a toast stays when hints hold the game, so that an accidental touch doesn't
// remove it at once.
constexpr float SECONDS_OF_A_STRAY_TOUCH = 0.33f;
constexpr float SECONDS_BEFORE_LANGUAGE_CHANGE = 0.1f;

// The frame around the game. If there is none, this logs the operation that needs it.
GameFrame* FrameFor(const char* operation, const Caller& caller = Caller::Here()) {
  GameFrame* frame = GameFrame::Present();
  if (!frame) Enforce::Fail(std::string(operation) + " - gameView is not VellumoGameView!?", caller);
  return frame;
}

// Calls `use` later, but not while the player is answering a question, as the answer may be to leave.
Routine UseAfter(float seconds, std::function<void()> use) {
  co_await LevelController::LetThePlayerFollow(seconds);
  use();
}

// Listeners added at run time may refer to the game, so they must go before it is destroyed.
void Release(const Ref<BButton>& button) {
  if (!button) return;
  button->Object().SetActive(false);
  button->callback.onTap.ClearRuntimeListeners();
}

}  // namespace

// ---- Life ----

void LevelControllerExt::OnCreate() {
  GameFrame::waitBeforeSetNotShowing = GameFrame::DEFAULT_WAIT_BEFORE_SET_NOT_SHOWING;
  if (insideTestScene) {
    ThreadUtil::Initialize();
    Log::Initialize();
  }
}

void LevelControllerExt::OnFirstFrame() {
  LevelController::OnFirstFrame();
  timeSinceStartOfGame.Reset();
  userActiveChecker = UserActiveChecker(REST_MS);
  debugOptions.CreateCategory("Common");
  // Without a view there is no toast model, language or level display, and `started` stays false.
  if (!GameView::instance) return;

  toastModel = std::make_shared<ToastModel>(GameView::instance->gameId(),
                                            [self = Ref(this)](const std::string& key, const std::string& message,
                                                               float autoHideAfter, const ToastOptions& options) {
                                              // The model is shared with toasts that may outlive
                                              // the game. Once the game is gone, this reports that
                                              // nothing was shown.
                                              return self && self->ShowToast(key, message, autoHideAfter, options);
                                            });
  FindLanguageAndLevel();
  started = true;
  DoAfterDelay(0, [self = Ref(this)] {
    if (self->shutDown) {
      Log::Warning("LevelControllerExt.OnFirstFrame - Game already shutdown - user must have quit really fast?");
    }
  });
}

void LevelControllerExt::FindLanguageAndLevel() {
  const SceneObject& frame = GameView::instance->Object();
  if (!languageSelect) languageSelect = frame.GetInChildren<LanguageSelector>();
  if (languageSelect) {
    language = languageSelect->GetLanguage();
    // Only notes the choice. The words still belong to the old language until the game calls
    // LoadChosenLanguage.
    languageSelect->OnLanguageSelected = [self = Ref(this)](Language selected) {
      if (self) self->language = selected;
    };
  }
  if (!gameLevel) gameLevel = frame.GetInChildren<GameLevel>();
  if (gameLevel) gameLevel->ClearLevelText();
}

void LevelControllerExt::OnDestroy() {
  Release(pauseButton);
  Release(restartButton);
  DoShutdown();
}

void LevelControllerExt::DoShutdown() {
  if (shutDown) return;
  FillTrackingInf();
  // Called while shutDown is still false, so the game can still use the methods that IsShutDown
  // would refuse. The flag set afterwards keeps a second call, such as the one from OnDestroy,
  // from doing all this again.
  GameIsAboutToExit();
  shutDown = true;
}

bool LevelControllerExt::IsShutDown(const char* operation) const {
  if (shutDown) {
    Log::Warning(std::string(operation) +
                 " - didShutdown is true, so not doing anything - presumably the game queued calling this before the "
                 "user closed it");
  }
  return shutDown;
}

// ---- Taps ----

void LevelControllerExt::SetCanTapForIndex(int index, bool on) {
  // Each index is a separate reason to block taps, and they return only when no reason is left. If
  // an ad and a popup both block them, the end of the ad alone changes nothing. The call below
  // names the base class to go past overrides of SetCanTap.
  cantTapArr.Set(index, !on);
  LevelController::SetCanTap(!cantTapArr.AnyTrue());
}

// ---- Score and end ----

void LevelControllerExt::SetScore(double score) {
  UpdatePlayerScore(Player::RED, score, {.callVictoryCallbackAutomatically = false});
}

void LevelControllerExt::IncreaseScore(double pointsToAdd, WhenReached whenReached) {
  IncreasePlayerScore(Player::RED, pointsToAdd,
                      {.callVictoryCallbackAutomatically = whenReached == WhenReached::EndGame});
}

// Once the game is shut down this returns false, and the end is dropped. It may run twice for one
// ending, which does no more than hide the toast and send the tracking data again.
bool LevelControllerExt::PrepareToFinish(const char* operation) {
  if (IsShutDown(operation)) return false;
  // Hints must not cover the end of a game.
  HideToast();
  FillTrackingInf();
  return true;
}

void LevelControllerExt::BookResult(GameFinishedState state) {
  if (IsShutDown("BookResult")) return;
  // Neither sets the finished flag nor blocks taps, so the match itself goes on.
  GameView::Present().ShowCloseButton(false);
  GameView::Present().BookResult(state);
}

void LevelControllerExt::GameOverFail(float delay, const std::string& word) {
  if (IsShutDown("GameOverFail")) return;
  if (!word.empty()) {
    // Must come before the game is finished, so that the frame knows the word when it shows the
    // end screen.
    if (GameFrame* frame = FrameFor("GameOverFail")) frame->SetGameOverFailWord(word);
  }
  GameFinishedSingle(GameFinishedState::SINGLE_LOSE, delay);
}

void LevelControllerExt::ResetStreak() {
  if (GameFrame* frame = FrameFor("ResetStreak")) frame->ResetStreak();
}

void LevelControllerExt::OnLevelComplete(std::function<void()> doIfContinuing, float delayForResumingCanTap) {
  if (IsShutDown("OnLevelComplete")) return;
  UpdateCanTap(CanTapIndex::OnLevelComplete, false);
  GameFrame* frame = GameFrame::Present();
  if (!frame) return;
  frame->OnLevelComplete([self = Ref(this), doIfContinuing, delayForResumingCanTap] {
    if (!self) return;
    if (doIfContinuing) doIfContinuing();
    // Taps return only after this delay, which begins once the game's own callback has run.
    self->DoAfterDelay(delayForResumingCanTap, [self] { self->UpdateCanTap(CanTapIndex::OnLevelComplete, true); });
  });
}

void LevelControllerExt::ShowExtraLifePopup(std::function<void(bool)> callbackOnCompletion) {
  if (IsShutDown("ShowExtraLifePopup")) return;
  GameFrame* frame = FrameFor("ShowExtraLifePopup");
  if (!frame) return;
  UpdateCanTap(CanTapIndex::ExtraLifePopupShowing, false);
  frame->ShowGameOverExtraLifePopup([self = Ref(this), callbackOnCompletion](bool hasExtraLife) {
    if (!self) return;
    // Frees the taps before the callback, so a block that the callback sets isn't lifted again. If
    // the player restarts instead of answering, DoRestart lifts this one.
    self->UpdateCanTap(CanTapIndex::ExtraLifePopupShowing, true);
    callbackOnCompletion(hasExtraLife);
  });
}

// ---- Ads ----

void LevelControllerExt::ShowRewardedAd(std::function<void()> callbackOnSuccess, RewardedAdReason reason,
                                        const AfterRewardedAd& after) {
  GameFrame* frame = FrameFor("ShowRewardedAd");
  if (!frame) {
    if (after.callbackOnFail) after.callbackOnFail();
    return;
  }
  UpdateCanTap(CanTapIndex::RewardedAdShowing, false);
  // Continues the game after success or failure. Taps are freed first, so the callback can block
  // them again.
  auto goOn = [self = Ref(this)](const std::function<void()>& callback) {
    self->UpdateCanTap(CanTapIndex::RewardedAdShowing, true);
    if (callback) callback();
  };
  frame->ShowRewardedAd(
      [self = Ref(this), callbackOnSuccess, after, goOn](bool success, const std::string&) {
        if (!self) return;
        if (!success) return goOn(after.callbackOnFail);
        ++self->numRewardedAds;
        // Taps stay blocked during the delay and while a question is open, so the board can't
        // change before the reward is used.
        self->Start(UseAfter(after.callbackDelay, [callbackOnSuccess, goOn] { goOn(callbackOnSuccess); }));
      },
      reason,
      [self = Ref(this), onEarned = after.onEarned] {
        if (!self || !onEarned) return;
        onEarned();
        // Comes after the reward has been credited, so whatever the game does for a pause already
        // includes it.
        self->GameIsAboutToPause();
      });
}

void LevelControllerExt::UseOrEarn(const std::function<int&()>& stock, RewardedAdReason reason,
                                   std::function<void()> use, std::function<void()> callbackOnFail) {
  // The stock is a function, so the count is read afresh after the ad and not through an old
  // reference. Nothing here takes one off; `use` has to do that. With 1 in hand, `use` runs at
  // once. With 0, an earned ad raises it to 1 before `use` runs.
  if (stock() > 0) return use();
  ShowRewardedAd(std::move(use), reason,
                 {.onEarned = [stock] { ++stock(); }, .callbackOnFail = std::move(callbackOnFail)});
}

void LevelControllerExt::ShowInterstitialMaybe(bool meetsPreconditions) {
  // Starts on the first call, so the first offer also has to wait for MS_SINCE_LAST_OFFER.
  // IsTimeForAdBreak relies on the timer being set.
  if (!lastCheckedForInterstitialTimer) lastCheckedForInterstitialTimer.emplace();
  // Must be called in every frame, or it would miss the end of a touch.
  bool userIsActive = userActiveChecker.IsActive();
  GameFrame* frame = GameFrame::Present();
  if (!meetsPreconditions || userIsActive || !canTap() || !frame || !IsTimeForAdBreak(*frame)) return;

  // Restarted with each offer, whether or not the frame then shows an ad.
  lastCheckedForInterstitialTimer.emplace();
  SetCanTap(false);
  frame->ShowInterstitialMaybe([self = Ref(this), timer = Timer("ShowInterstitialMaybe")]() mutable {
    timer.CheckElapsedTime();
    if (self) self->SetCanTap(true);
  });
}

bool LevelControllerExt::IsTimeForAdBreak(const GameFrame& frame) const {
  if (Clock::Get().timeScale <= 0 || frame.ToastIsShowing()) return false;
  std::optional<TimerExcludingAppPauses> sinceHint = frame.LastHidToastTimer();
  if (sinceHint && sinceHint->Ms() <= MS_SINCE_HINT) return false;
  // A higher multiplier shortens the wait: at 2, ads may come after more than 90 / 2 = 45 seconds.
  return timeSinceStartOfGame.Seconds() > PLAY_SECONDS / GameFrame::adFrequencyMultiplier &&
         lastCheckedForInterstitialTimer->Ms() >= MS_SINCE_LAST_OFFER;
}

void LevelControllerExt::ShowBannerAd() { GameView::Present().ShowBannerAd(); }

// ---- Hints ----

std::shared_ptr<Toast> LevelControllerExt::CreateToast(std::string key, std::string message,
                                                       const Toast::Bubble& bubble) {
  return std::make_shared<Toast>(toastModel, std::move(key), std::move(message), bubble);
}

std::shared_ptr<SmartToast> LevelControllerExt::CreateSmartToast(std::string key, std::string message,
                                                                 const Toast::Bubble& bubble) {
  Toast toast(toastModel, std::move(key), std::move(message), bubble);
  // Kept here so that OnValidTopBarTap reaches the toast even if the caller drops its pointer.
  return allSmartToasts.emplace_back(std::make_shared<SmartToast>(*this, std::move(toast)));
}

bool LevelControllerExt::ShowToast(const std::string& key, const std::string& message, float autoHideAfter,
                                   const ToastOptions& options) {
  GameFrame* frame = FrameFor("ShowToast");
  if (!frame) return false;
  lastShownToastKey = key;
  ToastOptions placed = options;
  // A place that the caller chose takes precedence over toastsAbove. The minimum time below, in
  // contrast, replaces the caller's value.
  if (!placed.above) placed.above = toastsAbove;
  if (hintsHoldTheGame) placed.secondsAtLeast = SECONDS_OF_A_STRAY_TOUCH;
  return frame->ShowToast(message, autoHideAfter, placed);
}

void LevelControllerExt::HideToast() {
  if (GameFrame* frame = GameFrame::Present()) frame->HideToast();
}

bool LevelControllerExt::ToastIsShowing() {
  GameFrame* frame = FrameFor("ToastIsShowing");
  return frame && frame->ToastIsShowing();
}

bool LevelControllerExt::ToastCovers(Vec2 point) {
  GameFrame* frame = GameFrame::Present();
  return frame && frame->ToastCovers(point);
}

std::optional<TimerExcludingAppPauses> LevelControllerExt::TimeSinceLastHidToast() {
  GameFrame* frame = FrameFor("TimeSinceLastHidToast");
  return frame ? frame->LastHidToastTimer() : std::nullopt;
}

void LevelControllerExt::OnValidTopBarTap() {
  for (const auto& toast : allSmartToasts) toast->OnCorrectEvent();
}

// ---- Variants, statistics, tracking ----

void LevelControllerExt::InitAbSettings(const AbSettings::Ranges& ranges) {
  // Until this has been called, FillTrackingInf leaves the variants out.
  abSettings = std::make_shared<AbSettings>(GameView::Present().gameId() + "_ab", ranges.variants, ranges.deprecated);
}

void LevelControllerExt::ReportStatistics(const std::vector<Statistic>& statistics) const {
  // Files the numbers under the current difficulty, so those of a finished round must be reported
  // before CheckForDifficultyChange replaces it.
  Statistics::UpdateStatistics(GameView::Present().gameId(), difficultySetting, statistics, Statistics::Place::Top);
}

void LevelControllerExt::FillTrackingInf() {
  // Starts from an empty object each time, so repeated calls don't add up. The overload that takes
  // it lets the game put in its own values first.
  TrackingExtraInfo inf;
  FillTrackingInf(inf);
  if (abSettings) abSettings->AddToExtraInf(inf);
  inf.Set("rewarded_ad_shows", numRewardedAds);
  if (GameFrame* frame = GameFrame::Present()) frame->SetExtraTrackingInf(inf);
}

// ---- Restart, pause, resume ----

void LevelControllerExt::Restart() { Log::Error("Restart() - not implemented!"); }

void LevelControllerExt::DoRestart() {
  Enforce::True(CanRestart());
  // Also stops an end screen that is still waiting, which would otherwise appear over the new
  // game. Restart comes last, so that the game can block taps again while it sets up.
  SetGameWon(false);
  SetCanTap(true);
  // The offer of another life was for the previous game, and will not be answered any more.
  UpdateCanTap(CanTapIndex::ExtraLifePopupShowing, true);
  Restart();
}

void LevelControllerExt::ActivateRestartButton(std::function<void()> onRestartDeclined) {
  Enforce::True(CanRestart());
  if (GameFrame* frame = GameFrame::Present()) frame->ActivateRestartButton(std::move(onRestartDeclined));
}

void LevelControllerExt::ActivatePauseButton(std::function<void()> onTap) {
  if (GameFrame* frame = GameFrame::Present()) pauseButton = frame->pauseButton;
  if (!pauseButton) {
    constexpr auto MESSAGE = "ActivatePauseButton - Unable to get pause button?";
    return insideTestScene ? Log::Warning(MESSAGE) : Log::Error(MESSAGE);
  }
  pauseButton->Object().SetActive(true);
  // Without this, activating the button twice would run both callbacks on one tap.
  pauseButton->callback.onTap.ClearRuntimeListeners();
  pauseButton->callback.onTap.AddRuntimeListener(std::move(onTap));
}

void LevelControllerExt::OnDidLoad() {
  GameFrame* frame = GameFrame::Present();
  // An untouched board has nothing to resume, so no popup is shown.
  if (!frame || !GameHasDoneSomething()) return;
  UpdateCanTap(CanTapIndex::ConsideringShowingResumePopup, false);
  frame->ShowResumePopup();
  UpdateCanTap(CanTapIndex::ConsideringShowingResumePopup, true);
}

// ---- Language and difficulty ----

bool LevelControllerExt::CheckForDifficultyChange() {
  if (!_forceDifficulty || *_forceDifficulty == difficultySetting) return false;
  // Taking the value over means that a change is reported only once.
  difficultySetting = *_forceDifficulty;
  return true;
}

void LevelControllerExt::LoadChosenLanguage(const std::function<void()>& load) {
  try {
    if (LanguageChanged()) load();
  } catch (const std::exception&) {
    Log::CurrentException();
    // Going back to the loaded language ends the request, so a game that checks in every frame
    // doesn't retry a failing load each time. This relies on `load` changing nothing when it
    // throws. After success languageLoaded is left alone, so that
    // CheckForDifficultyOrLanguageChange still sees the change; the caller updates it after that.
    language = languageLoaded;
  }
}

bool LevelControllerExt::CheckForDifficultyOrLanguageChange() {
  // A new difficulty is enough, and the language is then not compared. The caller must therefore
  // take over both, as KeyboardGame does by setting languageLoaded after either change.
  if (!CheckForDifficultyChange() && !LanguageChanged()) return false;
  FillTrackingInf();
  DoAfterDelay(SECONDS_BEFORE_LANGUAGE_CHANGE, [] {
    if (GameFrame* frame = FrameFor("CheckForDifficultyOrLanguageChange")) frame->OnLanguageChange();
  });
  return true;
}

// ---- Small helpers ----

void LevelControllerExt::UpdateLevel(int newLevel) {
  if (!Enforce::NotNull(gameLevel, "LevelComplete() called, yet no gameLevel object was found!?")) return;
  gameLevel->SetLevel(newLevel);
}

float LevelControllerExt::CloseButtonWorldPosBottomY() {
  GameFrame* frame = FrameFor("CloseButtonWorldPosBottomY");
  // Without a frame the result is 0, which callers can't tell from a real position.
  return frame ? frame->CloseButtonWorldPosBottomY() : 0;
}

void LevelControllerExt::PlayAudio(const Clip& clip, const PlayOptions& options, float delay) {
  if (delay <= 0) return Utils::PlayAudio(clip, options);
  // The clip and options are copied, as the caller's may be gone when the delay ends.
  DoAfterDelay(delay, [clip, options] { Utils::PlayAudio(clip, options); });
}

void LevelControllerExt::PlayAudio(std::span<const Clip> clips, const PlayOptions& options) {
  Utils::PlayAudio(clips, options);
}
