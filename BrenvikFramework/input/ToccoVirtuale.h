#pragma once

#include "BrenvikFramework/input/BTouchable.h"

// A virtual finger: it touches at its object's own position, and goes where the object goes.
class ToccoVirtuale : public Component {
 public:
  // Touches only the touchables in the list. Otherwise it touches every active one in all scenes.
  bool specificaTouchable = false;
  std::vector<Ref<BTouchable>> listaTouchable;

  void Press();
  void Release() { End(&BTouchable::DestroyTouch); }
  void Cancel() { End(&BTouchable::CancelTouch); }
  // Nothing happens while a press or another tap is under way.
  void Tap() { Start(DoTaps(1)); }
  void DoubleTap() { Start(DoTaps(2)); }
  void SetPosizione(Vec3 posizione) { Object().SetPosition(posizione); }

  void OnFrame() override;
  void OnDisable() override;

 private:
  void End(void (BTouchable::*how)(BTouch*));
  Routine DoTaps(int count);

  bool haPremuto = false;
  bool isTapping = false;
  Transient<std::vector<Ref<BTouch>>> listaTocchiCreati;
};
