#pragma once

namespace DotsBoxes {

// Makes the game and its tutorial known under the game's id.
void RegisterScene();

}  // namespace DotsBoxes
