/*
 * Builds a popup from a root that fills the canvas and a centred panel inside it. The root carries
 * the transition, the CanvasGroup and the Overlay, and the dim layer is added before the panel.
 * AddPopupPanel comes first, as it returns the panel that AddPopupHead decorates. The parts of a
 * head are placed with InPanel, which measures downwards from the panel's top.
 */
#include "toolkit/look/PopupPanel.h"

#include "BrenvikFramework/BTransition.h"
#include "toolkit/look/Look.h"
#include "toolkit/look/Motion.h"

namespace {

void SetMotion(BTransition& transition) {
  // The fade in takes 0.15 seconds, half as long as the growth and the movement, so the panel is
  // fully opaque while it still settles.
  AnimationParameters open{.duration = 0.3f, .curve = Look::Back()};
  AnimationParameters close{.duration = 0.2f, .curve = Look::In()};
  transition.entryAnimation = {.scale = ScaleAnimation{{0.88f, 0.88f, 1}, open},
                               .movement = MovementAnimation{.vector = {0, -40, 0}, .parameters = open},
                               .opacity = OpacityAnimation{0, {.duration = 0.15f}},
                               .sound = {.sound = {FindClip("sounds/appear")}}};
  transition.exitAnimation = {.scale = ScaleAnimation{{0.94f, 0.94f, 1}, close},
                              .opacity = OpacityAnimation{0, {.duration = close.duration}},
                              .sound = {.sound = {FindClip("sounds/disappear")}}};
}

}  // namespace

PopupPanel AddPopupPanel(SceneObject& canvas, std::string name, float height, Overlay::Comes comes) {
  SceneObject& popup = AddElement(canvas, std::move(name), Filling());
  SetMotion(popup.Add<BTransition>());
  popup.Add<CanvasGroup>();
  popup.Add<Overlay>(comes);
  AddDim(popup, Look::DIM);
  SceneObject& panel = AddImage(popup, "Panel", At(CENTER, {}, {PANEL_WIDTH, height}), "kit/panel").Object();
  return {popup, panel};
}

Image& AddPopupHead(SceneObject& panel, PopupHead head, Color color) {
  bool isHigh = head == PopupHead::High;
  float height = isHigh ? 340 : 230;
  Image& hills =
      AddImage(panel, "Head", InPanel(0, 0, {PANEL_WIDTH, height}), isHigh ? "kit/head" : "kit/head-low", color);
  // The edge overlaps the lower 90 units of the head and reaches 10 units beyond it: with a high
  // head it covers 250 to 350, while the colour ends at 340.
  AddImage(panel, "Edge", InPanel(0, height - 90, {PANEL_WIDTH, 100}), "kit/head-edge").catchesTouches = false;
  AddImage(panel, "Light", InPanel(0, 0, {PANEL_WIDTH, 52}), "kit/panel-light").catchesTouches = false;
  return hills;
}

// The position is that of the element's middle, with y growing upwards. For y = 250 and a height
// of 100, it is 300 below the panel's top, so -300.
Placement InPanel(float x, float y, Vec2 size) { return At(TOP, {x, -y - size.y / 2}, size); }
