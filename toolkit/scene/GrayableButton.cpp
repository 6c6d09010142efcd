/*
 * Swaps the backgrounds at once but fades the content over 0.2 seconds, with a helper that also
 * fades texts.
 */
#include "toolkit/scene/GrayableButton.h"

#include "foundation/Enforce.h"

namespace {

constexpr float PALE = 0.5f;
constexpr float FADE_SECONDS = 0.2f;

Sequence Fade(SceneObject& owner, const ElementoGrafico& graphic, float to, float seconds) {
  // The start is the opacity at the time of the call, so a fade that reverses another goes on from
  // where that one stood.
  return Sequence(owner).Value(graphic.GetAlpha(), to, seconds, [graphic](float alpha) { graphic.SetAlpha(alpha); });
}

}  // namespace

void GrayableButton::SetActive(bool active) {
  if (Enforce::NotNull(bButton)) bButton->SetActive(active);
  SetEnabled(true);
  if (Enforce::NotNull(normalBackground)) normalBackground->SetActive(active);
  if (Enforce::NotNull(grayBackground)) grayBackground->SetActive(!active);
  if (!Enforce::NotNull(content)) return;
  // Without this, a fade still running towards the other opacity would compete with the new one.
  fade->Kill();
  *fade = Fade(*content, ElementoGrafico(*content), active ? 1 : PALE, FADE_SECONDS);
}

void ButtonExtensions::SetColors(Button& button, Color colour) {
  ButtonColors colors = button.Colors();
  colors.normal = colors.pressed = colors.selected = colour;
  button.SetColors(colors);
}

Sequence TweenLibraryExtensions::TweenAlphaText(Label& label, float to, float time) {
  return Fade(label.Object(), ElementoGrafico(label), to, time);
}
