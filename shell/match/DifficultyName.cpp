#include "shell/match/DifficultyName.h"

#include <array>

#include "BrenvikFramework/StringaTradotta.h"

std::string DifficultyName(Difficulty difficulty) {
  static constexpr std::array<StringaTradotta, 4> NAMES{{{.english = "Easy",
                                                          .german = "Leicht",
                                                          .french = "Facile",
                                                          .italian = "Facile",
                                                          .spanish = "Fácil",
                                                          .portuguese = "Fácil"},
                                                         {.english = "Medium",
                                                          .german = "Mittel",
                                                          .french = "Moyen",
                                                          .italian = "Medio",
                                                          .spanish = "Medio",
                                                          .portuguese = "Médio"},
                                                         {.english = "Hard",
                                                          .german = "Schwer",
                                                          .french = "Difficile",
                                                          .italian = "Difficile",
                                                          .spanish = "Difícil",
                                                          .portuguese = "Difícil"},
                                                         InEveryLanguage("Online")}};
  return NAMES.at(int(difficulty)).GetStringaTradotta();
}
