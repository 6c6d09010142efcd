#pragma once

#include "shell/match/GameInfo.h"

namespace Snake2 {

// Everything that the app knows about this game.
GameInfo Describe();

void Build(SceneObject& root);
void BuildTutorial(SceneObject& tutorial);

}  // namespace Snake2
