#include "app/Games.h"
#include "engine/app/App.h"
#include "shell/match/GameCatalogue.h"
#include "shell/startup/LoaderScene.h"

int main(int argumentCount, char** arguments) {
  return RunApp(argumentCount, arguments, [] {
    RegisterGames(AllGames());
    World::Get().LoadScene("Loader", BuildLoaderScene);
  });
}
