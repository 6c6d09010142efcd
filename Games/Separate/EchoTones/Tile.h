#pragma once

#include "BrenvikFramework/Sequence.h"
#include "engine/ui/Graphic.h"
#include "toolkit/tones/Oscillator.h"

namespace EchoTones {

// A pad that lights up for a moment while it plays its tone.
class Tile : public Component {
 public:
  // How white a lit tile is.
  static constexpr float GLOW = 0.8f;

  Ref<Image> image;
  Color color;
  Picture restPicture, litPicture;

  // `mul` is a factor for all its times. The tone may be null. This ends everything that it showed and played before.
  void Light(float mul, float bulge, std::shared_ptr<DualOscillator> newTone);
  void Rest();
  bool IsLit() const { return image->picture == litPicture; }

 private:
  void GoOut();

  Sequence animation;
  std::shared_ptr<DualOscillator> tone;
};

}  // namespace EchoTones
