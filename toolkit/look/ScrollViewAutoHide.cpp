/*
 * Shows a scroll bar only while its view scrolls. Each frame compares the scroll position with
 * that of the frame before, and the result moves a small state machine, whose slides are all run
 * by Slide. AddScrollBar builds the bar and connects it to the view and to the component that
 * hides it.
 */
#include "toolkit/look/ScrollViewAutoHide.h"

#include "BrenvikFramework/BrenvikTween.h"
#include "toolkit/look/Look.h"

namespace {

constexpr float BAR_WIDTH = 10, BAR_FROM_SIDE = 13, BAR_FROM_ENDS = 30;

}  // namespace

void ScrollViewAutoHide::OnFirstFrame() {
  // The resting position must be read before the bar is moved, as both slides are relative to it.
  // If the bar rests at x = -13, the default distance of 30 hides it at 17.
  posizioneIniziale = scrollBar->AnchoredPosition();
  scrollBar->SetAnchoredPosition(posizioneIniziale + Vec2{distanzaNascosto, 0});
  scrollBar->Object().SetActive(true);
  oldValoreScrollRect = scrollRect->VerticalPosition();
}

void ScrollViewAutoHide::OnFrame() {
  float valore = scrollRect->VerticalPosition();
  // The exchange stores the new position and compares the old one in a single step. A bar that is
  // still sliding in isn't sent away; this waits until Slide has set Visibile. Movement during the
  // slide out, or during the delay before it, brings the bar back at once.
  if (std::exchange(oldValoreScrollRect, valore) == valore) {
    if (stato == Stato::Visibile) Scompari();
  } else if (stato != Stato::StoComparendo) {
    Compari();
  }
}

void ScrollViewAutoHide::Compari() {
  stato = Stato::StoComparendo;
  Slide(0, velocitaComparsa, 0, Stato::Visibile);
}

void ScrollViewAutoHide::Scompari() {
  stato = Stato::StoScomparendo;
  Slide(distanzaNascosto, velocitaScomparsa, delayPerNascondere, Stato::Nascosto);
}

void ScrollViewAutoHide::Slide(float offset, float seconds, float delay, Stato atEnd) {
  // The previous slide is cancelled first, so that two of them don't move the bar at once. The new
  // one starts at the current x, so a bar that turns round halfway doesn't jump.
  BrenvikTween::Cancella(&scrollBar->Object());
  BrenvikTween::Valore(scrollBar->Object(), scrollBar->AnchoredPosition().x, posizioneIniziale.x + offset, seconds)
      ->SetDelay(delay)
      ->SetOnUpdate([bar = scrollBar](float x) {
        if (bar) bar->SetAnchoredPosition({x, bar->AnchoredPosition().y});
      })
      ->SetOnComplete([self = Ref(this), atEnd] {
        if (self) self->stato = atEnd;
      });
}

ScrollViewAutoHide& AddScrollBar(ScrollView& view) {
  SceneObject& bar = AddElement(view.Object(), "ScrollBar",
                                {.anchorMin = BOTTOM_RIGHT,
                                 .anchorMax = TOP_RIGHT,
                                 .position = {-BAR_FROM_SIDE, 0},
                                 .size = {BAR_WIDTH, -2 * BAR_FROM_ENDS}});
  Image& handle = AddImage(bar, "Handle", Filling(), "kit/round-12", Look::INK.WithAlpha(0.3f));
  handle.picture = handle.picture.Scaled(BAR_WIDTH / 24);
  handle.catchesTouches = false;
  view.handle = handle.Place();
  auto& hider = view.Object().Add<ScrollViewAutoHide>();
  hider.scrollRect = view;
  hider.scrollBar = PlaceOf(bar);
  // It is moved out of sight in its first frame, so it must be inactive until then.
  bar.SetActive(false);
  return hider;
}
