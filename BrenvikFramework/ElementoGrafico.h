#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/draw/Drawable.h"

namespace BrenvikFramework {
struct Material;
class Renderer;
}  // namespace BrenvikFramework

// One way to colour and fade whatever draws an object: a group's opacity, the colour of a picture, sprite or text, or
// the materials of a renderer.
//
// A name chooses one of a material's colours (see Material.h); whatever has no materials takes no notice of it.
class ElementoGrafico {
 public:
  ElementoGrafico() = default;
  // A group goes before what is drawn by the object itself.
  explicit ElementoGrafico(SceneObject& object, bool sopprimiLog = false);
  explicit ElementoGrafico(DrawGroup& group) : gameObject(group.Object()), group(group) {}
  explicit ElementoGrafico(Drawable& drawable) : gameObject(drawable.Object()), drawable(drawable) {}
  explicit ElementoGrafico(std::shared_ptr<BrenvikFramework::Material> material, std::string nomeProprietaColore = {})
      : material(std::move(material)), nomeProprietaColore(std::move(nomeProprietaColore)) {}

  // Looks again for what draws the object.
  void AggiornaComponenti();
  bool HasGameObject() const { return bool(gameObject); }
  bool IsInizializzata() const { return group || drawable || material; }
  bool IsRenderer() const { return AsRenderer(); }
  // 1 for what has none.
  int NumeroMaterialiApplicati() const;

  // White with the group's opacity for a group, and the first material's for a renderer.
  Color GetColore(std::string_view nome = {}) const;
  float GetAlpha(std::string_view nome = {}) const { return GetColore(nome).a; }
  // One for each material.
  std::vector<Color> GetColori(std::string_view nome = {}) const;
  std::vector<float> GetAlphas(std::string_view nome = {}) const;
  // All materials of a renderer change: copies for it alone, or those that it shares with others.
  void SetColore(Color colore, bool istanziaNuovoMaterial = true, std::string_view nome = {}) const;
  void SetAlpha(float alfa, bool istanziaNuovoMaterial = true, std::string_view nome = {}) const;

 private:
  BrenvikFramework::Renderer* AsRenderer() const;

  Ref<SceneObject> gameObject;
  bool sopprimiLog = false;
  Ref<DrawGroup> group;
  Ref<Drawable> drawable;
  std::shared_ptr<BrenvikFramework::Material> material;
  std::string nomeProprietaColore;
};
