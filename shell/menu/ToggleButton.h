#pragma once

#include <functional>

#include "engine/ui/Graphic.h"

// A switch that is on or off. Its object has two children that show both states, "On" and "Off"; from the start on only
// "On" is seen, whose parts move between the two looks.
//
// Each child has a ground, the image "Background", and on it the object "CheckIcon" with the image "Check".
class ToggleButton : public Component {
 public:
  // What it switches.
  Transient<std::function<bool()>> getValue;
  Transient<std::function<void(bool)>> setValue;

  virtual bool GetValue() const { return *getValue && (*getValue)(); }
  virtual void SetValue(bool newValue) {
    if (*setValue) (*setValue)(newValue);
  }
  void Pressed();
  void AnimateTo(bool isOn, float duration);

  void OnCreate() override;
  void OnEnable() override { AnimateTo(GetValue(), 0); }

 private:
  struct Parts {
    Ref<Image> background, check;
    Ref<SceneObject> checkIcon;
  };
  struct State {
    Color background, check;
    Vec3 checkIcon;
  };
  static Parts PartsOf(const SceneObject& child);
  static State StateOf(const Parts& parts);

  Parts shown;
  State off, on;
};

// 104 x 60, with its middle there.
ToggleButton& AddToggleButton(SceneObject& parent, std::string name, Placement placement);
