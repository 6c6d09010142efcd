#pragma once

#include "Games/Separate/FourInARow/ControllerConnect4.h"

namespace Connect4 {

// What the board and the lessons of the tutorial have in common.
constexpr float WINNING_LINE = 30;

Image& AddDisc(SceneObject& parent, Color color, Vec2 place = {});
// The card with the holes, from a row down. It lies over the pins.
void AddFront(SceneObject& board, int firstRow = 0);

}  // namespace Connect4
