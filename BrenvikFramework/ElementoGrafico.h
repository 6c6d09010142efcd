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
// A name chooses one of a material's colours (see Material.h); elements without materials ignore it.
class ElementoGrafico {
 public:
  ElementoGrafico() = default;
  // Takes the object's DrawGroup, or without one its Drawable.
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
  // 1 for everything but a renderer.
  int NumeroMaterialiApplicati() const;

  // For a group, white with the group's opacity; for a renderer, the colour of its first material.
  Color GetColore(std::string_view nome = {}) const;
  float GetAlpha(std::string_view nome = {}) const { return GetColore(nome).a; }
  // A renderer has one for each of its materials, everything else has a single one.
  std::vector<Color> GetColori(std::string_view nome = {}) const;
  std::vector<float> GetAlphas(std::string_view nome = {}) const;
  // For a renderer, these change all of its materials: its own copies or, if `istanziaNuovoMaterial` is false, those
  // that it shares with others.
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
