#pragma once

#include "engine/ui/RectPlace.h"

class VellumoGameView;

// The frame for all games, hidden until the first one begins.
void BuildGameFrame(SceneObject& scene);

// Its parts that lie over the game and ask something; each gives the frame what it needs of them.
void AddEndScreens(SceneObject& canvas, VellumoGameView& frame);
void AddQuestions(SceneObject& canvas, VellumoGameView& frame);
