#pragma once

#include "Games/Separate/FourInARow/ControllerConnect4.h"

namespace Connect4 {

// Shared by the board and the lessons of the tutorial.
constexpr float WINNING_LINE = 30;

Image& AddDisc(SceneObject& parent, Color color, Vec2 place = {});
// Adds the card with the holes, from `firstRow` down. To cover the pins, it must be added after their parent.
void AddFront(SceneObject& board, int firstRow = 0);

}  // namespace Connect4
