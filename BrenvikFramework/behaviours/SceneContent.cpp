/*
 * Fills in parts of a scene while it runs: translated texts, a copy of a template, and the points
 * of a line that follows a curve.
 */
#include "BrenvikFramework/behaviours/SceneContent.h"

#include "BrenvikFramework/Scritta.h"
#include "engine/base/Text.h"
#include "engine/core/Templates.h"

void Traduzione_UI::Traduci() {
  auto asset = assetTraduzione.ListaTraduzioni();
  std::string wanted = lingua.empty() ? Platform::Get().Locale() : lingua;
  const Traduzione* found = usaStringaGlobale ? ScegliTraduzione(asset, wanted) : nullptr;
  if (usaStringaGlobale && !found) {
    EngineLog::Warning("TRADUZIONE " + Object().name + " non hai impostato l'asset di traduzione!");
  }
  // The component's own list is the fallback, used when the shared texts are switched off or have
  // no match.
  if (!found) found = ScegliTraduzione(listaTraduzioni, wanted);
  // Without a translation, the text of the scene stays.
  if (found) SetText(*found);
}

void Traduzione_UI::SetText(const Traduzione& traduzione) const {
  Scritta scritta(Object());
  scritta.SetText(toUpperCase ? ToUpper(traduzione.testo, traduzione.lingua) : traduzione.testo);
  // A resize of 0 keeps the size of the scene's text.
  if (traduzione.resize != 0) scritta.SetSize(float(traduzione.resize));
}

void IstanziaRisorsa::Istanzia() {
  if (SceneObject* original = Templates::Find("CrossPromotion")) oggettoIstanziato = InstantiateAt(*original, {});
}

void IstanziaRisorsa::Distruggi() {
  if (oggettoIstanziato) oggettoIstanziato->Destroy();
  // Cleared so that a second call does nothing.
  oggettoIstanziato = nullptr;
}

void BezierRenderer::Disegna() {
  Line* line = lineRenderer ? lineRenderer.Get() : Object().Get<Line>();
  if (line) line->points = curva.Disegna(risoluzioneLinea);
}
