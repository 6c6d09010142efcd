#include "engine/app/App.h"

#include <SDL.h>
#include <fcntl.h>
#include <fmt/format.h>
#include <malloc.h>
#include <time.h>
#include <unistd.h>

#include <charconv>
#include <csignal>
#include <fstream>
#include <iostream>

#include "engine/app/Driver.h"
#include "engine/base/Random.h"
#include "engine/base/Resources.h"
#include "engine/base/Store.h"
#include "engine/draw/InnerWindow.h"
#include "engine/draw/Screen.h"
#include "engine/input/Input.h"
#include "engine/sound/Mixer.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Overlay.h"

// ---- Arguments ----

namespace {

template <class Number>
Number ParseNumber(std::string_view text, std::string_view option) {
  Number number{};
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size()) {
    throw std::invalid_argument(fmt::format("{} needs a number, not \"{}\"", option, text));
  }
  return number;
}

Vec2Int ParseSize(std::string_view text) {
  std::size_t x = text.find('x');
  if (x == text.npos)
    throw std::invalid_argument(fmt::format("--size needs width x height such as 750x1334, not \"{}\"", text));
  Vec2Int size{ParseNumber<int>(text.substr(0, x), "--size"), ParseNumber<int>(text.substr(x + 1), "--size")};
  if (size.x < 1 || size.y < 1 || size.x > 16384 || size.y > 16384) {
    throw std::invalid_argument(fmt::format("No window can have the size {}", text));
  }
  return size;
}

}  // namespace

const char* AppSettings::Help() {
  return "  --size 750x1334   size of the window in pixels\n"
         "  --store DIR       keep settings and saved games there\n"
         "  --seed NUMBER     make chance repeat itself\n"
         "  --speed NUMBER    play that many times faster\n"
         "  --headless        draw into memory, with no display\n"
         "  --script FILE     do what the file says, then end\n"
         "  --stats           print frame times, draw calls, objects and memory every second\n";
}

AppSettings AppSettings::Parse(const std::vector<std::string>& arguments) {
  AppSettings settings;
  for (std::size_t i = 0; i < arguments.size(); ++i) {
    const std::string& option = arguments[i];
    auto value = [&]() -> const std::string& {
      if (i + 1 == arguments.size()) throw std::invalid_argument(option + " needs a value");
      return arguments[++i];
    };
    if (option == "--headless") {
      settings.headless = true;
    } else if (option == "--stats") {
      settings.stats = true;
    } else if (option == "--size") {
      settings.size = ParseSize(value());
    } else if (option == "--seed") {
      settings.seed = ParseNumber<std::uint64_t>(value(), option);
    } else if (option == "--speed") {
      settings.speed = ParseNumber<float>(value(), option);
      if (!(settings.speed > 0 && settings.speed <= 1000)) throw std::invalid_argument("--speed goes up to 1000");
    } else if (option == "--store") {
      settings.store = value();
    } else if (option == "--script") {
      settings.script = value();
    } else {
      throw std::invalid_argument(fmt::format("There is no option \"{}\"", option));
    }
  }
  return settings;
}

// ---- Start and end ----

namespace {

volatile std::sig_atomic_t hungUp = 0;

// The terminal that started the app was closed.
void OnHangUp(int) { hungUp = 1; }

}  // namespace

App::App(const AppSettings& settings)
    : settings(settings), window({.size = settings.size, .headless = settings.headless}) {
  current = this;
  // SDL must not turn touches into mouse events, or the reverse.
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
  SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
  // The click that activates the window also counts as a click on whatever is under it.
  SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
  // Games use keys and not text. During text input, input methods, as for Korean or Vietnamese, intercept the letters.
  SDL_StopTextInput();

  if (settings.seed) Random::RepeatRun(*settings.seed);
  folder = settings.store;
  if (folder.empty() && !settings.headless) {
    if (char* path = SDL_GetPrefPath("", "Vellumo")) {
      folder = path;
      SDL_free(path);
    }
  }
  if (!folder.empty()) {
    Store::Get().Open(folder / "store");
  } else if (!settings.headless) {
    EngineLog::Error(std::string("No folder to remember anything in: ") + SDL_GetError());
  }

  if (!settings.headless) {
    std::signal(SIGHUP, OnHangUp);
    // If a program that reads the log ends, the app must not end with it before everything is saved.
    std::signal(SIGPIPE, [](int) {});
    WhenDisplayIsLost([] {
      if (App* app = App::Current()) app->End();
      // The app may have been closing already, for example because the user logs out.
      Store::Get().FlushAndWait();
    });
  }

  if ((settings.headless || settings.speed > 0) && !Clock::Get().IsDrivenByHand()) {
    Clock::Get().DriveByHand(Clock::Get().UtcNow());
  }
  window.ReadSize();
  EventSystem& events = EventSystem::Get();
  events.worldPicker = &picker;
  HurriedTouches::Get().Clear();
  Input::Get().filter = &HurriedTouches::Get();
  World::Get().AddSystem(Input::Get());
  World::Get().AddSystem(events);
  World::Get().AddSystem(*this);
}

App::~App() {
  End();
  World::Get().RemoveSystem(*this);
  World::Get().RemoveSystem(EventSystem::Get());
  World::Get().RemoveSystem(Input::Get());
  EventSystem::Get().worldPicker = nullptr;
  Input::Get().Clear();
  current = nullptr;
}

void App::SetPaused(bool paused) {
  if (paused == World::Get().IsPaused()) return;
  if (paused) Input::Get().CancelTouches();
  World::Get().SetPaused(paused);
  Mixer::Get().SetPaused(paused);
  if (paused) Store::Get().FlushAndWait();
  KeepScreenOn();
}

// Players may think for several minutes, but an app that was left open must not keep the computer unlocked.
void App::KeepScreenOn() {
  constexpr double SECONDS_TO_THINK = 300;
  bool isPlayed = !World::Get().IsPaused() && Clock::Get().RealTime() - lastInput < SECONDS_TO_THINK;
  isPlayed ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
}

void App::End() {
  if (std::exchange(ended, true)) return;
  SetPaused(true);
  World::Get().Quit();
  Mixer::Get().CloseDevice();
  Mixer::Get().SetPaused(false);
  bool hadNoFolder = folder.empty() && !settings.headless;
  if (Store::Get().FlushAndWait() && !hadNoFolder) return;
  std::cerr << fmt::format("What you played could not be saved in {}. Is the disk full, or the folder write-protected?",
                           hadNoFolder ? "your home folder" : folder.string())
            << std::endl;
  exitCode = 1;
}

int App::Run() {
  // The sound device is only opened after the first picture is on the screen, so as not to delay it.
  bool goesOn = Frame();
  // If the clock doesn't run in real time, sounds advance with the frames instead.
  if (goesOn && !Clock::Get().IsDrivenByHand()) Mixer::Get().OpenDevice();
  if (settings.script.empty()) {
    while (Frame()) {
    }
  } else {
    try {
      Driver(*this).RunFile(settings.script);
    } catch (const std::exception& error) {
      std::cerr << error.what() << std::endl;
      exitCode = 1;
    }
  }
  End();
  // Errors during the start and the end count as well, although they belong to no step of the script.
  if (!settings.script.empty() && EngineLog::FaultCount() > 0) exitCode = 1;
  return exitCode;
}

int RunApp(int argumentCount, char** arguments, void (*build)()) {
  // If the app was started with one of the standard streams closed, the log would be written to whatever is opened
  // next, such as the display.
  for (int stream : {STDIN_FILENO, STDOUT_FILENO, STDERR_FILENO}) {
    if (fcntl(stream, F_GETFD) < 0) open("/dev/null", O_RDWR);
  }
  // Large blocks, such as textures, are returned to the system as soon as they are freed. By default the library keeps
  // more and more of them after it has seen a few come and go.
  constexpr int LARGE_BLOCK = 1 << 20;
  mallopt(M_MMAP_THRESHOLD, LARGE_BLOCK);
  std::vector<std::string> words(arguments + 1, arguments + argumentCount);
  if (std::ranges::count(words, "--help")) {
    std::cout << AppSettings::Help() << "\nSteps of a script, one on each line:\n" << Driver::ScriptHelp();
    return 0;
  }
  try {
    if (!std::filesystem::is_directory(Resources::Folder())) {
      throw std::runtime_error("The folder \"data\", which belongs beside the program, is missing: " +
                               Resources::Folder().string());
    }
    App app(AppSettings::Parse(words));
    build();
    return app.Run();
  } catch (const std::exception& error) {
    std::cerr << error.what() << std::endl;
    return 2;
  }
}

// ---- Frames ----

bool App::Frame() {
  if (ended) return false;
  if (isCalled.exchange(false)) window.ComeForward();
  ReadEvents();
  // A headless app is only paused by tests, which also decide when it continues.
  while (World::Get().IsPaused() && !quits && !hungUp && !settings.headless) {
    // Waits with a time limit, as a signal that ends the program doesn't end the wait.
    SDL_Event event;
    if (SDL_WaitEventTimeout(&event, 250)) HandleEvent(event);
    if (isCalled.exchange(false)) window.ComeForward();
  }
  if (quits || hungUp) {
    End();
    return false;
  }
  window.ReadSize();
  AdvanceClock();
  SaveNowAndThen();

  // Measures processor time, so that waiting for the display doesn't count as work.
  timespec before, after;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &before);
  World::Get().Frame();
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &after);
  if (settings.stats) CountFrame(double(after.tv_sec - before.tv_sec) + double(after.tv_nsec - before.tv_nsec) * 1e-9);

  // The screen saver is set after the frame, as the desktop may be slow to answer, which must not delay the first
  // picture.
  KeepScreenOn();
  KeepFrameRate();
  return true;
}

// Code that stores something doesn't have to flush it itself: a crash costs the player a second at most.
void App::SaveNowAndThen() {
  constexpr double SECONDS_BETWEEN_FLUSHES = 1;
  double now = Clock::Get().RealTime();
  if (now - lastFlush < SECONDS_BETWEEN_FLUSHES) return;
  lastFlush = now;
  Store::Get().Flush();
}

void App::Draw() {
  // Headless frames are only drawn to be captured or measured.
  if (!settings.headless || settings.stats) window.ShowFrame();
}

void App::AdvanceClock() {
  Clock& clock = Clock::Get();
  if (!clock.IsDrivenByHand()) return;
  if (settings.speed == 0) {
    clock.Advance(frameSeconds);
    return;
  }
  double now = double(SDL_GetTicks64()) / 1000;
  if (lastFrame > 0) clock.Advance((now - lastFrame) * settings.speed);
  lastFrame = now;
}

int App::DisplayRate() const {
  SDL_DisplayMode mode;
  bool isKnown = SDL_GetWindowDisplayMode(window.Handle(), &mode) == 0 && mode.refresh_rate > 0;
  return isKnown ? mode.refresh_rate : 60;
}

void App::KeepFrameRate() {
  if (settings.headless && settings.speed == 0) return;
  // Showing a frame should wait for the display, but some drivers don't. The rate is slightly higher than that of the
  // display, so that this never waits if they do.
  int rate = frameRate > 0 ? frameRate : settings.headless ? 60 : DisplayRate() * 11 / 10;
  std::uint64_t now = SDL_GetPerformanceCounter(), second = SDL_GetPerformanceFrequency();
  if (nextFrame > now) SDL_Delay(std::uint32_t((nextFrame - now) * 1000 / second));
  // A late frame doesn't delay the following ones, unless it is late by more than one frame.
  nextFrame = std::max(nextFrame + second / std::uint64_t(rate), now);
}

void App::CountFrame(double seconds) {
  ++frames;
  work += seconds;
  mostWork = std::max(mostWork, seconds);
  double now = double(SDL_GetTicks64()) / 1000;
  if (now - statsSince < 1) return;
  long pages = 0;
  std::ifstream("/proc/self/statm") >> pages >> pages;
  // The figures are not written to the log, as that may leave out plain entries.
  std::cout << fmt::format("{:.0f} frames/s, {:.2f} ms each, {:.2f} at most, {} draw calls, {} objects, {} MB",
                           frames / (now - statsSince), work * 1000 / frames, mostWork * 1000, window.DrawCalls(),
                           World::Get().ObjectCount(), pages * sysconf(_SC_PAGESIZE) >> 20)
            << std::endl;
  statsSince = now;
  frames = 0;
  work = mostWork = 0;
}

// ---- The system's events ----

namespace {

// Fingers that went down in the play area are kept inside it. Those that go down beside it are ignored.
void Press(std::int64_t finger, Vec2 pointer) {
  Vec2 pixel = Screen::Get().FromWindow(pointer), size = Screen::Get().Size();
  if (Rect{0, 0, size.x, size.y}.Contains(pixel)) Input::Get().Press(finger, pixel);
}
Vec2 PointerToPixel(Vec2 pointer) {
  Vec2 pixel = Screen::Get().FromWindow(pointer), size = Screen::Get().Size();
  return {std::clamp(pixel.x, 0.f, size.x - 1), std::clamp(pixel.y, 0.f, size.y - 1)};
}

std::optional<std::int64_t> ToSource(int mouseButton) {
  switch (mouseButton) {
    case SDL_BUTTON_LEFT:
      return Input::MOUSE;
    case SDL_BUTTON_RIGHT:
      return Input::RIGHT_BUTTON;
    case SDL_BUTTON_MIDDLE:
      return Input::MIDDLE_BUTTON;
    default:
      return std::nullopt;
  }
}

std::optional<Key> ToKey(const SDL_Keysym& pressed) {
  // Digits are recognised by the position of their keys, as they need Shift on French keyboards. Those of the numeric
  // pad count as well.
  constexpr std::string_view DIGITS = "1234567890";
  for (int row : {SDL_SCANCODE_1, SDL_SCANCODE_KP_1}) {
    std::size_t digit = pressed.scancode - row;
    if (digit < DIGITS.size()) return Key(DIGITS[digit]);
  }
  switch (pressed.sym) {
    case SDLK_LEFT:
      return Key::Left;
    case SDLK_RIGHT:
      return Key::Right;
    case SDLK_UP:
      return Key::Up;
    case SDLK_DOWN:
      return Key::Down;
    case SDLK_KP_ENTER:
      return Key::Enter;
    case SDLK_AC_BACK:
      return Key::Escape;
    default:
      // This includes letters with accents, such as ü, whose codes are also below 256.
      return pressed.sym < 256 ? std::optional(Key(pressed.sym)) : std::nullopt;
  }
}

// French keyboards have some letters on the digit keys. Both are reported, and each game uses what it needs.
std::optional<Key> ToLetterOnDigit(SDL_Scancode pressed) {
  if (SDL_GetKeyFromScancode(SDL_SCANCODE_Q) != SDLK_a) return std::nullopt;
  switch (pressed) {
    case SDL_SCANCODE_2:
      return Key(U'é');
    case SDL_SCANCODE_7:
      return Key(U'è');
    case SDL_SCANCODE_9:
      return Key(U'ç');
    case SDL_SCANCODE_0:
      return Key(U'à');
    default:
      return std::nullopt;
  }
}

}  // namespace

void App::ReadEvents() {
  SDL_Event event;
  while (SDL_PollEvent(&event)) HandleEvent(event);
}

void App::HandleEvent(const SDL_Event& event) {
  // Counts keys, the mouse and fingers as input. The mouse also sends an event when a window above has been closed,
  // though nobody moved it.
  bool isStill = event.type == SDL_MOUSEMOTION && event.motion.xrel == 0 && event.motion.yrel == 0;
  if (event.type >= SDL_KEYDOWN && event.type <= SDL_FINGERMOTION && !isStill) lastInput = Clock::Get().RealTime();
  Input& input = Input::Get();
  switch (event.type) {
    // Sent when the window is closed, and for signals that ask the program to end.
    case SDL_QUIT:
    case SDL_APP_TERMINATING:
      Quit();
      break;
    case SDL_APP_WILLENTERBACKGROUND:
      SetPaused(true);
      break;
    case SDL_APP_DIDENTERFOREGROUND:
      SetPaused(false);
      break;
    case SDL_RENDER_TARGETS_RESET:
    case SDL_RENDER_DEVICE_RESET:
      window.ForgetFrame();
      break;
    case SDL_WINDOWEVENT:
      // If the window was uncovered, resized or moved to another display, the system may have lost the last frame.
      window.ForgetFrame();
      HandleWindowEvent(event.window.event);
      break;

    case SDL_MOUSEMOTION:
      input.Move(Input::MOUSE, PointerToPixel({float(event.motion.x), float(event.motion.y)}));
      break;
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP: {
      std::optional<std::int64_t> button = ToSource(event.button.button);
      if (!button) break;
      Vec2 pointer{float(event.button.x), float(event.button.y)};
      if (event.type == SDL_MOUSEBUTTONDOWN) {
        Press(*button, pointer);
      } else {
        input.Release(*button, PointerToPixel(pointer));
      }
      break;
    }
    case SDL_MOUSEWHEEL:
      input.TurnWheel({event.wheel.preciseX, event.wheel.preciseY});
      break;

    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP: {
      int width = 0, height = 0;
      SDL_GetWindowSize(window.Handle(), &width, &height);
      Vec2 pointer{event.tfinger.x * float(width), event.tfinger.y * float(height)};
      std::int64_t finger = event.tfinger.fingerId;
      if (event.type == SDL_FINGERDOWN) Press(finger, pointer);
      if (event.type == SDL_FINGERMOTION) input.Move(finger, PointerToPixel(pointer));
      if (event.type == SDL_FINGERUP) input.Release(finger, PointerToPixel(pointer));
      break;
    }

    case SDL_KEYDOWN:
    case SDL_KEYUP: {
      const SDL_Keysym& pressed = event.key.keysym;
      // Keys pressed together with these are shortcuts, and the app has none.
      constexpr int SHORTCUT = KMOD_CTRL | KMOD_ALT | KMOD_GUI;
      bool isDown = event.type == SDL_KEYDOWN;
      if (event.key.repeat || (isDown && pressed.mod & SHORTCUT)) break;
      for (std::optional<Key> key : {ToKey(pressed), ToLetterOnDigit(pressed.scancode)}) {
        if (key) isDown ? input.KeyDown(*key) : input.KeyUp(*key);
      }
      break;
    }
  }
}

void App::HandleWindowEvent(int kind) {
  switch (kind) {
    case SDL_WINDOWEVENT_MINIMIZED:
    case SDL_WINDOWEVENT_HIDDEN:
      SetPaused(true);
      break;
    case SDL_WINDOWEVENT_RESTORED:
    case SDL_WINDOWEVENT_SHOWN:
      SetPaused(false);
      break;
    case SDL_WINDOWEVENT_CLOSE:
      // SDL_QUIT is only sent when the last window is closed, and there may be an inner one.
      Quit();
      break;
    case SDL_WINDOWEVENT_FOCUS_LOST:
      Input::Get().CancelTouches();
      break;
  }
}
