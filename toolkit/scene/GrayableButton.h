#pragma once

#include "BrenvikFramework/BButton.h"
#include "BrenvikFramework/Sequence.h"
#include "engine/ui/Button.h"

// Shows a button on grey, with pale content, while it is of no use.
class GrayableButton : public Component {
 public:
  Ref<SceneObject> normalBackground, grayBackground;
  // It has a group, or draws something itself.
  Ref<SceneObject> content;
  Ref<BButton> bButton;

  // A part that is missing is logged, and the others still change.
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
