#pragma once

namespace Wordle {

// Makes the game and its tutorial known under the game's id.
void RegisterScene();

}  // namespace Wordle
