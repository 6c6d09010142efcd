#include "app/Games.h"

#include "Games/Separate/2048/Z048Scene.h"

void RegisterGames() { Z048::RegisterScene(); }
