#pragma once

#include "engine/ui/RectPlace.h"

class GameMenu;
class VellumoGameView;

// The frame for all games, hidden until the first one begins.
void BuildGameFrame(SceneObject& scene, GameMenu& menu);

// Its parts that lie over the game and ask something; each gives the frame what it needs of them.
void AddEndScreens(SceneObject& canvas, VellumoGameView& frame);
void AddQuestions(SceneObject& canvas, VellumoGameView& frame);

// The banner that shows beside the score and on the end screen.
constexpr Vec2 NEW_BEST_SIZE{220, 68};
SceneObject& AddNewBest(SceneObject& parent, const Placement& place);
