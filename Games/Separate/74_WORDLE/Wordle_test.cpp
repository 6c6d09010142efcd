/*
 * These tests compare guesses with words, count solved words and hints, and store and resume a
 * round. Tiles turns a result into a short text, so that expected results can be written as
 * strings. The later tests work on StateForDiff, first through its moves and then through its JSON
 * text.
 */
#include <gmock/gmock.h>

#include "Games/Separate/74_WORDLE/WordleRules.h"

namespace Wordle {
namespace {

using testing::ElementsAre;

// "C" for correct, "w" for the wrong spot, "." for incorrect.
std::string Tiles(const GuessResult& result) {
  std::string text;
  // The number of the match is the index into the text, so Incorrect, WrongSpot and Correct have
  // to stay 0, 1 and 2.
  for (Match match : result.tiles) text += ".wC"[int(match)];
  return text;
}

TEST(Wordle, EachLetterOfTheWordMatchesOnce) {
  struct Case {
    const char *guess, *word, *tiles;
  };
  for (const Case& c : {
           // SPEED has two Es. In SPREE one is in its place and the other is elsewhere, giving
           // "C.Cw" at the end. EERIE has three, so its last E finds none left and is incorrect.
           Case{"ERASE", "SPEED", "w..ww"},
           Case{"SPREE", "SPEED", "CC.Cw"},
           Case{"EERIE", "SPEED", "ww..."},
           Case{"ALLOY", "LOYAL", "wwwww"},
           Case{"SPEED", "SPEED", "CCCCC"},
       }) {
    GuessResult result = Compare(c.guess, c.word);
    EXPECT_EQ(Tiles(result), c.tiles) << c.guess;
    // One side has to be a std::string, as two char pointers would compare addresses.
    EXPECT_EQ(result.IsSolved(), c.guess == std::string(c.word));
  }
}

TEST(Wordle, KeysShowTheBestMatchOfTheirLetter) {
  auto keys = Compare("SPREE", "SPEED").keys;
  // The last E of SPREE is only in the wrong spot, but the E before it is correct, and that
  // decides the key.
  EXPECT_THAT(keys, ElementsAre(std::pair('E', Match::Correct), std::pair('P', Match::Correct),
                                std::pair('R', Match::Incorrect), std::pair('S', Match::Correct)));
  EXPECT_THAT(Compare("EERIE", "SPEED").keys.at('E'), Match::WrongSpot);
}

TEST(Wordle, GivesFreeHintsForSolvedWords) {
  StateForDiff state(EASY);
  std::vector<int> gifts;
  for (int solved = 1; solved <= 17; solved++) {
    state.rowIndex = 4;
    if (state.FinishWord(true, EASY)) gifts.push_back(solved);
    // A lost word between the solved ones neither gives a hint nor delays the next one.
    EXPECT_FALSE(state.FinishWord(false, EASY));
  }
  EXPECT_THAT(gifts, ElementsAre(5, 11, 17));
  // The three gifts come on top of the one hint that an easy game starts with.
  EXPECT_EQ(state.numHintsRemaining, 4);
  EXPECT_EQ(state.AverageGuesses(), 4);
}

// Players have saved records in this form.
TEST(Wordle, StoredFormStays) {
  StateForDiff state(EASY);
  state.BeginWord("SPEED");
  state.incorrectHints = "XQ";
  state.correctButUnknownPosHints = "P";
  state.hintsUsed = 1;
  state.timeSoFarOnThisPuzzleMs = 5000;
  for (char letter : std::string_view("SPREE")) state.EnterLetter(letter);
  state.SubmitRow();
  // A letter after the submitted row begins the second row, so both rowIndex and columnIndex are 1
  // in the text.
  state.EnterLetter('E');
  std::string text =
      R"({"totalSuccesses":0,"totalFails":0,"totalGuesses":0,"bestGuesses":-1,"numHintsRemaining":1,)"
      R"("hintsUsed":1,"word":"SPEED","incorrectHints":"XQ","correctButUnknownPosHints":"P",)"
      R"("gameIsFinished":false,"numSolvedSinceLastHintGift":0,"timeSoFarOnThisPuzzleMs":5000,)"
      R"("currentExtraHintEvery":5,"rows":["SPREE","E"],"rowIndex":1,"columnIndex":1,"PercentSuccess":-1.0,)"
      R"("PercentSuccessStr":"-1%"})";
  EXPECT_EQ(ToJson(state), text);
  EXPECT_EQ(ToJson(FromJson<StateForDiff>(text)), text);
}

TEST(Wordle, ResumesOnlySoundRecords) {
  auto state = FromJson<StateForDiff>(R"({"word":"SPEED","gameIsFinished":false,"rows":["SPREE","ER"],)"
                                      R"("rowIndex":1,"columnIndex":2,"totalSuccesses":3})");
  EXPECT_TRUE(state.CanBeResumed(6));
  EXPECT_EQ(state.totalSuccesses, 3);
  EXPECT_EQ(FromJson<StateForDiff>(ToJson(state)).rows, state.rows);
  // The record has two rows, which is too many for a limit of 1.
  EXPECT_FALSE(state.CanBeResumed(1));
  // Damages a fresh copy in one way at a time, so a refusal can have no other cause.
  auto damaged = [&state](auto damage) {
    StateForDiff copy = state;
    damage(copy);
    return copy.CanBeResumed(6);
  };
  EXPECT_FALSE(damaged([](StateForDiff& s) { s.word = "SPEEDY"; }));
  EXPECT_FALSE(damaged([](StateForDiff& s) { s.rows[0] = "SP"; }));
  EXPECT_FALSE(damaged([](StateForDiff& s) { s.rows.clear(); }));
  // The second row, "ER", has just two letters.
  EXPECT_FALSE(damaged([](StateForDiff& s) { s.columnIndex = 3; }));
  EXPECT_FALSE(damaged([](StateForDiff& s) { s.rowIndex = -1; }));
}

}  // namespace
}  // namespace Wordle
