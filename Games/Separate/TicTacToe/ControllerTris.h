#pragma once

#include "BrenvikFramework/input/BTouchable.h"
#include "Games/Separate/TicTacToe/Griglia.h"
#include "shell/match/LevelController.h"
#include "toolkit/board/WinningLine.h"

namespace Tris {

// Plays tic-tac-toe against the computer. There are no draws: a full grid is cleared, and the other player starts.
class ControllerTris : public LevelController {
 public:
  // ---- Set in the scene ----

  // The seconds before the computer moves: a fixed number or, in online games, a random one within a range.
  float tempoAttesa = 1;
  Vec2 turnDelayRange;
  // The grid, and the parent of its marks. They rotate together.
  Ref<SceneObject> trisTransform, containerSegni;
  Ref<SceneObject> pool_X, pool_O;
  // The rectangles of the cells.
  std::array<Ref<RectPlace>, Griglia::CELLS> posizioniGriglia;
  Ref<WinningLine> rigaBianca;
  Clip suonoSegno;

  Griglia griglia;

  // A touch counts as a tap if the finger is lifted in the cell in which it went down, however long that takes.
  void OnRelease(Tocco& touch);

  bool GameHasDoneSomething() override { return !listaSegni.empty(); }
  void OnFirstFrame() override;
  void Initialize() override;
  void TurnTimerCompleted() override;

 private:
  std::optional<int> CellAt(Vec3 worldPoint) const;
  Vec2 PlaceOfCell(int numeroCella) const { return posizioniGriglia[numeroCella]->AnchoredPosition(); }
  bool cpuIsPlaying() const { return turno == Player::BLUE && isVsComputer; }

  void RiempiCella(int numeroCella);
  void VittoriaTris(const Tripletta& line);
  Routine Resetta();
  Routine CambiaTurno();
  Routine TurnoCPU();
  void DrawBotDifficulty();

  Player turno = Player::RED;
  std::vector<Ref<SceneObject>> listaSegni;
  float botDifficulty = 0;
};

}  // namespace Tris
