#pragma once

#include "engine/core/Layers.h"
#include "engine/core/World.h"
#include "engine/physics/Body2D.h"
#include "engine/ui/RectPlace.h"
#include "foundation/Waiting.h"

// Small operations on scene objects and scenes. What the world and its objects do themselves is not repeated here.
namespace BrenvikFramework {

// Never when the component's object is switched off before.
inline void InvokeNextFrame(Component& chiamante, std::function<void()> funzione) {
  Utils::DoAfterDelay(chiamante, 0, std::move(funzione));
}

// At the end of the frame.
inline void DestroyChildren(SceneObject& object) {
  for (int i = object.ChildCount(); i-- > 0;) object.Child(i).Destroy();
}

inline std::vector<SceneObject*> PrendiChildren(const SceneObject& object) {
  std::vector<SceneObject*> children;
  for (const auto& child : object.Children()) children.push_back(child.get());
  return children;
}

// In the loaded scenes, inactive ones too; what outlives its scene is not found.
template <class T>
std::vector<T*> FindObjectsOfTypeAll() {
  std::vector<T*> found;
  for (const std::string& scene : World::Get().SceneNames()) {
    for (SceneObject* root : World::Get().Roots(scene)) {
      std::ranges::copy(root->GetAllInChildren<T>(Search::All), std::back_inserter(found));
    }
  }
  return found;
}

// None for an object that has no T.
template <class T>
std::vector<T*> GetComponentInArray(std::span<SceneObject* const> objects) {
  std::vector<T*> found;
  for (SceneObject* object : objects) found.push_back(object->Get<T>());
  return found;
}

inline bool LayerEsiste(std::string_view nomeLayer) { return HasLayer(nomeLayer); }

inline void SetActiveSeNecessario(SceneObject& object, bool active) {
  if (object.IsActiveSelf() != active) object.SetActive(active);
}

inline void Blocca(Body2D& body, bool ripristinaRotazioneOriginale = false) {
  body.velocity = {};
  body.angularVelocity = 0;
  if (ripristinaRotazioneOriginale) body.Object().SetRotation({});
}

// In the place of the present scenes, or beside them.
inline void CaricaScena(std::string nomeScena, const std::function<void(SceneObject&)>& build, bool additiva = false) {
  World& world = World::Get();
  for (const std::string& other : additiva ? std::vector<std::string>{} : world.SceneNames()) world.UnloadScene(other);
  world.LoadScene(std::move(nomeScena), build);
}

inline void UnloadScena(std::string_view nomeScena) {
  World& world = World::Get();
  if (std::ranges::find(world.SceneNames(), nomeScena) == world.SceneNames().end()) {
    return EngineLog::Warning("SceneManager: non posso eliminare una scena non caricata!");
  }
  world.UnloadScene(nomeScena);
}

// Where an object stands in its parent. For an interface element that is the distance from its anchors, which stays the
// same when the window changes.
inline Vec3 PostoLocale(const SceneObject& object) {
  auto* place = object.Get<RectPlace>();
  return place ? Vec3(place->AnchoredPosition()) : object.LocalPosition();
}
inline void SetPostoLocale(SceneObject& object, Vec3 posto) {
  auto* place = object.Get<RectPlace>();
  place ? place->SetAnchoredPosition(posto.XY()) : object.SetLocalPosition(posto);
}

}  // namespace BrenvikFramework
