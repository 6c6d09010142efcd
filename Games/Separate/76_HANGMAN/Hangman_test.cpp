/*
 * Checks the rules without a scene: how a round ends, how hints are chosen, and how results are
 * counted and stored.
 */
#include <gmock/gmock.h>

#include "Games/Separate/76_HANGMAN/HangmanRules.h"

namespace Hangman {
namespace {

using enum Round::Outcome;

// Two parts plus four wrong letters make six, and F completes the seventh. The repeated A costs
// nothing, and the extra life goes back to six, so the word can still be solved.
TEST(Hangman, EndsWithTheLastLetterOrTheLastPart) {
  Round round("LEVEL", 2, 7);
  EXPECT_EQ(round.Guess('E'), Correct);
  EXPECT_EQ(round.Guess('E'), AlreadyGuessed);
  for (char wrong : {'A', 'B', 'C', 'D'}) EXPECT_EQ(round.Guess(wrong), Incorrect);
  EXPECT_EQ(round.Guess('A'), AlreadyGuessed);
  EXPECT_EQ(round.Guess('F'), Lost);
  round.UseExtraLife();
  EXPECT_FALSE(round.IsLost());
  EXPECT_EQ(round.Guess('V'), Correct);
  EXPECT_EQ(round.Guess('L'), Solved);
}

// Players have saved records in this form.
TEST(Hangman, StoredFormStays) {
  StateForDiff state;
  state.totalSuccesses = 3;
  state.totalFails = 1;
  state.totalGuesses = 7;
  state.bestGuesses = 2;
  state.numHintsRemaining = 4;
  state.puzzlesTillNextHint = 5;
  std::string text = R"({"totalSuccesses":3,"totalFails":1,"totalGuesses":7,"bestGuesses":2,"numHintsRemaining":4,)"
                     R"("puzzlesTillNextHint":5,"PercentSuccess":75.0,"PercentSuccessStr":"75%"})";
  // The percentages are derived, 3 of 4 words being 75%, and have to come out the same after
  // reading the text back.
  EXPECT_EQ(ToJson(state), text);
  EXPECT_EQ(ToJson(FromJson<StateForDiff>(text)), text);
}

TEST(Hangman, HintsShowRareLettersFirst) {
  Round round("BANANA", 0, 7);
  std::string hints;
  // The fixed seed matters: an unlucky series of draws could let N come before B.
  Random random(1);
  while (auto letter = round.LetterForHint(random)) {
    round.Guess(*letter);
    hints += *letter;
  }
  EXPECT_EQ(hints, "BNA");
  EXPECT_TRUE(round.IsSolved());
}

TEST(Hangman, CountsErrorsOfSolvedWordsAndGivesHints) {
  StateForDiff state(EASY);
  Round solved("AB", 0, 7), lost("AB", 0, 1);
  for (char letter : {'A', 'X', 'Y', 'B'}) solved.Guess(letter);
  lost.Guess('X');
  // A lost word leaves bestGuesses at -1 and the hint counter untouched, so the third solved word
  // earns the hint. Each of those has two errors, X and Y.
  EXPECT_FALSE(state.FinishWord(lost, EASY));
  EXPECT_EQ(state.bestGuesses, -1);
  EXPECT_FALSE(state.FinishWord(solved, EASY));
  EXPECT_FALSE(state.FinishWord(solved, EASY));
  EXPECT_TRUE(state.FinishWord(solved, EASY));
  EXPECT_EQ(state.numHintsRemaining, EASY.startNumHints + 1);
  EXPECT_EQ(state.AverageGuesses2(), 2);
  EXPECT_EQ(state.bestGuesses, 2);
}

}  // namespace
}  // namespace Hangman
