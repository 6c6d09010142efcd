#pragma once

namespace Connect4 {

// Makes the game and its tutorial known under the game's id.
void RegisterScene();

}  // namespace Connect4
