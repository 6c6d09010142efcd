// How often the app shows a new picture while the player only thinks: 0 is a screen at rest. First the menu, then each
// game, ten seconds after it was opened.

#include <fmt/format.h>

#include "app/Games.h"
#include "engine/app/Driver.h"
#include "foundation/User.h"
#include "shell/gameview/VellumoGameView.h"
#include "shell/match/GameCatalogue.h"
#include "shell/menu/MainView.h"
#include "shell/startup/LoaderScene.h"

namespace {

constexpr int SECONDS = 5, FRAMES_A_SECOND = 60;

double PicturesASecond(App& app) {
  Window& window = app.GetWindow();
  int before = window.FramesShown();
  for (int frame = 0; frame < SECONDS * FRAMES_A_SECOND; ++frame) {
    app.Frame();
    window.ShowFrame();
  }
  return double(window.FramesShown() - before) / SECONDS;
}

}  // namespace

int main() {
  App app({.headless = true, .size = {375, 667}, .seed = 1});
  Driver driver(app);
  RegisterGames(AllGames());
  VellumoUser player;
  player.startConsentGivenAt = Clock::Get().UtcNow();
  player.Save();
  World::Get().LoadScene("Loader", BuildLoaderScene);
  driver.Expect("Cards");
  driver.Wait(10);
  fmt::print("{:<20}{:5.1f}\n", "The menu", PicturesASecond(app));
  for (const GameInfo& game : GameCatalogue()) {
    MainView::instance->StartGame(game);
    driver.Wait(10);
    fmt::print("{:<20}{:5.1f}\n", game.title.english, PicturesASecond(app));
    VellumoGameView::instance()->NoteEndReason("close");
    VellumoGameView::instance()->Exit();
    driver.Wait(3);
  }
}
