/*
 * Lays out the words of a wheel at random many times and keeps the crossword with the highest
 * score. An attempt grows from the first word, and is dropped as soon as no waiting word fits or
 * the crossword gets too large. Finished ones must also give each word a cell of its own before
 * they are scored. Failed attempts are normal: there is no result only if all of them fail.
 */
#include "tools/Words/Layout.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "engine/base/Text.h"

using Wordfinder::Crossword;
using Wordfinder::LetterAndPos;
using Wordfinder::WordPlacement;

namespace {

constexpr int ATTEMPTS = 200;
constexpr Vec2Int MIDDLE{11, 14};

// Both bounds are cells in use, hence the added 1: columns 4 to 9 are 6 columns.
Vec2Int SizeOf(const Crossword& crossword) {
  auto [min, max] = crossword.Grid().GetBounds([](char32_t cell) { return cell != 0; });
  return max - min + Vec2Int{1, 1};
}

bool IsAtMost(Vec2Int size, int side) { return std::max(size.x, size.y) <= side; }

// Places the words roughly by length, starting with the longest. Words that don't fit yet may do so later.
std::optional<Crossword> TryToLayOut(const Wheel& wheel, int largestSide, Random& random) {
  // `size` is the length plus a random bonus, which varies the order between attempts. A word of 5
  // letters with a bonus of 2.3 goes before one of 7 letters with 0.1.
  struct Waiting {
    std::string word;
    float size;
  };
  std::vector<Waiting> waiting;
  for (const CrosswordWord& word : wheel.words) {
    waiting.push_back({ToUtf8(word.letters), float(word.letters.size()) + random.Range(0.f, 2.5f)});
  }
  Crossword crossword;
  // The wheel's first word uses all letters. It is placed before the sorting, so that no bonus can
  // put another word ahead of it. The wheel must not be empty.
  crossword.AddWord({waiting[0].word, MIDDLE, {1, 0}});
  waiting.erase(waiting.begin());
  std::ranges::sort(waiting, std::greater(), &Waiting::size);
  while (!waiting.empty()) {
    // The search has a side effect: TryToPlace adds the word when it succeeds, and find_if stops
    // there. Each round thus places one word and then starts again with the longest, which may now
    // find a crossing.
    auto placed =
        std::ranges::find_if(waiting, [&](const Waiting& next) { return crossword.TryToPlace(next.word, random); });
    if (placed == waiting.end() || !IsAtMost(SizeOf(crossword), largestSide)) return std::nullopt;
    waiting.erase(placed);
  }
  return crossword;
}

using Cover = std::map<std::pair<int, int>, int>;  // the number of words that use each cell

Cover CoverOf(const Crossword& crossword) {
  Cover cover;
  for (const WordPlacement& placement : crossword.words) {
    for (const LetterAndPos& letter : placement.AllLetters()) cover[{letter.pos.x, letter.pos.y}]++;
  }
  return cover;
}

// A word whose letters all belong to other words would be completed without being found.
bool EachWordHasItsOwnCell(const Crossword& crossword, const Cover& cover) {
  return std::ranges::all_of(crossword.words, [&cover](const WordPlacement& placement) {
    return std::ranges::any_of(placement.AllLetters(), [&cover](const LetterAndPos& letter) {
      return cover.at({letter.pos.x, letter.pos.y}) == 1;
    });
  });
}

// From 0 to 1. A crossword should have many crossings, and be compact and square.
double Awesomeness(const Crossword& crossword, const Cover& cover, Vec2Int size) {
  double crossings = double(std::ranges::count_if(cover, [](const auto& cell) { return cell.second > 1; }));
  // Three crossings for every two words earn the full score. For example, 6 words with 6 crossings
  // and 24 cells in 8 by 6 get 0.67 for crossings, 0.5 for compactness and 0.75 for squareness,
  // 0.63 in total.
  double woven = std::min(1.0, crossings / double(crossword.words.size()) / 1.5);
  double compact = double(cover.size()) / (size.x * size.y);
  double square = double(std::min(size.x, size.y)) / std::max(size.x, size.y);
  return std::round(100 * (0.4 * woven + 0.35 * compact + 0.25 * square)) / 100;
}

}  // namespace

std::optional<Crossword> LayOut(const Wheel& wheel, int largestSide, Random& random) {
  std::optional<Crossword> best;
  for (int attempt = 0; attempt < ATTEMPTS; attempt++) {
    std::optional<Crossword> crossword = TryToLayOut(wheel, largestSide, random);
    if (!crossword) continue;
    Cover cover = CoverOf(*crossword);
    if (!EachWordHasItsOwnCell(*crossword, cover)) continue;
    Vec2Int size = SizeOf(*crossword);
    crossword->awesomeness = Awesomeness(*crossword, cover, size);
    // Makes the crossword at least as wide as it is high. The score treats both sides alike, so it
    // stays valid.
    if (size.y > size.x) crossword->FlipXY();
    if (!best || crossword->awesomeness > best->awesomeness) best = std::move(crossword);
  }
  return best;
}
