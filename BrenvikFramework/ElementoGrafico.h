#pragma once

#include <memory>
#include <string>

#include "engine/draw/Drawable.h"

namespace BrenvikFramework {
struct Material;
}

// One way to colour and fade whatever draws an object: a group's opacity, or the colour of a picture, sprite or text.
class ElementoGrafico {
 public:
  ElementoGrafico() = default;
  // A group goes before what is drawn by the object itself.
  explicit ElementoGrafico(SceneObject& object, bool sopprimiLog = false);
  explicit ElementoGrafico(DrawGroup& group) : group(group) {}
  explicit ElementoGrafico(Drawable& drawable) : drawable(drawable) {}
  explicit ElementoGrafico(std::shared_ptr<BrenvikFramework::Material> material, std::string nomeProprietaColore = {})
      : material(std::move(material)), nomeProprietaColore(std::move(nomeProprietaColore)) {}

  bool IsInizializzata() const { return group || drawable || material; }
  // White with the group's opacity for a group.
  Color GetColore() const;
  void SetColore(Color colore) const;
  float GetAlpha() const { return GetColore().a; }
  void SetAlpha(float alfa) const;

 private:
  Ref<DrawGroup> group;
  Ref<Drawable> drawable;
  std::shared_ptr<BrenvikFramework::Material> material;
  std::string nomeProprietaColore;
};
