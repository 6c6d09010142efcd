#pragma once

#include "BrenvikFramework/BButton.h"
#include "engine/input/Input.h"

// Lets a real keyboard press the keys on the screen: each key that went down in this frame taps its button as a finger
// would. A letter with an accent taps the plain one, which is how the games spell their words. `find` returns null for
// keys that the screen doesn't have.
void TapTypedKeys(const std::function<BButton*(Key typed)>& find);
