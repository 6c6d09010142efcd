#pragma once

#include "BrenvikFramework/SpriteColors.h"

// Colours and fades the sprites of its object and of its active children together, and remembers their original
// colours.
class SpriteGroup2 : public Component {
 public:
  // SetColore keeps its opacity in `alpha`, and SetAlpha keeps its own in `color`.
  float alpha = 1;
  Color color;

  // Multiplies the original opacity of each sprite.
  void SetAlpha(float newAlpha);
  void FadeOut(float duration);
  // Gives all sprites exactly this colour.
  void SetColore(Color colore);

  void FetchChildren() { sprites.Fetch(Object()); }
  // Makes the current colours those that ResetInitialValues restores.
  void SaveInitialValues() { sprites.Save(); }
  void ResetInitialValues() { sprites.Restore(); }

  void OnFirstFrame() override { Prepare(); }

 private:
  void Prepare();

  SpriteColors sprites;
};
