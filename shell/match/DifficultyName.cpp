/*
 * Uses the difficulty's number as an index, so the names must stay in the enum's order; at()
 * throws beyond the fourth.
 */
#include "shell/match/DifficultyName.h"

#include <array>

#include "BrenvikFramework/StringaTradotta.h"
#include "shell/match/MatchTexts.h"

std::string DifficultyName(Difficulty difficulty) {
  static constexpr std::array<StringaTradotta, 4> NAMES{
      {MatchTexts::EASY, MatchTexts::MEDIUM, MatchTexts::HARD, InEveryLanguage("Online")}};
  return NAMES.at(int(difficulty)).GetStringaTradotta();
}
