#pragma once

#include "engine/core/Layers.h"
#include "engine/core/World.h"
#include "engine/ui/RectPlace.h"

// Small operations on scene objects and scenes. What the world and its objects do themselves is not repeated here.
namespace BrenvikFramework {

Routine InvokeNextFrameCoroutine(std::function<void()> funzione);
// Not called if the component's object is deactivated before then.
inline void InvokeNextFrame(Component& chiamante, std::function<void()> funzione) {
  chiamante.Start(InvokeNextFrameCoroutine(std::move(funzione)));
}

// The children only disappear at the end of the frame.
inline void DestroyChildren(SceneObject& object) {
  for (int i = object.ChildCount(); i-- > 0;) object.Child(i).Destroy();
}

inline std::vector<SceneObject*> PrendiChildren(const SceneObject& object) {
  std::vector<SceneObject*> children;
  for (const auto& child : object.Children()) children.push_back(child.get());
  return children;
}

// Searches the loaded scenes, inactive objects included, but not the objects that outlive their scene.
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

// Null for an object that has no T.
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

struct OpzioniBlocco {
  bool rimuoviVelocita = true, rimuoviVelocitaAngolare = true, ripristinaRotazioneOriginale = false;
};
// Stops a body.
template <class Body>
void Blocca(Body& body, OpzioniBlocco opzioni = {}) {
  if (opzioni.rimuoviVelocita) body.velocity = {};
  if (opzioni.rimuoviVelocitaAngolare) body.angularVelocity = {};
  if (opzioni.ripristinaRotazioneOriginale) body.Object().SetRotation({});
}

// ---- Scenes by their names ----

using CostruisciScena = std::function<void(SceneObject&)>;

// From now on the scene can be loaded.
void RegistraScena(std::string nomeScena, CostruisciScena costruisci);
// Throws when no scene has that name.
const CostruisciScena& TrovaScena(const std::string& nomeScena);
// Replaces the present scenes, or adds one to them. Throws when no scene has that name.
void CaricaScena(const std::string& nomeScena, bool additiva = false);
void UnloadScena(std::string_view nomeScena);

// ---- Places ----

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
