#include "shell/match/DifficultyName.h"

#include <array>

#include "BrenvikFramework/StringaTradotta.h"

std::string DifficultyName(Difficulty difficulty) {
  static constexpr std::array<StringaTradotta, 4> NAMES{{{.english = "Easy",
                                                          .german = "Leicht",
                                                          .french = "Facile",
                                                          .italian = "Facile",
                                                          .spanish = "Fácil",
                                                          .portuguese = "Fácil",
                                                          .chinese = "EASY 模式"},
                                                         {.english = "Medium",
                                                          .german = "Mittel",
                                                          .french = "Moyen",
                                                          .italian = "Medio",
                                                          .spanish = "Medio",
                                                          .portuguese = "Médio",
                                                          .chinese = "MEDIUM 模式"},
                                                         {.english = "Hard",
                                                          .german = "Schwer",
                                                          .french = "Difficile",
                                                          .italian = "Difficile",
                                                          .spanish = "Difícil",
                                                          .portuguese = "Difícil",
                                                          .chinese = "HARD 模式"},
                                                         {.english = "Online", .chinese = "ONLINE 模式"}}};
  return NAMES.at(int(difficulty)).GetStringaTradotta();
}
