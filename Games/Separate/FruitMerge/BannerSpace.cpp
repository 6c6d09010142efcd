/*
 * Fits the camera around a banner, first by shifting it into spare room, then by zooming out. Each
 * fit starts from the view saved at the first one, so repeated fits don't add up, and a changed
 * screen size triggers another.
 */
#include "Games/Separate/FruitMerge/BannerSpace.h"

#include "engine/core/SceneObject.h"
#include "engine/draw/Screen.h"

namespace Watermelon {

void BannerSpace::AdjustForBanner(float height) {
  if (std::exchange(bannerHeight, height) != height) DoAdjustments();
}

void BannerSpace::OnFrame() {
  if (bannerHeight > 0 && fittedScreen != Screen::Get().Size()) DoAdjustments();
}

void BannerSpace::DoAdjustments() {
  fittedScreen = Screen::Get().Size();
  GameScaler& scaler = *Object().Get<GameScaler>();
  if (!plain) plain = View{scaler.CameraTargetWidth, Object().LocalPosition()};
  scaler.CameraTargetWidth = plain->width;
  scaler.FitCamera();
  float halfHeight = scaler.CameraHeigth() / 2;

  float above = std::max(0.f, plain->position.y + halfHeight - top - minSpaceAtTop);
  float below = std::max(0.f, bottom - (plain->position.y - halfHeight) - minSpaceAtBottom);
  float share = bannerHeight / fittedScreen.y, needed = share * 2 * halfHeight;
  float moved = std::min(above + below, needed);
  // Both sides give in proportion: above = 3, below = 1 and needed = 2 yield up = 1.5 and no zoom.
  float up = moved > 0 ? moved * above / (above + below) : 0;
  float extra = (needed - moved) * (share * 1.3f + 1) / 2;

  scaler.CameraTargetWidth = plain->width * (1 + extra / halfHeight);
  scaler.FitCamera();
  Object().SetLocalPosition(plain->position - Vec3{0, up + extra, 0});
}

}  // namespace Watermelon
