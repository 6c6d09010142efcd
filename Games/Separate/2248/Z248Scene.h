#pragma once

namespace Z248 {

// Makes the game known under its id.
void RegisterScene();

}  // namespace Z248
