#include "BrenvikFramework/ElementoGrafico.h"

#include <fmt/format.h>

#include "BrenvikFramework/Material.h"
#include "engine/base/EngineLog.h"
#include "engine/core/SceneObject.h"

ElementoGrafico::ElementoGrafico(SceneObject& object, bool sopprimiLog) : group(object.Get<DrawGroup>()) {
  if (!group) drawable = object.Get<Drawable>();
  if (!IsInizializzata() && !sopprimiLog) {
    EngineLog::Warning(fmt::format("ELEMENTO GRAFICO: Non trovo un elemento grafico sull'oggetto! {}", object.name));
  }
}

Color ElementoGrafico::GetColore() const {
  if (group) return {1, 1, 1, group->opacity};
  if (material) return BrenvikFramework::GetColore(*material, nomeProprietaColore);
  return drawable ? drawable->color : Color{};
}

void ElementoGrafico::SetColore(Color colore) const {
  if (group) group->opacity = colore.a;
  if (drawable) drawable->color = colore;
  if (material) BrenvikFramework::SetColore(*material, colore, nomeProprietaColore);
}

void ElementoGrafico::SetAlpha(float alfa) const {
  if (group) group->opacity = alfa;
  if (drawable) drawable->color.a = alfa;
  if (material) BrenvikFramework::SetAlpha(*material, alfa, nomeProprietaColore);
}
