#pragma once

#include "BrenvikFramework/SpriteColors.h"

// Colours and fades all sprites of its object together, and knows how they looked at first.
class SpriteGroup2 : public Component {
 public:
  // What it gave last.
  float alpha = 1;
  Color color;

  // Multiplies with the opacity that each had at first.
  void SetAlpha(float newAlpha);
  void FadeOut(float duration);
  // Gives all of them exactly this colour.
  void SetColore(Color colore);

  void FetchChildren() { sprites.Fetch(Object()); }
  // How they look now is what ResetInitialValues brings back.
  void SaveInitialValues() { sprites.Save(); }
  void ResetInitialValues() { sprites.Restore(); }

  void OnFirstFrame() override { Prepare(); }

 private:
  void Prepare();

  SpriteColors sprites;
};
