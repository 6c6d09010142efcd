#pragma once

#include "engine/ui/RectPlace.h"

class GameMenu;
class VellumoGameView;

// Builds the frame for all games, which is hidden until the first one starts.
void BuildGameFrame(SceneObject& scene, GameMenu& menu);

// These build the parts of the frame that cover the game to ask something, and connect them to the frame.
void AddEndScreens(SceneObject& canvas, VellumoGameView& frame);
void AddQuestions(SceneObject& canvas, VellumoGameView& frame);

// The ribbon for a new best, which appears below the score and on the end screen.
constexpr Vec2 NEW_BEST_SIZE{220, 68};
SceneObject& AddNewBest(SceneObject& parent, const Placement& place);
