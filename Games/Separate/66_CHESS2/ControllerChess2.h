#pragma once

#include "Games/Separate/66_CHESS2/ChessSaves.h"
#include "Games/Separate/66_CHESS2/View/ChessSharedCore.h"
#include "foundation/StateLoader.h"
#include "shell/match/LevelControllerExt.h"
#include "shell/match/PowerButton.h"

namespace Chess {

// Plays chess against the computer, which is Black, or lets two people play on one device. A player who can't move has
// lost, in check or not; there are no draws. The last move can be taken back, and the game is kept until it is over.
class ControllerChess2 : public LevelControllerExt, public ChessGameI {
 public:
  // ---- Set in the scene ----

  Ref<ChessSharedCore> chessCore;
  Ref<PowerButton> undoButton;
  Clip undoSound;
  // The popup at the end, which leaves the board visible, and its two titles, of which one is shown.
  Ref<SceneObject> gameOverPopup, checkmateTitle, stalemateTitle;

  void OnUndoButtonClicked();
  void GameOverHomePressed();

  void OnFirstFrame() override;
  void Initialize() override;
  bool GameHasDoneSomething() override { return turnsCount > 0; }
  bool CanRestart() override { return true; }
  void Restart() override;
  void GameIsAboutToExit() override { SaveAllState(); }
  void GameIsAboutToPause() override { SaveAllState(); }

  bool getCanTap() const override { return canTap(); }
  void setCanTap(bool on) override { SetCanTap(on); }
  void MoveSelectedPieceTo(Square from, Square to) override;
  void ChangeTurn(bool) override { ChangeTurn(); }
  void OnDoDie() override { ShowScores(); }

 private:
  void GeneratePieces();
  void BeginNewGame();
  void ChangeTurn();
  Routine GameOverCo();
  int CountPieces(Side side) const;
  void ShowScores() const;

  void DoUndo();
  void UpdateUndoButton(PowerButton::Change change = PowerButton::Change::Plain);

  StateInf GetState() const;
  // Throws when the position can't be read.
  void SetState(const StateInf& state);
  bool LoadOverallProgressState();
  void SaveState();
  void SaveOverallProgressState();
  void SaveAllState();

  std::optional<StateLoader> stateLoader, overallProgressStateLoader;
  int turnsCount = 0;
  std::optional<StateInf> prevStateForUndo;
  OverallProgressStateInf undos;
  bool hasSavedUndos = false;
  RoutineHandle gameOver;
};

}  // namespace Chess
