/*
 * Plays the app as a person would, with fingers, keys and a look at the texts on the screen. A
 * script is split into lines, and each step feeds Input and runs frames until its effect or its
 * time has passed. Waiting always goes through Driver::Frame, which throws once the app has ended.
 * A finger must be pressed before it can be moved or released. Places are in units of 750 x 1334
 * from the upper left, while the app's pixels count upwards from the bottom.
 */
#include "engine/app/Driver.h"

#include <fmt/format.h>

#include <cmath>
#include <fstream>
#include <functional>
#include <map>
#include <sstream>

#include "engine/app/ScreenReader.h"
#include "engine/base/Text.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Overlay.h"

namespace {

// How long a person looks for something before giving up, in seconds.
constexpr double PATIENCE = 10;
// Far from the ids that the system gives to real fingers.
constexpr std::int64_t FIRST_FINGER = -1000;

// The smaller ratio counts, so that 750 x 1334 units fit into a window of any shape: 1500 x 2001
// pixels give min(2, 1.5) = 1.5.
float PixelsPerUnit() {
  Vec2 screen = Screen::Get().Size();
  return std::min(screen.x / 750, screen.y / 1334);
}

// On a screen of 750 x 1334 pixels, the place 375 900 is the pixel 375 434. ToPlace is the exact
// reverse and must change along with this.
Vec2 ToPixel(Vec2 place) {
  Vec2 pixels = place * PixelsPerUnit();
  return {pixels.x, Screen::Get().Size().y - pixels.y};
}

Vec2 ToPlace(Vec2 pixel) { return Vec2{pixel.x, Screen::Get().Size().y - pixel.y} / PixelsPerUnit(); }

}  // namespace

// ---- Time ----

void Driver::Frame() {
  if (!app.Frame()) throw Failure("The app ended before the script did");
}

// Runs one frame at least, even for 0 seconds. The small tolerance keeps rounding errors in the
// summed frame times from costing an extra frame.
void Driver::Wait(double seconds) {
  double end = Clock::Get().RealTime() + seconds;
  do {
    Frame();
  } while (Clock::Get().RealTime() < end - 1e-6);
}

// Passes the same time in fewer frames where frameSeconds drives the clock: 10 seconds take about
// 30 frames instead of 600.
void Driver::Skip(double seconds) {
  // This is the longest frame that the clock allows.
  double before = std::exchange(app.frameSeconds, 1 / 3.0);
  Wait(seconds);
  app.frameSeconds = before;
}

template <class Condition>
bool Driver::WaitFor(Condition condition) {
  double end = Clock::Get().RealTime() + PATIENCE;
  // The condition is tested before the first frame, so nothing is waited for if it already holds,
  // and once more after the last frame.
  while (!condition()) {
    if (Clock::Get().RealTime() > end) return false;
    Frame();
  }
  return true;
}

// ---- Fingers and keys ----

void Driver::Press(int finger, Vec2 place) {
  // A finger has one entry at most, so pressing it again replaces its old place.
  std::erase_if(fingers, [&](const Finger& f) { return f.number == finger; });
  fingers.push_back({finger, place});
  Input::Get().Press(FIRST_FINGER - finger, ToPixel(place));
  Frame();
}

void Driver::Move(int finger, Vec2 place, double seconds) {
  auto found = std::ranges::find(fingers, finger, &Finger::number);
  if (found == fingers.end()) throw Failure(fmt::format("Finger {} is not down", finger));
  Vec2 from = found->place;
  double start = Clock::Get().RealTime();
  for (float part = 0; part < 1;) {
    // Counts the coming frame as well, so that the first step already moves the finger: with 0.2
    // seconds it covers a twelfth of the way. If no time is given, part is 1 at once, which also
    // avoids dividing by 0.
    double passed = Clock::Get().RealTime() - start + 1 / 60.0;
    part = seconds > passed ? float(passed / seconds) : 1;
    Input::Get().Move(FIRST_FINGER - finger, ToPixel(Lerp(from, place, part)));
    Frame();
  }
  // Release lifts the finger at this place, and a further Move starts from it.
  found->place = place;
}

void Driver::Release(int finger) {
  auto found = std::ranges::find(fingers, finger, &Finger::number);
  if (found == fingers.end()) throw Failure(fmt::format("Finger {} is not down", finger));
  Input::Get().Release(FIRST_FINGER - finger, ToPixel(found->place));
  fingers.erase(found);
  Frame();
}

void Driver::Tap(Vec2 place) {
  Press(0, place);
  Wait(0.05);
  Release(0);
}

void Driver::Tap(std::string_view element) {
  std::optional<Vec2> pixel;
  // The pixel is looked up anew for each attempt, so an element that slides in is tapped where it
  // was last found.
  auto hasSeenIt = [&] { return (pixel = FindOnScreen(element)) && HurriedTouches::Get().IsTimeFor(*pixel); };
  if (!WaitFor(hasSeenIt)) {
    Fail(fmt::format("There is no \"{}\" to tap", element));
  }
  Tap(ToPlace(*pixel));
}

void Driver::Drag(Vec2 from, Vec2 to, double seconds) {
  Press(0, from);
  Move(0, to, seconds);
  Release(0);
}

void Driver::PressKey(Key key) {
  Input::Get().KeyDown(key);
  // The components get one frame with the key down and another after it was released.
  Frame();
  Input::Get().KeyUp(key);
  Frame();
}

// ---- Eyes ----

bool Driver::Sees(std::string_view text) const {
  // Part of a text is enough: "Play" is also seen in "Play again".
  return std::ranges::any_of(ReadScreen(), [&](const ReadText& read) { return read.text.find(text) != text.npos; });
}

void Driver::Expect(std::string_view text) {
  if (!WaitFor([&] { return Sees(text); })) Fail(fmt::format("\"{}\" is not to be seen", text));
}

void Driver::Shoot(const std::filesystem::path& file) {
  if (file.has_parent_path()) std::filesystem::create_directories(file.parent_path());
  app.GetWindow().Capture().SavePng(file.string());
}

std::string Driver::Describe() const {
  std::string all;
  for (const ReadText& read : ReadScreen()) {
    // Places are printed in the units of the script, so they can be copied into a tap step.
    Vec2 place = ToPlace(read.pixel);
    all += fmt::format("  {:.0f} {:.0f} \"{}\"\n", place.x, place.y, read.text);
  }
  return all.empty() ? "  no text\n" : all;
}

void Driver::Fail(std::string_view what) const {
  throw Failure(fmt::format("{}. On the screen:\n{}", what, Describe()));
}

// ---- Scripts ----

const char* Driver::ScriptHelp() {
  return "wait 1.5              let seconds pass\n"
         "tap 375 900           touch a place, in units of 750 x 1334 from the upper left\n"
         "tap \"Play\"            touch what shows this text, or has this name\n"
         "drag 100 900 600 900 0.4   move a finger, in so many seconds\n"
         "press 1 375 900       put down finger 1; move 1 400 950 0.2 and release 1 go on with it\n"
         "key Escape            also Enter, Backspace, Space, Tab, Left, Right, Up, Down, a, b, c ...\n"
         "shot menu.png         save a picture of the screen\n"
         "expect \"Well done!\"   fail unless this is to be seen\n"
         "quit                  end the app\n";
}

namespace {

// The words of a step. Quoted words may contain spaces.
class Words {
 public:
  explicit Words(std::string_view line) {
    std::istringstream in{std::string(line)};
    char first = 0;
    while (in >> std::ws && in.get(first)) {
      // Only a # at the start of a word begins a comment; inside a word or quotes it is an
      // ordinary character.
      if (first == '#') break;
      std::string word;
      if (first == '"') {
        // With a closing quote, reading stops there without touching the end of the line, even if
        // the quote is its last character. Reaching the end therefore means that the quote is
        // missing.
        if (!std::getline(in, word, '"') || in.eof()) throw std::invalid_argument("A quote is not closed");
        hasQuote = true;
      } else {
        in.unget();
        in >> word;
      }
      words.push_back(std::move(word));
    }
  }

  bool HasQuote() const { return hasQuote; }
  std::size_t Left() const { return words.size() - next; }
  std::string Text() {
    if (next == words.size()) throw std::invalid_argument("Something is missing");
    return words[next++];
  }
  float Number() {
    std::string word = Text();
    std::istringstream in(word);
    float number = 0;
    // The whole word must be a number: "1.5x" leaves an x behind and is refused.
    if (!(in >> number) || in.peek() != EOF || !std::isfinite(number)) {
      throw std::invalid_argument(fmt::format("\"{}\" is no number", word));
    }
    return number;
  }
  Vec2 Place() {
    float x = Number();
    return {x, Number()};
  }

 private:
  std::vector<std::string> words;
  std::size_t next = 0;
  bool hasQuote = false;
};

Key ParseKey(const std::string& name) {
  static const std::map<std::string, Key> keys{
      {"Escape", Key::Escape}, {"Enter", Key::Enter}, {"Backspace", Key::Backspace},
      {"Space", Key::Space},   {"Tab", Key::Tab},     {"Left", Key::Left},
      {"Right", Key::Right},   {"Up", Key::Up},       {"Down", Key::Down}};
  if (auto key = keys.find(name); key != keys.end()) return key->second;
  // Upper and lower case give the same key, and digits work too.
  if (name.size() == 1) return Key(std::tolower(name[0]));
  throw std::invalid_argument(fmt::format("There is no key \"{}\"", name));
}

}  // namespace

void Driver::RunStep(std::string_view line) {
  Words words(line);
  if (words.Left() == 0) return;
  std::string step = words.Text();
  if (step == "wait") {
    Wait(words.Number());
  } else if (step == "tap") {
    // A single word is the name or text of an element even without quotes. Two unquoted words are
    // a place.
    if (words.HasQuote() || words.Left() == 1) {
      Tap(words.Text());
    } else {
      Tap(words.Place());
    }
  } else if (step == "drag") {
    Vec2 from = words.Place(), to = words.Place();
    Drag(from, to, words.Left() ? words.Number() : 0.3);
  } else if (step == "press") {
    int finger = int(words.Number());
    Press(finger, words.Place());
  } else if (step == "move") {
    int finger = int(words.Number());
    Vec2 place = words.Place();
    Move(finger, place, words.Left() ? words.Number() : 0);
  } else if (step == "release") {
    Release(int(words.Number()));
  } else if (step == "key") {
    PressKey(ParseKey(words.Text()));
  } else if (step == "shot") {
    Shoot(words.Text());
  } else if (step == "expect") {
    Expect(words.Text());
  } else if (step == "quit") {
    app.Quit();
    // Calls the app directly, as Driver::Frame would treat the intended end as a failure. Later
    // steps that need a frame still fail.
    app.Frame();
  } else {
    throw std::invalid_argument(fmt::format("There is no step \"{}\". Steps are:\n{}", step, ScriptHelp()));
  }
  // This is only noticed after the step has been carried out.
  if (words.Left()) throw std::invalid_argument(fmt::format("\"{}\" is too much", words.Text()));
}

void Driver::Run(std::string_view script) {
  int number = 0;
  for (std::string_view line : Split(script, '\n')) {
    ++number;
    try {
      // Counted anew for each step, so an error from before the script isn't blamed on its first
      // line.
      int faults = EngineLog::FaultCount();
      RunStep(line);
      if (EngineLog::FaultCount() > faults) throw Failure("An error was logged");
    } catch (const std::exception& error) {
      // Wrong words, failed steps and logged errors all end the script here, with the line's
      // number. Empty lines and comments are counted too, so it matches what an editor shows.
      throw Failure(fmt::format("Line {}, {}: {}", number, Trim(line), error.what()));
    }
  }
}

void Driver::RunFile(const std::filesystem::path& file) {
  std::ifstream in(file);
  if (!in) throw Failure(fmt::format("The script {} cannot be read", file.string()));
  Run(std::string(std::istreambuf_iterator(in), {}));
}
