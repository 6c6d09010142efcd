#pragma once

#include "BrenvikFramework/BButton.h"
#include "BrenvikFramework/Sequence.h"
#include "engine/ui/Button.h"

// Shows a disabled button with a grey background and pale content.
class GrayableButton : public Component {
 public:
  Ref<SceneObject> normalBackground, grayBackground;
  // It must have a CanvasGroup or draw something itself.
  Ref<SceneObject> content;
  Ref<BButton> bButton;

  // Missing parts are logged, and the others still change.
  void SetActive(bool active);

 private:
  Transient<Sequence> fade;
};

namespace ButtonExtensions {

// One colour for all states but the disabled one.
void SetColors(Button& button, Color colour);

}  // namespace ButtonExtensions

namespace TweenLibraryExtensions {

Sequence TweenAlphaText(Label& label, float to, float time);

}  // namespace TweenLibraryExtensions
