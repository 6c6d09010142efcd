#include "app/Games.h"
#include "engine/app/App.h"
#include "services/Sender.h"
#include "shell/match/GameCatalogue.h"
#include "shell/startup/LoaderScene.h"

int main(int argumentCount, char** arguments) {
  int exitCode = RunApp(argumentCount, arguments, [] {
    RegisterGames(AllGames());
    World::Get().LoadScene("Loader", BuildLoaderScene);
  });
  // Many events are only reported at the end. The window is already closed, so the player doesn't have to wait.
  Sender::SendRest();
  return exitCode;
}
