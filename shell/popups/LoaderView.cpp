#include "shell/popups/LoaderView.h"

Routine LoaderView::FadeInCoverCo() {
  while (isFading) co_await NextFrame();
  isFading = true;
  loaderCover->Object().SetActive(true);
  co_await loaderCover->RiseCo();
  isFading = false;
}

Routine LoaderView::FadeOutCoverCo() {
  while (isFading) co_await NextFrame();
  isFading = true;
  co_await loaderCover->FallCo();
  loaderCover->Object().SetActive(false);
  isFading = false;
}
