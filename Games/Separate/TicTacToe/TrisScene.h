#pragma once

#include "Games/Separate/TicTacToe/ControllerTris.h"

namespace Tris {

// The side of a cell and the thickness of the winning line, in the grid's own space. The tutorial uses them, too.
constexpr float CELL = 210, WINNING_LINE = 26;

constexpr Vec2 MiddleOf(int cell) { return Vec2{float(cell % 3 - 1), float(1 - cell / 3)} * CELL; }
void AddBars(SceneObject& grid);
SceneObject& AddMark(SceneObject& parent, TipoTris tipo, Vec2 place = {});

}  // namespace Tris
