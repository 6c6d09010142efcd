/*
 * These tests cover the way of a crossword from JSON text to a cropped grid, the rules for adding
 * words, and the names of the level files. Most of them start from CatAndTen, whose words share
 * the T at {5, 5}. It comes without a grid, so a test either sets it up, which moves it to the
 * corner, or adds its words one by one, which leaves them where they are.
 */
#include "Games/Separate/75_WORDFINDER/Crossword.h"

#include <gmock/gmock.h>

namespace Wordfinder {
namespace {

using testing::ElementsAre;

constexpr Vec2Int RIGHT{1, 0}, DOWN{0, 1};

// CAT across with TEN down from its T.
Crossword CatAndTen() {
  Crossword crossword;
  crossword.words = {{"CAT", {3, 5}, RIGHT}, {"TEN", {5, 5}, DOWN}};
  return crossword;
}

TEST(Crossword, IsStoredWithoutItsGrid) {
  Crossword crossword = CatAndTen();
  crossword.difficulty = 7;
  crossword.words.pop_back();
  EXPECT_EQ(ToJson(crossword), R"({"difficulty":7,"awesomeness":0.0,"words":[)"
                               R"({"word":"CAT","Pos":{"x":3,"y":5},"Dir":{"x":1,"y":0}}]})");
  // Member names are also read in lower case, missing members keep their defaults, and unknown
  // ones such as "grid" are skipped.
  auto read = FromJson<Crossword>(R"({"words":[{"word":"CAT","pos":{"x":3,"y":5},"dir":{"x":0,"y":1}}],"grid":[1]})");
  EXPECT_EQ(read.words.at(0).ToString(), "[CAT,pos:[3,5],dir:[0,1]]");
}

TEST(CrosswordLevels, ReadsOneLevelOfMany) {
  std::vector<Crossword> levels(3, CatAndTen());
  // Makes the last level differ from the others, so that reading the wrong one would show.
  levels[2].words.pop_back();
  CrosswordLevels file(ToJson(levels));
  EXPECT_EQ(file.size(), 3u);
  EXPECT_THAT(file.at(1).Words(), ElementsAre("CAT", "TEN"));
  EXPECT_EQ(ToJson(file.at(2)), ToJson(levels[2]));
  EXPECT_ANY_THROW(file.at(3));
  // An empty array has no braces, so no level is found.
  EXPECT_EQ(CrosswordLevels("[]").size(), 0u);
}

TEST(Crossword, IsCroppedToItsWordsOnce) {
  Crossword crossword = CatAndTen();
  crossword.SetupFollowingLoad();
  // The second call must find the words at their shifted positions and leave everything as it is.
  crossword.SetupFollowingLoad();
  EXPECT_EQ(crossword.AsString(), "   CAT\n   ..E\n   ..N\n");
  EXPECT_EQ(crossword.words[1].pos, (Vec2Int{2, 0}));
  // Two words of three letters, less the T that they share.
  EXPECT_EQ(crossword.AllNonEmptyCells().size(), 5u);
}

TEST(Crossword, RefusesWordsOutsideTheGrid) {
  Crossword crossword = CatAndTen();
  // CAT would cover columns 27, 28 and 29, but the last column is 28.
  crossword.words[0].pos = {Crossword::BUILDING_SIZE - 2, 0};
  EXPECT_ANY_THROW(crossword.SetupFollowingLoad());
}

TEST(Crossword, TakesTheWheelFromTheFirstLongestWord) {
  Crossword crossword;
  // ÄRA has 3 letters in 4 bytes, and ALMS 4 letters in 4 bytes, so counting bytes would give
  // other results. LÄRM and ALMS are equally long, and the first one wins.
  crossword.words = {{"ÄRA", {}, RIGHT}, {"LÄRM", {}, RIGHT}, {"ALMS", {}, RIGHT}};
  Random random(1);
  std::u32string letters = crossword.GetLetters(random);
  std::ranges::sort(letters);
  // Sorted by code point, the Ä comes after the plain letters.
  EXPECT_EQ(letters, U"LMRÄ");
  EXPECT_EQ(crossword.NumLetters(), 4);
}

TEST(Crossword, TakesNewWordsOnlyWhereTheyCrossCleanly) {
  Crossword crossword;
  // AddWord doesn't crop, so the positions below are those of CatAndTen.
  for (const WordPlacement& placement : CatAndTen().words) crossword.AddWord(placement);
  struct Case {
    const char* word;
    Vec2Int pos, dir, crossDir;
    bool fits;
  };
  for (const Case& c : {
           Case{"ACE", {3, 4}, DOWN, RIGHT, true},    // crosses CAT at its C
           Case{"AND", {5, 7}, RIGHT, DOWN, false},   // its A would cover an N
           Case{"NET", {5, 7}, RIGHT, DOWN, true},    // crosses TEN at its N
           Case{"ONE", {6, 5}, DOWN, RIGHT, false},   // runs beside TEN
           Case{"SEA", {6, 5}, RIGHT, DOWN, false},   // would make CAT longer
           Case{"CATS", {3, 5}, RIGHT, DOWN, false},  // covers CAT
       }) {
    EXPECT_EQ(crossword.CheckFits(c.word, c.pos, c.dir, c.crossDir), c.fits) << c.word;
  }
  Random random(1);
  // BOB shares no letter with CAT or TEN, so it has no candidates.
  EXPECT_FALSE(crossword.TryToPlace("BOB", random));
  // NET fits only at the N of TEN. At the other shared letters it would touch, overwrite or run
  // into a word.
  EXPECT_TRUE(crossword.TryToPlace("NET", random));
  EXPECT_THAT(crossword.Words(), ElementsAre("CAT", "TEN", "NET"));
}

TEST(LevelFileChoice, KnowsTheSetsOfLevels) {
  LevelFileChoice choice;
  EXPECT_EQ(choice.FileName(Language::English, Difficulty::Easy, std::nullopt), "75_WORDFINDER/en_levels_easy_1");
  // Set 0 is a valid choice and has no suffix.
  EXPECT_EQ(choice.FileName(Language::English, Difficulty::Medium, 0), "75_WORDFINDER/en_levels_medium");
  EXPECT_EQ(choice.FileName(Language::English, Difficulty::Medium, 3), "75_WORDFINDER/en_levels_medium_3");
  // An unexpected set falls back to the name without a suffix.
  EXPECT_EQ(choice.FileName(Language::English, Difficulty::Medium, 4), "75_WORDFINDER/en_levels_medium");
  // Only English has several sets, so the setting is ignored here.
  EXPECT_EQ(choice.FileName(Language::German, Difficulty::Hard, 2), "75_WORDFINDER/de_levels_hard");
}

}  // namespace
}  // namespace Wordfinder
