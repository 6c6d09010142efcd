/*
 * Finds the Label and WorldText of an object and passes text and size on to them. Writing reaches
 * both if both exist, while reading prefers the Label.
 */
#include "BrenvikFramework/Scritta.h"

#include "engine/base/EngineLog.h"

void Scritta::AggiornaComponenti() {
  label = gameObject ? gameObject->Get<Label>() : nullptr;
  worldText = gameObject ? gameObject->Get<WorldText>() : nullptr;
  if (!gameObject || IsInizializzata()) return;
  EngineLog::Warning("SCRITTA: Non trovo una scritta sull'oggetto!");
  // From here on HasGameObject is false, and looking again finds nothing.
  gameObject = nullptr;
}

std::string Scritta::GetText() const { return label ? label->Text() : worldText ? worldText->block.text : ""; }

void Scritta::SetText(std::string_view testo) const {
  if (label) label->SetText(testo);
  if (worldText) worldText->block.text = testo;
}

void Scritta::SetSize(float fontSize) const {
  if (label) {
    TextStyle style = label->Style();
    style.size = fontSize;
    label->SetStyle(style);
  }
  if (worldText) worldText->block.style.size = fontSize;
}
