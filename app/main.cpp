#include "engine/app/App.h"
#include "shell/startup/LoaderScene.h"

int main(int argumentCount, char** arguments) {
  return RunApp(argumentCount, arguments, [] { World::Get().LoadScene("Loader", BuildLoaderScene); });
}
