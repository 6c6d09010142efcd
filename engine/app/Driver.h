#pragma once

#include <filesystem>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/app/App.h"
#include "engine/input/Input.h"

// Uses the app as a person does, for scripts and tests: it touches what it sees, and time passes meanwhile.
//
// Places are canvas units from the upper left corner of the screen, as one measures them in a mock-up of 750 x 1334.
// Elements are named by the text they show, or else by the name of their object. A step that needs one waits for it as
// long as a patient person would. A step that cannot be done throws, and says what was on the screen.
class Driver {
 public:
  class Failure : public std::runtime_error {
    using std::runtime_error::runtime_error;
  };

  explicit Driver(App& app) : app(app) {}

  void Wait(double seconds);
  // The same in few long frames: an hour takes some milliseconds.
  void Skip(double seconds);
  void Tap(Vec2 place);
  void Tap(std::string_view element);
  void Drag(Vec2 from, Vec2 to, double seconds = 0.3);
  void PressKey(Key key);

  // Several fingers, numbered as you like. A move takes some time, as a press and a release take a frame.
  void Press(int finger, Vec2 place);
  void Move(int finger, Vec2 place, double seconds = 0);
  void Release(int finger);

  // Whether a text is to be seen right now, perhaps as a part of a longer one.
  bool Sees(std::string_view text) const;
  void Expect(std::string_view text);
  // Saves what the screen shows.
  void Shoot(const std::filesystem::path& file);
  // All texts that can be read, from top to bottom.
  std::string Describe() const;

  // One step on each line; "#" begins a remark. ScriptHelp lists the steps. A step also fails when the app logs an
  // error meanwhile.
  void Run(std::string_view script);
  void RunFile(const std::filesystem::path& file);
  static const char* ScriptHelp();

 private:
  struct Finger {
    int number;
    Vec2 place;
  };

  void Frame();
  void RunStep(std::string_view line);
  template <class Condition>
  bool WaitFor(Condition condition);
  [[noreturn]] void Fail(std::string_view what) const;

  App& app;
  std::vector<Finger> fingers;
};
