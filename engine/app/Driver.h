#pragma once

#include <filesystem>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/app/App.h"
#include "engine/input/Input.h"

// Uses the app as a person would, for scripts and tests: it only touches what is visible, and time passes meanwhile.
//
// Positions are in canvas units from the upper left corner of the screen, as measured in a mock-up of 750 x 1334.
// Elements are identified by the text that they show, or else by the name of their object. A step that needs an element
// waits for it as long as a patient person would. If the element doesn't appear, the step throws an exception that
// describes the screen.
class Driver {
 public:
  class Failure : public std::runtime_error {
    using std::runtime_error::runtime_error;
  };

  explicit Driver(App& app) : app(app) {}

  void Wait(double seconds);
  // The same with fewer and longer frames, so that even an hour passes quickly.
  void Skip(double seconds);
  void Tap(Vec2 place);
  void Tap(std::string_view element);
  void Drag(Vec2 from, Vec2 to, double seconds = 0.3);
  void PressKey(Key key);

  // For several fingers, with any numbers except 0, which Tap and Drag use. A press and a release take a frame each, a
  // move as long as given.
  void Press(int finger, Vec2 place);
  void Move(int finger, Vec2 place, double seconds = 0);
  void Release(int finger);

  // Whether a text is visible right now, perhaps as part of a longer one.
  bool Sees(std::string_view text) const;
  void Expect(std::string_view text);
  // Saves a screenshot.
  void Shoot(const std::filesystem::path& file);
  // All visible texts, from top to bottom.
  std::string Describe() const;

  // Runs a script with one step per line; "#" starts a comment. ScriptHelp lists the steps. A step also fails if the
  // app logs an error.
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
