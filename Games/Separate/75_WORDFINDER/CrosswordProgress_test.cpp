/*
 * These tests play, store and restore a small crossword with overlapping words and letters beyond
 * ASCII. The fixture begins the level before each test, so positions in the tests are the cropped
 * ones, with TÜR at {0, 0}. Hints are drawn with a seeded random generator, and the checks hold
 * for whichever cell it picks.
 */
#include "Games/Separate/75_WORDFINDER/CrosswordProgress.h"

#include <gmock/gmock.h>

namespace Wordfinder {
namespace {

using testing::SizeIs;

// TÜR across, RAT down from its R, ÜBT down from its Ü.
Crossword Small() {
  Crossword crossword;
  // The words share their first letters with TÜR, so the crossword has 7 cells: TÜR in the top
  // row, then B and A, then T and T.
  crossword.words = {{"TÜR", {4, 4}, {1, 0}}, {"RAT", {6, 4}, {0, 1}}, {"ÜBT", {5, 4}, {0, 1}}};
  return crossword;
}

class CrosswordProgress : public testing::Test {
 protected:
  CrosswordProgress() { state.BeginLevel(Small()); }

  StateForDiff state{Settings{}};
  Random random{1};
};

TEST_F(CrosswordProgress, IsCompleteWhenEveryLetterIsShown) {
  EXPECT_EQ(state.FindWord("ROT"), nullptr);
  // The lower-case "tür" also checks that case is ignored for the Ü.
  for (const char* guess : {"tür", "RAT"}) {
    const WordPlacement* word = state.FindWord(guess);
    ASSERT_TRUE(word);
    EXPECT_FALSE(state.IsPlaced(*word));
    state.placedWords.push_back(*word);
    EXPECT_TRUE(state.IsPlaced(*word));
  }
  // Just the B at {1, 1} and the T at {1, 2} are left.
  EXPECT_THAT(state.HiddenCells(), SizeIs(2));
  for (int hints = 0; hints < 2; hints++) {
    EXPECT_FALSE(state.IsComplete());
    auto hint = state.PlaceRandomHint(random);
    ASSERT_TRUE(hint);
    // The order of the hints is random, so the row tells which letter to expect.
    EXPECT_EQ(hint->letter, hint->y == 1 ? U'B' : U'T');
  }
  EXPECT_TRUE(state.IsComplete());
  EXPECT_FALSE(state.PlaceRandomHint(random));
  // ÜBT is still missing, though its letters are all shown.
  EXPECT_THAT(state.MissingWords(), SizeIs(1));
}

TEST_F(CrosswordProgress, GoesOnWhereItWasStored) {
  state.placedWords.push_back(*state.FindWord("RAT"));
  state.PlaceRandomHint(random);
  auto hidden = state.HiddenCells();
  auto stored = FromJson<StateForDiff>(ToJson(state));
  // The text holds no grid, so HiddenCells can only be asked after this.
  ASSERT_TRUE(stored.ResumeLevel());
  EXPECT_EQ(stored.HiddenCells(), hidden);
}

// Players have saved crosswords in this form.
TEST_F(CrosswordProgress, StoredFormStays) {
  state.level = 12;
  state.timeSoFarOnThisPuzzleMs = 5000;
  state.hintsUsed = 1;
  state.placedWords.push_back(*state.FindWord("RAT"));
  // This cell is outside the cropped grid. Storing and reading keep it, as only ResumeLevel checks
  // the hints.
  state.placedHints.push_back({5, 6, U'T'});
  std::string text =
      R"({"level":12,"numHintsRemaining":2,"timeSoFarOnThisPuzzleMs":5000,"hintsUsed":1,"placedWords":[{)"
      R"("word":"RAT","Pos":{"x":2,"y":0},"Dir":{"x":0,"y":1}}],"placedHints":[{"x":5,"y":6,"letter":"T"}],)"
      R"("currentLevel":{"difficulty":0,"awesomeness":0.0,"words":[{"word":"TÜR","Pos":{"x":0,"y":0},"Dir":{)"
      R"("x":1,"y":0}},{"word":"RAT","Pos":{"x":2,"y":0},"Dir":{"x":0,"y":1}},{"word":"ÜBT","Pos":{"x":1,)"
      R"("y":0},"Dir":{"x":0,"y":1}}]}})";
  EXPECT_EQ(ToJson(state), text);
  EXPECT_EQ(ToJson(FromJson<StateForDiff>(text)), text);
}

TEST_F(CrosswordProgress, DropsWhatDoesNotBelongToTheLevel) {
  // A word at the wrong place, the same word in another case, and one that isn't in the level. The
  // first two become one.
  state.placedWords = {{"RAT", {9, 9}, {1, 0}}, {"rat", {}, {}}, {"MAUS", {}, {}}};
  // Only the first is right. The others have a wrong letter, a cell outside the grid, and the
  // letter 0 on an empty cell.
  state.placedHints = {{0, 0, U'T'}, {0, 0, U'X'}, {-5, 99, U'T'}, {0, 2, 0}};
  ASSERT_TRUE(state.ResumeLevel());
  EXPECT_THAT(state.placedWords, SizeIs(1));
  EXPECT_EQ(state.placedWords[0].pos, (Vec2Int{2, 0}));
  EXPECT_THAT(state.placedHints, SizeIs(1));

  auto damaged = FromJson<StateForDiff>(ToJson(state));
  // Far outside the building grid of 29 columns, so the setup throws and ResumeLevel catches it.
  damaged.currentLevel->words[0].pos = {99, 0};
  EXPECT_FALSE(damaged.ResumeLevel());
  EXPECT_FALSE(StateForDiff().ResumeLevel());
}

TEST_F(CrosswordProgress, GivesHintsByLevelNumber) {
  Settings settings{.numHintsToPlaceAtStartOfEachLevel = 3};
  // With 7 cells the crossword is just small enough for the limit of two.
  EXPECT_EQ(state.HintsAtStart(settings), 2);
  std::vector<int> gifts;
  while (state.level < 9) {
    if (state.CountSolvedLevel(settings)) gifts.push_back(state.level);
  }
  EXPECT_THAT(gifts, testing::ElementsAre(4, 8));
}

}  // namespace
}  // namespace Wordfinder
