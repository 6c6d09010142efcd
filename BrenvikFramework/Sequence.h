#pragma once

#include <functional>
#include <memory>

#include "engine/core/SceneObject.h"

// How a movement runs from its start to its end.
enum class Ease { Linear, InQuad, OutQuad, InOutQuad, OutCubic, InOutCubic, InOutSine, OutBack };

// `overshoot` sets how far OutBack goes beyond the end before it settles; 1.70158 gives a tenth.
float Evaluate(Ease ease, float t, float overshoot = 1.70158f);

// Several movements in a row or side by side, in game time. New code moves things with this:
//
//   Sequence(tile).ScaleTo(tile, {1.2f, 1.2f}, 0.1f).Wait(0.2f).ScaleTo(tile, {1, 1}, 0.1f).Call([] { ... });
//
// It begins automatically in the next frame and ends with its owner. Each new part is appended at the end. A copy
// stands for the same sequence; components that may be copied while it runs hold it in a Transient.
class Sequence {
 public:
  using Action = std::function<void()>;

  // An empty sequence: nothing runs, and Kill does nothing.
  Sequence() = default;
  explicit Sequence(SceneObject& owner);

  // These two are for pauses and calls between movements. For a mere delayed call there is Utils::DoAfterDelay.
  Sequence& Wait(float seconds);
  Sequence& Call(Action action);
  // `apply` gets the eased progress in each frame: from 0 to exactly 1, with OutBack also beyond that.
  Sequence& Play(float seconds, std::function<void(float)> apply, Ease ease = Ease::OutQuad,
                 float overshoot = 1.70158f);
  Sequence& Value(float from, float to, float seconds, std::function<void(float)> apply, Ease ease = Ease::Linear);
  // These start from the scale or position that the object has when their turn comes. ScaleTo also changes the z scale
  // to 1.
  Sequence& ScaleTo(SceneObject& object, Vec2 scale, float seconds, Ease ease = Ease::OutQuad,
                    float overshoot = 1.70158f);
  Sequence& MoveTo(SceneObject& object, Vec3 position, float seconds, Ease ease = Ease::OutQuad);
  Sequence& MoveLocallyTo(SceneObject& object, Vec3 position, float seconds, Ease ease = Ease::OutQuad);

  // The next part starts `seconds` after the beginning of the sequence, whatever else runs then. Later parts are
  // appended at the end.
  Sequence& At(float seconds);

  // `times` is the total number of runs. With `thereAndBack`, every second run goes backwards.
  Sequence& Repeat(int times, bool thereAndBack = false);
  Sequence& OnComplete(Action action);

  // Ends it where it is, without calling the action of OnComplete.
  void Kill() const;
  bool IsRunning() const;
  // Ends all sequences whose owner is the object or stands below it.
  static void KillAllWithin(const SceneObject& root);

  struct State;

 private:
  Sequence& Add(float seconds, Action begin, std::function<void(float)> apply, Action call = nullptr);
  template <class Get, class Set>
  Sequence& Change(SceneObject& object, Vec3 to, float seconds, Ease ease, float overshoot, Get get, Set set);

  std::shared_ptr<State> state;
};
