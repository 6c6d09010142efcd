/*
 * Runs the time between a finished puzzle and the next one. SwitchButtons opens the review and
 * starts postSolveTimer, or closes it and removes the timer, and NudgeToNextPuzzle works only
 * while that timer exists. The buttons pass through TakeReviewTap before they change anything.
 * After a step back, the board and the buttons are set again from `line`, which holds the true
 * position.
 */
#include "Games/Separate/81_CHESSPUZZLE/ChessPuzzlesController.h"
#include "engine/input/Input.h"
#include "toolkit/scene/AnimUtils.h"

// The messages above the board, and the review of a finished puzzle: back and forth through its moves, and on to the
// next one.

namespace ChessPuzzles {
namespace {

constexpr int MS_BETWEEN_TAPS = 100;
// A player who does nothing in a review is reminded to go on, each time after a longer wait.
constexpr int MS_BEFORE_NUDGE = 5000, MS_MORE_BEFORE_NUDGE = 2500;
constexpr float SECONDS_BEFORE_TAPS = 0.2f, SECONDS_BEFORE_HIGHLIGHTS = 0.15f;
constexpr float MESSAGE_STAYS = 4.5f, LAST_MESSAGE_STAYS = 2;

}  // namespace

// ShowATopText and ClearTopTexts reach only the messages listed here, so a message left out would
// stay on the screen beside a new one.
std::array<Ref<TopText>, 5> ChessPuzzlesController::TopTexts() const {
  return {wrongMoveText, correctNowNextText, puzzleSolvedText, gotSolutionButStillMoreText, checkmateText};
}

// The final messages don't disappear by themselves, unless the next puzzle starts automatically.
void ChessPuzzlesController::ShowATopText(TopText& text, OtherTexts others) {
  // The others have to go before Show is called, because this loop also clears the text that is
  // about to appear.
  if (others == OtherTexts::Go) {
    for (const Ref<TopText>& other : TopTexts()) other->Clear();
  }
  bool isLast = &text == puzzleSolvedText.Get() || &text == checkmateText.Get();
  if (!isLast) return text.Show(MESSAGE_STAYS);
  text.Show(automaticallyJumpToNextPuzzle ? std::optional(LAST_MESSAGE_STAYS) : std::nullopt);
}

void ChessPuzzlesController::ClearTopTexts() {
  for (const Ref<TopText>& text : TopTexts()) text->FadeOut();
}

void ChessPuzzlesController::SwitchButtons(bool showPostActive) {
  postSolveButtons->SetActive(showPostActive);
  solveButtons->SetActive(!showPostActive);
  whoToMoveText->Object().SetActive(!showPostActive);
  postSolveTimer.reset();
  if (!showPostActive) return;
  // Has to follow the activation above, since it returns at once while the post-solve buttons are
  // inactive.
  UpdatePrevNextEnabled();
  BulgeNextPuzzleButton();
  postSolveTimer.emplace(MS_BEFORE_NUDGE);
}

void ChessPuzzlesController::UpdatePrevNextEnabled() {
  if (!postSolveButtons->IsActive()) return;
  nextMoveButton->SetActive(line->NextMove().has_value());
  prevMoveButton->SetActive(line->CanTakeBack());
}

// The timer is asked last, so a tap that is blocked for another reason doesn't reach it. The click
// handlers check in the same way that there is a move to make or take back before they call this.
bool ChessPuzzlesController::TakeReviewTap() {
  bool isFree = getCanTap() ? chessCore->OkToTapButtons() : canTap() && !chessCore->IsMoving();
  return isFree && timeSinceReviewTap.BeTrueEvery(MS_BETWEEN_TAPS);
}

void ChessPuzzlesController::OnNextMoveClick() {
  if (line->NextMove() && TakeReviewTap()) MakeNextMove();
}

void ChessPuzzlesController::OnPrevMoveClick() {
  if (!line->CanTakeBack() || !TakeReviewTap()) return;
  ClearTopTexts();
  line->TakeBack();
  // Position() gives the earlier position only after TakeBack.
  chessCore->SetBoardPieces(line->Position());
  UpdatePrevNextEnabled();
  // The pieces begin to slide back before the previous move is highlighted.
  DoAfterDelay(SECONDS_BEFORE_HIGHLIGHTS, [self = Ref(this), moveN = line->MoveN()] {
    // Within the delay the player may have moved on or left the puzzle. The highlight would then
    // belong to another position, so it is skipped.
    if (!self->line || self->line->MoveN() != moveN) return;
    PuzzleLine::Move last = self->line->LastMove();
    self->chessCore->HighlightMove(last.from, last.to);
  });
}

void ChessPuzzlesController::OnNextPuzzleClick() {
  if (!TakeReviewTap()) return;
  nextPuzzleToast->OnCorrectEvent();
  HideToast();
  chessCore->DeselectPiece();
  // Also removes the timer, so no reminder appears while the next puzzle is on its way.
  SwitchButtons(false);
  OnLevelComplete([self = Ref(this)] { self->LoadNextPuzzle(); }, SECONDS_BEFORE_TAPS);
}

void ChessPuzzlesController::NudgeToNextPuzzle() {
  if (!postSolveTimer) return;
  // A touch shows that the player is active, so the wait starts again.
  if (!Input::Get().Touches().empty()) postSolveTimer->Reset();
  if (!postSolveTimer->Finished()) return;
  // The waits grow from 5000 to 7500 and 10000 ms. The next review starts at 5000 again, with a
  // new timer.
  postSolveTimer->Reset(postSolveTimer->Limit() + MS_MORE_BEFORE_NUDGE);
  auto bulge = [self = Ref(this)] { self->BulgeNextPuzzleButton(); };
  // Used when the toast isn't shown. The flag lets the button bulge this way only once, until it
  // is lowered again.
  auto bulgeOnce = [self = Ref(this)] {
    if (!std::exchange(self->bulgedNextPuzzleSuggestivelyThisSession, true)) self->BulgeNextPuzzleButton();
  };
  nextPuzzleToast->OnConfusedInputEvent(
      {.limitForSecondCase = 3, .limitForSecondCasePerGame = 1, .onChoseToShow = bulge, .onChoseNotToShow = bulgeOnce});
}

void ChessPuzzlesController::BulgeNextPuzzleButton() {
  AnimUtils::Bulge(*nextPuzzleButton, {.delay = 0.1f, .timeMultiplier = 1.1f, .bulgeAmount = 1.2f});
}

}  // namespace ChessPuzzles
