/*
 * Gives one way to read and write colour and alpha on a draw group, a drawable, a renderer with
 * several materials or a single material. AggiornaComponenti finds the target on the object, and
 * the getters and setters then choose their path by which reference is set.
 */
#include "BrenvikFramework/ElementoGrafico.h"

#include "BrenvikFramework/Material.h"
#include "engine/base/EngineLog.h"
#include "engine/core/SceneObject.h"

ElementoGrafico::ElementoGrafico(SceneObject& object, bool sopprimiLog) : gameObject(object), sopprimiLog(sopprimiLog) {
  AggiornaComponenti();
}

// A group takes precedence, and the drawable is then left null. If neither exists, the object is
// dropped too, so a later call does nothing and does not warn again.
void ElementoGrafico::AggiornaComponenti() {
  group = gameObject ? gameObject->Get<DrawGroup>() : nullptr;
  drawable = gameObject && !group ? gameObject->Get<Drawable>() : nullptr;
  if (!gameObject || group || drawable) return;
  if (!sopprimiLog) {
    EngineLog::Warning("ELEMENTO GRAFICO: Non trovo un elemento grafico sull'oggetto! " + gameObject->name);
  }
  gameObject = nullptr;
}

BrenvikFramework::Renderer* ElementoGrafico::AsRenderer() const {
  return dynamic_cast<BrenvikFramework::Renderer*>(drawable.Get());
}

int ElementoGrafico::NumeroMaterialiApplicati() const {
  auto* renderer = AsRenderer();
  return renderer ? int(renderer->sharedMaterials.size()) : 1;
}

// A group has no colour, so it reports white with its opacity as alpha. An empty name falls back
// to nomeProprietaColore only for a single material; a renderer gets the name as it is.
std::vector<Color> ElementoGrafico::GetColori(std::string_view nome) const {
  if (auto* renderer = AsRenderer()) return BrenvikFramework::GetColori(*renderer, nome);
  if (group) return {{1, 1, 1, group->opacity}};
  if (material) return {BrenvikFramework::GetColore(*material, nome.empty() ? nomeProprietaColore : nome)};
  return {drawable ? drawable->color : Color{}};
}

std::vector<float> ElementoGrafico::GetAlphas(std::string_view nome) const {
  std::vector<float> alphas;
  for (Color colore : GetColori(nome)) alphas.push_back(colore.a);
  return alphas;
}

Color ElementoGrafico::GetColore(std::string_view nome) const {
  std::vector<Color> colori = GetColori(nome);
  // A renderer can return an empty list, hence the default colour.
  return colori.empty() ? Color{} : colori[0];
}

void ElementoGrafico::SetColore(Color colore, bool istanziaNuovoMaterial, std::string_view nome) const {
  // Only the alpha of the colour has an effect on a group.
  if (group) group->opacity = colore.a;
  if (material) BrenvikFramework::SetColore(*material, colore, nome.empty() ? nomeProprietaColore : nome);
  if (auto* renderer = AsRenderer()) {
    BrenvikFramework::SetColore(*renderer, colore, istanziaNuovoMaterial, nome);
  } else if (drawable) {
    drawable->color = colore;
  }
}

// Changes alpha alone and keeps the rest of the colour, where SetColore replaces all four channels
// of a plain drawable.
void ElementoGrafico::SetAlpha(float alfa, bool istanziaNuovoMaterial, std::string_view nome) const {
  if (group) group->opacity = alfa;
  if (material) BrenvikFramework::SetAlpha(*material, alfa, nome.empty() ? nomeProprietaColore : nome);
  if (auto* renderer = AsRenderer()) {
    BrenvikFramework::SetAlpha(*renderer, alfa, istanziaNuovoMaterial, nome);
  } else if (drawable) {
    drawable->color.a = alfa;
  }
}
