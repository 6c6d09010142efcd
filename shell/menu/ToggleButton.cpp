/*
 * Builds a switch and animates it between two looks. The builder makes a complete child for each
 * state, and OnCreate copies colours and knob position from both. From then on only the parts of
 * "On" are shown and moved, while "Off" has served as a pattern. A tap on the button leads to
 * Pressed, which writes the value and starts the animation.
 */
#include "shell/menu/ToggleButton.h"

#include "BrenvikFramework/BButton.h"
#include "toolkit/look/Look.h"

namespace {

constexpr float SWITCH_SECONDS = 0.2f;
constexpr Vec2 SIZE{104, 60}, KNOB{48, 48};
// At 22 from the centre the knob reaches 22 + 24 = 46 of the track's half width of 52. This leaves
// 6 at the end, as much as above and below it.
constexpr float KNOB_WAY = 22;

void AddState(SceneObject& toggle, std::string name, Color ground, float knobPlace, Color check) {
  SceneObject& state = AddElement(toggle, std::move(name), Filling());
  AddImage(state, "Background", Filling(), "kit/toggle-track", ground).catchesTouches = false;
  SceneObject& icon = AddElement(state, "CheckIcon", At(CENTER, {knobPlace, 0}, KNOB));
  AddImage(icon, "Knob", Filling(), "kit/toggle-knob").catchesTouches = false;
  AddImage(icon, "Check", At(CENTER, {}, {40, 40}), "kit/icon-check", check).catchesTouches = false;
}

}  // namespace

ToggleButton::Parts ToggleButton::PartsOf(const SceneObject& child) {
  SceneObject& icon = *child.Find("CheckIcon");
  return {*child.Find("Background")->Get<Image>(), *icon.Find("Check")->Get<Image>(), icon};
}

ToggleButton::State ToggleButton::StateOf(const Parts& parts) {
  return {parts.background->color, parts.check->color, parts.checkIcon->LocalPosition()};
}

void ToggleButton::OnCreate() {
  SceneObject &onChild = *Object().Find("On"), &offChild = *Object().Find("Off");
  shown = PartsOf(onChild);
  // Copied by value before anything moves, as the animation later changes these same parts.
  on = StateOf(shown);
  off = StateOf(PartsOf(offChild));
  onChild.SetActive(true);
  offChild.SetActive(false);
}

void ToggleButton::Pressed() {
  // Without a getter the value counts as false, so each press then asks for true.
  bool newValue = !GetValue();
  SetValue(newValue);
  AnimateTo(newValue, SWITCH_SECONDS);
}

void ToggleButton::AnimateTo(bool isOn, float duration) {
  const State& state = isOn ? on : off;
  BrenvikTween::Colore(*shown.background, state.background, duration)->SetCancellaTweenSimili();
  BrenvikTween::Colore(*shown.check, state.check, duration)->SetCancellaTweenSimili();
  // The target was read with LocalPosition, so the move must use local coordinates too.
  BrenvikTween::Muovi(*shown.checkIcon, state.checkIcon, duration)
      ->SetLocalCoordinate()
      ->SetCurvaAnimazione(CurvaAnimazione::Smooth())
      ->SetCancellaTweenSimili();
}

ToggleButton& AddToggleButton(SceneObject& parent, std::string name, Placement placement) {
  placement.size = SIZE;
  SceneObject& object = AddElement(parent, std::move(name), placement);
  object.Add<TouchArea>().touchMargin = 16;
  AddState(object, "Off", Look::OFF, -KNOB_WAY, Look::SUCCESS_TEXT.WithAlpha(0));
  AddState(object, "On", Look::SUCCESS, KNOB_WAY, Look::SUCCESS_TEXT);
  // Added after both states, because its OnCreate looks them up by name and uses them without a
  // check.
  auto& toggle = object.Add<ToggleButton>();
  auto& button = object.Add<BButton>();
  button.sound.onTap = {.sound = {FindClip("sounds/toggle")}};
  button.callback.onTap.Bind(&toggle, &ToggleButton::Pressed);
  return toggle;
}
