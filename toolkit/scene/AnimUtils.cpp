/*
 * Makes things swell and return to their resting size. Both versions of Bulge share the timing in
 * BulgeSequence and differ only in how they apply a factor: to an object's scale, or through a
 * callback. Bulger adds a minimum time between bulges, and remembers the resting scale so that
 * interrupted bulges don't distort it.
 */
#include "toolkit/scene/AnimUtils.h"

namespace {

constexpr float OVERSHOOT = 3;

// Waits, grows, holds, shrinks and rests. `change` appends an animation that ends at the given factor.
template <class Change>
Sequence BulgeSequence(SceneObject& owner, const BulgeOptions& options, Change change) {
  // By default each of the four phases takes 0.25 seconds. Quick shortens the steps to 0.0875 and
  // the pause to 0.0525, 0.315 seconds in all.
  float step = options.timeMultiplier * 0.25f;
  Sequence sequence(owner);
  if (options.delay > 0) sequence.Wait(options.delay);
  change(sequence, options.bulgeAmount, step, options.easeGrowPart ? Ease::OutBack : Ease::OutQuad);
  sequence.Wait(step * options.pauseTimeMultiplier);
  change(sequence, 1.f, step, Ease::OutBack);
  return sequence.Wait(step);
}

BulgeOptions Quick(BulgeOptions options) {
  options.timeMultiplier *= 0.35f;
  options.pauseTimeMultiplier *= 0.6f;
  options.easeGrowPart = false;
  return options;
}

}  // namespace

Sequence AnimUtils::Bulge(const ObjWithGameObject& object, const BulgeOptions& options) {
  return BulgeSequence(object.gameObject, options, [&](Sequence& sequence, float factor, float seconds, Ease ease) {
    sequence.ScaleTo(object.gameObject, options.initialScale * factor, seconds, ease, OVERSHOOT);
  });
}

Sequence AnimUtils::Bulge(SceneObject& owner, std::function<void(float)> applyBulge, const BulgeOptions& options) {
  float from = 1;
  return BulgeSequence(owner, options, [&](Sequence& sequence, float factor, float seconds, Ease ease) {
    // Each phase starts where the one before it ended: first from 1 to 1.44, then from 1.44 to 1.
    // The values are captured by copy, as the animation runs after this function has returned.
    auto apply = [=, from = std::exchange(from, factor)](float part) { applyBulge(Lerp(from, factor, part)); };
    sequence.Play(seconds, apply, ease, OVERSHOOT);
  });
}

Sequence AnimUtils::QuickBulge(const ObjWithGameObject& object, const BulgeOptions& options) {
  return Bulge(object, Quick(options));
}

Vec2 AnimUtils::GetScale(const ObjWithGameObject& object, std::optional<Vec2>& origScale) {
  if (!origScale) origScale = object.gameObject.LocalScale().XY();
  return *origScale;
}

bool Bulger::CanBulge(float minTimeBetweenBulges) {
  // A refusal leaves the timer running, while a success restarts it. A direct call therefore uses
  // up the turn, even if no bulge follows.
  if (timeSinceBulged.Seconds() < minTimeBetweenBulges) return false;
  timeSinceBulged.Reset();
  return true;
}

void Bulger::Bulge(const ObjWithGameObject& object, BulgeOptions options, float minTimeBetweenBulges) {
  if (!CanBulge(minTimeBetweenBulges)) return;
  options.initialScale = AnimUtils::GetScale(object, origScale);
  // The old sequence must end before the new one starts, or both would set the scale.
  running->Kill();
  running = AnimUtils::Bulge(object, options);
}

void Bulger::QuickBulge(const ObjWithGameObject& object, BulgeOptions options, float minTimeBetweenBulges) {
  Bulge(object, Quick(options), minTimeBetweenBulges);
}
