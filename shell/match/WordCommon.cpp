/*
 * Picks random words from a list sorted by difficulty. The member SelectWord passes its stored
 * recent words to the static one, then remembers and saves the result. The static one draws an
 * index, brings the word into a uniform form, tests it and retries if it fails or is recent. The
 * difficulty sets the chances of five portions of the list, and extra easiness either adds unused
 * portions at the end or evens out the chances.
 */
#include "shell/match/WordCommon.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>

#include "engine/base/Math.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "foundation/Enforce.h"
#include "foundation/Timers.h"

namespace {

constexpr const char* RECENT_WORDS_PREF = "recentWords";
constexpr std::size_t RECENT_WORDS = 60;
// After RETRIES_FOR_NEW_WORD retries, recent words are allowed as well. After RETRIES, the search ends without a word.
constexpr int RETRIES_FOR_NEW_WORD = 10;
constexpr int RETRIES = 30;

constexpr int PORTIONS = 5;
using Chances = std::array<float, PORTIONS>;
// The zeros keep the last two of the five portions from being drawn. Each row must add up to 1, or
// DrawPortion fails its check or draws again more often.
constexpr Chances EASY{0.40f, 0.35f, 0.25f, 0, 0};
constexpr Chances MEDIUM{0.30f, 0.25f, 0.20f, 0.15f, 0.10f};
constexpr Chances HARD{0.10f, 0.15f, 0.22f, 0.25f, 0.28f};

// The list is divided into equal portions, and a word is drawn from one of the first five with these chances. With more
// portions, fewer words are used.
struct Draw {
  Chances chances;
  int portions = PORTIONS;
};

Draw DrawFor(Difficulty difficulty, int extraEasiness) {
  if (difficulty == Difficulty::Easy) return {EASY, PORTIONS + std::max(0, extraEasiness)};
  // The first step adds no portion for Medium, as its effect is to switch SelectWord from the
  // whole list to these chances.
  if (difficulty == Difficulty::Medium) return {MEDIUM, PORTIONS + std::max(0, extraEasiness - 1)};
  Draw draw{HARD};
  if (difficulty == Difficulty::Hard) {
    // Moves the chances towards equal ones.
    float blend = float(std::clamp(extraEasiness, 0, PORTIONS)) / PORTIONS;
    // With 2 steps, blend is 0.4, so 0.10 becomes 0.14 and 0.28 becomes about 0.25. With 5, all
    // chances are 0.2.
    for (float& chance : draw.chances) chance = Lerp(chance, 1.0f / PORTIONS, blend);
  }
  return draw;
}

int DrawPortion(const Chances& chances) {
  // Repeated if the random number is above the sum of all chances, which may be slightly below 1 because of rounding.
  for (;;) {
    float r = Random::Get().Value();
    float sum = 0;
    for (int i = 0; i < PORTIONS; ++i) {
      // Adds up the chances until they reach r: for EASY, 0.5 is above 0.40 but not above 0.75,
      // which gives portion 1.
      sum += chances[i];
      Enforce::LessThanOrEqual(sum, 1.00001f, [&] { return "Total > 1 - probs:" + TextForm(chances); });
      if (r <= sum) return i;
    }
  }
}

int DrawIndex(int count, const Draw& draw) {
  // Rounded up, so that the portions cover the whole list: 12 words in 5 portions make 3 each.
  int perPortion = (count + draw.portions - 1) / draw.portions;
  auto size = [&](const char* fault) {
    return fmt::format("nPerPortion {}? - nPerPortion:{}, nPortions:{}, solutionsSz:{}", fault, perPortion,
                       draw.portions, count);
  };
  Enforce::True(perPortion * draw.portions >= count, [&] { return size("too small"); });
  Enforce::True((perPortion - 1) * draw.portions < count, [&] { return size("too large"); });
  // Rounding up can put a late portion behind the end. With 12 words, portion 4 would start at 12
  // and is moved to 11, the last word.
  int first = std::min(DrawPortion(draw.chances) * perPortion, count - 1);
  return Random::Get().Range(first, std::min(first + perPortion, count));
}

}  // namespace

WordCommon::WordCommon(const std::string& key)
    : model("WordCommon_" + key),
      recentWords(RECENT_WORDS,
                  model.TryGet<std::vector<std::string>>(RECENT_WORDS_PREF).value_or(std::vector<std::string>())) {}

std::optional<std::string> WordCommon::SelectWord(const std::vector<std::string>& solutions, Difficulty difficulty,
                                                  const WordTest& wordIsOk, int extraEasiness) {
  auto word = SelectWord(solutions, difficulty, wordIsOk, extraEasiness, recentWords.ToArray());
  // Without a word, the recent ones stay as they are.
  if (!word) return std::nullopt;
  recentWords.Add(*word);
  model.Set(RECENT_WORDS_PREF, recentWords.ToArray());
  return word;
}

std::optional<std::string> WordCommon::SelectWord(const std::vector<std::string>& solutions, Difficulty difficulty,
                                                  const WordTest& wordIsOk, int extraEasiness,
                                                  const std::vector<std::string>& recentWords) {
  PrefixedLogWithTimer log("SelectWord");
  bool fromWholeList = difficulty == Difficulty::Medium && extraEasiness == 0;
  Draw draw = DrawFor(difficulty, extraEasiness);
  int count = int(solutions.size());
  // Allows 31 draws in total, with recent words accepted from the eleventh on. An empty list goes
  // straight to the error, as no index could be drawn.
  for (int retries = 0; retries <= RETRIES && count > 0; ++retries) {
    int index = fromWholeList ? Random::Get().Below(count) : DrawIndex(count, draw);
    // Recent words are compared in this form, so callers of the static method must pass them
    // trimmed and in capitals.
    std::string word = ToUpperSafe(Trim(solutions[index]));
    // The test applies to every draw, even when recent words are allowed, and a failure uses up a
    // retry.
    if (!wordIsOk(word)) {
      log.Warning("Word from file is wrong length: '" + word + "'");
    } else if (retries >= RETRIES_FOR_NEW_WORD || !std::ranges::count(recentWords, word)) {
      return word;
    }
  }
  log.Error("Something messed-up with word dictionary - not finding 'ok' words!?");
  return std::nullopt;
}
