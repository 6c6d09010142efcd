/*
 * Builds the playing scene around one ControllerTris: first its timings and sound, then the
 * objects it works with, which are stored in its fields. From then on a released touch goes to its
 * OnRelease. AddBars and AddMark also serve the tutorial, so they take any parent and measure in
 * the grid's own space.
 */
#include "Games/Separate/TicTacToe/TrisScene.h"

#include "Games/Separate/TicTacToe/ControllerTris.h"
#include "Games/Separate/TicTacToe/Game.h"
#include "toolkit/board/GameTable.h"
#include "toolkit/scene/SceneBuilding.h"

namespace Tris {
namespace {

// In canvas units. The frame's bar is above the grid, and the turn strip below it.
constexpr Borders AROUND_GRID{.left = 30, .top = 190, .right = 30, .bottom = 170};
// In the grid's own space.
constexpr float GRID = 660, MARK = 180;
// In seconds.
constexpr float COMPUTER_WAITS = 0.8f;
constexpr Vec2 COMPUTER_WAITS_ONLINE{1, 3};

}  // namespace

// Cell centres lie at -210, 0 and 210, so bars at -105 and 105 run along the borders between them.
void AddBars(SceneObject& grid) {
  for (float x : {-CELL / 2, CELL / 2}) AddImage(grid, "Bar", At(CENTER, {x, 0}, {}), "art/tic-tac-toe/grid-upright");
  for (float y : {-CELL / 2, CELL / 2}) AddImage(grid, "Bar", At(CENTER, {0, y}, {}), "art/tic-tac-toe/grid-across");
}

// Whatever is not X is drawn as an O, so don't call this for an empty cell.
SceneObject& AddMark(SceneObject& parent, TipoTris tipo, Vec2 place) {
  const char* picture = tipo == TipoTris::X ? "art/tic-tac-toe/x" : "art/tic-tac-toe/o";
  return AddImage(parent, "Mark", At(CENTER, place, {MARK, MARK}), picture).Object();
}

void Build(SceneObject& root) {
  auto& game = root.Add<ControllerTris>();
  game.turnDuration = 15;
  game.tempoAttesa = COMPUTER_WAITS;
  game.turnDelayRange = COMPUTER_WAITS_ONLINE;
  game.suonoSegno = FindClip("TicTacToe/sounds/mark");
  auto [area, touchable] = AddGameTable(root, AROUND_GRID);
  touchable.touchEvents.onRelease.Bind(&game, &ControllerTris::OnRelease);

  SceneObject& board = AddFittedBoard(area, {GRID, GRID});
  // The index is the one of Griglia::celle: cell 0 lies at {-210, 210} and cell 8 at {210, -210}.
  for (int cell = 0; cell < Griglia::CELLS; ++cell) {
    game.posizioniGriglia[cell] = PlaceOf(AddElement(board, "Cell", At(CENTER, MiddleOf(cell), {CELL, CELL})));
  }
  // Bars and marks share this parent and so move together, while the cells stay with the board.
  game.trisTransform = AddElement(board, "Grid", {});
  AddBars(*game.trisTransform);
  game.containerSegni = AddElement(*game.trisTransform, "Marks", {});
  game.rigaBianca = AddWinningLine(board, WINNING_LINE);

  SceneObject& templates = AddTemplates(board);
  game.pool_X = AddMark(templates, TipoTris::X);
  game.pool_O = AddMark(templates, TipoTris::O);
}

}  // namespace Tris
