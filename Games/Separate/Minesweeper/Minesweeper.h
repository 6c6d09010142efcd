#pragma once

#include "Games/Separate/Minesweeper/Board.h"
#include "Games/Separate/Minesweeper/StateForDiff.h"
#include "engine/draw/WorldText.h"
#include "foundation/GameState.h"
#include "shell/match/HintedGame.h"
#include "toolkit/look/PaperButton.h"
#include "toolkit/scene/ParticleSystemPool.h"

namespace Minesweeper {

// Plays minesweeper: digs and flags squares, spreads openings, and gives hints. The mines are placed at the first dig,
// so that it always opens an area, and the player never has to guess.
class Minesweeper : public HintedGame {
 public:
  // ---- Set in the scene ----

  Ref<Board> board;
  Ref<WorldText> minesRemainingText;
  Ref<PaperButton> flagButton, shovelButton;
  // The colours of the two buttons while they are selected, and one for the unselected button. The last one isn't used
  // if an unselected button gets back its original colour.
  Color flagButtonColorWhenFlagging, shovelButtonColorWhenNotFlagging, unselectedButtonsBackgroundColor;
  bool restoreOriginalColorWhenButtonsUnselected = true;
  Ref<Particles> digEffect, setFlagEffect, explodeEffect, hintEffect;
  Clip flagSound, clearSound, numberSound, mineSound, winSound;
  // The seconds between two steps of an opening, and between two exploding mines.
  float floodDelayStep = 0.04f, explodeDelayStep = 0.07f;
  // Whether digging a number also shows the dig effect.
  bool digNumberSquaresToo = false;

  void OnTap(BTouch& touch);
  void OnLongTap(BTouch& touch);
  void OnFlagTapped();
  void OnShovelTapped();
  void OnHintClick();
  // For the log.
  static std::string ToString(const BTouch& touch);

  void OnFirstFrame() override;
  void OnFrame() override;

  bool CanRestart() override { return true; }
  void Restart() override;
  bool GameHasDoneSomething() override { return stateForDiff && State().moveN > 0; }
  void GameIsAboutToExit() override { SaveState(); }
  void GameIsAboutToPause() override { SaveState(); }
  void FillTrackingInf(TrackingExtraInfo& inf) override;

 private:
  enum class By { Player, Hint };

  StateForDiff& State() { return stateForDiff->CurState(); }
  Cells& Squares() { return *State().boardState; }

  void NewGame();
  // Returns false if the saved board can't be continued.
  bool Resume(const Settings& settings);
  void LayMines(Vec2Int firstSquare);

  std::optional<Vec2Int> SquareUnder(const BTouch& touch);
  void Flag(Vec2Int square, By who);
  void Reveal(Vec2Int square);
  Routine FloodCo(Vec2Int start);
  // Opens the squares of a ring, and returns those that the opening reaches next.
  std::vector<Vec2Int> OpenRing(const std::vector<Vec2Int>& ring);
  // The board after all openings have finished.
  Cells AllOpened();
  void PlayDigEffect(Vec2Int square);

  void DigUpMine(Vec2Int square);
  void Explode(Vec2Int square);
  void TakeExtraLife(Vec2Int square);
  void Lose(Vec2Int square);
  // Counts the win with the last dig, even if its opening is still spreading. Further calls do nothing.
  void BookWin();
  void CelebrateWin();

  std::optional<Hint> GiveHintInternal();
  int& HintsInHand() override { return State().numHintsRemaining; }
  void GiveHint() override;
  void GiveBonusHint();
  bool BringsBonus(Engine::NodeOperation operation);
  void UpdateHintButton(PowerButton::Change change = PowerButton::Change::Plain);

  void SetFlagging(bool on);
  void PlayFlagSound() { PlayAudio(flagSound, {.pitch = 0.8f}); }
  void ShowBoard();
  void CountResult(bool succeeded);
  void ReportResults();
  void SaveState();
  // Runs a step after a delay, unless another board has been started by then.
  void DoLater(float seconds, std::function<void()> step);

  std::optional<GameState<StateForDiff>> stateForDiff;
  TimerExcludingAppPauses puzzleTimer;
  int mineCount = 0;
  bool gameover = false;
  bool flagging = false;
  Color origFlagButtonColor, origShovelButtonColor;
  bool reportedBadAbValue = false;
  int boardNumber = 0;  // counts the boards of this session
  ParticleSystemPool digEffectPool, setFlagEffectPool, explodeEffectPool, hintEffectPool;
  std::shared_ptr<SmartToast> cantTapFlagToast, firstMoveHintToast;
};

}  // namespace Minesweeper
