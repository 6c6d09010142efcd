/*
 * Expresses the safe area as fractions of the screen and uses them as anchors: with 80 of 2400
 * pixels covered at the top, the upper anchor is 2320/2400, about 0.967.
 */
#include "toolkit/scene/KeepInSafeArea.h"

#include "engine/draw/Screen.h"
#include "engine/ui/RectPlace.h"

void KeepInSafeArea::Fit() {
  Vec2 screen = Screen::Get().Size();
  Rect safe = Screen::Get().SafeArea();
  Vec2 min{safe.x / screen.x, safe.y / screen.y};
  Vec2 max{safe.Max().x / screen.x, safe.Max().y / screen.y};
  RectPlace& place = PlaceOf(Object());
  const Placement& present = place.GetPlacement();
  if (present.anchorMin != min || present.anchorMax != max) place.SetAnchors(min, max);
}

SceneObject& AddSafeArea(SceneObject& canvas) {
  SceneObject& area = AddElement(canvas, "SafeArea", Filling());
  area.Add<KeepInSafeArea>();
  return area;
}
