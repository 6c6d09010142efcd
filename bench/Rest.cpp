// How many new frames a second the app shows while the player is only thinking; 0 means that the screen is at rest.
// Measures the menu and then each game, ten seconds after it was opened.

#include <fmt/format.h>

#include "app/Games.h"
#include "engine/app/Driver.h"
#include "shell/gameview/VellumoGameView.h"
#include "shell/menu/MainView.h"
#include "shell/playtest/WholeApp.h"

namespace {

double PicturesASecond(App& app) {
  constexpr int SECONDS = 5;
  return double(PicturesIn(app, SECONDS)) / SECONDS;
}

}  // namespace

int main() {
  App app({.headless = true, .size = {375, 667}, .seed = 1});
  Driver driver(app);
  StartApp(AllGames());
  driver.Expect("Cards");
  driver.Wait(10);
  fmt::print("{:<20}{:5.1f}\n", "The menu", PicturesASecond(app));
  for (const GameInfo& game : GameCatalogue()) {
    MainView::instance->StartGame(game, Difficulty::Medium);
    driver.Wait(10);
    fmt::print("{:<20}{:5.1f}\n", game.title.english, PicturesASecond(app));
    VellumoGameView::instance()->NoteEndReason("close");
    VellumoGameView::instance()->Exit();
    driver.Wait(3);
  }
}
