#pragma once

#include "Games/Separate/FourInARow/ControllerConnect4.h"

namespace Connect4 {

// The thickness of the winning line, in the board's own space. The tutorial uses it, too.
constexpr float WINNING_LINE = 30;

Image& AddDisc(SceneObject& parent, Color color, Vec2 place = {});
// Adds the card with the holes, from `firstRow` down. To cover the pins, it must be added after their parent.
void AddFront(SceneObject& board, int firstRow = 0);

}  // namespace Connect4
