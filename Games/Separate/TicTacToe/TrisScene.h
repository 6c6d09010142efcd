#pragma once

#include "Games/Separate/TicTacToe/ControllerTris.h"

namespace Tris {

// Shared by the grid and the lessons of the tutorial, in the grid's own space.
constexpr float CELL = 210, WINNING_LINE = 26;

constexpr Vec2 MiddleOf(int cell) { return Vec2{float(cell % 3 - 1), float(1 - cell / 3)} * CELL; }
void AddBars(SceneObject& grid);
SceneObject& AddMark(SceneObject& parent, TipoTris tipo, Vec2 place = {});

}  // namespace Tris
