#include "tools/Words/WordLists.h"

#include "engine/base/Text.h"
#include "toolkit/LanguageCode.h"
#include "tools/Words/Spelling.h"

namespace {

// Answers are more common than this. English has counts of spoken words, which tell rare words from those that only
// encyclopedias use.
double LeastCommonness(Language language) { return language == Language::English ? Word::UNKNOWN : 2.7; }

constexpr int FIVE_LETTER_ANSWERS = 2200;
// Forms other than the dictionary's are answers only when they are as common as this, and never plurals with an s.
constexpr double WELL_KNOWN = 3.7;
constexpr int HANGMAN_WORDS = 2600;
// Easy draws from these only, and takes no longer words.
constexpr int EASY_HANGMAN_WORDS = 600, EASY_HANGMAN_LETTERS = 7;

// The words that fit, as plain letters, each once, the most common first.
template <class Fits>
std::vector<std::string> Answers(std::span<const Word> vocabulary, Language language, Fits fits) {
  Exclusions exclusions = Exclusions::Load(language);
  std::vector<std::string> answers;
  std::set<std::string> known;
  for (const Word& word : vocabulary) {
    auto plain = PlainSpelling(word.spelling, language);
    if (word.commonness <= LeastCommonness(language)) break;
    if (!plain || !fits(word, *plain)) continue;
    if (exclusions.Has(word.spelling) || exclusions.Has(*plain)) continue;
    if (known.insert(*plain).second) answers.push_back(*plain);
  }
  return answers;
}

}  // namespace

Exclusions Exclusions::Load(Language language) {
  auto folder = std::filesystem::path(WORD_LISTS);
  return {ReadWords(folder / (LanguageCode(language) + "-rude.txt")),
          ReadWords(folder / (LanguageCode(language) + "-odd.txt"))};
}

bool Exclusions::Has(const std::string& spelling) const {
  std::string lower = ToLowerSafe(spelling);
  return rude.contains(lower) || odd.contains(lower);
}

std::set<std::string> UnguessableWords(Language language) {
  return ReadWords(std::filesystem::path(WORD_LISTS) / (LanguageCode(language) + "-unguessable.txt"));
}

std::vector<std::string> FiveLetterAnswers(std::span<const Word> vocabulary, Language language) {
  auto answers = Answers(vocabulary, language, [language](const Word& word, const std::string& plain) {
    bool isWellKnownForm = language != Language::English && word.commonness > WELL_KNOWN &&
                           (language == Language::Italian || !plain.ends_with('s'));
    return plain.size() == 5 && (word.isHeadword || isWellKnownForm);
  });
  if (answers.size() > FIVE_LETTER_ANSWERS) answers.resize(FIVE_LETTER_ANSWERS);
  return answers;
}

std::vector<std::string> FiveLetterGuesses(const std::filesystem::path& sources, Language language,
                                           std::span<const std::string> answers) {
  std::string code = LanguageCode(language);
  std::set<std::string> guesses(answers.begin(), answers.end());
  for (const auto& file : {sources / code / "valid.txt", sources / code / "guesses.txt",
                           std::filesystem::path(WORD_LISTS) / (code + "-guesses.txt")}) {
    if (!std::filesystem::exists(file)) continue;
    for (const std::string& word : ReadWords(file)) {
      for (const std::string& typed : TypedSpellings(word)) {
        if (typed.size() == 5) guesses.insert(typed);
      }
    }
  }
  return {guesses.begin(), guesses.end()};
}

std::vector<std::string> HangmanWords(std::span<const Word> vocabulary, Language language) {
  std::set<std::string> unguessable = UnguessableWords(language);
  auto answers = Answers(vocabulary, language, [&unguessable](const Word& word, const std::string& plain) {
    return word.isHeadword && word.isNoun && plain.size() >= 4 && plain.size() <= 8 && !unguessable.contains(plain);
  });
  // Long words wait until the end of the easy ones.
  std::vector<std::string> words, longWords;
  for (std::string& word : answers) {
    if (words.size() + longWords.size() == HANGMAN_WORDS) break;
    bool mustWait = words.size() < EASY_HANGMAN_WORDS && word.size() > EASY_HANGMAN_LETTERS;
    (mustWait ? longWords : words).push_back(std::move(word));
  }
  words.insert(words.begin() + EASY_HANGMAN_WORDS, longWords.begin(), longWords.end());
  return words;
}
