/*
 * Runs the tutorials that guide a player inside a real level. OnBeforePlay asks the owner for
 * activation if the level's number fits; the owner admits one tutorial at a time and starts it,
 * and ActivateCo gives the place back when OnPlayCo ends. The two kinds of tutorial share the step
 * view, which they fade in and out around the player's action, with the level's input blocked
 * during the fades. Cancelling takes another path: the owner clears its place first, then the
 * tutorial stops its routines and hides the step.
 */
#include "Games/Separate/64_TAPMATCH/View/TutorialViews.h"

#include "Games/Separate/64_TAPMATCH/View/ButtonClickInterceptor.h"
#include "foundation/Log.h"
#include "shell/match/GameFrame.h"
#include "shell/match/LevelController.h"
#include "toolkit/scene/GameObjectUtil.h"

namespace TapMatch {
namespace {

constexpr float FADE_SECONDS = 0.4f, FAINTEST = 0.21f;
constexpr float SECONDS_BEFORE_POWER_STEP = 0.2f;
// From the target to the centre of the hand, in tile widths.
constexpr Vec3 POINTER_OFFSET{0.8f, -0.8f, 0};
constexpr int TUTORIAL_ICON = 1;

void ShowFrameWidgets(bool show) {
  GameView::Present().ShowUIScore(show);
  GameView::Present().ShowCloseButton(show);
}

}  // namespace

Routine TutorialStepView::FadeInCo() {
  ShowFrameWidgets(false);
  Object().SetActive(true);
  AnimatorUtil::Play(*animator, BASE_LAYER, SPEECH_BUBBLE_APPEAR);
  GameObjectUtil::SetAlpha(Object(), FAINTEST);
  co_await GameObjectUtil::CrossFadeAlphaCo(Object(), FAINTEST, 1, FADE_SECONDS);
}

Routine TutorialStepView::FadeOutCo() {
  AnimatorUtil::Play(*animator, BASE_LAYER, SPEECH_BUBBLE_DISAPPEAR);
  co_await GameObjectUtil::CrossFadeAlphaCo(Object(), 1, FAINTEST, FADE_SECONDS);
  Hide();
}

void TutorialStepView::Hide() {
  // Cancel may come before the step was shown or after it was hidden; the frame's widgets are then
  // left as they are.
  if (!Object().IsActiveSelf()) return;
  Object().SetActive(false);
  ShowFrameWidgets(true);
}

void TutorialStepView::LeaveGame() {
  if (GameFrame* frame = GameFrame::Present()) frame->OnConfirmCloseYes();
}

void TutorialStepView::PointTo(Vec3 position) { pointerHolder->SetPosition(position + POINTER_OFFSET); }

void TutorialsView::RequestActivation(TutorialView& tutorialView) {
  if (currentTutorialView) {
    return Log::Warning(currentTutorialView->Object().name + " already active - cannot activate " +
                        tutorialView.Object().name);
  }
  // Has to be set before the tutorial starts, since Deactivate throws for a tutorial that is not
  // the current one.
  currentTutorialView = tutorialView;
  tutorialView.Activate();
}

void TutorialsView::Deactivate(const TutorialView& tutorialView) {
  if (currentTutorialView != &tutorialView) {
    throw std::logic_error("Cannot deactivate - not active: " + tutorialView.Object().name);
  }
  currentTutorialView = nullptr;
}

void TutorialsView::Cancel() {
  // The place is emptied here because a stopped ActivateCo no longer reaches its call of
  // Deactivate.
  if (Ref<TutorialView> cancelled = std::exchange(currentTutorialView, nullptr)) cancelled->Cancel();
}

void TutorialView::Cancel() {
  StopRoutines();
  step->Hide();
}

void TutorialView::OnBeforePlay() {
  if (ShouldRequestActivation()) owner->RequestActivation(*this);
}

Routine TutorialView::ActivateCo() {
  co_await OnPlayCo();
  owner->Deactivate(*this);
}

void SolveTriplesTutorialView::Activate() {
  // The qualified call runs the base version, which starts the routine; a virtual call would come
  // back here and only add another handler.
  levelView->OnPlay.Add([self = Ref(this)] { self->TutorialView::Activate(); });
}

Routine SolveTriplesTutorialView::OnPlayCo() {
  Level& level = *levelView->level;
  co_await Until([] { return !LevelController::isInterrupted(); });
  std::vector<Tile*> tiles = level.accessibleTiles;
  std::erase_if(tiles, [](const Tile* tile) { return tile->iconNumber != TUTORIAL_ICON; });
  // Without a full triple to show, the tutorial ends before it has changed anything, and
  // ActivateCo still frees the place.
  if (tiles.size() < 3) co_return;
  // Largest X first: tiles at 1, 5, 3 and 7 leave 7, 5 and 3.
  std::ranges::stable_sort(tiles, std::greater{}, &Tile::X);
  tiles.resize(3);

  auto pointTo = [&](const Tile& tile) {
    Vec3 onBoard = levelView->CalculateTileViewPosition(tile.X(), tile.Y(), 0);
    step->PointTo(levelView->contentChild->ToWorld(onBoard.XY()));
  };
  for (const Tile* tile : tiles) {
    levelView->FindTileView(*tile)->Object().GetInChildren<SortingGroup>()->sortingLayer = SortingLayer::Tutorials;
  }
  pointTo(*tiles.front());
  levelView->BlockInput();
  co_await step->FadeInCo();
  levelView->UnblockInput();

  // Set without a wait after the input is unblocked, so there is no frame in which other tiles
  // could be tapped.
  levelView->whitelistedTiles = tiles;
  for (const Tile* tile : tiles) {
    // The player may take the three in another order. For a tile that is already gone the hand
    // stays put, and the wait below ends at once.
    if (!tile->IsRemoved()) pointTo(*tile);
    co_await Until([&] { return tile->IsRemoved(); });
  }
  levelView->whitelistedTiles.clear();

  levelView->BlockInput();
  co_await step->FadeOutCo();
  levelView->UnblockInput();
}

void PowerTutorialView::Cancel() {
  // Stops the routine first, so that it cannot lift the button or set the flag again after they
  // are reset here.
  TutorialView::Cancel();
  powerView->Object().Get<SortingGroup>()->sortingLayer = SortingLayer::Default;
  powerView->tutorialRunning = false;
}

// Pressing the button first ends the step, and only then uses the power.
Routine PowerTutorialView::OnPlayCo() {
  // Three fingers may solve a triple at once, which leaves nothing to take back.
  co_await Until([&] { return !levelView->level->stack.NotYetUsed() && powerView->controller->CanAct(); });
  levelView->BlockInput();
  co_await Seconds(SECONDS_BEFORE_POWER_STEP);
  co_await Until([] { return !LevelController::isInterrupted(); });

  powerView->tutorialRunning = true;
  SortingGroup& button = *powerView->Object().Get<SortingGroup>();
  button.sortingLayer = SortingLayer::Tutorials;
  co_await step->FadeInCo();

  // Shared with the callback, which can thus still write to it if this routine is gone.
  auto pressed = std::make_shared<bool>();
  ButtonClickInterceptor interceptor(*powerView->button, [pressed] { *pressed = true; });
  co_await Until([&] { return *pressed; });

  co_await step->FadeOutCo();
  button.sortingLayer = SortingLayer::Default;
  levelView->UnblockInput();
  // Comes after the fade and the unblocking, so the power acts on a level that takes input again,
  // but while tutorialRunning is still set.
  interceptor.ResetAndInvoke();
  powerView->tutorialRunning = false;
}

}  // namespace TapMatch
