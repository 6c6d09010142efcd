#include "shell/startup/LoaderScene.h"

#include "BrenvikFramework/AudioManager.h"
#include "engine/ui/Canvas.h"
#include "shell/menu/MenuScene.h"
#include "shell/popups/KeyboardFocus.h"
#include "shell/popups/PopupManager.h"
#include "shell/popups/WebViewPopupView.h"
#include "shell/startup/SceneLoader.h"
#include "shell/startup/VellumoLoaderView.h"
#include "shell/startup/WelcomePopupView.h"
#include "toolkit/look/Look.h"

namespace {

// Everything here is drawn over the games, in this order. The ring of the keyboard focus is above everything, including
// adverts, as it only appears on elements that nothing covers.
enum Order { POPUPS, COVER, FOCUS = 40000 };

struct VellumoSceneLoader : SceneLoader {
  VellumoSceneLoader() : SceneLoader({{"Main", BuildMenuScene}}) {}
};

SceneObject& AddUpperCanvas(SceneObject& scene, std::string name, Order order) {
  Canvas& canvas = AddCanvas(scene, std::move(name));
  canvas.sortingLayer = SortingLayer::Popups;
  canvas.order = order;
  return canvas.Object();
}

}  // namespace

void BuildLoaderScene(SceneObject& scene) {
  auto& loader = scene.AddChild("Loader").Add<VellumoLoaderView>();
  Camera& camera = scene.AddChild("Camera").Add<Camera>();
  camera.Object().SetLocalPosition({0, 0, -10});
  camera.background = Look::PAPER;
  loader.baseCamera = camera;

  scene.AddChild("Sounds").Add<AudioManager>();
  scene.AddChild("Scenes").Add<VellumoSceneLoader>();
  SceneObject& popups = AddUpperCanvas(scene, "Popups", POPUPS);
  popups.Add<PopupManager>();
  AddWelcomePopup(popups);
  AddWebViewPopup(popups);
  AddElement(AddUpperCanvas(scene, "Keys", FOCUS), "Focus", Filling()).Add<KeyboardFocus>();
  loader.loaderCover = AddLoadingCover(AddUpperCanvas(scene, "Cover", COVER)).Object();
}
