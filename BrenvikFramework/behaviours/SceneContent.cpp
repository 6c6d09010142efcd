#include "BrenvikFramework/behaviours/SceneContent.h"

#include "BrenvikFramework/Scritta.h"
#include "engine/base/Text.h"
#include "engine/core/Templates.h"

void Traduzione_UI::Traduci() {
  std::string text = assetTraduzione.GetStringaTradotta();
  // Without a text the one of the scene stays.
  if (text.empty()) return;
  Scritta scritta(Object());
  scritta.SetText(toUpperCase ? ToUpperSafe(text) : text);
  if (int size = assetTraduzione.GetResize()) scritta.SetSize(float(size));
}

void IstanziaRisorsa::Istanzia() {
  if (SceneObject* original = Templates::Find("CrossPromotion")) oggettoIstanziato = InstantiateAt(*original, {});
}

void IstanziaRisorsa::Distruggi() {
  if (oggettoIstanziato) oggettoIstanziato->Destroy();
  oggettoIstanziato = nullptr;
}

void BezierRenderer::Disegna() {
  Line* line = lineRenderer ? lineRenderer.Get() : Object().Get<Line>();
  if (line) line->points = curva.Disegna(risoluzioneLinea);
}
