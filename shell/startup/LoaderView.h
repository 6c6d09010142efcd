#pragma once

#include "engine/draw/Camera.h"
#include "foundation/Waiting.h"
#include "shell/startup/LoadingCover.h"

// Brings the app from its first frame to the menu, and owns the cover that hides all loading from then on.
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

  void OnCreate() override;
  void OnFirstFrame() override;

 private:
  CoroutineQueueComponent& Queue() const { return Object().GetOrAdd<CoroutineQueueComponent>(); }
  static void RegisterSingletons();
  static void ApplyLanguage();
  Routine LoadCo();
  // These start the services, and end as soon as nobody need wait for them any longer.
  static Routine InitializeFirebaseCo();
  Routine ShowCMPIfRequiredCo();
  static Routine InitializeAdsCo();
  Routine WaitForMainViewCo();

  bool isFading = false;
  bool canRequestAds = false;
};
