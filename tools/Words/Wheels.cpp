/*
 * Finds sets of letters that spell a suitable number of words. The vocabulary prepares the letters
 * of each word once, since every candidate for a wheel is compared with all words. Its two vectors
 * run in parallel: the same index stands for the same word in both.
 */
#include "tools/Words/Wheels.h"

#include <algorithm>
#include <set>

#include "engine/base/Text.h"
#include "tools/Words/Spelling.h"

CrosswordVocabulary::Letters::Letters(std::u32string letters) : sorted(std::move(letters)), which(0) {
  std::ranges::sort(sorted);
  // Letters 32 code points apart share a bit, such as D (68) and Ä (196) with bit 4. The bits can
  // therefore rule a word out, but never prove that it fits.
  for (char32_t letter : sorted) which |= 1u << letter % 32;
}

bool CrosswordVocabulary::Letters::Spell(const Letters& word) const {
  return (word.which & ~which) == 0 && std::ranges::includes(sorted, word.sorted);
}

CrosswordVocabulary::CrosswordVocabulary(std::span<const Word> vocabulary, Language language) {
  constexpr std::size_t SHORTEST = 3, LONGEST = 8;
  std::set<std::u32string> known;
  for (const Word& word : vocabulary) {
    auto spelling = CrosswordSpelling(word.spelling, language);
    if (!spelling) continue;
    std::u32string letters = ToCodePoints(*spelling);
    if (letters.size() < SHORTEST || letters.size() > LONGEST || !known.insert(letters).second) continue;
    // The rank is the number of words accepted so far, so skipped words leave no gaps and
    // duplicates keep the better rank.
    words.push_back({letters, int(words.size())});
    lettersOfWords.emplace_back(letters);
  }
}

std::vector<CrosswordWord> CrosswordVocabulary::SpelledBy(std::u32string letters) const {
  Letters given(std::move(letters));
  std::vector<CrosswordWord> spelled;
  for (std::size_t i = 0; i < words.size(); i++) {
    if (given.Spell(lettersOfWords[i])) spelled.push_back(words[i]);
  }
  return spelled;
}

std::vector<Wheel> FindWheels(const CrosswordVocabulary& vocabulary, const WheelRules& rules) {
  std::vector<Wheel> wheels;
  std::set<std::u32string> known;
  for (const CrosswordWord& whole : vocabulary.Words()) {
    int length = int(whole.letters.size());
    if (length < rules.fewestLetters || length > rules.mostLetters) continue;
    std::u32string letters = whole.letters;
    std::ranges::sort(letters);
    // STAR and RATS would make the same wheel, so the more common one stands for both.
    if (!known.insert(letters).second) continue;
    Wheel wheel{vocabulary.SpelledBy(letters)};
    int words = int(wheel.words.size());
    if (words < rules.fewestWords || words > rules.mostWords) continue;
    // Moves the whole word to the front and leaves the others in order of rank. It is always
    // found, as its letters spell it.
    auto first = std::ranges::find(wheel.words, whole.rank, &CrosswordWord::rank);
    std::rotate(wheel.words.begin(), first, first + 1);
    wheels.push_back(std::move(wheel));
  }
  return wheels;
}
