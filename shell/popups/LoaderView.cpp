/*
 * Fades a cover in and out, one movement at a time, with `isFading` as the lock; subclasses
 * replace only RaiseCo and LowerCo.
 */
#include "shell/popups/LoaderView.h"

#include "foundation/Log.h"
#include "toolkit/scene/GameObjectUtil.h"

Routine LoaderView::FadeInCoverCo() {
  while (isFading) co_await NextFrame();
  // Set before anything is awaited, so a call that comes during the movement is held in the loop
  // above.
  isFading = true;
  ShowCover(true);
  co_await RaiseCo();
  isFading = false;
}

Routine LoaderView::FadeOutCoverCo() {
  while (isFading) co_await NextFrame();
  isFading = true;
  co_await LowerCo();
  ShowCover(false);
  isFading = false;
}

Routine LoaderView::RaiseCo() {
  loaderCover->GetOrAdd<CanvasGroup>().catchesTouches = true;
  return GameObjectUtil::CrossFadeAlphaCo(loaderCover, 0, 1, fadeDuration);
}

Routine LoaderView::LowerCo() {
  // Everything that becomes visible can be touched at once.
  loaderCover->GetOrAdd<CanvasGroup>().catchesTouches = false;
  return GameObjectUtil::CrossFadeAlphaCo(loaderCover, 1, 0, fadeDuration);
}

void LoaderView::LogTime(std::string_view checkpoint) { Log::Info("LoaderView: " + std::string(checkpoint)); }
