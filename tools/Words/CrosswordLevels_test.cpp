// Checks all crosswords, as they are loaded by the game.

#include "tools/Words/CrosswordLevels.h"

#include <gmock/gmock.h>

#include <map>
#include <numeric>
#include <set>

#include "engine/base/EnumNames.h"
#include "engine/base/Text.h"

namespace {

using Wordfinder::Crossword;
using Wordfinder::LetterAndPos;
using Wordfinder::WordPlacement;

using Levels = std::vector<Crossword>;
using Cells = std::map<std::pair<int, int>, std::vector<char32_t>>;  // the letters that the words put into each cell

// Sorts by code point, so words with the same letters give the same string: STAR and RATS both
// become ARST. std::ranges::includes also needs both of its inputs in this order.
std::u32string Sorted(const std::string& word) {
  std::u32string letters = ToCodePoints(word);
  std::ranges::sort(letters);
  return letters;
}

// Describes a fault of the crossword; empty if there is none.
std::string FaultOf(const Crossword& crossword, int largestSide) {
  // Collects one letter for each word that crosses a cell. The length of a cell's list is
  // therefore the number of words that use it, which the last check below relies on.
  Cells cells;
  for (const WordPlacement& word : crossword.words) {
    for (const LetterAndPos& letter : word.AllLetters()) cells[{letter.pos.x, letter.pos.y}].push_back(letter.c);
  }
  std::set<int> columns, rows;
  for (const auto& [cell, letters] : cells) {
    // Words may cross only where they agree, so all letters of a cell must equal its first one. A
    // cell exists only once a letter was put into it, so letters[0] is there.
    if (std::ranges::count(letters, letters[0]) != std::ssize(letters)) return "two letters in one cell";
    columns.insert(cell.first);
    rows.insert(cell.second);
  }
  // Sets are ordered, so the first and last elements are the outermost columns. Checking these two
  // covers those between them.
  if (*columns.begin() < 0 || *columns.rbegin() >= Crossword::BUILDING_SIZE) return "a column outside the grid";
  if (*rows.begin() < 0 || *rows.rbegin() >= Crossword::BUILDING_SIZE) return "a row outside the grid";
  // Counts the columns and rows that hold letters instead of using their positions, so the
  // crossword may lie anywhere in the grid.
  if (std::ssize(columns) > largestSide || std::ssize(rows) > largestSide) return "too large";

  std::u32string wheel = Sorted(crossword.words.at(0).word);
  if (int(wheel.size()) != crossword.NumLetters()) return "the longest word does not come first";
  std::set<std::string> words;
  for (const WordPlacement& word : crossword.words) {
    if (!words.insert(word.word).second) return word.word + " comes twice";
    // Repeated letters count: MEET needs two E in the wheel, so METS would not be enough for it.
    // Both sides must be sorted.
    if (!std::ranges::includes(wheel, Sorted(word.word))) return word.word + " has letters that the wheel lacks";
    // A cell with a single letter belongs to this word alone. Without one, finding the crossing
    // words would fill in the whole word before the player has found it.
    bool hasItsOwnCell = std::ranges::any_of(word.AllLetters(), [&cells](const LetterAndPos& letter) {
      return cells.at({letter.pos.x, letter.pos.y}).size() == 1;
    });
    if (!hasItsOwnCell) return word.word + " is found with the others";
  }
  return "";
}

// Needs at least one level, as it divides by their number. The start value 0.0 makes the sum a
// double.
double MeanDifficulty(std::span<const Crossword> levels) {
  return std::accumulate(levels.begin(), levels.end(), 0.0,
                         [](double sum, const Crossword& level) { return sum + level.difficulty; }) /
         double(levels.size());
}

// Counts how often a word returns within five levels. `last` holds the latest level of each word,
// so a word in levels 3, 8 and 14 counts once: 8 - 3 is 5, but 14 - 8 is 6. Asking contains()
// first matters because last[word] would add a missing word as if it had been in level 0.
int Repetitions(const Levels& levels) {
  int repetitions = 0;
  std::map<std::string, int> last;
  for (int i = 0; i < std::ssize(levels); i++) {
    for (const std::string& word : levels[i].Words()) {
      if (last.contains(word) && i - last[word] <= 5) repetitions++;
      last[word] = i;
    }
  }
  return repetitions;
}

// Whether the letters spell a word of the vocabulary that is missing in the crossword. A player who tries it would be
// told that it is wrong.
bool RefusesAWord(const Crossword& level, const CrosswordVocabulary& vocabulary) {
  // Comparing the numbers is enough as long as the words of the level are distinct and all in the
  // vocabulary, which AreSound checks too. Then a larger number means that at least one spelled
  // word is missing.
  return vocabulary.SpelledBy(ToCodePoints(level.words[0].word)).size() > level.words.size();
}

// Puts all words at the same place, so this is no playable crossword. The test below only cares
// about the difficulty and the words.
Crossword LevelOf(int difficulty, const std::vector<std::string>& words) {
  Crossword level;
  level.difficulty = difficulty;
  for (const std::string& word : words) level.words.push_back({word, {}, {1, 0}});
  return level;
}

// The word list lacks STEM and METS, so only the level of difficulty 20 has to go. RATS is as
// hard, but has the letters of STAR, and the spare level with SAND contains ROPE, which the last
// level has already. That leaves MEET at 24, which is nearer than HOUSE at 60.
TEST(CrosswordLevels, OnlyOutdatedOnesMakeWayForUnusedOnesThatAreAsHard) {
  std::vector<Word> words;
  for (const char* word : {"star", "rats", "rope", "meet", "house", "sand"}) words.push_back({word, true});
  Levels old{LevelOf(10, {"STAR"}), LevelOf(20, {"STEM", "METS"}), LevelOf(30, {"ROPE"})};
  Levels spare{LevelOf(20, {"RATS"}), LevelOf(19, {"SAND", "ROPE"}), LevelOf(60, {"HOUSE"}), LevelOf(24, {"MEET"})};
  Levels levels = Renewed(old, {words, Language::English}, {}, spare);
  EXPECT_EQ(ToJson(levels), ToJson(Levels{old[0], spare[3], old[2]}));
  // The next difficulty has the letters of ROPE as well.
  Levels harder{LevelOf(30, {"PORE"})};
  // PORE in the harder levels now drives out ROPE. With ROPE gone, the spare level with SAND and
  // ROPE may be used: its 19 is nearer to 30 than the 60 of HOUSE, while MEET is taken and RATS
  // still clashes with STAR.
  levels = Renewed(levels, {words, Language::English}, harder, spare);
  EXPECT_EQ(ToJson(levels), ToJson(Levels{old[0], spare[3], spare[1]}));
}

// Must agree with the number of sets that the crosswords tool writes for each language.
int SetsOf(Language language) { return language == Language::English ? 4 : 1; }

Levels Shipped(Language language, Difficulty difficulty, int set) {
  auto file = Wordfinder::CrosswordLevels::Load(Wordfinder::LevelFileChoice().FileName(language, difficulty, set));
  Levels levels;
  for (std::size_t i = 0; i < file.size(); i++) levels.push_back(file.at(i));
  return levels;
}

TEST(CrosswordLevels, NobodyMeetsOneAgainNotEvenInAnotherDifficulty) {
  for (Language language : ALL_LANGUAGES) {
    for (int set = 0; set < SetsOf(language); set++) {
      // Starts anew for each set but is shared by its three difficulties. The same letters may
      // thus occur in two sets, but not in two difficulties of one set.
      std::set<std::u32string> wheels;
      for (Difficulty difficulty : {Difficulty::Easy, Difficulty::Medium, Difficulty::Hard}) {
        for (const Crossword& level : Shipped(language, difficulty, set)) {
          EXPECT_TRUE(wheels.insert(Sorted(level.words[0].word)).second)
              << level.words[0].word << ", " << EnumName(language) << ", " << EnumName(difficulty) << ", set " << set;
        }
      }
    }
  }
}

class ShippedCrosswords : public testing::TestWithParam<std::tuple<Language, Difficulty>> {};

TEST_P(ShippedCrosswords, AreSound) {
  auto [language, difficulty] = GetParam();
  CrosswordVocabulary vocabulary(ReviewedWords(language), language);
  // Taken from the vocabulary instead of the raw list, so that the words are in capitals and have
  // the accents of crosswords, just like those in the levels.
  std::set<std::u32string> reviewed;
  for (const CrosswordWord& word : vocabulary.Words()) reviewed.insert(word.letters);
  int largestSide = CrosswordKind::Of(difficulty).largestSide;
  for (int set = 0; set < SetsOf(language); set++) {
    SCOPED_TRACE(set);
    Levels levels = Shipped(language, difficulty, set);
    // Stops the test if there are too few levels, because the spans below reach up to level 249
    // and must not go past the end.
    ASSERT_GE(levels.size(), 500u);
    for (const Crossword& level : levels) {
      EXPECT_EQ(FaultOf(level, largestSide), "") << ToJson(level);
      for (const std::string& word : level.Words()) EXPECT_TRUE(reviewed.contains(ToCodePoints(word))) << word;
    }
    // The division rounds down, so 519 levels may include at most 25 that refuse a word.
    EXPECT_LE(std::ranges::count_if(levels, [&](const Crossword& level) { return RefusesAWord(level, vocabulary); }),
              std::ssize(levels) / 20);
    // Compares neighbouring blocks of 50 levels, from 0–49 against 50–99 up to 150–199 against
    // 200–249. Only the means must rise, so single levels may be easier than the one before.
    for (int start = 0; start < 200; start += 50) {
      EXPECT_LT(MeanDifficulty(std::span(levels).subspan(start, 50)),
                MeanDifficulty(std::span(levels).subspan(start + 50, 50)));
    }
    EXPECT_LT(Repetitions(levels), 10);
  }
}

INSTANTIATE_TEST_SUITE_P(Words, ShippedCrosswords,
                         testing::Combine(testing::ValuesIn(ALL_LANGUAGES),
                                          testing::Values(Difficulty::Easy, Difficulty::Medium, Difficulty::Hard)),
                         [](const auto& info) {
                           // Joins both names, as each combination of language and difficulty
                           // needs a test name of its own.
                           return EnumName(std::get<0>(info.param)) + EnumName(std::get<1>(info.param));
                         });

}  // namespace
