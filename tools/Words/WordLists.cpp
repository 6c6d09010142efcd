/*
 * Chooses the words for the five-letter game and hangman. Answers are taken in the order of the
 * given vocabulary, so it must start with the most common words for the lists to begin with easy
 * ones. Guesses are instead gathered from all available lists, as a player may try far more words
 * than have to be found.
 */
#include "tools/Words/WordLists.h"

#include <algorithm>
#include <iterator>
#include <set>

#include "toolkit/LanguageCode.h"
#include "tools/Words/Spelling.h"

namespace {

constexpr std::size_t FIVE_LETTER_ANSWERS = 2200;
constexpr std::size_t HANGMAN_WORDS = 2600;
// Easy games only use the first words of the list: this many, each with at most this many letters.
constexpr std::size_t EASY_HANGMAN_WORDS = 600, EASY_HANGMAN_LETTERS = 7;

// The first words that fit, as plain letters and without duplicates.
template <class Fits>
std::vector<std::string> Answers(std::span<const Word> vocabulary, Language language, std::size_t most, Fits fits) {
  std::vector<std::string> answers;
  std::set<std::string> known;
  for (const Word& word : vocabulary) {
    auto plain = PlainSpelling(word.spelling, language);
    // insert() comes last so that only accepted words are recorded. A word that doesn't fit can't
    // block a later one with the same plain spelling.
    if (answers.size() < most && plain && fits(word, *plain) && known.insert(*plain).second) answers.push_back(*plain);
  }
  return answers;
}

}  // namespace

std::vector<std::string> FiveLetterAnswers(std::span<const Word> vocabulary, Language language) {
  // RankedWords sets isHeadword. With the words straight from ReviewedWords, it would be false and
  // nothing would be chosen.
  return Answers(vocabulary, language, FIVE_LETTER_ANSWERS,
                 [](const Word& word, const std::string& plain) { return word.isHeadword && plain.size() == 5; });
}

std::vector<std::string> FiveLetterGuesses(const std::filesystem::path& sources, Language language) {
  std::string code = LanguageCode(language);
  std::vector<std::string> words = ReadLines(sources / code / "guesses.txt");
  std::ranges::copy(ReadLines(std::filesystem::path(WORD_LISTS) / (code + "-guesses.txt")), std::back_inserter(words));
  std::ranges::transform(ReviewedWords(language), std::back_inserter(words), &Word::spelling);
  std::ranges::transform(RegionalWords(language), std::back_inserter(words), &Word::spelling);
  std::set<std::string> guesses;
  for (const std::string& word : words) {
    for (const std::string& typed : TypedSpellings(word)) {
      // The length counts as typed, not as in the dictionary: "Käse" has four letters, but gets in
      // as "kaese".
      if (typed.size() == 5) guesses.insert(typed);
    }
  }
  return {guesses.begin(), guesses.end()};
}

std::vector<std::string> HangmanWords(std::span<const Word> vocabulary, Language language) {
  auto answers = Answers(vocabulary, language, HANGMAN_WORDS, [](const Word& word, const std::string& plain) {
    return word.isForHangman && plain.size() >= 4 && plain.size() <= 8;
  });
  // Long words are moved behind the easy ones.
  std::vector<std::string> words, longWords;
  for (std::string& word : answers) {
    // Only holds words back until the easy part is full. A word of eight letters that comes early
    // thus lands right behind the first 600, still ahead of less common words.
    bool mustWait = words.size() < EASY_HANGMAN_WORDS && word.size() > EASY_HANGMAN_LETTERS;
    (mustWait ? longWords : words).push_back(std::move(word));
  }
  // Needs at least EASY_HANGMAN_WORDS entries in `words`, or the position would be past its end.
  words.insert(words.begin() + EASY_HANGMAN_WORDS, longWords.begin(), longWords.end());
  return words;
}
