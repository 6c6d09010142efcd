#pragma once

#include "engine/draw/Sprite.h"

// Colours and fades all sprites of its object together, and knows how they looked at first.
class SpriteGroup2 : public Component {
 public:
  // Multiplies with the opacity that each had at first.
  void SetAlpha(float alpha);
  void FadeOut(float duration);
  // Gives all of them exactly this colour.
  void SetColore(Color colore);

  void FetchChildren();
  // How they look now is what ResetInitialValues brings back.
  void SaveInitialValues();
  void ResetInitialValues();

  void OnFirstFrame() override { Prepare(); }

 private:
  void Prepare();

  std::vector<Ref<Sprite>> sprites;
  std::vector<Color> initialColors;
};
