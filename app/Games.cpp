#include "app/Games.h"

#include "Games/Separate/2048/Z048Scene.h"
#include "Games/Separate/2248/Z248Scene.h"

void RegisterGames() {
  Z048::RegisterScene();
  Z248::RegisterScene();
}
