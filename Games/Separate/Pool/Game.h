#pragma once

#include "shell/match/GameInfo.h"

namespace EightBall {

// Everything that the app knows about this game.
GameInfo Describe();

void Build(SceneObject& root);
void BuildTutorial(SceneObject& tutorial);

}  // namespace EightBall
