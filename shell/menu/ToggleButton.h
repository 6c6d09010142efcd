#pragma once

#include <functional>

#include "engine/ui/Graphic.h"

// A switch that is on or off. Its object has a child for each state, "On" and "Off". Only "On" is ever visible, and its
// parts move between the two looks.
//
// Each child has an image "Background", and on it the object "CheckIcon" with the image "Check".
class ToggleButton : public Component {
 public:
  // Read and write the value that it switches.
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

// Its size is 104 x 60, centred at the position.
ToggleButton& AddToggleButton(SceneObject& parent, std::string name, Placement placement);
