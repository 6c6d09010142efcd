#pragma once

#include "Games/Separate/76_HANGMAN/HangmanController.h"

namespace Hangman {

// Shared by the game and the lessons of the tutorial.
constexpr Vec2 TILE{78, 100};
constexpr float TILE_GAP = 9;
constexpr int BALLOON_COUNT = 7;

Tile& AddTile(SceneObject& parent, Vec2 place);
// Adds Vello with his balloons, standing at the position of `feet`.
void AddFigure(SceneObject& feet, Drawing& drawing);
// Adds the line that crosses out a key.
SceneObject& AddStrike(SceneObject& key);

}  // namespace Hangman
