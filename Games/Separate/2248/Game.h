#pragma once

#include "shell/match/GameInfo.h"

namespace Z248 {

// All that the app knows of this game.
GameInfo Describe();

void Build(SceneObject& root);
void BuildTutorial(SceneObject& tutorial);

}  // namespace Z248
