#pragma once

namespace Minesweeper {

// Makes the game known under its id.
void RegisterScene();

}  // namespace Minesweeper
