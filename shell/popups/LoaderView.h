#pragma once

#include "engine/draw/Camera.h"
#include "foundation/Waiting.h"
#include "shell/popups/LoadingCover.h"

// Owns the cover that hides all loading, for everybody who has something to hide: the first start, the welcome, the
// menu and the games.
class LoaderView : public Component {
 public:
  static inline Ref<LoaderView> instance;

  Ref<LoadingCover> loaderCover;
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

  void OnCreate() override { instance = this; }

 private:
  CoroutineQueueComponent& Queue() const { return Object().GetOrAdd<CoroutineQueueComponent>(); }

  bool isFading = false;
};
