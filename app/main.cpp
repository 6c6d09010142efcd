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
  // Much is reported only at the end. The window is gone, so nobody waits for this.
  Sender::SendRest();
  return exitCode;
}
