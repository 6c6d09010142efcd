#include "toolkit/look/PointingFinger.h"

#include "engine/base/Clock.h"
#include "toolkit/look/Motion.h"

namespace {

constexpr float SECONDS = 0.8f;
// To the lower right, where the hand of the kit points.
constexpr float WAY = 12 * 0.707f;

}  // namespace

void PointingFinger::OnFrame() {
  float turn = std::fmod(float(Clock::Get().Time()), SECONDS) / SECONDS;
  float way = WAY * Look::InOut().Evaluate(1 - std::abs(2 * turn - 1));
  Object().SetLocalPosition(rest + Vec3{way, -way, 0});
}
