#pragma once

#include "engine/draw/Camera.h"
#include "foundation/Waiting.h"
#include "shell/popups/LoadingCover.h"

// Owns the cover that hides all loading, for everybody who has something to hide: the first start, the welcome, the
// menu and the games. Any object can be the cover, and fades.
class LoaderView : public Component {
 public:
  static inline Ref<LoaderView> instance;

  Ref<SceneObject> loaderCover;
  float fadeDuration = 1;
  // Looks at the screen while no game does.
  Ref<Camera> baseCamera;

  // Raise and lower the cover. They wait while it still moves, and end when it has arrived.
  Routine FadeInCoverCo();
  Routine FadeOutCoverCo();
  // The same, one after the other when several are asked for.
  void FadeInCover() { Queue().QueueCoroutine(FadeInCoverCo()); }
  void FadeOutCover() { Queue().QueueCoroutine(FadeOutCoverCo()); }
  // For who must not start anything before all this has ended.
  bool IsFading() const { return isFading || !Queue().IsCoroutineQueueEmpty(); }
  // At once.
  void ShowCover(bool visible) { loaderCover->SetActive(visible); }

  void OnCreate() override { instance = this; }

 protected:
  virtual Routine RaiseCo();
  virtual Routine LowerCo();
  // A line for each step of the start, so that a report tells how far it came.
  static void LogTime(std::string_view checkpoint);

 private:
  CoroutineQueueComponent& Queue() const { return Object().GetOrAdd<CoroutineQueueComponent>(); }

  bool isFading = false;
};

// Its cover is made of sheets of paper that rise and fall.
class TalquinLoaderView : public LoaderView {
 protected:
  Routine RaiseCo() override { return loaderCover->Get<LoadingCover>()->RiseCo(); }
  Routine LowerCo() override { return loaderCover->Get<LoadingCover>()->FallCo(); }
};
