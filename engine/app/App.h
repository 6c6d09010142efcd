#pragma once

#include <atomic>
#include <filesystem>
#include <optional>
#include <string>
#include <vector>

#include "engine/app/ColliderPicker.h"
#include "engine/core/World.h"
#include "engine/draw/Window.h"

struct AppSettings {
  bool headless = false;
  Vec2Int size{750, 1334};
  // The seed for all random numbers.
  std::optional<std::uint64_t> seed{};
  // The folder for everything that the app stores. If empty, it is the player's data folder, or none when headless.
  std::filesystem::path store{};
  // Relative to real time. 0 means real time in a window, and as fast as possible when headless.
  float speed = 0;
  bool stats = false;
  std::filesystem::path script{};

  // Throws an exception with a sentence for the user if the arguments are wrong.
  static AppSettings Parse(const std::vector<std::string>& arguments);
  static const char* Help();
};

// The running program: its window, its frames, its pauses and its end. There is only one at a time.
class App final : public FrameSystem {
 public:
  explicit App(const AppSettings& settings);
  ~App() override;
  App(const App&) = delete;

  static App* Current() { return current; }

  // Runs until the app is closed or the script has ended. Returns the program's exit code.
  int Run();
  // Runs one frame. Returns false when the app has ended.
  bool Frame();

  // Pauses or resumes the app, as when the window is minimised. Everything that the components save in their pause
  // callbacks is on the disk when this returns.
  void SetPaused(bool paused);
  // Shows the window again because something outside the app asks for it. Can be called on any thread.
  static void ComeForward() { isCalled = true; }
  // Ends the app after this frame.
  void Quit() { quits = true; }
  // Ends the app at once: pauses it for the last time and saves everything.
  void End();

  // Frames per second; 0 uses the rate of the display.
  int frameRate = 0;
  int DisplayRate() const;
  // How far each frame advances the clock when headless, unless a speed is set.
  double frameSeconds = 1 / 60.0;

  // The folder for everything that the app stores; empty if there is none.
  const std::filesystem::path& Folder() const { return folder; }

  Window& GetWindow() { return window; }
  void Draw() override;

 private:
  void ReadEvents();
  void HandleEvent(const union SDL_Event& event);
  void HandleWindowEvent(int kind);
  void AdvanceClock();
  void KeepFrameRate();
  void CountFrame(double workSeconds);
  void SaveNowAndThen();
  void KeepScreenOn();

  static inline App* current = nullptr;
  static inline std::atomic<bool> isCalled = false;

  AppSettings settings;
  std::filesystem::path folder;
  Window window;
  ColliderPicker picker;
  bool quits = false;
  bool ended = false;
  int exitCode = 0;
  double lastFlush = 0;
  double lastInput = 0;
  double lastFrame = 0;
  std::uint64_t nextFrame = 0;

  // For --stats.
  double statsSince = 0;
  int frames = 0;
  double work = 0, mostWork = 0;
};

// The body of main: reads the arguments, opens the app, builds the first scene with `build`, and runs it.
int RunApp(int argumentCount, char** arguments, void (*build)());
