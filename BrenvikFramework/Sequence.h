#pragma once

#include <functional>
#include <memory>

#include "engine/core/SceneObject.h"

// How a movement runs from its start to its end.
enum class Ease { Linear, InQuad, OutQuad, InOutQuad, OutCubic, InOutCubic, InOutSine, OutBack };

// `overshoot` is how far OutBack goes beyond the end before it settles.
float Evaluate(Ease ease, float t, float overshoot = 1.70158f);

// Several movements in a row or side by side, in game time. New code moves things with this:
//
//   Sequence(tile).ScaleTo(tile, {1.2f, 1.2f}, 0.1f).Wait(0.2f).ScaleTo(tile, {1, 1}, 0.1f).Call([] { ... });
//
// It begins by itself in the next frame and ends with its owner. What is appended starts where the sequence ends so
// far. A copy is the same sequence; components that are copied in use hold it in a Transient.
class Sequence {
 public:
  using Action = std::function<void()>;

  // None: nothing runs, and Kill does nothing.
  Sequence() = default;
  explicit Sequence(SceneObject& owner);

  // These two are for moments among movements. A call that only comes later is Utils::DoAfterDelay.
  Sequence& Wait(float seconds);
  Sequence& Call(Action action);
  // `apply` gets how much of the way is done, from 0 to 1, in each frame, and at last exactly 1.
  Sequence& Play(float seconds, std::function<void(float)> apply, Ease ease = Ease::OutQuad,
                 float overshoot = 1.70158f);
  Sequence& Value(float from, float to, float seconds, std::function<void(float)> apply, Ease ease = Ease::Linear);
  // These start from where the object is when their turn comes. The depth scale becomes 1.
  Sequence& ScaleTo(SceneObject& object, Vec2 scale, float seconds, Ease ease = Ease::OutQuad,
                    float overshoot = 1.70158f);
  Sequence& MoveTo(SceneObject& object, Vec3 position, float seconds, Ease ease = Ease::OutQuad);
  Sequence& MoveLocallyTo(SceneObject& object, Vec3 position, float seconds, Ease ease = Ease::OutQuad);

  // What is appended next starts at this time of the sequence, beside what is there; what follows it starts at the end
  // again.
  Sequence& At(float seconds);

  // Runs so many times in all; every second time backwards when `thereAndBack`.
  Sequence& Repeat(int times, bool thereAndBack = false);
  Sequence& OnComplete(Action action);

  // Ends it where it is, without completion.
  void Kill() const;
  bool IsRunning() const;
  // Ends all whose owner is the object or stands below it.
  static void KillAllWithin(const SceneObject& root);

  struct State;

 private:
  Sequence& Add(float seconds, Action begin, std::function<void(float)> apply, Action call = nullptr);
  template <class Get, class Set>
  Sequence& Change(SceneObject& object, Vec3 to, float seconds, Ease ease, float overshoot, Get get, Set set);

  std::shared_ptr<State> state;
};
