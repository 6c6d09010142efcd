#pragma once

#include "shell/match/GameInfo.h"

namespace Hangman {

// All that the app knows of this game.
GameInfo Describe();

void Build(SceneObject& root);
void BuildTutorial(SceneObject& tutorial);

}  // namespace Hangman
