/*
 * Runs one level from loading to its end. The first frame loads the level and puts it on the board
 * with input blocked; the routine started by Initialize then brings the tiles in and unblocks
 * input. When the level finishes, a win starts the sound and the confetti and ends the game after
 * a short delay, while a full tray opens the game-over popup. From there the player either returns
 * to the same level through the completing power or ends the game as lost.
 */
#include "Games/Separate/64_TAPMATCH/View/TapMatchController.h"

#include "Games/Separate/64_TAPMATCH/LevelLoader.h"
#include "Games/Separate/64_TAPMATCH/Power.h"
#include "Games/Separate/64_TAPMATCH/TapMatchUser.h"

namespace TapMatch {
namespace {

constexpr float SECONDS_BEFORE_WIN = 0.6f, SECONDS_BEFORE_OFFER = 0.7f;
constexpr int HOUSE_AD_SECONDS = 10;

}  // namespace

void TapMatchController::OnFirstFrame() {
  GameView& frame = GameView::Present();
  TapMatchUser& user = TapMatchUser::Instance();
  // A stored 0 becomes 1 before the number is shown or used to find a level.
  if (user.CurrentLevelNumberUncapped() == 0) user.IncreaseLevelNumber();
  levelInfoValueText->SetText(std::to_string(user.CurrentLevelNumberUncapped()));

  // The label shows the uncapped number while the capped one selects the level, so the two may
  // differ.
  const std::string& path = LevelLoader::Configs().GetLevelPath(user.CurrentLevelNumberCapped());
  TileSetView& tiles = tileSetsView->GetTileSetView(path);
  lastPlayedLevel = LevelLoader::LoadLevel(path, std::make_shared<GameLevelInitializer>(tiles.tileSet));
  levelView->ClearLevel();
  levelView->Initialize(*lastPlayedLevel, tiles);
  levelView->BlockInput();
  levelView->Show(true);

  // Not called earlier, as the frame may start the game within this call.
  LevelController::OnFirstFrame();
  UpdateScore();
  frame.PlaceUIExitAtBottom();
  frame.PlaceUIScoreAtBottom();
  frame.ShowBannerAd();
  Power::GrantFor(difficultySetting);
  OnBeforePlay();
}

void TapMatchController::Initialize() {
  LevelController::Initialize();
  // Started on the level view, so that it ends with the level.
  levelView->Start(PlayLevelCo());
}

Routine TapMatchController::PlayLevelCo() {
  ++LevelProgress::FindOrInitializeByLevelNumber(levelView->level->number).startedCount;
  GameView::Present().ShowUIScore(true);
  co_await levelView->AddTileViewsCo();
  co_await levelView->PlayCo();
  levelView->UnblockInput();
}

void TapMatchController::UpdateScore() { GameView::Present().UpdateScoreSingle(levelView->level->TilesLeft()); }

void TapMatchController::OnLastTileTaken() {
  // The level number rises here and not in OnLevelFinished; raising it there too would count a win
  // twice.
  TapMatchUser::Instance().IncreaseLevelNumber();
  GameView::Present().BookResult(GameFinishedState::SINGLE_WIN);
  GameView::Present().ShowCloseButton(false);
}

void TapMatchController::OnLevelFinished() {
  const Level& level = *levelView->level;
  LevelProgress::FindOrInitializeByLevelNumber(level.number).LevelFinished(level);
  if (level.finishReason == Level::FinishReason::StackIsFull) {
    TapMatchUser& user = TapMatchUser::Instance();
    // exchange returns the old value, so only the first loss writes the user.
    if (!std::exchange(user.hasEverLost, true)) user.Save();
    fullSound.Play();
    Start(OfferToGoOnCo());
    return;
  }

  winSound.Play();
  winEffect->SetActive(true);
  BrenvikTween::DelayedCall(
      Object(), [self = Ref(this)] { self->GameFinishedSingle(GameFinishedState::SINGLE_WIN); }, SECONDS_BEFORE_WIN);
}

Routine TapMatchController::OfferToGoOnCo() {
  co_await LetThePlayerFollow(SECONDS_BEFORE_OFFER);
  gameOver->Open();
}

void TapMatchGameOver::Open() {
  GameView::Present().ShowCloseButton(false);
  transizione->Appari();
}

void TapMatchGameOver::SaveMePressed() {
  GameView& frame = GameView::Present();
  // The answer may arrive after the popup is gone, so the reference is tested before use.
  auto answer = [self = Ref(this)](bool success, const std::string&) {
    if (self) self->SaveMeRewarded(success);
  };
  if (frame.IsRewardedAdReady()) return frame.ShowRewardedAd(answer);
  // The house ad's callback answers with success, so it ends in the same reward as a watched ad.
  frame.ShowHouseAd(HOUSE_AD_SECONDS, [answer] { answer(true, ""); });
}

void TapMatchGameOver::SaveMeRewarded(bool success) {
  if (success) Continue();
}

void TapMatchGameOver::Continue() {
  // The player may have given up before the ad appeared.
  if (!Object().IsActiveSelf()) return;
  Close();
  GameView::Present().ShowCloseButton(true);
  completePower->Continue();
}

void TapMatchGameOver::ClosePressed() {
  Close();
  controller->GameFinishedSingle(GameFinishedState::SINGLE_LOSE);
}

}  // namespace TapMatch
