/*
 * Both public calls go through SetText, which fills the label and shows the caption object only
 * for non-empty text.
 */
#include "BrenvikFramework/GameLevel.h"

#include "BrenvikFramework/FrameworkTexts.h"

void GameLevel::SetLevel(int level) { SetText(FrameworkTexts::LEVEL.Format(level)); }

void GameLevel::ClearLevelText() { SetText(""); }

void GameLevel::SetText(std::string_view text) const {
  if (levelText) levelText->SetText(text);
  if (caption) caption->SetActive(!text.empty());
}
