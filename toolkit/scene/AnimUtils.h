#pragma once

#include <optional>

#include "BrenvikFramework/Sequence.h"
#include "foundation/Timers.h"
#include "toolkit/scene/ObjWithGameObject.h"

// How something swells for a moment to be noticed. As it stands here it takes a second and grows by nearly a half.
struct BulgeOptions {
  float delay = 0;
  float timeMultiplier = 1;
  // The scale at rest, to which it comes back; the present one does not count, as it may be swelling already.
  Vec2 initialScale{1, 1};
  float bulgeAmount = 1.44f;
  float pauseTimeMultiplier = 1;
  // Overshoots when it grows, too.
  bool easeGrowPart = false;
};

namespace AnimUtils {

Sequence Bulge(const ObjWithGameObject& object, const BulgeOptions& options = {});
// The same for anything: `applyBulge` gets the factor in every frame, as long as the owner lives.
Sequence Bulge(SceneObject& owner, std::function<void(float)> applyBulge, const BulgeOptions& options = {});
// About a third of the time.
Sequence QuickBulge(const ObjWithGameObject& object, const BulgeOptions& options = {});

// The scale that an object had when this was first asked.
Vec2 GetScale(const ObjWithGameObject& object, std::optional<Vec2>& origScale);

}  // namespace AnimUtils

// Lets one thing swell again and again: not too often, and always back to the scale that it had at first. A new time
// takes over from one that is not over yet.
class Bulger {
 public:
  // Nothing happens before so many seconds have passed since the last time, or since the Bulger was made. The initial
  // scale in the options is not used.
  void Bulge(const ObjWithGameObject& object, BulgeOptions options = {}, float minTimeBetweenBulges = 0);
  void QuickBulge(const ObjWithGameObject& object, BulgeOptions options = {}, float minTimeBetweenBulges = 0);

  bool CanBulge(float minTimeBetweenBulges);
  std::int64_t TimeSinceBulgedMs() const { return timeSinceBulged.Ms(); }

 private:
  TimerExcludingAppPauses timeSinceBulged;
  std::optional<Vec2> origScale;
  Transient<Sequence> running;
};
