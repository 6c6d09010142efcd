/*
 * Holds the level caption as a compile-time constant in seven languages; `{0}` marks where Format
 * puts the number, so each translation needs it.
 */
#pragma once

#include "BrenvikFramework/StringaTradotta.h"

namespace FrameworkTexts {

constexpr StringaTradotta LEVEL{.english = "Level {0}",
                                .german = "Level {0}",
                                .french = "Niveau {0}",
                                .italian = "Livello {0}",
                                .spanish = "Nivel {0}",
                                .portuguese = "Nível {0}",
                                .chinese = "关卡 {0}"};

}  // namespace FrameworkTexts
