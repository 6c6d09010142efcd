#include "BrenvikFramework/GameLevel.h"

#include "BrenvikFramework/StringaTradotta.h"

namespace {

constexpr StringaTradotta LEVEL{.english = "Level {0}",
                                .german = "Level {0}",
                                .french = "Niveau {0}",
                                .italian = "Livello {0}",
                                .spanish = "Nivel {0}",
                                .portuguese = "Nível {0}",
                                .chinese = "关卡 {0}"};

}  // namespace

void GameLevel::SetLevel(int level) { SetText(LEVEL.Format(level)); }

void GameLevel::ClearLevelText() { SetText(""); }

void GameLevel::SetText(std::string_view text) const {
  if (levelText) levelText->SetText(text);
  if (caption) caption->SetActive(!text.empty());
}
