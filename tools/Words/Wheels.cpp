#include "tools/Words/Wheels.h"

#include <algorithm>
#include <set>

#include "engine/base/Text.h"
#include "tools/Words/Spelling.h"
#include "tools/Words/WordLists.h"

namespace {

constexpr std::size_t SHORTEST = 3, LONGEST = 8;

std::u32string Sorted(std::u32string letters) {
  std::ranges::sort(letters);
  return letters;
}

}  // namespace

std::vector<CrosswordWord> CrosswordVocabulary(std::span<const Word> vocabulary, Language language) {
  Exclusions exclusions = Exclusions::Load(language);
  std::vector<CrosswordWord> words;
  std::set<std::u32string> known;
  for (const Word& word : vocabulary) {
    if (word.commonness <= Word::UNKNOWN) break;
    auto spelling = CrosswordSpelling(word.spelling, language);
    if (!spelling || exclusions.Has(word.spelling) || exclusions.Has(*spelling)) continue;
    std::u32string letters = ToCodePoints(*spelling);
    if (letters.size() < SHORTEST || letters.size() > LONGEST) continue;
    if (known.insert(letters).second) words.push_back({letters, int(words.size())});
  }
  return words;
}

std::vector<Wheel> FindWheels(std::span<const CrosswordWord> vocabulary, const WheelRules& rules) {
  auto upTo = [&vocabulary](int rank) { return vocabulary.first(std::min(vocabulary.size(), std::size_t(rank))); };
  auto candidates = upTo(rules.triedRank);
  std::vector<std::u32string> sorted;
  for (const CrosswordWord& word : candidates) sorted.push_back(Sorted(word.letters));

  std::vector<Wheel> wheels;
  std::set<std::u32string> known;
  for (const CrosswordWord& whole : upTo(rules.wheelRank)) {
    int length = int(whole.letters.size());
    if (length < rules.fewestLetters || length > rules.mostLetters) continue;
    std::u32string letters = Sorted(whole.letters);
    if (!known.insert(letters).second) continue;
    Wheel wheel{{whole}};
    int leftOut = 0;
    for (std::size_t i = 0; i < candidates.size(); i++) {
      if (candidates[i].rank == whole.rank || !std::ranges::includes(letters, sorted[i])) continue;
      if (candidates[i].rank < rules.expectedRank) {
        wheel.words.push_back(candidates[i]);
      } else {
        leftOut++;
      }
    }
    int words = int(wheel.words.size());
    if (words >= rules.fewestWords && words <= rules.mostWords && leftOut <= rules.mostLeftOut) wheels.push_back(wheel);
  }
  return wheels;
}
