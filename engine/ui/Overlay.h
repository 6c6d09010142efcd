#pragma once

#include "engine/core/Component.h"
#include "engine/input/Input.h"

// For everything that appears on top of what the player was doing: a popup, a question, a list to choose from. Touches
// that were meant for what is below then don't count for the overlay, and the other way round.
class Overlay : public Component {
 public:
  // If it appears unasked, the player can't answer it before having had the time to see it.
  enum class Comes { WhenCalled, Unasked };

  explicit Overlay(Comes comes = Comes::WhenCalled) : comes(comes) {}

  Comes comes;

  void OnEnable() override;

 private:
  friend class HurriedTouches;
  // A new number each time that it appears.
  int appearance = 0;
};

// For buttons that must not be pressed by accident, such as a consent. With keys, the player has to select the button
// first, and Enter only works a moment later.
class DeliberateAnswer : public Component {};

// Accepts what people do on purpose, however quick they are, and rejects what they do out of habit: the second tap of a
// double tap if something else is there by then, and any taps and keys that continue while something appears unasked.
class HurriedTouches final : public InputFilter {
 public:
  static HurriedTouches& Get();
  // Resets everything for the next test.
  void Clear() { *this = {}; }

  Answer Accepts(Vec2 touch) override;
  bool Accepts(Key) override { return !IsTooEarly(); }
  // Whether a player who looks before tapping would tap there now.
  bool IsTimeFor(Vec2 touch) const;

 private:
  friend class Overlay;
  void OnUnasked(Overlay& overlay);
  // The `appearance` of the overlay that a touch there would hit; 0 if there is none.
  static int AppearanceAt(Vec2 touch);
  // Whether something has appeared so recently that the player can't have seen it yet.
  bool IsUnseen() const;
  bool IsTooEarly();
  bool IsSecondTapOnSomethingElse(Vec2 touch) const;

  struct {
    double time = -1;
    Vec2 place{};
    int appearance = 0;
  } last;  // the last accepted touch

  // The time of the last touch or key, accepted or not.
  double lastTime = -1;
  Ref<Overlay> unseen;
  double seenAt = 0, seenAtLast = 0;
};
