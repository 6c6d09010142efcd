// Opens every game from its tile in the menu, plays it for a moment and returns to the menu, and reports the cost.
//
//   bench_tour work             the longest frame while choosing, opening, playing and leaving each game: work, waiting
//                               and uploads, but not the drawing
//   bench_tour memory           resident memory in MB
//   bench_tour pictures FOLDER  saves screenshots, to compare them with those of another version
//
// The first two open a real window: without one, the app waits for its pictures at other moments. xvfb-run provides a
// display.
//
// A second argument such as 375x667, before the folder, chooses the size of the window.

#include <SDL.h>
#include <fmt/format.h>
#include <malloc.h>

#include <fstream>

#include "app/Games.h"
#include "shell/gameview/VellumoGameView.h"
#include "shell/menu/GameDifficultyPopupView.h"
#include "shell/menu/GamesListPopupView.h"
#include "shell/playtest/WholeApp.h"
#include "shell/popups/PopupManager.h"
#include "shell/popups/TutorialPopupView.h"

namespace {

double drawing = 0;

// In ms, without the time that was spent by the driver or by other programs.
double Now() {
  std::chrono::duration<double, std::milli> now = std::chrono::steady_clock::now().time_since_epoch();
  double worked = 0, queued = 0;
  std::ifstream("/proc/thread-self/schedstat") >> worked >> queued;
  return now.count() - queued * 1e-6 - drawing;
}

// In MB. "VmRSS" is the current memory of the process, and "VmHWM" its maximum so far.
long Resident(std::string_view kind) {
  std::ifstream status("/proc/self/status");
  for (std::string line; std::getline(status, line);) {
    if (line.starts_with(kind)) return std::stol(line.substr(kind.size() + 1)) >> 10;
  }
  return 0;
}

class Tour {
 public:
  Tour(std::string_view what, Vec2Int size, std::filesystem::path folder)
      : isInWindow(what != "pictures"),
        measuresMemory(what == "memory"),
        folder(std::move(folder)),
        app({.headless = !isInWindow,
             .size = size,
             .seed = 1,
             .store = isInWindow ? StoreFolder() : "",
             .speed = isInWindow ? 8.f : 0}) {}

  void Go() {
    StartApp(AllGames());
    // Loads the driver.
    app.Frame();
    double start = 0;
    while (!IsInMenu()) start = std::max(start, Longest(0.1));
    start = std::max(start, Longest(3));
    Save("menu");
    if (measuresMemory) {
      fmt::print("In the menu {} MB, at most {}\n", Resident("VmRSS"), Resident("VmHWM"));
    } else {
      fmt::print("{:<20}{:>8}{:>8}{:>8}{:>8} ms; the start {:.1f}\n", "", "choose", "open", "play", "leave", start);
    }
    for (const GameInfo& game : GameCatalogue()) Visit(game);
    if (measuresMemory) fmt::print("After all games {} MB, at most {}\n", Resident("VmRSS"), Resident("VmHWM"));
  }

 private:
  static std::string StoreFolder() {
    std::filesystem::path folder = std::filesystem::temp_directory_path() / "vellumo-tour";
    std::filesystem::remove_all(folder);
    return folder;
  }

  static bool IsInMenu() {
    const auto& popups = PopupManager::instance;
    return popups && popups->initialized() && popups->GetPopupView<GamesListPopupView>(true) &&
           popups->IsPopupOpen<GamesListPopupView>();
  }

  // The longest frame during the next seconds.
  double Longest(double seconds) {
    double longest = 0;
    for (double end = Clock::Get().RealTime() + seconds; Clock::Get().RealTime() < end;) {
      // A high frame rate avoids pauses between the frames, which would be measured as well.
      if (!measuresMemory) app.frameRate = 100'000;
      double before = Now();
      if (!app.Frame()) std::exit(1);
      longest = std::max(longest, Now() - before);
    }
    return longest;
  }

  void Save(const std::string& name) {
    if (!folder.empty()) app.GetWindow().Capture().SavePng(folder / (name + ".png"));
  }

  void Visit(const GameInfo& game) {
    PopupManager& popups = *PopupManager::instance;
    popups.GetPopupView<GamesListPopupView>()->StartGame(game);
    double choose = Longest(1.5);
    Save(game.id + "-1-difficulty");
    popups.GetPopupView<GameDifficultyPopupView>()->OnPlayButtonClicked();
    double open = Longest(1.5);
    if (popups.IsPopupOpen<TutorialPopupView>()) {
      Save(game.id + "-2-tutorial");
      popups.GetPopupView<TutorialPopupView>()->ClosePressed();
    }
    open = std::max(open, Longest(3));
    double play = Longest(3);
    Save(game.id + "-3-game");
    VellumoGameView::instance()->NoteEndReason("close");
    VellumoGameView::instance()->Exit();
    double leave = Longest(3);
    if (measuresMemory) {
      fmt::print("{:<20}{:8} MB, at most {} so far\n", game.title.english, Resident("VmRSS"), Resident("VmHWM"));
    } else {
      fmt::print("{:<20}{:8.1f}{:8.1f}{:8.1f}{:8.1f}\n", game.title.english, choose, open, play, leave);
    }
  }

  bool isInWindow, measuresMemory;
  std::filesystem::path folder;
  App app;
};

}  // namespace

// Wraps the library's function, which does all the drawing that was requested before.
extern "C" {
void __real_SDL_RenderPresent(SDL_Renderer* renderer);
void __wrap_SDL_RenderPresent(SDL_Renderer* renderer) {
  double before = Now();
  __real_SDL_RenderPresent(renderer);
  drawing += Now() - before;
}
}

int main(int count, char** words) {
  std::string_view what = count > 1 ? words[1] : "work";
  // RunApp, which this program does without, sets the same threshold.
  mallopt(M_MMAP_THRESHOLD, 1 << 20);
  Vec2Int size{570, 1015};
  if (count > 2 && std::isdigit(words[2][0])) {
    size.x = std::stoi(words[2]);
    size.y = std::stoi(std::string(words[2]).substr(std::string(words[2]).find('x') + 1));
  }
  std::filesystem::path folder = what == "pictures" && count > 2 ? words[count - 1] : "";
  if (!folder.empty()) std::filesystem::create_directories(folder);
  Tour(what, size, folder).Go();
}
