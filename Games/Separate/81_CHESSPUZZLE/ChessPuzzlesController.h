#pragma once

#include "Games/Separate/66_CHESS2/View/ChessSharedCore.h"
#include "Games/Separate/81_CHESSPUZZLE/PuzzleChoice.h"
#include "Games/Separate/81_CHESSPUZZLE/PuzzleLine.h"
#include "Games/Separate/81_CHESSPUZZLE/TopText.h"
#include "foundation/GameState.h"
#include "shell/match/LevelControllerExt.h"
#include "shell/match/PowerButton.h"
#include "shell/match/Tracking.h"
#include "toolkit/scene/ParticleSystemPool.h"

namespace ChessPuzzles {

// Plays one chess puzzle after the other: the opponent makes a mistake, and the player finds the moves that punish it.
// After a wrong move or a look at the solution the puzzle has failed, but it can still be finished. Afterwards it can
// be reviewed.
class ChessPuzzlesController : public LevelControllerExt, public Chess::ChessGameI {
 public:
  // ---- Set in the scene ----

  Ref<Chess::ChessSharedCore> chessCore;
  Clip success, letterSound;
  Ref<Label> whoToMoveText, currentStreakText;
  // For developers, while showSecretPuzzleInfo is set: the player's rating, and why the puzzle was chosen.
  Ref<Label> secretChessElo, secretCurPuzzleText;
  Ref<TopText> wrongMoveText, correctNowNextText, puzzleSolvedText, gotSolutionButStillMoreText, checkmateText;
  // Shown around a king that the player has mated.
  Ref<Particles> mateEffect;
  // The buttons for solving a puzzle, and those for its review.
  Ref<SceneObject> solveButtons, postSolveButtons;
  Ref<PowerButton> hintButton;
  Ref<BButton> nextPuzzleButton, nextMoveButton, prevMoveButton;
  // For developers. Players never see it.
  Ref<BButton> feedbackButton;
  // How far hints are moved up from their usual place, in canvas units.
  float hintY = 0;
  ChoiceTuning tuning;
  SettingsByDifficulty settings;
  bool showSecretPuzzleInfo = false;
  // Skips the review.
  bool automaticallyJumpToNextPuzzle = false;
  // Whether the player may try other moves in a review.
  bool canMakeUserMovesDuringPostPuzzle = true;

  void OnHintClick();
  void OnViewSolutionClick();
  void OnNextPuzzleClick();
  void OnNextMoveClick();
  void OnPrevMoveClick();
  // Logs everything that is known about the player's progress.
  void OnSendFeedbackClick() const;

  void OnFirstFrame() override;
  void Initialize() override;
  void OnFrame() override;
  void GameIsAboutToExit() override;
  void GameIsAboutToPause() override { SaveState(); }

  bool getCanTap() const override { return canTap() && (canMakeUserMovesDuringPostPuzzle || !State().finishedAlready); }
  void setCanTap(bool on) override { SetCanTap(on); }
  void MoveSelectedPieceTo(Chess::Square from, Chess::Square to) override;
  void ChangeTurn(bool wasOpponentMove) override;
  void OnWrongColorTapped() override;
  void OnRightColorTapped() override { wrongColorToast->OnCorrectEvent(); }

 private:
  StateForDiff& State() { return gameState->CurState(); }
  const StateForDiff& State() const { return gameState->CurState(); }
  // In milliseconds.
  std::int64_t TimeSoFarOnThisPuzzle() const { return State().timeSoFarOnThisPuzzleMs + puzzleTimer.Ms(); }
  PuzzleResult ResultSoFar() const;

  void LoadNextPuzzle();
  void SelectNextPuzzle();
  std::string GetWhoToMove();
  void ShowProgress();
  void ShowStreak();

  // Returns false and logs an error if the move is not allowed.
  bool Play(PuzzleLine::Move move);
  void MakeNextMove();
  Routine MakeNextMoveCo(float delay);
  Routine TakeBackWrongMoveCo();
  enum class By { Player, Computer };
  Routine TellEndCo(By by);
  void BookSolve();
  // Starts the review. From here on the puzzle counts as finished, even if the player leaves.
  void FinishPuzzle();
  Routine PuzzleFinishedCo();
  void DoFail(std::string_view result);
  void GiveHint();

  void Track(LevelEventType type, std::string_view result = {}) const;
  void SaveState();

  // These are in PuzzleReview.cpp.
  std::array<Ref<TopText>, 5> TopTexts() const;
  enum class OtherTexts { Go, Stay };
  void ShowATopText(TopText& text, OtherTexts others = OtherTexts::Go);
  void ClearTopTexts();
  void SwitchButtons(bool showPostActive);
  void UpdatePrevNextEnabled();
  bool TakeReviewTap();
  void NudgeToNextPuzzle();
  void BulgeNextPuzzleButton();

  // These are loaded on the first frame.
  std::optional<GameState<StateForDiff>> gameState;
  std::optional<StateShared> stateShared;
  std::vector<std::uint32_t> badPuzzles;

  PuzzlesDB2 puzzlesDB;

  // Empty while there is no puzzle on the board.
  std::optional<PuzzleLine> line;
  // The time spent on the puzzle since the last save.
  TimerExcludingAppPauses puzzleTimer;
  std::shared_ptr<SmartToast> wrongColorToast, nextPuzzleToast;
  ParticleSystemPool mateEffects;

  // Runs while the player does nothing in a review.
  std::optional<CountdownTimer<TimerExcludingAppPauses>> postSolveTimer;
  bool bulgedNextPuzzleSuggestivelyThisSession = false;
  Timer timeSinceReviewTap;
};

}  // namespace ChessPuzzles
