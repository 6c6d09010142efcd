/*
 * Runs the chess puzzles from loading to review. LoadNextPuzzle resumes or selects a puzzle and
 * starts the opponent's first move; after that, MoveSelectedPieceTo judges the player's moves and
 * starts the reply, the taking back or the end. Play advances the board and `line` together, and
 * the two must stay in step. State() holds the record of the difficulty, where failedAlready
 * decides what still counts and finishedAlready whether the next load selects a new puzzle. Delays
 * run in routines, so code after Start can't rely on their moves having been made.
 */
#include "Games/Separate/81_CHESSPUZZLE/ChessPuzzlesController.h"

#include <fmt/format.h>

#include "BrenvikFramework/BrenvikTween.h"
#include "Games/Separate/81_CHESSPUZZLE/ChessPuzzlesTexts.h"
#include "Games/Separate/81_CHESSPUZZLE/PuzzleFeedback.h"
#include "Games/Separate/81_CHESSPUZZLE/PuzzleTexts.h"

namespace ChessPuzzles {
namespace {

// In seconds.
constexpr float BEFORE_OPPONENT = 0.5f, BEFORE_TAKING_BACK = 0.5f, BEFORE_REVIEW = 0.6f;
constexpr float BEFORE_SUCCESS_SOUND = 0.6f, BEFORE_JUMP = 2.4f;
constexpr float BEFORE_SOLUTION = 0.3f, BEFORE_ANSWER_TO_SOLUTION = 2, BEFORE_SOLUTION_SOUNDS = 0.7f;
constexpr float BETWEEN_WRONG_NOTES = 0.2f;
constexpr float MATE_EFFECT = 2, STREAK_SWELL = 0.24f;
constexpr float STREAK_SWELLS = 1.18f;  // a scale
constexpr float WRONG_COLOR_HINT = 6, NEXT_PUZZLE_HINT = 10;

constexpr float HINT_PITCH = 2, FIRST_WRONG_PITCH = 3, SECOND_WRONG_PITCH = 2.0023007f;
constexpr float SOLVED_VOLUME = 0.75f, SHOWN_VOLUME = 0.6f;
// The A/B test of how long the task tells that there is a mate to be found.
constexpr int AB_EXPLAINING = 7;

}  // namespace

void ChessPuzzlesController::OnFirstFrame() {
  LevelControllerExt::OnFirstFrame();
  InitAbSettings({.variants = {5, 5, 5, 7, 7, 8, 7, 4, 6}});
  // The position in the list above is the number of the test, so AB_EXPLAINING, which is 7, has
  // four variants. A test without a setting stays empty here.
  for (int i = 0; i < int(tuning.abVariants.size()); ++i) tuning.abVariants[i] = TryGetAbSetting(i);
  wrongColorToast = CreateSmartToast("wrongColor", "Wrong color!", {.seconds = WRONG_COLOR_HINT, .yOffset = hintY});
  // A pointing hand would push this hint onto the board. The button pulses instead.
  nextPuzzleToast =
      CreateSmartToast("nextPuzzle", ChessPuzzlesTexts::GO_ON, {.seconds = NEXT_PUZZLE_HINT, .yOffset = hintY});

  PrefixedLogWithTimer log("ChessPuzzles.Start()");
  badPuzzles = LoadBadPuzzles();
  Timer parts("ChessPuzzles.Start()_parts");
  chessCore->Init();
  // The pool uses the object of chessCore->effects, so it is created after chessCore->Init().
  mateEffects = ParticleSystemPool(*this, *mateEffect, &chessCore->effects->Object());
  parts.CheckElapsedTime("0 (chessCore init)", {.resetTimer = true});
  puzzleTimer.Reset();
  gameState.emplace("chess_puzz", difficultySetting,
                    [settings = settings](Difficulty chosen) { return StateForDiff(settings.GetSettings(chosen)); });
  parts.CheckElapsedTime("1 (load stateForDiff)", {.resetTimer = true});
  stateShared.emplace();
  parts.CheckElapsedTime("2 (load stateShared)", {.resetTimer = true});
  // State() reads from gameState, so this and everything below that uses the record has to come
  // after gameState is filled.
  ConstrainRating(State());
  log.Info(fmt::format("rating: {0:.3f}, diff:{1}", State().userRating, EnumName(difficultySetting)));
  ShowProgress();
  for (const char* category : {"Current Puzzle", "General Progress", " Settings"})
    debugOptions.CreateCategory(category);
  parts.CheckElapsedTime("30 (done)");
}

void ChessPuzzlesController::Initialize() {
  LevelControllerExt::Initialize();
  // Needs the records, the board and the list of bad puzzles that OnFirstFrame prepares.
  LoadNextPuzzle();
}

void ChessPuzzlesController::OnFrame() {
  NudgeToNextPuzzle();
  if (!inited || !CheckForDifficultyChange()) return;
  // The order matters. A waiting opponent's move would otherwise be played on the next puzzle, and
  // the progress has to be saved before gameState turns to the other difficulty.
  StopRoutines();
  SaveState();
  gameState->UpdateDifficulty(difficultySetting);
  LoadNextPuzzle();
}

// ---- From puzzle to puzzle ----

// A puzzle that was left unfinished starts again.
void ChessPuzzlesController::LoadNextPuzzle() {
  StateForDiff& state = State();
  PrefixedLogWithTimer log(fmt::format("LoadNextPuzzle({})", state.level));
  // Taps stay blocked until the opponent's first move is over and ChangeTurn allows them again.
  SetCanTap(false);
  SwitchButtons(false);
  ClearTopTexts();
  ShowProgress();
  // A saved puzzle that can't be played is dropped before `isNew` is computed. It is then replaced
  // like a missing one, and SelectNextPuzzle doesn't record it as done.
  if (state.puzzle && !PuzzleLine::Begin(*state.puzzle)) {
    log.Error("The saved puzzle can't be played: " + state.puzzle->fen);
    state.puzzle.reset();
  }
  bool isNew = !state.puzzle || state.finishedAlready;
  if (isNew) SelectNextPuzzle();
  line = state.puzzle ? PuzzleLine::Begin(*state.puzzle) : std::nullopt;
  chessCore->Clear();
  // Without a playable puzzle, the board stays empty and taps remain blocked.
  if (!line) return;
  chessCore->UpdatePerspective(line->PlayersSide());

  Track(isNew ? LevelEventType::LevelBegin : LevelEventType::LevelResume);
  chessCore->SetBoardPieces(line->Position());
  whoToMoveText->SetText(GetWhoToMove());
  Start(MakeNextMoveCo(BEFORE_OPPONENT));
  // Saving at once keeps the selected puzzle, so that it can be resumed even if the player leaves
  // without a move.
  SaveState();
  log.Info(fmt::format("Loaded puzzle:{}", state.puzzle->id));
}

void ChessPuzzlesController::SelectNextPuzzle() {
  StateForDiff& state = State();
  if (state.puzzle) {
    // The old puzzle is recorded first, because ResultSoFar reads the time, the hints and the
    // failure that are reset below. PuzzleChoice then gets records that already include it.
    state.AddRecentPuzzle(*state.puzzle, ResultSoFar());
    stateShared->Add(*state.puzzle, ResultSoFar(), GetTargetTime(difficultySetting, tuning.abVariants));
    ++state.totalNumPuzzlesDone;
  }
  PuzzleChoice choice(state, *stateShared, tuning, badPuzzles, Random::Get());
  state.puzzle = choice.SelectNextPuzzle(puzzlesDB);
  if (showSecretPuzzleInfo && state.puzzle) {
    secretCurPuzzleText->SetText(choice.Explain(*state.puzzle, LoadThemesMap()));
    secretCurPuzzleText->Object().SetActive(true);
  }
  state.finishedAlready = state.failedAlready = false;
  state.numHintsUsedThisPuzzle = 0;
  state.timeSoFarOnThisPuzzleMs = 0;
  puzzleTimer.Reset();
}

PuzzleResult ChessPuzzlesController::ResultSoFar() const {
  return {.timeTakenMs = TimeSoFarOnThisPuzzle(),
          .succeeded = !State().failedAlready,
          .hintsUsed = State().numHintsUsedThisPuzzle};
}

// On Easy and Medium, an A/B test tells some players that there is a mate, and some of them only until their first
// puzzle without one.
std::string ChessPuzzlesController::GetWhoToMove() {
  StateForDiff& state = State();
  int variant = tuning.abVariants[AB_EXPLAINING].value_or(0);
  if (difficultySetting != Difficulty::Hard && !state.haveStoppedExplainingPuzzles && variant != 0) {
    if (state.puzzle->Has(THEME_MATE) || state.puzzle->Has(THEME_MATE_IN_1)) {
      // The opponent makes the first move and the player the last one, so half of the moves are
      // the player's: four moves mean mate in two.
      return Texts::FindMate(int(state.puzzle->Moves().size() / 2), line->PlayersSide());
    }
    // Reached only by a puzzle without a mate. Variant 1 stops explaining from here on, variant 2
    // does so on Medium but goes on on Easy, and higher variants never stop. Variant 0 or no
    // setting never explains at all.
    state.haveStoppedExplainingPuzzles = variant == 1 || (variant == 2 && difficultySetting == Difficulty::Medium);
  }
  return Texts::ToMove(line->PlayersSide());
}

void ChessPuzzlesController::ShowProgress() {
  UpdateLevel(State().level);
  ShowStreak();
  secretChessElo->SetText(fmt::format("{:.0f}", State().userRating));
  secretChessElo->Object().SetActive(showSecretPuzzleInfo);
  hintButton->SetNumber(State().numHintsRemaining,
                        State().HasEarnedHint() ? PowerButton::Change::Celebrated : PowerButton::Change::Plain);
}

void ChessPuzzlesController::ShowStreak() {
  currentStreakText->SetText(ChessPuzzlesTexts::STREAK.Format(State().currentStreak));
}

// ---- Moves ----

bool ChessPuzzlesController::Play(PuzzleLine::Move move) {
  // If the board refuses the move, `line` isn't advanced either, so both still show the same
  // position.
  if (!chessCore->PlayMove(move.from, move.to)) {
    Log::Error(fmt::format("Invalid move - should have been checked before making: {0} --> {1}",
                           Chess::ConvertSquareToAlgebraic(move.from), Chess::ConvertSquareToAlgebraic(move.to)));
    SetCanTap(true);
    return false;
  }
  line->Play(move);
  // A hint is valid for one turn. After any move, the next one has to be paid for again.
  State().gotHintThisTurn = false;
  UpdatePrevNextEnabled();
  return true;
}

void ChessPuzzlesController::MakeNextMove() {
  // The move is looked up when it is due, not when the routine is started. That lets
  // OnViewSolutionClick start two routines in a row, which play successive moves.
  std::optional<PuzzleLine::Move> move = line->NextMove();
  auto message = [&] {
    return fmt::format("Already used all moves - moveN:{0}, moves:{1}", line->MoveN(), State().puzzle->ToString());
  };
  if (!Enforce::NotNull(move, message) || !Play(*move)) return;
  if (line->Position().IsCheckmated()) Start(TellEndCo(By::Computer));
}

Routine ChessPuzzlesController::MakeNextMoveCo(float delay) {
  co_await Seconds(delay);
  while (chessCore->IsMoving()) co_await NextFrame();
  MakeNextMove();
}

// The player's own move doesn't unlock the board during a puzzle. That is left to the opponent's
// reply, TakeBackWrongMoveCo or PuzzleFinishedCo.
void ChessPuzzlesController::ChangeTurn(bool wasOpponentMove) {
  // After the last move, the player can only go on once the buttons of the review are visible.
  if (wasOpponentMove || postSolveButtons->IsActive()) SetCanTap(true);
}

void ChessPuzzlesController::MoveSelectedPieceTo(Chess::Square from, Chess::Square to) {
  PrefixedLogWithTimer log("MakeUserMove");
  // In the review the player moves both sides.
  if (State().finishedAlready) {
    // Such moves aren't compared with the solution and change no result.
    Play({from, to});
    return;
  }

  // This has to be asked before Play, which moves `line` on to the next move.
  bool isCorrect = line->IsCorrect({from, to});
  if (!Play({from, to})) return;
  if (!isCorrect) {
    ShowATopText(*wrongMoveText);
    DoFail("fail_wrongMove");
    Start(TakeBackWrongMoveCo());
  } else if (line->NextMove()) {
    ShowATopText(*correctNowNextText);
    Start(MakeNextMoveCo(BEFORE_OPPONENT));
  } else {
    Start(TellEndCo(By::Player));
    Track(LevelEventType::LevelFinish, "success");
    // The solve is booked before FinishPuzzle, so that the save in there includes it.
    BookSolve();
    PlayAudio(success, {.volume = SOLVED_VOLUME}, BEFORE_SUCCESS_SOUND);
    FinishPuzzle();
  }
}

Routine ChessPuzzlesController::TakeBackWrongMoveCo() {
  // Two notes, the second one lower and 0.2 seconds later.
  PlayAudio(letterSound, {.pitch = FIRST_WRONG_PITCH});
  PlayAudio(letterSound, {.pitch = SECOND_WRONG_PITCH}, BETWEEN_WRONG_NOTES);
  co_await Seconds(BEFORE_TAKING_BACK);
  // The board is redrawn from the position of `line`, so the move has to be taken back there
  // first.
  line->TakeBack();
  chessCore->SetBoardPieces(line->Position());
  SetCanTap(true);
}

// Shows the result of the last move when its piece has arrived.
Routine ChessPuzzlesController::TellEndCo(By by) {
  while (chessCore->IsMoving()) co_await NextFrame();
  bool isMate = line->Position().IsCheckmated();
  if (by == By::Player) {
    ShowATopText(*puzzleSolvedText);
    // BookSolve doesn't refresh the text, so the streak is shown here, once the piece has arrived.
    // A puzzle that failed on the way gets no swell, as DoFail has ended its streak.
    if (!State().failedAlready) {
      ShowStreak();
      BrenvikTween::Punch(currentStreakText->Object(), STREAK_SWELLS, 1, STREAK_SWELL);
    }
    if (isMate) mateEffects.PlayEffect(chessCore->avvertimentoScacco->Position(), MATE_EFFECT);
  }
  // After the player's mate, the message that the puzzle is solved stays beside this one. After
  // the computer's mate, this text replaces the others.
  if (isMate) ShowATopText(*checkmateText, by == By::Player ? OtherTexts::Stay : OtherTexts::Go);
}

void ChessPuzzlesController::BookSolve() {
  // DoFail has already adjusted the rating for this puzzle, and a later solve must not adjust it
  // again.
  if (State().failedAlready) return;
  State().CountCleanSolve(settings.GetSettings(difficultySetting));
  AdjustUserRating(State(), difficultySetting, ResultSoFar(), tuning.abVariants);
}

void ChessPuzzlesController::FinishPuzzle() {
  // With this flag saved, the next LoadNextPuzzle selects a new puzzle, even after a restart.
  State().finishedAlready = true;
  SaveState();
  Start(PuzzleFinishedCo());
}

Routine ChessPuzzlesController::PuzzleFinishedCo() {
  co_await Seconds(BEFORE_REVIEW);
  if (automaticallyJumpToNextPuzzle) {
    // The first wait counts towards the jump: 0.6 + 1.8 makes 2.4 seconds in total.
    co_await Seconds(BEFORE_JUMP - BEFORE_REVIEW);
    LoadNextPuzzle();
  } else {
    SwitchButtons(true);
    SetCanTap(true);
  }
}

// A puzzle fails only once.
void ChessPuzzlesController::DoFail(std::string_view result) {
  // The flag is set before ResultSoFar reads it below, so the rating is adjusted for a failure.
  // Further wrong moves or a shown solution end here.
  if (std::exchange(State().failedAlready, true)) return;
  Track(LevelEventType::LevelFinish, result);
  State().currentStreak = 0;
  AdjustUserRating(State(), difficultySetting, ResultSoFar(), tuning.abVariants);
  ShowProgress();
  SaveState();
}

// ---- Help ----

void ChessPuzzlesController::OnHintClick() {
  if (!chessCore->OkToTapButtons()) return;
  // Repeating the hint within the same turn is free.
  if (State().gotHintThisTurn) return GiveHint();
  // The function returns a reference, so that the stored number itself can be changed. It looks up
  // State() when it is called instead of holding on to a record from the time of the click.
  UseOrEarn([self = Ref(this)]() -> int& { return self->State().numHintsRemaining; }, RewardedAdReason::Hint,
            [self = Ref(this)] { self->GiveHint(); });
}

void ChessPuzzlesController::GiveHint() {
  PrefixedLogWithTimer log("ChessPuzzles.GiveHint()");
  std::optional<PuzzleLine::Move> move = line->NextMove();
  auto message = [&] {
    return fmt::format("MoveN ({0}) >= Puzzle.Moves.Count ({1}), so not doing anything", line->MoveN(),
                       State().puzzle->Moves().size());
  };
  if (!Enforce::NotNull(move, message)) return;
  PlayAudio(letterSound, {.pitch = HINT_PITCH});
  // The hint reveals the piece to move but not its target.
  chessCore->ShowHint(move->from);
  State().TakeHint();
  hintButton->SetNumber(State().numHintsRemaining);
}

// Shows one move. The player has to find the ones after it.
void ChessPuzzlesController::OnViewSolutionClick() {
  if (!chessCore->OkToTapButtons() || !line->NextMove()) return;
  SetCanTap(false);
  // Viewing the solution counts as a failure, even if the player finds the remaining moves. It
  // must come before FinishPuzzle, which saves the result.
  DoFail("fail_gotSolution");
  chessCore->DeselectPiece();
  Start(MakeNextMoveCo(BEFORE_SOLUTION));
  // The move started above is still waiting, so MoveN doesn't include it yet. With four moves,
  // MoveN 1 gives 2 < 4 and an answer follows; MoveN 3 gives 4, so the shown move is the last one.
  if (line->MoveN() + 1 < int(State().puzzle->Moves().size())) {
    ShowATopText(*gotSolutionButStillMoreText);
    Start(MakeNextMoveCo(BEFORE_ANSWER_TO_SOLUTION));
  } else {
    ShowATopText(*puzzleSolvedText);
    PlayAudio(success, {.volume = SHOWN_VOLUME}, BEFORE_SOLUTION_SOUNDS);
    FinishPuzzle();
  }
}

void ChessPuzzlesController::OnWrongColorTapped() {
  Chess::Side side = line->Position().sideToMove;
  // In the review both sides can be moved, so the message tells whose turn it is instead of which
  // side the player has.
  std::string text = State().finishedAlready ? Texts::TurnOf(side) : Texts::YouPlayAs(side);
  wrongColorToast->OnConfusedInputEvent({.textOverride = text});
}

// ---- Reports and saving ----

void ChessPuzzlesController::OnSendFeedbackClick() const {
  Log::Info("Chess feedback info: " + ToJson(Feedback(State(), *stateShared, TimeSoFarOnThisPuzzle())));
}

void ChessPuzzlesController::Track(LevelEventType type, std::string_view result) const {
  TrackingExtraInfo inf;
  inf.Set("game", "chessPuzz");
  inf.Set("puzzle_id", State().puzzle ? std::int64_t(State().puzzle->id) : -1);
  // A new puzzle has no time or hints to report yet, while a resumed one has.
  if (type != LevelEventType::LevelBegin) {
    inf.Set("play_time_total", float(TimeSoFarOnThisPuzzle()) / 1000);
    inf.Set("hints_used", State().numHintsUsedThisPuzzle);
  }
  if (!result.empty()) inf.Set("result", result);
  Tracking::TrackLevelEvent(type, State().level, EnumName(difficultySetting), inf);
}

void ChessPuzzlesController::GameIsAboutToExit() {
  // The game may close before OnFirstFrame has created the record. SaveState makes the same check
  // for itself.
  if (gameState) Track(LevelEventType::LevelQuit);
  SaveState();
}

void ChessPuzzlesController::SaveState() {
  if (!gameState) return;
  if (line) State().moveN = line->MoveN();
  // The timer is emptied as its time is added, so frequent saves don't count the same time twice.
  State().timeSoFarOnThisPuzzleMs += puzzleTimer.GetMsAndReset();
  gameState->SaveState();
  stateShared->Save();
}

}  // namespace ChessPuzzles
