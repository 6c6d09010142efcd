#pragma once

#include "Games/Separate/Sudoku/Cell.h"
#include "Games/Separate/Sudoku/Panels.h"
#include "foundation/StateLoader.h"
#include "shell/match/BaseStatistics.h"
#include "shell/match/LevelControllerExt.h"
#include "toolkit/scene/ParticleSystemPool.h"

namespace Sudoku {

// Plays sudoku: handles what the player selects and writes, shows the result, and saves the game until it is over.
class SudokuController : public LevelControllerExt {
 public:
  // ---- Set in the scene ----

  std::array<Ref<Cell>, 81> board;  // column by column
  Ref<SudokuNumbers> numbers;
  Ref<SudokuButtons> buttons;
  // The hearts. One more is visible than the number of mistakes that are still allowed.
  std::array<Ref<SceneObject>, 3> livesObject;
  Ref<SceneObject> effects;
  Ref<Particles> cellEffect, lifeEffect;
  Clip setValueSound, setWrongValueSound, setNotesSound, eraseSound, animationSound, loseSound, winSound;
  // How many seconds later the next cells sparkle, in a completed row, column or box and after a win.
  float delayBetweenLayers = 0.05f, winDelay = 0.015f;
  float delayHint = 0.4f;

  void SelectCell(Vec2Int cell);
  void SetValue(int value);
  void SetNotes();
  void Erase();
  void Undo();
  void Hint();
  void Exit() { GameView::Present().Exit(); }
  // How long it took to set up the board.
  const std::string& StartupTime() const { return startupTime; }

  void OnFirstFrame() override;
  void OnFrame() override;

  // Lost lives also count, as undo removes the moves but doesn't restore lives.
  bool GameHasDoneSomething() override { return !game.moves.empty() || game.lives < SudokuGame::LIVES; }
  bool CanRestart() override { return true; }
  void Restart() override;
  void GameIsAboutToExit() override { SaveState(); }
  void GameIsAboutToPause() override { SaveState(); }

 private:
  void Setup();
  void ShowCells();
  // Updates the cells, the number keys, the tools and the score.
  void Show();
  void UpdateLives();

  void LoseLife();
  void TakeExtraLife();
  void TakeHint();
  Routine ShowHintCo();
  void RevealSelectedCell();
  // Called after a correct number. Celebrates the win, or the row, column or box that it has completed.
  void TryAnimate(Vec2Int cell);
  Routine Animate(std::vector<std::vector<Vec2Int>> rings);
  // Counts the win when the last number is filled in. Further calls do nothing.
  void BookWin();
  void HandleGameFinished();
  Routine WinAnimation(std::vector<Vec2Int> walk);
  void EndGame();
  // Ends the effects of the old puzzle, including those for a win.
  void OnRestart();
  void CreateParticle(Vec2Int cell);
  // Plays an effect over the key of a number that is complete.
  void PlayCompleteParticle(int number);

  // How the end counts: neither as a win nor as a loss if a number was revealed with the A key.
  GameFinishedState Counted(GameFinishedState state) const {
    return isRevealed ? GameFinishedState::SINGLE_GAME_OVER : state;
  }
  void UpdateStats(bool succeeded);
  // The player has earned another life, so the puzzle is not lost after all.
  void UndoStatsFail();
  void ReportStats();
  void SaveState();
  std::string SlotName() const { return "sudoku_" + EnumName(difficultySetting); }

  Cell& CellAt(Vec2Int p) { return *board[p.x * 9 + p.y]; }

  SudokuGame game;
  std::optional<StateLoader> stateLoader;
  BaseStatistics statistics;
  // Won or lost. Already set while the player may still get another life.
  bool gameIsFinished = false;
  bool isRevealed = false;
  std::string startupTime;
  ParticleSystemPool cellEffectPool, lifeEffectPool;
  RoutineHandle hinting, sparkling, winning;
};

}  // namespace Sudoku
