#include "engine/input/Input.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

namespace {

// Plays the events between the frames, with "/" for a frame, and records the touches of each frame.
// p, m, r: press, move, release of finger 1 at x 10, 20, 30 ...; capitals: the same for finger 2; c: cancels all.
// k: a key goes down.
std::string Play(std::string_view events) {
  Input input;
  std::string seen;
  float x = 0;
  for (char event : events) {
    if (event == '/') {
      input.ReadInput();
      for (const Touch& touch : input.Touches()) {
        seen += fmt::format("{}{}{} ", touch.finger, "bmsec"[int(touch.phase)], touch.position.x);
      }
      if (!input.KeysDown().empty()) seen += "k ";
      const PrimaryPointer& primary = input.Primary();
      seen += fmt::format("{}{}/",
                          primary.wentDown ? "d"
                          : primary.wentUp ? "u"
                          : primary.isHeld ? "h"
                                           : "-",
                          primary.position.x);
      continue;
    }
    x += 10;
    std::int64_t finger = std::isupper(event) ? 2 : 1;
    switch (std::tolower(event)) {
      case 'p':
        input.Press(finger, {x, 0});
        break;
      case 'm':
        input.Move(finger, {x, 0});
        break;
      case 'r':
        input.Release(finger, {x, 0});
        break;
      case 'c':
        input.CancelTouches();
        break;
      case 'k':
        input.KeyDown(Key('k'));
        break;
    }
  }
  return seen;
}

}  // namespace

TEST(Input, TouchesOfEachFrame) {
  struct Case {
    const char *events, *frames;
  };
  for (auto [events, frames] : std::initializer_list<Case>{
           {"p/mm/m/r//", "0b10 d10/0m30 h30/0m40 h40/0e50 u50/-50/"},
           // A tap between two frames is spread over two frames, a double tap over four.
           {"pr///", "0b10 d10/0e20 u20/-20/"},
           {"prpr/////", "0b10 d10/0e20 u20/0b30 d30/0e40 u40/-40/"},
           {"pmr//", "0b10 d10/0e30 u30/"},
           // The lowest free number is reused; the second finger never becomes the primary pointer.
           {"p/P/r/p/", "0b10 d10/0s10 1b20 h10/0e30 1s20 u30/1s20 0b40 d40/"},
           {"p/m/c//", "0b10 d10/0m20 h20/0c20 u20/-20/"},
           // A tap that no frame has seen yet is dropped.
           {"prc///", "-0/-0/-0/"},
           {"p/mrpc///", "0b10 d10/0c10 u10/-10/-10/"},
           {"m/r/", "-10/-10/"},
           // A key typed between two taps arrives after the end of the first tap and before the end of the second.
           {"prkPR///", "0b10 d10/0e20 1b40 k u20/1e50 -20/"},
       }) {
    EXPECT_EQ(Play(events), frames) << events;
  }
}

TEST(Input, KeysAndWheelOfAFrame) {
  Input input;
  input.KeyDown(Key('a'));
  input.KeyUp(Key('a'));
  input.KeyDown(Key::Left);
  input.TurnWheel({0, 1});
  input.TurnWheel({0, 1});
  input.ReadInput();
  EXPECT_EQ(input.KeysDown().size(), 2u);
  EXPECT_TRUE(input.IsHeld(Key('a')));
  EXPECT_EQ(input.Wheel(), (Vec2{0, 2}));
  input.ReadInput();
  EXPECT_FALSE(input.IsHeld(Key('a')));
  EXPECT_TRUE(input.IsHeld(Key::Left));
  EXPECT_FALSE(input.WentDown(Key::Left));
  EXPECT_EQ(input.Wheel(), Vec2{});
  input.KeyUp(Key::Left);
  input.CancelTouches();
  input.ReadInput();
  EXPECT_FALSE(input.IsHeld(Key::Left));
}
