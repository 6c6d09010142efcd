#include "shell/gameview/VellumoGameView.h"

#include <fmt/format.h>

#include "engine/draw/Window.h"
#include "engine/ui/Canvas.h"
#include "foundation/Enforce.h"
#include "foundation/GameUser.h"
#include "foundation/ThreadUtil.h"
#include "services/ads/AdsManager.h"
#include "shell/gameview/GameViewTexts.h"
#include "shell/popups/LoaderView.h"
#include "shell/popups/ToastPopupView.h"

// How a game starts, and what the frame shows around it. How it ends is in GameEnd.cpp; the questions to the player are
// in Questions.cpp, and scores and streaks in GameRecords.cpp.

namespace {

constexpr float SECONDS_BEFORE_INITIALIZE = 0.5f;
// The time for a game to start after the cover has fallen.
constexpr float SECONDS_TO_BEGIN = 2;
// The time after an answer in which taps are ignored, so that they don't reach the board.
constexpr float SECONDS_BEFORE_TAPS = 0.2f;

template <class T>
void SetShown(const Ref<T>& widget, bool shown, std::string_view name) {
  if (widget) {
    widget->Object().SetActive(shown);
  } else if (shown) {
    Log::Error(fmt::format("{} is null", name));
  }
}

SceneObject* FindGameTemplate(const std::string& id) {
  try {
    SceneObject* found = Templates::Find(id);
    return found ? found : Templates::Find("Scene/" + id);
  } catch (...) {
    // The player returns to the menu.
    Log::CurrentException();
    return nullptr;
  }
}

}  // namespace

void VellumoGameView::OnCreate() {
  GameFrame::OnCreate();
  playingAgainstBot = true;
}

// ---- Start ----

void VellumoGameView::PrefetchGame(const std::string& id) {
  if (const SceneObject* gameTemplate = FindGameTemplate(id)) PrefetchPictures(*gameTemplate);
}

Routine VellumoGameView::StartGameCo(GameInfo newGameInfo, Difficulty newDifficulty, bool afterAdBreak) {
  Log::Info(fmt::format("StartGameCo - game:{}, justShowedInGameInterstitial:{}", newGameInfo.id, afterAdBreak));
  justShowedInGameInterstitial = afterAdBreak;
  if (SceneObject* gameTemplate = FindGameTemplate(newGameInfo.id)) {
    gameInfo = std::move(newGameInfo);
    difficulty = newDifficulty;
    LoadTemporalHighScores();
    OnGameStartCommon();
    Show(true);
    game = Instantiate(*gameTemplate);
    // The game finishes its layout in the next frame, and there is no cover to hide it when it is played again.
    if (!LoaderView::instance->loaderCover->IsActive()) Window::Current()->SkipFrame();
    levelControllerExt = game->GetInChildren<LevelControllerExt>(Search::All);
    if (!levelControllerExt) Log::Warning("GetLevelControllerExt() - no levelControllerExt found!?");
    SetBaseCamera();
    UpdateScorePostStart();
  } else {
    Log::Error("Game cannot be loaded: " + newGameInfo.id);
    GoHomeWithApology();
  }
  co_await LoaderView::instance->FadeOutCoverCo();
  Start(ExpectToBeginCo(game));
}

// Gives up a game that overrides Initialize or OnFirstFrame without calling the base class, as it would ignore all
// taps, and the player couldn't leave it.
Routine VellumoGameView::ExpectToBeginCo(Ref<SceneObject> started) {
  co_await Seconds(SECONDS_TO_BEGIN);
  const LevelController* level = GetLevelController();
  if (game != started || !level || level->inited) co_return;
  // The base class copies playingAgainstBot to isVsComputer in OnFirstFrame, which shows whether that was called.
  const char* forgotten = level->isVsComputer == playingAgainstBot ? "Initialize" : "OnFirstFrame";
  Log::Error(fmt::format("{} overrides {}() without calling LevelController::{}()", gameId(), forgotten, forgotten));
  GiveGameUp();
}

// Missing or damaged files of the app can keep a game from starting.
void VellumoGameView::GoHomeWithApology() const {
  menu->Home();
  ToastPopupView::ShowToast(GameViewTexts::CANT_OPEN);
}

bool VellumoGameView::GameFailedToStart() const {
  const LevelController* level = GetLevelController();
  return level && level->FailedToStart();
}

void VellumoGameView::GiveGameUp() {
  Log::Error("Game cannot be started: " + gameId());
  NoteEndReason("close");
  if (levelControllerExt) levelControllerExt->Abandon();
  Start(DoTeardown(Cover::StaysDown));
  GoHomeWithApology();
}

void VellumoGameView::OnGameStartCommon() {
  TrackGameStart();
  ShowCloseButton(true);
  OnBannerHeight(0);
  scores.Reset();
  if (gameScore) gameScore->GameEnding();
  LoadStreak();
  scoreIsStarting = true;
  bestToBeat = temporalHighScores->GetAllTimeAsDouble();
  closingAlready = false;
  resultIsBooked = false;
}

void VellumoGameView::Show(bool show) {
  if (show && Enforce::NotNull(gameInfo, "gameInfo is null!?")) {
    SetShown(gameScore, gameInfo->hasSinglePlayerScoreWithHighScore || gameInfo->hasStreakAsScore, "gameScore");
    SetShown(languageSelect, gameInfo->hasLanguage, "languageSelect");
    if (languageSelect) languageSelect->SetAccent(gameInfo->gameColor);
    SetShown(gameLevel, gameInfo->isLevelBased, "gameLevel");
    if (gameInfo->hasPlayerVsEngineScore && gameScorePvE) {
      gameScorePvE->SetScoreYou(0);
      gameScorePvE->SetScoreBot(0);
    }
    SetShown(gameScorePvE, gameInfo->hasPlayerVsEngineScore, "gameScorePvE");
    SetShown(gameCount, gameInfo->hasCount(), "gameCount");
    if (gameScore) PlaceOf(*gameScore->highScoreArea).SetAnchoredPosition({0, -gameInfo->newBestY});
    if (gameCount) gameCount->Begin(gameInfo->countCaption.GetStringaTradotta());
    if (ground) ground->Show(*gameInfo);
  }
  container->SetActive(show);
}

// A game may have a camera of its own. Interface elements follow the active one.
void VellumoGameView::SetBaseCamera() {
  Camera& ownCamera = *LoaderView::instance->baseCamera;
  bool gameHasCamera = false;
  if (game) {
    for (const Camera* camera : game->GetAllInChildren<Camera>()) gameHasCamera |= !camera->target;
  }
  ownCamera.SetEnabled(!gameHasCamera);
}

void VellumoGameView::ShowCountdown(float, Action initialize) {
  auto begin = [self = Ref(this), initialize = std::move(initialize)] {
    try {
      initialize();
    } catch (...) {
      Log::CurrentException();
      self->GiveGameUp();
    }
  };
  if (gameInfo && gameInfo->instantInit) return begin();
  ThreadUtil::CallLater(SECONDS_BEFORE_INITIALIZE, begin);
}

void VellumoGameView::OnBannerHeight(float height) {
  if (!turnRed) return Log::Error("turnoRed is null!");
  float above = AdsManager::ComputeLocalBannerHeight(*turnRed->Object().GetInParents<Canvas>(), height);
  for (const auto& child : turnRed->Object().Children()) PlaceOf(*child).SetAnchoredPosition({0, above});
  if (levelControllerExt) levelControllerExt->OnBannerHeight(height);
}

LevelController* VellumoGameView::GetLevelController() const {
  return game ? game->GetInChildren<LevelController>(Search::All) : nullptr;
}

LevelControllerExt* VellumoGameView::GetLevelControllerExt(Game expected) const {
  if (expected == Game::Runs) Enforce::NotNull(game, "GetLevelControllerExt() - game is null!?");
  if (!game) {
    Log::Warning("GetLevelControllerExt() - game is null, so presumably was shutdown already, so returning null");
  }
  return levelControllerExt.Get();
}

void VellumoGameView::UpdateCanTap(CanTapIndex index, bool on, When when) {
  if (when == When::Soon) {
    Utils::DoAfterDelay(*this, SECONDS_BEFORE_TAPS, [level = levelControllerExt, index, on] {
      if (level) level->UpdateCanTap(index, on);
    });
  } else if (LevelControllerExt* level = GetLevelControllerExt()) {
    level->UpdateCanTap(index, on);
  }
}

// ---- The surroundings of the game ----

void VellumoGameView::ShowCloseButton(bool show) {
  if (Enforce::NotNull(closeButton)) closeButton->SetActive(show);
  // If the game can't be left, it can't be restarted either.
  if (restartButton) restartButton->SetActive(show);
}

float VellumoGameView::CloseButtonWorldPosBottomY() const { return closeButtonRect->WorldCorners()[0].y; }

void VellumoGameView::ChangeTurn(Player player) {
  bool isPlayersTurn = player == Player::RED;
  if (turnRed) isPlayersTurn ? turnRed->SlideIn() : turnRed->SlideOut();
  if (turnBlue) isPlayersTurn ? turnBlue->SlideOut() : turnBlue->SlideIn();
  if (ground) ground->ShowTurn(player);
}

void VellumoGameView::EndTurns() {
  if (turnRed) turnRed->SlideOut();
  if (turnBlue) turnBlue->SlideOut();
}

bool VellumoGameView::ShowToast(const std::string& message, float autoHideAfter, const ToastOptions& options) {
  ToastOptions guarded = options;
  // The game may be destroyed before its hint is hidden.
  if (options.onHide) {
    guarded.onHide = [owner = game, onHide = options.onHide] {
      if (owner) onHide();
    };
  }
  return toastHint->ShowToast(message, autoHideAfter, guarded);
}

void VellumoGameView::HideToast() {
  if (toastHint->CurrentlyShowing()) toastHint->Hide();
}

void VellumoGameView::OnLanguageChange() {
  if (Enforce::True(gameInfo && gameInfo->hasLanguage)) {
    NoteEndReason("lang_change");
    TrackGameRestart();
  }
  LoadTemporalHighScores();
  LoadStreak();
  // The new language has a streak of its own, which hasn't increased just now.
  UpdateScoreUI(scores.GetAsDouble(Player::RED), GameScore::Moment::Start);
  if (levelControllerExt) levelControllerExt->OnValidTopBarTap();
}

// ---- Tracking ----

TrackedLevel VellumoGameView::Tracked() const {
  return {.levelName = gameId(),
          .difficulty = EnumName(difficulty),
          .levelNumber = levelNumberOnGameStart,
          .playTime = timeSinceGameStarted.Seconds(),
          .playTime2 = gameTimeSinceLastReported.Seconds()};
}

void VellumoGameView::AddLanguageAndVariants() {
  if (gameInfo->hasLanguage) extraTrackingInf.Set("lang", int(gameStartedWithLanguage));
  if (menu) menu->AddGlobalAbSettings(extraTrackingInf);
}

void VellumoGameView::TrackGameStart() {
  timeSinceGameStarted.Reset();
  gameTimeSinceLastReported.Reset();
  extraTrackingInf.Clear();
  if (gameInfo->hasLanguage && languageSelect) gameStartedWithLanguage = languageSelect->GetLanguage();
  levelNumberOnGameStart = GameUser::FindOrInitialize(gameInfo->id).levelNumber;
  AddLanguageAndVariants();
  Tracking::TrackLevelBegin(Tracked(), extraTrackingInf);
  alreadyTrackedGameEnd = false;
}

void VellumoGameView::TrackGameRestart() {
  Enforce::False(finished, "restart called when game already finished!?");
  TrackGameEnd();
  TrackGameStart();
}

void VellumoGameView::CheckHaveEndReason() const {
  Enforce::True(extraTrackingInf.Has("end_reason"),
                [&] { return "no end_reason set in extraTrackingInf:" + extraTrackingInf.ToString(); });
}

void VellumoGameView::TrackGameEnd() {
  Log::Info(fmt::format("alreadyTrackedGameEnd:{}", alreadyTrackedGameEnd));
  if (std::exchange(alreadyTrackedGameEnd, true)) return;
  CheckHaveEndReason();
  AddLanguageAndVariants();
  if (finished || resultIsBooked) {
    Tracking::TrackLevelFinished(Tracked(), extraTrackingInf);
  } else {
    Tracking::TrackLevelQuit(Tracked(), extraTrackingInf);
  }
  extraTrackingInf.Clear();
  gameTimeSinceLastReported.Reset();
}

void VellumoGameView::TrackGameSuspend() {
  if (!gameInfo) {
    return Log::Warning("gameInfo null, so not doing anything - I think this is ok, just nothing to track...");
  }
  AddLanguageAndVariants();
  Tracking::TrackLevelSuspend(Tracked(), extraTrackingInf);
  gameTimeSinceLastReported.Reset();
}

// ---- The app is paused, or ends ----

void VellumoGameView::OnPause(bool paused) {
  if (!paused) return;
  Log::Info("The app is put aside");
  if (LevelControllerExt* level = GetLevelControllerExt(Game::MayBeGone)) level->GameIsAboutToPause();
  TrackGameSuspend();
}

void VellumoGameView::OnQuit() {
  if (!game) return;
  if (LevelControllerExt* level = GetLevelControllerExt()) level->OnQuit();
  NoteEndReason("appQuit");
  TrackGameEnd();
}
