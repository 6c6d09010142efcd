#pragma once

#include "Games/Separate/76_HANGMAN/HangmanController.h"

namespace Hangman {

// What the game and the lessons of the tutorial have in common.
constexpr Vec2 TILE{78, 100};
constexpr float TILE_GAP = 9;
constexpr int BALLOON_COUNT = 7;

Tile& AddTile(SceneObject& parent, Vec2 place);
// Vello and his balloons around the place of his feet.
void AddFigure(SceneObject& feet, Drawing& drawing);
// Crosses a key out.
SceneObject& AddStrike(SceneObject& key);

}  // namespace Hangman
