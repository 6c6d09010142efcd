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
  // Makes chance repeat itself.
  std::optional<std::uint64_t> seed{};
  // Where the app keeps what it remembers; empty is the player's own folder, and nowhere while headless.
  std::filesystem::path store{};
  // How many times faster than real time. 0 is real time in a window; headless it is as fast as the machine can.
  float speed = 0;
  bool stats = false;
  std::filesystem::path script{};

  // Throws a sentence for the person who typed them when the arguments are wrong.
  static AppSettings Parse(const std::vector<std::string>& arguments);
  static const char* Help();
};

// The running program: its window, its frames, its pauses and its end. There is one at a time.
class App final : public FrameSystem {
 public:
  explicit App(const AppSettings& settings);
  ~App() override;
  App(const App&) = delete;

  static App* Current() { return current; }

  // Frames until the window is closed, or as long as the script takes. Gives the program's exit code.
  int Run();
  // One frame. False when the app has come to its end.
  bool Frame();

  // Put aside and taken up again, as by minimising the window. What the components saved in their pause callbacks is on
  // the disk when this returns.
  void SetPaused(bool paused);
  // Somebody outside has called for the app: shows its window again. From any thread.
  static void ComeForward() { isCalled = true; }
  // After this frame.
  void Quit() { quits = true; }
  // At once: puts the app aside for the last time and saves everything.
  void End();

  // Frames in a second; 0 follows the display.
  int frameRate = 0;
  int DisplayRate() const;
  // How much time a frame takes where no real time is kept.
  double frameSeconds = 1 / 60.0;

  // Where it keeps what it remembers; empty when that is nowhere.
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

// What main does: reads the arguments, opens the app, has `build` make the first scene, and runs it.
int RunApp(int argumentCount, char** arguments, void (*build)());
