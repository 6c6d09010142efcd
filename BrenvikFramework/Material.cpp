/*
 * Finds the named colours of a material and reads or writes them, for one material or for all
 * those of a renderer. Each access goes through Named, which returns pointers into the material's
 * map, so a write changes colours that exist and adds none. The renderer versions read from
 * PresentMaterials, which copies nothing, but write through GetMaterials, which by default first
 * gives the renderer its own copies.
 */
#include "BrenvikFramework/Material.h"

#include "engine/base/EngineLog.h"

namespace BrenvikFramework {

namespace {

// The order matters for reading: with both _BaseColor and _Color present, a read without a name
// returns _BaseColor.
constexpr std::string_view nomiComuniColoriMaterials[] = {"_BaseColor", "_Color", "_TintColor", "_Colore"};

// The colours of this name, or without a name all of the usual ones.
template <class AnyMaterial>
auto Named(AnyMaterial& material, std::string_view name) {
  // Holds const pointers when the material is const, so one function serves reading and writing.
  std::vector<decltype(&material.colors.begin()->second)> found;
  auto look = [&](std::string_view each) {
    if (auto entry = material.colors.find(each); entry != material.colors.end()) found.push_back(&entry->second);
  };
  if (!name.empty()) {
    look(name);
  } else {
    for (std::string_view usual : nomiComuniColoriMaterials) look(usual);
  }
  return found;
}

}  // namespace

const Materials& Renderer::GetMaterials(bool istanziaNuovoMaterial) {
  if (!istanziaNuovoMaterial) return sharedMaterials;
  // Copies are made entry by entry, so a material listed twice in sharedMaterials becomes two
  // independent ones. Materials added to sharedMaterials after that are not copied.
  if (instances->empty()) {
    for (const auto& shared : sharedMaterials) instances->push_back(std::make_shared<Material>(*shared));
  }
  return *instances;
}

void Renderer::Draw(Painter& painter) const {
  for (const auto& material : PresentMaterials()) {
    painter.Draw(picture, LocalBox(), color * GetColore(*material), flip);
  }
}

Color GetColore(const Material& materiale, std::string_view nomeProprietaColore) {
  auto colors = Named(materiale, nomeProprietaColore);
  return colors.empty() ? Color{} : *colors.front();
}

float GetAlpha(const Material& materiale, std::string_view nomeProprietaColore) {
  if (Named(materiale, nomeProprietaColore).empty()) {
    std::string name = nomeProprietaColore.empty() ? "" : ": " + std::string(nomeProprietaColore);
    EngineLog::Warning("GetAlpha: Non trovo proprietà sul material" + name);
  }
  return GetColore(materiale, nomeProprietaColore).a;
}

void SetColore(Material& materiale, Color colore, std::string_view nomeProprietaColore) {
  for (Color* color : Named(materiale, nomeProprietaColore)) *color = colore;
}

void SetAlpha(Material& materiale, float alfa, std::string_view nomeProprietaColore) {
  for (Color* color : Named(materiale, nomeProprietaColore)) color->a = alfa;
}

std::vector<Color> GetColori(const Renderer& renderer, std::string_view nomeProprietaColore) {
  std::vector<Color> colors;
  for (const auto& material : renderer.PresentMaterials()) colors.push_back(GetColore(*material, nomeProprietaColore));
  return colors;
}

std::vector<float> GetAlpha(const Renderer& renderer, std::string_view nomeProprietaColore) {
  std::vector<float> alphas;
  for (Color color : GetColori(renderer, nomeProprietaColore)) alphas.push_back(color.a);
  return alphas;
}

// Without new instances the write goes to sharedMaterials, even when the renderer is already drawn
// with its own copies and so keeps its look.
void SetColore(Renderer& renderer, Color colore, bool istanziaNuovoMaterial, std::string_view nomeProprietaColore) {
  for (const auto& material : renderer.GetMaterials(istanziaNuovoMaterial)) {
    SetColore(*material, colore, nomeProprietaColore);
  }
}

void SetAlpha(Renderer& renderer, float alfa, bool istanziaNuovoMaterial, std::string_view nomeProprietaColore) {
  for (const auto& material : renderer.GetMaterials(istanziaNuovoMaterial)) {
    SetAlpha(*material, alfa, nomeProprietaColore);
  }
}

}  // namespace BrenvikFramework
