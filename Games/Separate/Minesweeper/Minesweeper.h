#pragma once

#include "Games/Separate/Minesweeper/Board.h"
#include "Games/Separate/Minesweeper/StateForDiff.h"
#include "engine/draw/WorldText.h"
#include "foundation/GameState.h"
#include "shell/match/HintedGame.h"
#include "toolkit/look/PaperButton.h"
#include "toolkit/scene/ParticleSystemPool.h"

namespace Minesweeper {

// Plays minesweeper: digs and flags squares, spreads openings, and gives hints. The mines are laid at the first dig, so
// that it always opens an area and no later one needs a guess.
class Minesweeper : public HintedGame {
 public:
  // ---- Set in the scene ----

  Ref<Board> board;
  Ref<WorldText> minesRemainingText;
  Ref<PaperButton> flagButton, shovelButton;
  // Of the two buttons the one that is on has its colour, and the other looks as it was built or has a third one.
  Color flagButtonColorWhenFlagging, shovelButtonColorWhenNotFlagging, unselectedButtonsBackgroundColor;
  bool restoreOriginalColorWhenButtonsUnselected = true;
  Ref<Particles> digEffect, setFlagEffect, explodeEffect, hintEffect;
  Clip flagSound, clearSound, numberSound, mineSound, winSound;
  // Between two rings of an opening, and between two mines that go off.
  float floodDelayStep = 0.04f, explodeDelayStep = 0.07f;
  // Scraps fly from numbers, too.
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
  // False when the saved board can't be played on.
  bool Resume(const Settings& settings);
  void LayMines(Vec2Int firstSquare);

  std::optional<Vec2Int> SquareUnder(const BTouch& touch);
  void Flag(Vec2Int square, By who);
  void Reveal(Vec2Int square);
  Routine FloodCo(Vec2Int start);
  // Gives the squares that the opening reaches next.
  std::vector<Vec2Int> OpenRing(const std::vector<Vec2Int>& ring);
  // The board as it will be when nothing opens any more.
  Cells AllOpened();
  void PlayDigEffect(Vec2Int square);

  void DigUpMine(Vec2Int square);
  void Explode(Vec2Int square);
  void TakeExtraLife(Vec2Int square);
  void Lose(Vec2Int square);
  // Once, with the last dig, though its opening may still spread.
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
  // Dropped when another board begins before.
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
