#include "app/Games.h"

#include "Games/Separate/2048/Z048Scene.h"
#include "Games/Separate/2248/Z248Scene.h"
#include "Games/Separate/Minesweeper/MinesweeperScene.h"

void RegisterGames() {
  Minesweeper::RegisterScene();
  Z048::RegisterScene();
  Z248::RegisterScene();
}
