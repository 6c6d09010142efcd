#pragma once

#include "BrenvikFramework/StringaTradotta.h"

namespace MatchTexts {

// ---- A level is solved ----

constexpr StringaTradotta SOLVED{.english = "Solved!",
                                 .german = "Gelöst!",
                                 .french = "Résolu !",
                                 .italian = "Risolto!",
                                 .spanish = "¡Resuelto!",
                                 .portuguese = "Resolvido!"};

// ---- Difficulties ----

constexpr StringaTradotta EASY{.english = "Easy",
                               .german = "Leicht",
                               .french = "Facile",
                               .italian = "Facile",
                               .spanish = "Fácil",
                               .portuguese = "Fácil"};
constexpr StringaTradotta MEDIUM{.english = "Medium",
                                 .german = "Mittel",
                                 .french = "Moyen",
                                 .italian = "Medio",
                                 .spanish = "Medio",
                                 .portuguese = "Médio"};
constexpr StringaTradotta HARD{.english = "Hard",
                               .german = "Schwer",
                               .french = "Difficile",
                               .italian = "Difficile",
                               .spanish = "Difícil",
                               .portuguese = "Difícil"};

}  // namespace MatchTexts
