#pragma once

#include "Games/Separate/Sudoku/Cell.h"
#include "Games/Separate/Sudoku/Panels.h"
#include "foundation/StateLoader.h"
#include "shell/match/BaseStatistics.h"
#include "shell/match/LevelControllerExt.h"
#include "toolkit/scene/ParticleSystemPool.h"

namespace Sudoku {

// Plays sudoku: takes what the player selects and writes, shows what becomes of it, and keeps the game until it is
// over.
class SudokuController : public LevelControllerExt {
 public:
  // ---- Set in the scene ----

  std::array<Ref<Cell>, 81> board;  // column by column
  Ref<SudokuNumbers> numbers;
  Ref<SudokuButtons> buttons;
  // One more than the wrong numbers that are still allowed.
  std::array<Ref<SceneObject>, 3> livesObject;
  Ref<SceneObject> effects;
  Ref<Particles> cellEffect, lifeEffect;
  Clip setValueSound, setWrongValueSound, setNotesSound, eraseSound, animationSound, loseSound, winSound;
  // Between two rings of a completed row, column or box, and between two cells of a win.
  float delayBetweenLayers = 0.05f, winDelay = 0.015f;
  float delayHint = 0.4f;

  void SelectCell(Vec2Int cell);
  void SetValue(int value);
  void SetNotes();
  void Erase();
  void Undo();
  void Hint();
  void Exit() { GameView::Present().Exit(); }
  // How long it took to set the board up.
  const std::string& StartupTime() const { return startupTime; }

  void OnFirstFrame() override;
  void OnFrame() override;

  // An undo empties the moves, but gives no life back.
  bool GameHasDoneSomething() override { return !game.moves.empty() || game.lives < SudokuGame::LIVES; }
  bool CanRestart() override { return true; }
  void Restart() override;
  void GameIsAboutToExit() override { SaveState(); }
  void GameIsAboutToPause() override { SaveState(); }

 private:
  void Setup();
  void ShowCells();
  // These, and all that follows from them.
  void Show();
  void UpdateLives();

  void LoseLife();
  void TakeExtraLife();
  void TakeHint();
  Routine ShowHintCo();
  void RevealSelectedCell();
  // After a right number: the win, or a small celebration of what it has completed.
  void TryAnimate(Vec2Int cell);
  Routine Animate(std::vector<std::vector<Vec2Int>> rings);
  // Once, when the last number is there.
  void BookWin();
  void HandleGameFinished();
  Routine WinAnimation(std::vector<Vec2Int> walk);
  void EndGame();
  // The effects of the old puzzle end with it, its win's among them.
  void OnRestart();
  void CreateParticle(Vec2Int cell);
  // Over the key of a number that stands everywhere now.
  void PlayCompleteParticle(int number);

  // What an end is worth: neither a win nor a loss once the key has shown a number.
  GameFinishedState Counted(GameFinishedState state) const {
    return isRevealed ? GameFinishedState::SINGLE_GAME_OVER : state;
  }
  void UpdateStats(bool succeeded);
  // Another life has been earned, so the puzzle is not lost after all.
  void UndoStatsFail();
  void ReportStats();
  void SaveState();
  std::string SlotName() const { return "sudoku_" + EnumName(difficultySetting); }

  Cell& CellAt(Vec2Int p) { return *board[p.x * 9 + p.y]; }

  SudokuGame game;
  std::optional<StateLoader> stateLoader;
  BaseStatistics statistics;
  // Won, or lost while the player may still get another life.
  bool gameIsFinished = false;
  bool isRevealed = false;
  std::string startupTime;
  ParticleSystemPool cellEffectPool, lifeEffectPool;
  RoutineHandle hinting, sparkling, winning;
};

}  // namespace Sudoku
