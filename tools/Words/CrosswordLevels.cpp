/*
 * Turns wheels of letters into crosswords, sorts them by difficulty, and arranges them as a
 * sequence of levels. MakeCrosswords produces the sorted list, from which InPlayingOrder picks
 * greedily, one level after the other. Without and Renewed serve to keep difficulties apart and to
 * repair an existing sequence. They treat two crosswords with the same letters as the same, even
 * if the words are laid out differently.
 */
#include "tools/Words/CrosswordLevels.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <set>
#include <utility>

#include "engine/base/Text.h"
#include "tools/Words/Layout.h"

using Wordfinder::Crossword;

namespace {

constexpr std::size_t LEVELS = 600;
// Players who have finished all levels repeat the 250 levels that start here, so all of these must be good.
constexpr int PLATEAU_START = 250;
// A word should not be repeated within this many levels.
constexpr std::size_t MEMORY = 5;
// A level that is much too easy or hard is better than a repeated word.
constexpr double REPETITION = 0.5;

// Adds up the number of letters, the number of words, and the average and greatest rarity. Five
// letters and five words, all of rank 90, give 50 + 15 + 20 + 20 = 105. The wheel must have at
// least one word.
int DifficultyOf(const Wheel& wheel) {
  double sum = 0, rarest = 0;
  for (const CrosswordWord& word : wheel.words) {
    // Adding 10 keeps the logarithm finite for rank 0, and makes the ranks of very common words
    // count almost the same.
    double rarity = std::log10(word.rank + 10);
    sum += rarity;
    rarest = std::max(rarest, rarity);
  }
  auto letters = double(wheel.words[0].letters.size()), words = double(wheel.words.size());
  return int(std::lround(10 * letters + 3 * words + 10 * sum / words + 10 * rarest));
}

std::set<std::string> WordsOf(std::span<const Crossword> levels) {
  std::set<std::string> words;
  for (const Crossword& level : levels) {
    for (const auto& placement : level.words) words.insert(placement.word);
  }
  return words;
}

// The sorted letters of the wheel, which are the same for all crosswords with that wheel.
std::u32string LettersOf(const Crossword& crossword) {
  // This relies on the first word using all letters of the wheel. For "stone" the result is
  // "enost".
  std::u32string letters = ToCodePoints(crossword.words[0].word);
  std::ranges::sort(letters);
  return letters;
}

std::set<std::u32string> WheelsOf(std::span<const Crossword> levels) {
  std::set<std::u32string> wheels;
  for (const Crossword& level : levels) wheels.insert(LettersOf(level));
  return wheels;
}

// Every ten levels contain a challenge and, soon after it, two easy levels.
double Wave(int level) {
  // Levels count from 0 here, so 258 is a challenge, and 260 and 261 are easy.
  int place = level % 10;
  return place == 8 ? 0.1 : place < 2 ? -0.2 : 0;
}

}  // namespace

CrosswordKind CrosswordKind::Of(Difficulty difficulty) {
  switch (difficulty) {
    case Difficulty::Easy:
      return {.wheel = {.fewestLetters = 3, .mostLetters = 5, .fewestWords = 3, .mostWords = 8}, .largestSide = 7};
    case Difficulty::Medium:
      return {.wheel = {.fewestLetters = 5, .mostLetters = 6, .fewestWords = 5, .mostWords = 9}, .largestSide = 8};
    default:
      return {.wheel = {.fewestLetters = 6, .mostLetters = 7, .fewestWords = 7, .mostWords = 12}, .largestSide = 9};
  }
}

std::vector<Crossword> MakeCrosswords(const CrosswordVocabulary& vocabulary, const CrosswordKind& kind) {
  std::vector<Crossword> crosswords;
  // The fixed seed gives the same crosswords in every run with the same vocabulary.
  Random random(1);
  for (const Wheel& wheel : FindWheels(vocabulary, kind.wheel)) {
    // Wheels whose words can't be laid out within the largest side are dropped.
    if (auto crossword = LayOut(wheel, kind.largestSide, random)) {
      crossword->difficulty = DifficultyOf(wheel);
      crosswords.push_back(std::move(*crossword));
    }
  }
  std::ranges::stable_sort(crosswords, {}, &Crossword::difficulty);
  return crosswords;
}

// The crosswords must be sorted from easy to hard, because the position in the list, and not the
// stored difficulty, is compared with the curve.
std::vector<Crossword> InPlayingOrder(std::span<const Crossword> crosswords, LevelCurve curve) {
  std::vector<Crossword> levels;
  std::vector<bool> isUsed(crosswords.size());
  for (int level = 0; levels.size() < std::min(LEVELS, crosswords.size()); level++) {
    // With a plateau of 0.8, level 125 aims at 0.4 if the exponent is 1, but at 0.57 if it is 0.5.
    double wanted = curve.plateau * std::pow(std::min(1.0, double(level) / PLATEAU_START), curve.exponent);
    if (level >= PLATEAU_START) wanted += Wave(level);
    std::set<std::string> recent = WordsOf(std::span(levels).last(std::min(levels.size(), MEMORY)));
    std::size_t best = 0;
    double leastCost = INFINITY;
    for (std::size_t i = 0; i < crosswords.size(); i++) {
      if (isUsed[i]) continue;
      double cost = std::abs(double(i) / double(crosswords.size()) - wanted);
      // Repeated words can only raise the cost, so a crossword that is already too expensive needs
      // no search for them.
      if (cost >= leastCost) continue;
      for (const auto& placement : crosswords[i].words) cost += REPETITION * recent.contains(placement.word);
      if (cost < leastCost) {
        leastCost = cost;
        best = i;
      }
    }
    // The loop ends when the crosswords run out, so an unused one was found here.
    isUsed[best] = true;
    levels.push_back(crosswords[best]);
  }
  return levels;
}

std::vector<Crossword> Without(std::span<const Crossword> levels, std::vector<Crossword> crosswords) {
  std::erase_if(crosswords,
                [used = WheelsOf(levels)](const Crossword& each) { return used.contains(LettersOf(each)); });
  return crosswords;
}

std::vector<Crossword> Renewed(std::vector<Crossword> levels, const CrosswordVocabulary& vocabulary,
                               std::span<const Crossword> harderLevels, std::span<const Crossword> crosswords) {
  std::set<std::string> known;
  for (const CrosswordWord& word : vocabulary.Words()) known.insert(ToUtf8(word.letters));
  // Starts with the wheels of the harder levels, so that a level sharing one of them counts as
  // outdated.
  std::set<std::u32string> used = WheelsOf(harderLevels);
  std::vector<std::size_t> outdated;
  for (std::size_t i = 0; i < levels.size(); i++) {
    // Both sides are sorted sets, as std::ranges::includes requires.
    bool hasOnlyKnownWords = std::ranges::includes(known, WordsOf({&levels[i], 1}));
    // The first of two levels with the same wheel stays, and the second is replaced. A level with
    // an unknown word does not reserve its wheel.
    if (!hasOnlyKnownWords || !used.insert(LettersOf(levels[i])).second) outdated.push_back(i);
  }
  // There are few unused ones among the hardest, so those levels are replaced first.
  std::ranges::stable_sort(outdated, std::greater(), [&levels](std::size_t i) { return levels[i].difficulty; });
  for (std::size_t i : outdated) {
    // Emptying the level first keeps its old words from counting as repeated ones nearby.
    Crossword old = std::exchange(levels[i], {});
    // Up to five levels on each side, without leaving the list: for i = 2 this covers 0 to 7.
    std::size_t first = i - std::min(i, MEMORY), last = std::min(i + MEMORY + 1, levels.size());
    std::set<std::string> around = WordsOf(std::span(levels).subspan(first, last - first));
    auto costOf = [&](const Crossword& crossword) {
      if (used.contains(LettersOf(crossword))) return INFINITY;
      auto repeated = std::ranges::count_if(
          crossword.words, [&around](const auto& placement) { return around.contains(placement.word); });
      // One repeated word weighs as much as 100 points of difficulty. The cast gives both returns
      // the same type, as INFINITY is a float.
      return float(std::abs(crossword.difficulty - old.difficulty) + 100 * repeated);
    };
    // There must be a crossword left with an unused wheel, as min_element picks one even if all
    // costs are infinite.
    levels[i] = *std::ranges::min_element(crosswords, {}, costOf);
    used.insert(LettersOf(levels[i]));
  }
  return levels;
}
