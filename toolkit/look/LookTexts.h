/*
 * Holds the text that ShowDrawNote displays when a match ends without a winner, as one constant in
 * six languages.
 */
#pragma once

#include "BrenvikFramework/StringaTradotta.h"

namespace LookTexts {
constexpr StringaTradotta DRAW{.english = "It's a draw!",
                               .german = "Unentschieden!",
                               .french = "Match nul !",
                               .italian = "Pareggio!",
                               .spanish = "¡Empate!",
                               .portuguese = "Empate!"};

}  // namespace LookTexts
