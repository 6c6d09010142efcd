/*
 * Runs a game from the first frame to the win or loss. NewGame continues the saved board or starts
 * a fresh one; taps and hints then both end in Reveal or Flag, which change the cells in the state
 * of the current difficulty, redraw and save. An opening spreads over several frames, but a win is
 * booked at once, on a copy in which all openings are finished. OnFrame celebrates it when the
 * real board has caught up. Delayed steps compare boardNumber, so that they end with their board.
 */
#include "Games/Separate/Minesweeper/Minesweeper.h"

#include <fmt/format.h>

#include "Games/Separate/Minesweeper/Engine/Engine.h"
#include "Games/Separate/Minesweeper/MinesweeperTexts.h"
#include "engine/base/EnumNames.h"
#include "toolkit/scene/Haptic.h"

namespace Minesweeper {
namespace {

// For this long after a toast starts to close, taps are still ignored, so that the touch that closes it doesn't dig.
constexpr float SECONDS_OF_CLOSING_TOAST = 1.1f;
constexpr float SECONDS_OF_EFFECT = 5, SECONDS_OF_HINT_EFFECT = 3;
constexpr float SECONDS_BEFORE_WIN_SOUND = 0.3f, SECONDS_BEFORE_WIN_SCREEN = 1.1f, SECONDS_BEFORE_LOSE_SCREEN = 0.9f;
constexpr float SECONDS_BEFORE_BONUS_HINT = 1.1f, SECONDS_AFTER_BONUS_HINT = 0.15f;
constexpr int BONUS_HINT_VARIANTS = 4;
constexpr int BONUS_HINT_TAPS = 1;  // the index under which a bonus hint blocks taps

constexpr PlayOptions CLEAR_SOUND{.volume = 0.85f}, WIN_SOUND{.pitch = 1.1224555f};

}  // namespace

void Minesweeper::OnFirstFrame() {
  PrefixedLogWithTimer log("Minesweeper.Start()");
  HintedGame::OnFirstFrame();
  log.Info("base.Start() done - diff:" + EnumName(difficultySetting));
  digEffectPool = ParticleSystemPool(*this, *digEffect);
  setFlagEffectPool = ParticleSystemPool(*this, *setFlagEffect);
  explodeEffectPool = ParticleSystemPool(*this, *explodeEffect);
  hintEffectPool = ParticleSystemPool(*this, *hintEffect);
  GameFrame::waitBeforeSetNotShowing = SECONDS_OF_CLOSING_TOAST;
  InitAbSettings({.variants = {BONUS_HINT_VARIANTS}});
  // Must be read before NewGame, because SetFlagging then overwrites the colours of both buttons.
  origFlagButtonColor = flagButton->GetColor();
  origShovelButtonColor = shovelButton->GetColor();
  ActivateRestartButton();
  cantTapFlagToast =
      CreateSmartToast("cantTapFlag", MinesweeperTexts::CANT_DIG_FLAG, {.seconds = 6.5f, .extendHeight = 20});
  firstMoveHintToast = CreateSmartToast("cantHintFirstMove", MinesweeperTexts::NO_FIRST_HINT, {.seconds = 5});

  stateForDiff.emplace("minesweeper", difficultySetting,
                       [](Difficulty difficulty) { return StateForDiff(GetSettings(difficulty)); });
  NewGame();
}

void Minesweeper::OnFrame() {
  if (CheckForDifficultyChange()) {
    // Comes before NewGame, which reads and changes the state of whichever difficulty is current.
    stateForDiff->UpdateDifficulty(difficultySetting);
    NewGame();
  }
  // This tests the real board, so the celebration waits until the last opening has spread.
  // CelebrateWin sets `gameover`, which keeps it from running again in the next frame.
  if (!gameover && IsWon(Squares())) CelebrateWin();
}

// ---- A board begins ----

void Minesweeper::NewGame() {
  Settings settings = GetSettings(difficultySetting);
  PrefixedLog("NewGame()")
      .Info(fmt::format("diff:{} --> {}x{}, mineCount:{}", EnumName(difficultySetting), settings.width, settings.height,
                        settings.mineCount));
  // Cancels what is still pending for the previous board: delayed steps, a spreading opening and
  // the answer to the extra life popup all compare this number with the one they started with.
  ++boardNumber;
  gameover = false;
  mineCount = settings.mineCount;
  // A bonus hint of the previous board may have left taps blocked, and the delayed step that would
  // release them no longer runs after the number has changed.
  SetCanTapForIndex(BONUS_HINT_TAPS, true);
  SetFlagging(false);
  board->Clear();
  board->Object().SetLocalScale({settings.tilemapScale, settings.tilemapScale, 0});
  board->Object().SetPosition(settings.position);
  // Time measured since the last save belongs to the previous board, and SaveState would otherwise
  // add it to this one.
  puzzleTimer.Reset();
  if (!Resume(settings)) {
    State().StartFreshBoard(settings);
    SaveState();
  }
  ShowBoard();
  UpdateHintButton();
  OnDidLoad();
}

bool Minesweeper::Resume(const Settings& settings) {
  if (State().gameIsFinished) return false;
  const std::optional<Cells>& saved = State().boardState;
  if (!saved || saved->Width() != settings.width || saved->Height() != settings.height) {
    Enforce::Fail(
        "boardState null or minesweeper board size mismatch - we must have loaded very old pre-release state, or "
        "changed the board sizes!? Will reset game!");
    return false;
  }
  int savedMines = CountMines(*saved);
  // A board that was saved before its first dig has no mines yet. That is normal and just leads to
  // a fresh board; only with moves made is it an error.
  if (savedMines == 0) {
    if (State().moveN > 0) {
      Log::Error(
          fmt::format("Not only is mineCount mismatching, but it's 0, and moveN>0!?!? - expected:{}, moveN:{} - Will "
                      "regenerate the board.",
                      mineCount, State().moveN));
    }
    return false;
  }
  if (savedMines != mineCount) {
    Log::Error(fmt::format(
        "mineCount mismatch - should only happen if loading a game after we changed the number of mines for a "
        "difficulty to be different from when the game was saved, or if moveN==0 and thus nothing was generated (but "
        "then we should have 0 actualMineCount, but we have {} (vs expected {})) (moveN:{}).",
        savedMines, mineCount, State().moveN));
    // The mines in the cells count, not the settings, so that the counter and the hints agree with
    // the board that is played.
    mineCount = savedMines;
  }
  // The board may have been saved while an opening was still spreading. Its routine doesn't
  // survive a restart of the app, so the rest is opened in one go.
  FinishOpenings(Squares());
  return true;
}

void Minesweeper::Restart() {
  // Giving up a board after the first dig counts as a loss. A finished board has already been
  // counted, by DigUpMine or BookWin.
  if (!State().gameIsFinished && State().moveN > 0) CountResult(false);
  // Makes Resume turn the old board down, so that NewGame starts a fresh one.
  State().gameIsFinished = true;
  NewGame();
}

void Minesweeper::LayMines(Vec2Int firstSquare) {
  Timer timer("Minesweeper.GenerateSolvableBoard");
  int width = Squares().Width(), height = Squares().Height();
  auto generate = [&] {
    // The engine numbers squares row by row: on a board 9 wide, the square x 4, y 2 has the index
    // 4 + 2 * 9 = 22.
    return Engine::GenerateSolvableBoard(height, width, mineCount, firstSquare.x + firstSquare.y * width);
  };
  std::vector<Engine::Node> nodes = generate();
  if (!Enforce::NotEmpty(nodes)) nodes = generate();
  ApplyNodes(Squares(), nodes);
  timer.CheckElapsedTime();
  State().firstMove = firstSquare;
}

// ---- Input ----

std::optional<Vec2Int> Minesweeper::SquareUnder(const BTouch& touch) {
  Camera* camera = Camera::Main();
  if (!camera) {
    Log::Warning(
        "GetCellForMousePos() - Camera.main is null - seems this can happen if we're showing an ad over the top or "
        "something...?");
    return {};
  }
  Vec2Int square = board->SquareAt(camera->PixelToWorld(touch.posizionePixel));
  // The touch area has the same size for every difficulty, so a touch can land beside a smaller
  // board.
  return Squares().IsValid(square) ? std::optional(square) : std::nullopt;
}

void Minesweeper::OnTap(BTouch& touch) {
  if (gameover || !canTap() || ToastIsShowing()) return;
  std::optional<Vec2Int> square = SquareUnder(touch);
  if (!square) return;
  if (flagging) {
    Flag(*square, By::Player);
  } else if (Cell cell = Squares().Get(*square); cell.flagged && !cell.revealed) {
    cantTapFlagToast->OnConfusedInputEvent({.allowFinalCaseAfterCorrectEvents = true});
  } else {
    Reveal(*square);
  }
  UpdateHintButton();
}

// Flags in both modes. Unlike a tap, a long press also works while a toast is showing.
void Minesweeper::OnLongTap(BTouch& touch) {
  if (gameover || !canTap()) return;
  if (std::optional<Vec2Int> square = SquareUnder(touch)) Flag(*square, By::Player);
}

std::string Minesweeper::ToString(const BTouch& touch) {
  double now = Clock::Get().RealTime();
  return fmt::format(
      "touchTime:{}, hasLongPressed:{}, hasDragged:{}, startTouchTime:{}, endTouchTime:{}, now:{}, "
      "actualTimeSinceStart:{}",
      touch.touchTime, touch.hasLongPressed, touch.hasDragged, touch.startTouchTime, touch.endTouchTime, now,
      now - touch.startTouchTime);
}

void Minesweeper::OnFlagTapped() {
  if (!canTap() || flagging) return;
  SetFlagging(true);
  Haptic::LightFeedback();
  PlayFlagSound();
}

void Minesweeper::OnShovelTapped() {
  if (!canTap() || !flagging) return;
  SetFlagging(false);
  Haptic::LightFeedback();
  PlayAudio(numberSound);
}

void Minesweeper::SetFlagging(bool on) {
  flagging = on;
  auto unselected = [this](Color original) {
    return restoreOriginalColorWhenButtonsUnselected ? original : unselectedButtonsBackgroundColor;
  };
  flagButton->SetColor(on ? flagButtonColorWhenFlagging : unselected(origFlagButtonColor));
  shovelButton->SetColor(on ? unselected(origShovelButtonColor) : shovelButtonColorWhenNotFlagging);
}

// ---- Moves ----

void Minesweeper::Flag(Vec2Int square, By who) {
  Cell cell = Squares().Get(square);
  if (cell.revealed) return;
  if (who == By::Player) cantTapFlagToast->OnCorrectEvent();
  cell.flagged = !cell.flagged;
  Squares().Set(square, cell);
  ShowBoard();
  PlayFlagSound();
  Haptic::LightFeedback();
  setFlagEffectPool.PlayEffect(board->GetWorldCoordsForCell(square), SECONDS_OF_EFFECT);
  SaveState();
}

void Minesweeper::Reveal(Vec2Int square) {
  Cell covered = Squares().Get(square);
  if (covered.revealed || covered.flagged) return;
  PrefixedLog("Reveal()").Info(fmt::format("cellType:{}, moveN:{}...", EnumName(covered.type), State().moveN));
  cantTapFlagToast->OnCorrectEvent();
  // No moves means that no mines have been laid. This must come before the count goes up, and
  // before the square's type is used.
  if (State().moveN == 0) LayMines(square);
  ++State().moveN;
  // Read again, because LayMines may just have changed the square, while `covered` still holds it
  // as it was before.
  Cell cell = Squares().Get(square);
  if (cell.type == Cell::Type::Mine) return DigUpMine(square);
  if (cell.type == Cell::Type::Empty) {
    Start(FloodCo(square));
    Haptic::LightFeedback();
    PlayAudio(clearSound, CLEAR_SOUND);
  } else {
    cell.revealed = true;
    Squares().Set(square, cell);
    ShowBoard();
    if (digNumberSquaresToo) PlayDigEffect(square);
    PlayAudio(numberSound);
  }
  SaveState();
  // Tested on the finished copy, since the opening may still be spreading. The win is thus saved
  // even if the app is closed before the last ring opens.
  if (IsWon(AllOpened())) BookWin();
}

Routine Minesweeper::FloodCo(Vec2Int start) {
  int floodedBoard = boardNumber;
  std::vector<Vec2Int> ring = OpenRing({start});
  while (!ring.empty()) {
    if (floodDelayStep > 0) co_await Seconds(floodDelayStep);
    // Checked after each wait, as a new board may have begun meanwhile and the ring's squares
    // would then be opened on it. With a step of 0.04 seconds, the third ring opens about 0.08
    // seconds after the first.
    if (boardNumber != floodedBoard) co_return;
    ring = OpenRing(ring);
  }
}

Cells Minesweeper::AllOpened() {
  Cells board = Squares();
  FinishOpenings(board);
  return board;
}

std::vector<Vec2Int> Minesweeper::OpenRing(const std::vector<Vec2Int>& ring) {
  std::vector<Vec2Int> next;
  for (Vec2Int square : ring) {
    Cell cell = Squares().Get(square);
    // Neighbouring empty squares share neighbours, so a ring can name a square twice or lead back
    // to open ones. Skipping these is also what lets the flood come to an end.
    if (cell.revealed || cell.type == Cell::Type::Mine) continue;
    cell.revealed = true;
    cell.flagged = false;
    Squares().Set(square, cell);
    if (cell.type == Cell::Type::Empty || digNumberSquaresToo) PlayDigEffect(square);
    // Numbers are opened but pass nothing on, so they form the edge of the opening.
    if (cell.type != Cell::Type::Empty) continue;
    for (const auto& neighbour : Squares().AllNeighbours(square)) next.push_back({neighbour.x, neighbour.y});
  }
  ShowBoard();
  return next;
}

void Minesweeper::PlayDigEffect(Vec2Int square) {
  digEffectPool.PlayEffect(board->GetWorldCoordsForCell(square), SECONDS_OF_EFFECT);
}

// ---- The end ----

void Minesweeper::DigUpMine(Vec2Int square) {
  SetCanTap(false);
  gameover = true;
  Cell cell = Squares().Get(square);
  cell.exploded = true;
  Squares().Set(square, cell);
  Explode(square);
  // Marked, counted and saved as a loss before the popup appears, so that closing the app there
  // doesn't undo it. TakeExtraLife reverses this.
  State().gameIsFinished = true;
  CountResult(false);
  SaveState();
  ShowExtraLifePopup([self = Ref(this), square, number = boardNumber](bool hasExtraLife) {
    // Another board may have been started in the meantime.
    if (self->boardNumber != number) return;
    hasExtraLife ? self->TakeExtraLife(square) : self->Lose(square);
  });
}

void Minesweeper::Explode(Vec2Int square) {
  Cell cell = Squares().Get(square);
  cell.revealed = true;
  Squares().Set(square, cell);
  ShowBoard();
  explodeEffectPool.PlayEffect(board->GetWorldCoordsForCell(square), SECONDS_OF_EFFECT);
  Haptic::HeavyFeedback();
  PlayAudio(mineSound);
}

void Minesweeper::TakeExtraLife(Vec2Int square) {
  State().gameIsFinished = false;
  ++State().extraLifesUsed;
  // Takes back the loss that DigUpMine counted, without letting the number fall below 0.
  if (Enforce::GreaterThan(State().totalFails, 0)) --State().totalFails;
  ReportResults();
  gameover = false;
  Cell cell = Squares().Get(square);
  // Only covers the square again. The mine stays in it, and the dig still counts as a move.
  cell.revealed = cell.exploded = false;
  Squares().Set(square, cell);
  ShowBoard();
  SaveState();
  SetCanTap(true);
}

// The mine explodes again, and then all mines do, one after the other.
void Minesweeper::Lose(Vec2Int square) {
  Explode(square);
  std::vector<Vec2Int> mines;
  for (const auto& [cell, x, y] : Squares()) {
    if (cell.type == Cell::Type::Mine) mines.push_back({x, y});
  }
  Random::Get().Shuffle(mines);
  float delay = explodeDelayStep;
  for (Vec2Int mine : mines) {
    // With 10 mines and a step of 0.07 seconds, they explode from 0.07 to 0.7 seconds. `delay`
    // ends at 0.77, so the lose screen gets a delay of 1.67.
    DoLater(delay, [self = Ref(this), mine] { self->Explode(mine); });
    delay += explodeDelayStep;
  }
  GameOverFail(delay + SECONDS_BEFORE_LOSE_SCREEN);
}

void Minesweeper::BookWin() {
  if (std::exchange(State().gameIsFinished, true)) return;
  SetCanTap(false);
  BookResult(GameFinishedState::SINGLE_WIN);
  if (State().GrantHintAfterWin(GetSettings(difficultySetting))) UpdateHintButton(PowerButton::Change::Celebrated);
  CountResult(true);
  // Saved last, so that a granted hint and the result are kept together with the finished mark.
  SaveState();
}

void Minesweeper::CelebrateWin() {
  gameover = true;
  // The win has already been counted, unless an older version of the app saved the board during its last opening.
  BookWin();
  for (auto [cell, x, y] : Squares()) {
    // Removes wrong flags and adds the absent ones, which brings the counter of remaining mines to
    // 0.
    cell.flagged = cell.type == Cell::Type::Mine;
    Squares().Set(x, y, cell);
  }
  ShowBoard();
  DoLater(SECONDS_BEFORE_WIN_SOUND, [self = Ref(this)] {
    Haptic::HeavyFeedback();
    self->PlayAudio(self->winSound, WIN_SOUND);
  });
  GameOverSuccess(SECONDS_BEFORE_WIN_SCREEN);
}

// ---- Hints ----

void Minesweeper::OnHintClick() {
  if (!canTap()) return;
  if (State().moveN == 0) firstMoveHintToast->OnConfusedInputEvent();
  // Before the first dig there are no mines to reason about, so no hint is spent.
  if (State().gameIsFinished || State().moveN == 0) return;
  firstMoveHintToast->OnCorrectEvent();
  GiveOrEarnHint();
}

void Minesweeper::GiveHint() {
  std::optional<Hint> hint = GiveHintInternal();
  if (hint) {
    State().numHintsRemaining = std::max(0, State().numHintsRemaining - 1);
    ++State().hintsUsed;
    SaveState();
    if (!gameover && BringsBonus(hint->operation)) {
      // Taps stay blocked until the bonus hint has been given and a moment longer, 1.1 + 0.15 =
      // 1.25 seconds in all. GiveBonusHint lifts the block whether or not it finds a hint.
      SetCanTapForIndex(BONUS_HINT_TAPS, false);
      DoLater(SECONDS_BEFORE_BONUS_HINT, [self = Ref(this)] { self->GiveBonusHint(); });
    }
  } else {
    PrefixedLog("GiveHint").Warning("Unable to give the user any hint, so won't count it against them.");
  }
  UpdateHintButton();
}

void Minesweeper::GiveBonusHint() {
  // Calls the inner method directly, so the bonus is neither taken from the remaining hints nor
  // counted as used.
  if (!GiveHintInternal()) {
    PrefixedLog("GiveHint").Warning("Unable to give the user their second hint.");
    return SetCanTapForIndex(BONUS_HINT_TAPS, true);
  }
  DoLater(SECONDS_AFTER_BONUS_HINT, [self = Ref(this)] { self->SetCanTapForIndex(BONUS_HINT_TAPS, true); });
}

std::optional<Hint> Minesweeper::GiveHintInternal() {
  if (gameover) return {};
  // Looks at the board with all openings finished, so that a hint isn't wasted on a square that is
  // about to open by itself.
  Cells seen = AllOpened();
  if (IsWon(seen)) return {};
  Timer timer("CalculateHint");
  std::optional<Hint> hint = FindHint(seen, mineCount, Random::Get());
  timer.CheckElapsedTime();
  if (!hint) {
    PrefixedLog("GiveHintInternal").Error("Unable to calculate a hint!? - board:" + State().DumpState());
    return {};
  }
  // Flag toggles, so the same call adds a flag or removes a wrong one.
  hint->operation == Engine::NodeOperation::Reveal ? Reveal(hint->square) : Flag(hint->square, By::Hint);
  hintEffectPool.PlayEffect(board->GetWorldCoordsForCell(hint->square), SECONDS_OF_HINT_EFFECT);
  return hint;
}

// Whether a hint that only changed a flag is followed by another one is part of an experiment.
bool Minesweeper::BringsBonus(Engine::NodeOperation operation) {
  if (operation == Engine::NodeOperation::Reveal) return false;
  std::optional<int> variant = TryGetAbSetting(0);
  // The exchange comes last in the condition, so only a bad value sets the mark, and it is
  // reported once.
  if (variant && (*variant < 0 || *variant >= BONUS_HINT_VARIANTS) && !std::exchange(reportedBadAbValue, true)) {
    Enforce::Fail(fmt::format("Unexpected abValue: {}", *variant));
  }
  // Variant 2 gives a bonus after any change of a flag, variant 1 only after a removed flag. All
  // other values, or none, give no bonus.
  return variant == 2 || (variant == 1 && operation == Engine::NodeOperation::RemoveFlag);
}

void Minesweeper::UpdateHintButton(PowerButton::Change change) {
  hintButton->SetNumber(State().numHintsRemaining, change);
  hintButton->SetInactive(State().moveN == 0);
}

// ---- What is shown and kept ----

void Minesweeper::ShowBoard() {
  board->Apply(Squares());
  // Players can set more flags than there are mines: 12 flags for 10 mines show 0, not -2.
  minesRemainingText->block.text = std::to_string(std::max(mineCount - CountFlags(Squares()), 0));
}

void Minesweeper::CountResult(bool succeeded) {
  State().AddResult(succeeded);
  ReportResults();
}

void Minesweeper::ReportResults() {
  ReportStatistics({{"Minefields cleared", State().totalSuccesses}, {"Percentage success", State().ShownPercentage()}});
}

void Minesweeper::FillTrackingInf(TrackingExtraInfo& inf) {
  if (!stateForDiff) return;
  // SaveState moves the running time into the state, so the total needs both parts: 60000 ms saved
  // and 3500 ms running give 63.5 seconds.
  inf.Set("play_time_total", float(puzzleTimer.Ms() + State().timeSoFarOnThisPuzzleMs) / 1000);
  inf.Set("num_hints_used", State().hintsUsed);
  inf.Set("extra_lifes_used", State().extraLifesUsed);
}

void Minesweeper::SaveState() {
  if (!stateForDiff) return;
  // Reading also resets the timer, so that the next save adds only the time since this one.
  State().timeSoFarOnThisPuzzleMs += puzzleTimer.GetMsAndReset();
  stateForDiff->SaveState();
}

void Minesweeper::DoLater(float seconds, std::function<void()> step) {
  DoAfterDelay(seconds, [self = Ref(this), number = boardNumber, step = std::move(step)] {
    if (self->boardNumber == number) step();
  });
}

}  // namespace Minesweeper
