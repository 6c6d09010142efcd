#pragma once

#include "engine/base/Resources.h"
#include "engine/base/Text.h"
#include "shell/playtest/FakeFrameTest.h"

// For tests of games that are played on a keyboard.
template <class Game>
class KeyboardGameTest : public FakeFrameTest<Game> {
 protected:
  using FakeFrameTest<Game>::FakeFrameTest;

  // Types quickly on a real keyboard.
  static void Type(std::string_view text) {
    for (char32_t letter : ToCodePoints(ToLowerSafe(text))) {
      Input::Get().KeyDown(Key(letter));
      WorldTest::Frame(0.01);
      Input::Get().KeyUp(Key(letter));
      WorldTest::Frame(0.01);
    }
  }
  // Calls `play` while no list of words can be read.
  static void WithoutData(const std::function<void()>& play) {
    // Looking up one picture of a folder loads the list of all of them, which must happen before the data is hidden.
    for (const char* picture : {"kit/key", "art/shared/puff"}) ASSERT_TRUE(HasPicture(picture));
    std::filesystem::path data = Resources::Folder();
    Resources::SetFolder(data / "missing");
    play();
    Resources::SetFolder(data);
  }
  int Calls(const std::string& call) const { return int(std::ranges::count(this->frame.calls, call)); }
};
