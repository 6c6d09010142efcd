/*
 * Slides the strip between its resting place at zero offset and `away`. isIn holds the requested
 * state, so repeated calls don't restart the motion.
 */
#include "shell/gameview/TurnStrip.h"

#include "BrenvikFramework/BrenvikTween.h"
#include "engine/ui/RectPlace.h"
#include "toolkit/look/Motion.h"

namespace {

constexpr float SLIDE_SECONDS = 0.3f;

}  // namespace

void TurnStrip::SlideIn() {
  if (std::exchange(isIn, true)) return;
  if (!Object().IsActiveSelf()) PlaceOf(Object()).SetAnchoredPosition(away);
  Object().SetActive(true);
  SlideTo({});
}

void TurnStrip::SlideOut() {
  if (std::exchange(isIn, false)) SlideTo(away);
}

void TurnStrip::SlideTo(Vec2 offset) {
  SceneObject& object = Object();
  // Ends a slide still under way; the new one continues from the current position, so reversing
  // midway doesn't jump.
  BrenvikTween::Cancella(&object);
  BrenvikTween::Valore(object, PlaceOf(object).AnchoredPosition(), offset, SLIDE_SECONDS)
      ->SetCurvaAnimazione(Look::Out())
      ->SetOnUpdate([place = Ref(PlaceOf(object))](Vec2 position) {
        if (place) place->SetAnchoredPosition(position);
      });
}
