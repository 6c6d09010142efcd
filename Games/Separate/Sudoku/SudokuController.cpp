/*
 * Turns the player's taps and keys into changes of one SudokuGame, then shows, celebrates, counts
 * and saves the result. Setup resumes the stored puzzle or creates a new one. Actions on the board
 * return early unless canTap, which a win and the showing of a hint switch off. gameIsFinished
 * keeps a win from being counted twice and is passed along when saving, while isRevealed keeps a
 * puzzle out of the statistics, so both must be set before anything is counted or saved.
 */
#include "Games/Separate/Sudoku/SudokuController.h"

#include <fmt/format.h>

#include "foundation/Enforce.h"
#include "toolkit/scene/Haptic.h"
#include "toolkit/touch/TypedKeys.h"

namespace Sudoku {
namespace {

constexpr float SECONDS_OF_EFFECT = 5;
constexpr float SECONDS_BEFORE_LOSE_SOUND = 0.25f;
// Stored with the saved game: whether a number was revealed with the A key.
constexpr std::string_view REVEALED = "revealed";

}  // namespace

void SudokuController::OnFirstFrame() {
  LevelControllerExt::OnFirstFrame();
  cellEffectPool = ParticleSystemPool(*this, *cellEffect, effects.Get());
  lifeEffectPool = ParticleSystemPool(*this, *lifeEffect, effects.Get());
  // Setup loads through the state loader, so it has to exist first.
  stateLoader.emplace(SlotName());
  GameView& view = GameView::Present();
  view.PlaceUIScoreAtTop();
  view.PlaceUIExitAtTop();
  ShowBannerAd();
  Setup();
  ActivateRestartButton();
  BaseStatistics::AddDebugOptionsCategory(debugOptions);
}

void SudokuController::OnFrame() {
  if (!canTap()) return;
  TapTypedKeys([this](Key typed) { return numbers->ButtonOf(typed); });
  if (Input::Get().IsHeld(Key('a'))) RevealSelectedCell();
}

// For players who want to look up a number, as in the solutions at the end of a puzzle book. After that, the puzzle
// counts neither as won nor as lost. Only the cells and the tools change at once; the number keys and the score follow
// with the next action, or when the puzzle is solved.
void SudokuController::RevealSelectedCell() {
  if (!game.selectedCell || !canTap()) return;
  Square& square = game.At(*game.selectedCell);
  if (square.HasCorrectValue()) return;
  square.Reveal();
  isRevealed = true;
  buttons->UpdateButtons(game);
  if (!game.IsSolved()) return ShowCells();
  Show();
  HandleGameFinished();
}

// ---- A puzzle begins ----

void SudokuController::Setup() {
  Timer timer;
  auto load = [this](const std::string& text) {
    game = SudokuGame::DeserializeState(text);
    return true;
  };
  bool isLoaded = stateLoader->LoadState(load, statistics);
  if (!isLoaded) {
    Random& random = Random::Get();
    SudokuList list = SudokuList::Load(difficultySetting);
    game = SudokuGame::FromPuzzle(list.GetRandomPuzzle(random), difficultySetting, random);
  }
  gameIsFinished = false;
  // A new puzzle starts as not revealed, whatever the slot still holds from the last one.
  isRevealed = isLoaded && Model(SlotName()).GetBool(REVEALED);
  UpdateLives();
  Show();
  if (isLoaded) OnDidLoad();
  std::int64_t ms = timer.Ms();
  startupTime = fmt::format("{} ms", ms);
  Log::Info("Sudoku generation took " + startupTime);
  // Whole seconds, rounded down: 2500 ms is logged as more than 2 seconds.
  if (ms > 1000) Log::Slowness(fmt::format("Sudoku generation took more than {} seconds!", ms / 1000));
}

void SudokuController::OnRestart() {
  for (RoutineHandle* routine : {&hinting, &sparkling, &winning}) routine->Stop();
}

void SudokuController::Restart() {
  OnRestart();
  // Giving up a puzzle with moves or lost lives is a loss. A finished one has been counted
  // already.
  if (!gameIsFinished && GameHasDoneSomething()) UpdateStats(false);
  // Without this, Setup would load the old puzzle again.
  stateLoader->ClearState();
  Setup();
}

// ---- What the player does ----

void SudokuController::SelectCell(Vec2Int cell) {
  if (!canTap()) return;
  game.Select(cell);
  Show();
}

void SudokuController::SetValue(int value) {
  if (!canTap()) return;
  SudokuGame::Entry entry = game.SetValue(value);
  if (entry == SudokuGame::Entry::Refused) return;
  Show();
  if (entry == SudokuGame::Entry::Note) PlayAudio(setNotesSound);
  if (entry == SudokuGame::Entry::Wrong) LoseLife();
  if (entry == SudokuGame::Entry::Correct) TryAnimate(*game.selectedCell);
  // Comes last, as LoseLife and TryAnimate may end the puzzle, and the loader learns that from
  // gameIsFinished.
  SaveState();
}

void SudokuController::SetNotes() {
  if (!canTap()) return;
  game.isInNotesMode = !game.isInNotesMode;
  Show();
}

void SudokuController::Erase() {
  if (!canTap() || !game.Erase()) return;
  PlayAudio(eraseSound);
  Show();
  SaveState();
}

void SudokuController::Undo() {
  if (!canTap() || !game.Undo()) return;
  Show();
  SaveState();
}

void SudokuController::Hint() {
  if (!canTap() || !game.selectedCell || game.At(*game.selectedCell).isGiven) return;
  ShowRewardedAd([self = Ref(this)] { self->hinting = self->Start(self->ShowHintCo()); }, RewardedAdReason::Hint,
                 {.onEarned = [self = Ref(this)] { self->TakeHint(); }});
}

// The number is filled in as soon as it has been earned, although the player only sees it after the ad.
void SudokuController::TakeHint() {
  game.Hint();
  // HandleGameFinished only follows after the ad, which is too late if the player leaves before.
  // Its own call of BookWin then does nothing.
  if (game.IsSolved()) BookWin();
}

Routine SudokuController::ShowHintCo() {
  // If a new puzzle was started in the meantime, no cell is selected.
  if (!game.selectedCell) co_return;
  // No other cell can be selected during the delay, so the steps below still refer to the hinted
  // one.
  SetCanTap(false);
  CreateParticle(*game.selectedCell);
  co_await Seconds(delayHint);
  // Has to precede TryAnimate, which blocks taps again if the puzzle is solved.
  SetCanTap(true);
  Show();
  TryAnimate(*game.selectedCell);
}

// ---- Lives ----

void SudokuController::LoseLife() {
  PlayAudio(setWrongValueSound);
  Haptic::MediumFeedback();
  // The life is already subtracted here. If 1 is left, the heart at index 2 has just been lost; at
  // -1, the last heart, at index 0, is gone and the puzzle is lost.
  lifeEffectPool.PlayEffect(livesObject[game.lives + 1]->Position(), SECONDS_OF_EFFECT);
  UpdateLives();
  if (game.lives >= 0) return;
  PlayAudio(loseSound, {}, SECONDS_BEFORE_LOSE_SOUND);
  gameIsFinished = true;
  // Counted before the player answers, so the loss stands if the popup is never answered.
  // TakeExtraLife takes it back.
  UpdateStats(false);
  ShowExtraLifePopup([self = Ref(this)](bool hasExtraLife) {
    if (hasExtraLife) return self->TakeExtraLife();
    self->SetCanTap(false);
    self->BookResult(self->Counted(GameFinishedState::SINGLE_LOSE));
    self->GameOverFail();
  });
}

void SudokuController::TakeExtraLife() {
  UndoStatsFail();
  // From -1 to 0: one heart is visible again, and the next mistake brings back the popup.
  ++game.lives;
  gameIsFinished = false;
  UpdateLives();
  SaveState();
}

// ---- Success ----

void SudokuController::TryAnimate(Vec2Int cell) {
  PlayAudio(setValueSound);
  Haptic::LightFeedback();
  int value = game.At(cell).value;
  if (!game.AvailableNumbers()[value - 1]) PlayCompleteParticle(value);
  if (game.IsSolved()) return HandleGameFinished();
  std::vector<std::vector<Vec2Int>> rings = game.CompletedRings(cell);
  if (rings.empty()) return CreateParticle(cell);
  PlayAudio(animationSound);
  sparkling = Start(Animate(std::move(rings)));
}

// Takes the rings by value, as the routine goes on after its caller has returned and a reference
// would dangle.
Routine SudokuController::Animate(std::vector<std::vector<Vec2Int>> rings) {
  for (const std::vector<Vec2Int>& ring : rings) {
    for (Vec2Int cell : ring) CreateParticle(cell);
    co_await Seconds(delayBetweenLayers);
  }
}

void SudokuController::BookWin() {
  // Sets the flag and returns its old value, so only the first call counts.
  if (std::exchange(gameIsFinished, true)) return;
  BookResult(Counted(GameFinishedState::SINGLE_WIN));
  UpdateStats(true);
  SaveState();
}

void SudokuController::HandleGameFinished() {
  SetCanTap(false);
  BookWin();
  PlayAudio(winSound);
  winning = Start(WinAnimation(Random::Get().Range(0.0f, 1.0f) < 0.5f ? SpiralWalk() : SnakeWalk()));
}

Routine SudokuController::WinAnimation(std::vector<Vec2Int> walk) {
  for (Vec2Int cell : walk) {
    CreateParticle(cell);
    CellAt(cell).Show(game.At(cell), {.isGiven = game.At(cell).isGiven}, 0);
    co_await Seconds(winDelay);
  }
  EndGame();
}

void SudokuController::EndGame() {
  PlayAudio(winSound);
  GameOverSuccess();
}

void SudokuController::CreateParticle(Vec2Int cell) {
  cellEffectPool.PlayEffect(CellAt(cell).Object().Position(), SECONDS_OF_EFFECT);
}

void SudokuController::PlayCompleteParticle(int number) {
  cellEffectPool.PlayEffect(numbers->numberButtons[number - 1]->Object().Position(), SECONDS_OF_EFFECT);
}

// ---- What is shown and kept ----

void SudokuController::ShowCells() {
  int focused = game.selectedCell ? game.At(*game.selectedCell).value : 0;
  for (int x = 0; x < 9; ++x) {
    for (int y = 0; y < 9; ++y) CellAt({x, y}).Show(game.At({x, y}), game.StateOf({x, y}), focused);
  }
}

void SudokuController::Show() {
  ShowCells();
  numbers->UpdateNumbers(game);
  buttons->UpdateButtons(game);
  GameView::Present().UpdateScoreSingle(game.CellsLeft());
}

void SudokuController::UpdateLives() {
  // With 2 lives, all three hearts are visible; with -1, none.
  for (int i = 0; i < int(livesObject.size()); ++i) livesObject[i]->SetActive(i <= game.lives);
}

void SudokuController::UpdateStats(bool succeeded) {
  if (isRevealed) return;
  statistics.AddResult(succeeded);
  ReportStats();
}

void SudokuController::UndoStatsFail() {
  // Has to be the same condition as in UpdateStats, or a revealed puzzle would take back a fail
  // that was never added.
  if (isRevealed) return;
  if (Enforce::GreaterThan(statistics.totalFails, 0)) --statistics.totalFails;
  ReportStats();
}

void SudokuController::ReportStats() {
  stateLoader->SaveJustExtraInfo(statistics);
  ReportStatistics(
      {{"Puzzles solved", statistics.totalSuccesses}, {"Percentage success", statistics.ShownPercentage()}});
}

void SudokuController::SaveState() {
  // Leaving and pausing also save, but the loader only exists from the first frame on.
  if (!stateLoader) return;
  stateLoader->SaveState([this] { return game.SerializeState(); }, gameIsFinished, statistics);
  // Setup reads this back, so closing and reopening the game doesn't make a revealed puzzle count
  // again.
  Model(SlotName()).SetBool(REVEALED, isRevealed);
}

}  // namespace Sudoku
