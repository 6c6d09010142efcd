#pragma once

#include <optional>

#include "BrenvikFramework/Sequence.h"
#include "foundation/Timers.h"
#include "toolkit/scene/ObjWithGameObject.h"

// How an object bulges to draw attention. With the default values it takes a second and grows by nearly a half.
struct BulgeOptions {
  float delay = 0;
  float timeMultiplier = 1;
  // The scale at rest, to which it returns. The current scale can't be used for that, as the object may already be
  // bulging.
  Vec2 initialScale{1, 1};
  float bulgeAmount = 1.44f;
  float pauseTimeMultiplier = 1;
  // Whether it also overshoots when it grows.
  bool easeGrowPart = false;
};

namespace AnimUtils {

Sequence Bulge(const ObjWithGameObject& object, const BulgeOptions& options = {});
// The same for anything else: `applyBulge` gets the factor in every frame in which it changes. Ends with the owner.
Sequence Bulge(SceneObject& owner, std::function<void(float)> applyBulge, const BulgeOptions& options = {});
// Takes about a third of the time.
Sequence QuickBulge(const ObjWithGameObject& object, const BulgeOptions& options = {});

// The scale that the object had when this was first called with `origScale`, which stores it.
Vec2 GetScale(const ObjWithGameObject& object, std::optional<Vec2>& origScale);

}  // namespace AnimUtils

// Makes one object bulge repeatedly, but not too often, and always returns it to its original scale. A new bulge
// replaces one that is still running.
class Bulger {
 public:
  // Does nothing if less than `minTimeBetweenBulges` seconds have passed since the last bulge, or since the Bulger was
  // created. The initial scale in the options is ignored.
  void Bulge(const ObjWithGameObject& object, BulgeOptions options = {}, float minTimeBetweenBulges = 0);
  void QuickBulge(const ObjWithGameObject& object, BulgeOptions options = {}, float minTimeBetweenBulges = 0);

  bool CanBulge(float minTimeBetweenBulges);
  std::int64_t TimeSinceBulgedMs() const { return timeSinceBulged.Ms(); }

 private:
  TimerExcludingAppPauses timeSinceBulged;
  std::optional<Vec2> origScale;
  Transient<Sequence> running;
};
