// Checks all word lists, as they are loaded by the games.

#include "tools/Words/WordLists.h"

#include <gmock/gmock.h>

#include "Games/Separate/74_WORDLE/WordleWords.h"
#include "Games/Separate/76_HANGMAN/HangmanWords.h"
#include "engine/base/EnumNames.h"
#include "tools/Words/Spelling.h"

namespace {

using testing::Each;
using testing::MatchesRegex;
using testing::SizeIs;

class ShippedWords : public testing::TestWithParam<Language> {
 protected:
  // The reviewed words, as they are typed on the keyboards of the games.
  std::set<std::string> Reviewed(bool onlyForHangman) {
    // Goes through the same PlainSpelling as the answers, so both sides can be compared directly.
    // A set also merges words that differ only in their accents.
    std::set<std::string> plain;
    for (const Word& word : ReviewedWords(GetParam())) {
      if (word.isForHangman || !onlyForHangman) plain.insert(PlainSpelling(word.spelling, GetParam()).value_or(""));
    }
    return plain;
  }
};

void ExpectDistinctWordsOf(const std::set<std::string>& reviewed, const std::vector<std::string>& answers) {
  // A set drops duplicates, so it has the size of the list only if no answer comes twice.
  EXPECT_THAT(std::set<std::string>(answers.begin(), answers.end()), SizeIs(answers.size()));
  for (const std::string& answer : answers) EXPECT_TRUE(reviewed.contains(answer)) << answer;
}

TEST_P(ShippedWords, FiveLetterAnswersCanBeTyped) {
  auto words = Wordle::WordleWords::Load(GetParam());
  EXPECT_GE(words.solutions.size(), 900u);
  EXPECT_GE(words.validWords.size(), 6000u);
  // FiveLetterGuesses gets this order from its std::set.
  EXPECT_TRUE(std::ranges::is_sorted(words.validWords));
  EXPECT_THAT(words.validWords, Each(MatchesRegex("[a-z]{5}")));
  // An answer missing among the valid words could never be entered, so the player couldn't win.
  EXPECT_THAT(words.solutions, Each(testing::Truly([&](const std::string& word) { return words.IsValidWord(word); })));
  ExpectDistinctWordsOf(Reviewed(false), words.solutions);
}

TEST_P(ShippedWords, HangmanBeginsWithShortWords) {
  auto words = Hangman::LoadWords(GetParam());
  EXPECT_GE(words.size(), 2000u);
  EXPECT_THAT(words, Each(MatchesRegex("[a-z]{4,8}")));
  ExpectDistinctWordsOf(Reviewed(true), words);
  // Easy games use the first three of thirteen parts, which must not contain words of eight letters.
  words.resize((words.size() + 12) / 13 * 3);
  // For 2600 words, a part has 2612 / 13 = 200 words, rounded down. This then checks the first
  // 600, exactly those that HangmanWords keeps free of longer words.
  EXPECT_THAT(words, Each(MatchesRegex("[a-z]{4,7}")));
}

TEST_P(ShippedWords, RegionalWordsMayBeTriedButNeedNotBeFound) {
  auto words = Wordle::WordleWords::Load(GetParam());
  std::set<std::string> reviewed = Reviewed(false);
  for (const Word& regional : RegionalWords(GetParam())) {
    // A regional word without a plain spelling turns into "-", which can't be the plain spelling
    // of a reviewed word, so it passes. The others must not be in the reviewed list, or they could
    // become answers.
    EXPECT_FALSE(reviewed.contains(PlainSpelling(regional.spelling, GetParam()).value_or("-"))) << regional.spelling;
    for (const std::string& typed : TypedSpellings(regional.spelling)) {
      // Spellings of another length pass, as they don't fit the five-letter game. A word with
      // umlauts may have one spelling that counts and one that doesn't.
      EXPECT_TRUE(typed.size() != 5 || words.IsValidWord(typed)) << typed;
    }
  }
}

INSTANTIATE_TEST_SUITE_P(Words, ShippedWords, testing::ValuesIn(ALL_LANGUAGES),
                         [](const auto& language) { return EnumName(language.param); });

}  // namespace
