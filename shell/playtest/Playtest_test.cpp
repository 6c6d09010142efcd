/*
 * Tries HeardErrors first alone and then as part of GameTest, with an exception thrown inside a
 * running game.
 */
#include <gtest/gtest-spi.h>

#include "shell/playtest/GameTest.h"

// Checks that tests hear errors, as a deaf fixture would let every game pass.

TEST(HeardErrorsTest, FailTheTestUnlessTheyAreExpectedOrOnlySlow) {
  // The failure arises in the destructor at the end of the inner block, so the object must live
  // and die inside the macro.
  EXPECT_NONFATAL_FAILURE(
      {
        HeardErrors errors;
        Log::Error("A card is missing");
      },
      "A card is missing");
  HeardErrors errors;
  Log::Error("The computer took a card that isn't there");
  errors.Expect("isn't there");
  Log::Slowness("The search took more than 3 seconds!");
}

TEST_F(GameTest, HearsWhatAGameThrowsInAFrame) {
  struct FaultyGame : LevelController {
    bool hasThrown = false;

    void OnFrame() override {
      // Throws only once, as Expect removes a single error and a second one would fail the test at
      // its end.
      if (!std::exchange(hasThrown, true)) throw std::logic_error("a card too many");
    }
  };
  StartToMenu({{.id = "Faulty", .picture = "chess", .build = [](SceneObject& game) { game.Add<FaultyGame>(); }}});
  Open("Faulty", Difficulty::Easy);
  errors.Expect("a card too many");
}
