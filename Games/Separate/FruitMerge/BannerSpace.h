#pragma once

#include <optional>

#include "toolkit/scene/GameScaler.h"

namespace Watermelon {

// Keeps the box clear of a banner ad at the lower edge of the screen. The box moves up as far as there is room; beyond
// that, the camera zooms out. Only the camera is changed, so the fruits are not affected.
class BannerSpace : public Component {
 public:
  // The range of heights that must stay visible, in world units, and the least free space beyond it.
  float top = 0, bottom = 0;
  float minSpaceAtTop = 1, minSpaceAtBottom = 0.25f;

  // In pixels of the screen; 0 means no banner.
  void AdjustForBanner(float height);

  void OnFrame() override;

 private:
  void DoAdjustments();

  float bannerHeight = 0;
  Vec2 fittedScreen;
  // The state of the camera without a banner.
  struct View {
    float width;
    Vec3 position;
  };
  std::optional<View> plain;
};

}  // namespace Watermelon
