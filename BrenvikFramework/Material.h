#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/draw/Sprite.h"

namespace BrenvikFramework {

// Colours by name, which several renderers may share.
struct Material {
  std::map<std::string, Color, std::less<>> colors;
};
using Materials = std::vector<std::shared_ptr<Material>>;

// A sprite that is drawn once for each of its materials, in the material's colour multiplied by its own.
class Renderer : public Sprite {
 public:
  Materials sharedMaterials;

  // Copies for this renderer alone, which the first call makes; or the shared materials if `istanziaNuovoMaterial` is
  // false.
  const Materials& GetMaterials(bool istanziaNuovoMaterial = true);
  // The materials that it is drawn with: its own copies, once it has them.
  const Materials& PresentMaterials() const { return instances->empty() ? sharedMaterials : *instances; }

  void Draw(Painter& painter) const override;

 private:
  Transient<Materials> instances;
};

// Without a name, all of the usual colours that the material has are written, and the first of them is read. A colour
// that the material lacks reads as white.
Color GetColore(const Material& materiale, std::string_view nomeProprietaColore = {});
float GetAlpha(const Material& materiale, std::string_view nomeProprietaColore = {});
void SetColore(Material& materiale, Color colore, std::string_view nomeProprietaColore = {});
void SetAlpha(Material& materiale, float alfa, std::string_view nomeProprietaColore = {});

// One value for each material that the renderer is drawn with.
std::vector<Color> GetColori(const Renderer& renderer, std::string_view nomeProprietaColore = {});
std::vector<float> GetAlpha(const Renderer& renderer, std::string_view nomeProprietaColore = {});
void SetColore(Renderer& renderer, Color colore, bool istanziaNuovoMaterial = true,
               std::string_view nomeProprietaColore = {});
void SetAlpha(Renderer& renderer, float alfa, bool istanziaNuovoMaterial = true,
              std::string_view nomeProprietaColore = {});

}  // namespace BrenvikFramework
