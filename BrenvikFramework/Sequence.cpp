/*
 * Plays timed items along one time line. Builder calls such as Play and MoveTo end in Add, which
 * puts an item at the end of the line or at the time set by At. In each frame the Sequencer
 * advances the states that were made in an earlier one: Advance turns the elapsed time into a
 * position within the round, and Show applies the items whose progress has changed. The Sequencer
 * and the Sequence handles share the State, so Kill merely clears a flag and the Sequencer drops
 * the state after its pass.
 */
#include "BrenvikFramework/Sequence.h"

#include <deque>
#include <numbers>

#include "engine/core/World.h"

// r is the part still to go, which turns an In curve into its Out curve. OutBack with the
// overshoot 1.70158 is at 1 - 0.25 * (1.35079 - 1.70158), about 1.088, when t is 0.5.
float Evaluate(Ease ease, float t, float overshoot) {
  float r = 1 - t;
  switch (ease) {
    case Ease::Linear:
      break;
    case Ease::InQuad:
      return t * t;
    case Ease::OutQuad:
      return 1 - r * r;
    case Ease::InOutQuad:
      return t < 0.5f ? 2 * t * t : 1 - 2 * r * r;
    case Ease::OutCubic:
      return 1 - r * r * r;
    case Ease::InOutCubic:
      return t < 0.5f ? 4 * t * t * t : 1 - 4 * r * r * r;
    case Ease::InOutSine:
      return (1 - std::cos(t * std::numbers::pi_v<float>)) / 2;
    case Ease::OutBack:
      return 1 - r * r * ((overshoot + 1) * r - overshoot);
  }
  return t;
}

struct Sequence::State {
  struct Item {
    float start;
    float seconds;
    // Called once, when the item's turn first comes.
    Action begin;
    std::function<void(float)> apply;
    // Called in each round in which the item is reached forwards.
    Action call;
    bool begun = false;
    // The progress applied last. -1 lies outside 0 to 1, so that even a first progress of 0 counts
    // as a change.
    float reached = -1;
  };

  Ref<SceneObject> owner;
  std::deque<Item> items;  // keeps the items in place when a callback appends more
  float length = 0;
  std::optional<float> next;  // where the next item starts, when that is not the end
  int repeats = 1;
  bool thereAndBack = false;
  Action onComplete;

  std::uint64_t madeInFrame = Clock::Get().Frame();
  float time = 0;
  int round = 0;
  bool running = true;

  void Advance(float seconds);
  void Show(float position, bool backwards);
};

namespace {

// Advances all sequences, after the OnFrame of all components and before the routines.
class Sequencer final : public FrameSystem {
 public:
  static Sequencer& Get() {
    static Sequencer* sequencer = [] {
      auto* made = std::make_unique<Sequencer>().release();
      World::Get().AddSystem(*made);
      return made;
    }();
    return *sequencer;
  }

  void AfterFrameCallbacks() override {
    // Sequences that are made in this pass begin in the next frame.
    for (std::size_t i = 0, count = all.size(); i < count; ++i) {
      // A copy of the pointer, because a callback may make a new sequence and so move the vector's
      // contents.
      auto state = all[i];
      if (state->madeInFrame != Clock::Get().Frame()) state->Advance(Clock::Get().DeltaTime());
    }
    std::erase_if(all, [](const auto& state) { return !state->running; });
  }

  std::vector<std::shared_ptr<Sequence::State>> all;
};

}  // namespace

void Sequence::State::Advance(float seconds) {
  if (!owner) running = false;
  if (!running) return;
  time += seconds;
  // One call can pass through several rounds. With a length of 0.3, three repeats and 0.7 s gone,
  // the first two rounds are shown at their end and the third at 0.1.
  for (;;) {
    bool backwards = thereAndBack && round % 2 == 1;
    float position = std::min(time, length);
    Show(backwards ? length - position : position, backwards);
    if (!running || time < length) return;
    if (++round >= repeats) break;
    time -= length;
    // Without the reset, a Call would still have progress 1 from the round before and be skipped.
    if (!thereAndBack) {
      for (Item& item : items) item.reached = -1;
    }
  }
  // Cleared first, so IsRunning is already false inside onComplete.
  running = false;
  if (onComplete) Guarded("The end of a sequence", onComplete);
}

void Sequence::State::Show(float position, bool backwards) {
  // Items that a callback appends take part in the same pass. Backwards, the earlier items are applied last and win.
  for (std::size_t i = 0; i < items.size() && running; ++i) {
    Item& item = items[backwards ? items.size() - 1 - i : i];
    // Forwards, an item waits for its start, so that begin reads the value of that moment.
    // Backwards, items that start after the position are visited too, to bring them down to 0.
    if (!backwards && position < item.start) continue;
    // An item that starts at 0.1 and takes 0.2 s is at 0.25 when the position is 0.15. One without
    // duration jumps from 0 to 1 at its start.
    float part = item.seconds > 0 ? (position - item.start) / item.seconds : float(position >= item.start);
    float t = std::clamp(part, 0.f, 1.f);
    // Leaves a finished movement alone, so it doesn't overwrite later changes to the object.
    if (std::exchange(item.reached, t) == t) continue;
    // This flag outlasts the rounds, so a repeated movement starts again from the value read the
    // first time.
    bool first = !std::exchange(item.begun, true);
    Guarded("A sequence", [&] {
      if (first && item.begin) item.begin();
      if (item.apply) item.apply(t);
      if (item.call && !backwards) item.call();
    });
    if (!owner) running = false;
  }
}

Sequence::Sequence(SceneObject& owner) : state(std::make_shared<State>()) {
  state->owner = owner;
  // This pointer keeps the sequence alive when the caller keeps no handle.
  Sequencer::Get().all.push_back(state);
}

Sequence& Sequence::Add(float seconds, Action begin, std::function<void(float)> apply, Action call) {
  float start = state->next.value_or(state->length);
  state->next.reset();
  state->items.push_back({start, seconds, std::move(begin), std::move(apply), std::move(call)});
  // A part placed with At lengthens the whole only if it reaches beyond the end. With a length of
  // 1, At(0.2) and 0.5 s end at 0.7, and the next part still starts at 1.
  state->length = std::max(state->length, start + seconds);
  return *this;
}

Sequence& Sequence::Wait(float seconds) { return Add(seconds, nullptr, nullptr); }
Sequence& Sequence::Call(Action action) { return Add(0, nullptr, nullptr, std::move(action)); }

Sequence& Sequence::Play(float seconds, std::function<void(float)> apply, Ease ease, float overshoot) {
  return Add(seconds, nullptr,
             [=, apply = std::move(apply)](float t) { apply(t < 1 ? Evaluate(ease, t, overshoot) : 1); });
}

Sequence& Sequence::Value(float from, float to, float seconds, std::function<void(float)> apply, Ease ease) {
  // Any progress from 1 on gives `to` itself, so OutBack doesn't pass the target here.
  return Play(
      seconds, [=, apply = std::move(apply)](float f) { apply(f < 1 ? Lerp(from, to, f) : to); }, ease);
}

// Moves a property of an object from the value that it has when this part begins.
template <class Get, class Set>
Sequence& Sequence::Change(SceneObject& object, Vec3 to, float seconds, Ease ease, float overshoot, Get get, Set set) {
  // Shared by the two functions below: the first fills it when the part begins, the second reads
  // it at each change.
  auto from = std::make_shared<Vec3>();
  Ref target = object;
  return Add(
      seconds,
      [=] {
        if (target) *from = get(*target);
      },
      [=](float t) {
        if (target) set(*target, t < 1 ? Lerp(*from, to, Evaluate(ease, t, overshoot)) : to);
      });
}

Sequence& Sequence::ScaleTo(SceneObject& object, Vec2 scale, float seconds, Ease ease, float overshoot) {
  return Change(
      object, {scale, 1}, seconds, ease, overshoot, [](SceneObject& o) { return o.LocalScale(); },
      [](SceneObject& o, Vec3 v) { o.SetLocalScale(v); });
}

Sequence& Sequence::MoveTo(SceneObject& object, Vec3 position, float seconds, Ease ease) {
  return Change(
      object, position, seconds, ease, 0, [](SceneObject& o) { return o.Position(); },
      [](SceneObject& o, Vec3 v) { o.SetPosition(v); });
}

Sequence& Sequence::MoveLocallyTo(SceneObject& object, Vec3 position, float seconds, Ease ease) {
  return Change(
      object, position, seconds, ease, 0, [](SceneObject& o) { return o.LocalPosition(); },
      [](SceneObject& o, Vec3 v) { o.SetLocalPosition(v); });
}

Sequence& Sequence::At(float seconds) {
  state->next = seconds;
  return *this;
}

Sequence& Sequence::Repeat(int times, bool thereAndBack) {
  state->repeats = times;
  state->thereAndBack = thereAndBack;
  return *this;
}

Sequence& Sequence::OnComplete(Action action) {
  state->onComplete = std::move(action);
  return *this;
}

void Sequence::Kill() const {
  if (state) state->running = false;
}

// Also false once the owner is gone, even before Advance has noticed.
bool Sequence::IsRunning() const { return state && state->running && state->owner; }

void Sequence::KillAllWithin(const SceneObject& root) {
  // Only clears flags and leaves the list as it is, so a callback may call this during the
  // Sequencer's pass.
  for (const auto& state : Sequencer::Get().all) {
    if (state->owner && state->owner->IsWithin(root)) state->running = false;
  }
}
