#include "toolkit/look/PointingFinger.h"

#include "engine/base/Clock.h"
#include "toolkit/look/Motion.h"

namespace {

constexpr float SECONDS = 0.8f;
constexpr int TIMES = 8;
// The distance along each axis. It moves to the lower right, as that is where the hand in the picture points.
constexpr float WAY = 12 * 0.707f;

}  // namespace

void PointingFinger::OnFrame() {
  double now = Clock::Get().Time();
  if (Vec3 place = Object().Parent()->Position(); pointsFrom != place) {
    pointsFrom = place;
    start = now;
  }
  float turns = float(now - start) / SECONDS, turn = turns < TIMES ? std::fmod(turns, 1.f) : 0;
  float way = WAY * Look::InOut().Evaluate(1 - std::abs(2 * turn - 1));
  Object().SetLocalPosition(rest + Vec3{way, -way, 0});
}
