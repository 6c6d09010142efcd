#pragma once

#include "engine/draw/Camera.h"
#include "foundation/Waiting.h"
#include "shell/popups/LoadingCover.h"

// Raises and lowers the cover that hides the screen while something is being loaded. Any object can be the cover. It is
// faded in and out.
class LoaderView : public Component {
 public:
  static inline Ref<LoaderView> instance;

  Ref<SceneObject> loaderCover;
  float fadeDuration = 1;
  // The camera that is used unless a game has its own.
  Ref<Camera> baseCamera;

  // These raise and lower the cover. They wait if it is still moving, and end when it has arrived.
  Routine FadeInCoverCo();
  Routine FadeOutCoverCo();
  // The same without waiting. Several calls are executed one after the other.
  void FadeInCover() { Queue().QueueCoroutine(FadeInCoverCo()); }
  void FadeOutCover() { Queue().QueueCoroutine(FadeOutCoverCo()); }
  // Whether the cover is moving, or will because of an earlier call.
  bool IsFading() const { return isFading || !Queue().IsCoroutineQueueEmpty(); }
  // Shows or hides it immediately.
  void ShowCover(bool visible) { loaderCover->SetActive(visible); }

  void OnCreate() override { instance = this; }

 protected:
  virtual Routine RaiseCo();
  virtual Routine LowerCo();
  // Logs each step of the start, so that reports show how far it got.
  static void LogTime(std::string_view checkpoint);

 private:
  CoroutineQueueComponent& Queue() const { return Object().GetOrAdd<CoroutineQueueComponent>(); }

  bool isFading = false;
};

// A LoaderView whose cover consists of sheets of paper that rise and fall.
class TalquinLoaderView : public LoaderView {
 protected:
  Routine RaiseCo() override { return loaderCover->Get<LoadingCover>()->RiseCo(); }
  Routine LowerCo() override { return loaderCover->Get<LoadingCover>()->FallCo(); }
};
