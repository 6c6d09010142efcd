#pragma once

#include "engine/core/Component.h"
#include "engine/input/Input.h"

// On what comes up over the thing that the player was busy with: a popup, a question, a list to choose from. Then no
// touch that was meant for one of the two counts for the other.
class Overlay : public Component {
 public:
  // Nobody called it, so nobody can answer it before they have seen it.
  enum class Comes { WhenCalled, Unasked };

  explicit Overlay(Comes comes = Comes::WhenCalled) : comes(comes) {}

  Comes comes;

  void OnEnable() override;

 private:
  friend class HurriedTouches;
  // Another one each time that it comes up.
  int appearance = 0;
};

// On the button of an answer that must be meant, such as a consent: who gives it by key has to go there and stop first.
class DeliberateAnswer : public Component {};

// Lets pass what people do on purpose, however quick they are, and keeps back what they do by habit: the second tap of
// a double tap when something else lies there by then, and all taps and keys that go on while something comes up
// unasked.
class HurriedTouches final : public InputFilter {
 public:
  static HurriedTouches& Get();
  // Forgets everything, for the next test.
  void Clear() { *this = {}; }

  Answer Accepts(Vec2 touch) override;
  bool Accepts(Key) override { return !IsTooEarly(); }
  // Whether somebody who looks before they tap would do so now.
  bool IsTimeFor(Vec2 touch) const;

 private:
  friend class Overlay;
  void OnUnasked(Overlay& overlay);
  // Of the overlay that a touch there would reach; 0 where there is none.
  static int AppearanceAt(Vec2 touch);
  // Something has come up that nobody can have seen yet.
  bool IsUnseen() const;
  bool IsTooEarly();
  bool IsSecondTapOnSomethingElse(Vec2 touch) const;

  struct {
    double time = -1;
    Vec2 place{};
    int appearance = 0;
  } last;  // that was accepted

  // Of a touch or a key, accepted or not.
  double lastTime = -1;
  Ref<Overlay> unseen;
  double seenAt = 0, seenAtLast = 0;
};
