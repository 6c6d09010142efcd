#pragma once

namespace Z048 {

// Makes the game known under its id.
void RegisterScene();

}  // namespace Z048
