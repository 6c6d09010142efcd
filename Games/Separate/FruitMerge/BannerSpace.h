#pragma once

#include <optional>

#include "toolkit/scene/GameScaler.h"

namespace Watermelon {

// Keeps the box clear of a banner at the lower edge of the screen. The box moves up as far as there is room; for the
// rest the camera steps back. It stands on the camera, so the fruits know nothing of all this.
class BannerSpace : public Component {
 public:
  // What must stay in view, in the world, and how much must stay free beyond it.
  float top = 0, bottom = 0;
  float minSpaceAtTop = 1, minSpaceAtBottom = 0.25f;

  // In pixels of the screen; 0 is none.
  void AdjustForBanner(float height);

  void OnFrame() override;

 private:
  void DoAdjustments();

  float bannerHeight = 0;
  Vec2 fittedScreen;
  // The camera as it is without a banner.
  struct View {
    float width;
    Vec3 position;
  };
  std::optional<View> plain;
};

}  // namespace Watermelon
