#pragma once

namespace BlockPuzzle {

// Makes the game known to the frame.
void RegisterScene();

}  // namespace BlockPuzzle
