#pragma once

#include "Games/Separate/Checkers/CheckersGame.h"
#include "shell/match/LevelControllerExt.h"
#include "toolkit/board/BoardPiece.h"
#include "toolkit/board/CheckeredBoard.h"

namespace Dama {

// A man or a king.
class PezzoDama : public BoardPiece {
 public:
  // The ring around a piece that must capture.
  Ref<SceneObject> selettore;
};

// Plays checkers against the computer, or lets two people play on one device: handles their taps, shows the moves of
// both sides, and passes the turn.
class ControllerDama : public LevelControllerExt {
 public:
  // ---- Set in the scene ----

  Ref<CheckeredBoard> board;
  Ref<BoardEffects> effects;
  Ref<PezzoDama> pieceTemplate;
  Picture man, king;
  Color coloreRosso, coloreBlu;
  // The marks under the selected piece, and on the squares to which it can move, of which there are up to four.
  Ref<SceneObject> selection;
  std::array<Ref<SceneObject>, 4> evidenziatori;
  // The initial position, and then the current game.
  CheckersGame game;

  void OnRelease(Tocco& touch);

  void OnFirstFrame() override;
  void Initialize() override;
  void OnFrame() override;
  bool GameHasDoneSomething() override { return numeroTurno > 1; }

 private:
  void GeneraPezzi();
  void CambiaTurno();
  void IniziaTurno();
  Routine ComputerMoveCo(float delay);
  void FineTurno(Player mover);

  void SelezionaPezzo(Vec2Int square);
  void ExplainMustTake();
  bool IsTarget(Vec2Int square) const;
  void ShowSelection(std::optional<Vec2Int> square);
  void EvidenziaCaselle(const std::vector<Vec2Int>& squares);
  // Shows rings around the pieces that must capture.
  void ShowMustCapture();
  void RimuoviSegnaliniObbligatori();
  void MuoviPezzo(const Move& move);
  void Crown(PezzoDama& pezzo);
  void Capture(Vec2Int square);
  void ShowScores() const;
  bool IsComputer(Player player) const { return isVsComputer && player == Player::BLUE; }
  Player Turno() const { return game.PlayerToMove() == CheckersGame::RED ? Player::RED : Player::BLUE; }

  Grid2D<Ref<PezzoDama>> scacchiera{8, 8};
  std::optional<Vec2Int> pezzoSelezionato;
  int numeroTurno = 0;
  RoutineHandle nextTurn;
  Timer timeSinceLastMove;
  std::shared_ptr<SmartToast> haveToTakeToast, haveToKeepTakingToast;
};

}  // namespace Dama
