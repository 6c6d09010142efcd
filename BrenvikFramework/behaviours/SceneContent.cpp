#include "BrenvikFramework/behaviours/SceneContent.h"

#include "BrenvikFramework/Scritta.h"
#include "engine/base/Text.h"

void Traduzione_UI::Traduci() {
  std::string text = assetTraduzione.GetStringaTradotta();
  // Without a text the one of the scene stays.
  if (!text.empty()) Scritta(Object()).SetText(toUpperCase ? ToUpper(text) : text);
}

void BezierRenderer::Disegna() {
  if (auto* line = Object().Get<Line>()) line->points = curva.Disegna(risoluzioneLinea);
}
