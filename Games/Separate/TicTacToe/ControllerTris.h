#pragma once

#include "BrenvikFramework/input/BTouchable.h"
#include "Games/Separate/TicTacToe/Griglia.h"
#include "shell/match/LevelController.h"
#include "toolkit/board/WinningLine.h"

namespace Tris {

// Plays tic-tac-toe against the computer. There is no draw: a full grid is cleared, and the other player begins.
class ControllerTris : public LevelController {
 public:
  // ---- Set in the scene ----

  // Seconds before the computer moves; online, any time between the two.
  float tempoAttesa = 1;
  Vec2 turnDelayRange;
  // The grid, which turns with the marks on it.
  Ref<SceneObject> trisTransform, containerSegni;
  Ref<SceneObject> pool_X, pool_O;
  // The rectangles of the cells.
  std::array<Ref<RectPlace>, Griglia::CELLS> posizioniGriglia;
  Ref<WinningLine> rigaBianca;
  Clip suonoSegno;

  Griglia griglia;

  // A finger that goes up in the cell where it came down is a tap, however slow.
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
