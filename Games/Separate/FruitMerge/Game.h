#pragma once

#include "shell/match/GameInfo.h"

namespace Watermelon {

// Everything that the app knows about this game.
GameInfo Describe();

void Build(SceneObject& root);
void BuildTutorial(SceneObject& tutorial);

}  // namespace Watermelon
