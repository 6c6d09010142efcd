/*
 * Evaluates a curve through keys sorted by time. Evaluate first brings a time outside the keys
 * back between them, then finds the two neighbours and blends their values, directly for plain
 * weights and by a search for others.
 */
#include "engine/base/AnimationCurve.h"

#include <algorithm>
#include <cmath>

namespace {

using Key = AnimationCurve::Key;
constexpr float PLAIN_WEIGHT = 1 / 3.f;

// The cubic through two keys with their tangents, at part t of the way.
float Hermite(const Key& a, const Key& b, float t) {
  // Tangents are slopes per unit of time, so the span turns them into changes of value over the
  // segment.
  float span = b.time - a.time, t2 = t * t, t3 = t2 * t;
  return (2 * t3 - 3 * t2 + 1) * a.value + (t3 - 2 * t2 + t) * span * a.outTangent + (3 * t2 - 2 * t3) * b.value +
         (t3 - t2) * span * b.inTangent;
}

// With weights the segment is a Bezier curve in time and value: first find where on it the time lies.
float Weighted(const Key& a, const Key& b, float t) {
  float span = b.time - a.time;
  // One coordinate of a Bezier curve from 0 to 1. With handles at 1/3 and 2/3 it is just s, which
  // is why plain weights need no search.
  auto bezier = [](float p1, float p2, float s) {
    return ((1 + 3 * p1 - 3 * p2) * s + 3 * p2 - 6 * p1) * s * s + 3 * p1 * s;
  };
  float low = 0, high = 1, s = t;
  // Halves the interval around the wanted time. This relies on time rising with s, as it does for
  // weights from 0 to 1.
  for (int i = 0; i < 24; ++i) {
    (bezier(a.outWeight, 1 - b.inWeight, s) < t ? low : high) = s;
    s = (low + high) / 2;
  }
  float handleA = a.value + a.outWeight * span * a.outTangent, handleB = b.value - b.inWeight * span * b.inTangent;
  float r = 1 - s;
  return r * r * r * a.value + 3 * r * r * s * handleA + 3 * r * s * s * handleB + s * s * s * b.value;
}

float Wrapped(float time, float start, float end, AnimationCurve::Wrap wrap) {
  float length = end - start;
  if (wrap == AnimationCurve::Wrap::Clamp || length <= 0) return std::clamp(time, start, end);
  // For keys from 0 to 2, time 2.5 makes 1.25 turns: Loop gives 0.5, and PingPong, backwards in
  // odd turns, gives 1.5. Time -0.5 is in turn -1 and gives 1.5 or 0.5.
  float turns = (time - start) / length;
  float part = turns - std::floor(turns);
  bool backwards = wrap == AnimationCurve::Wrap::PingPong && std::fmod(std::abs(std::floor(turns)), 2.f) == 1;
  return start + (backwards ? 1 - part : part) * length;
}

}  // namespace

AnimationCurve::AnimationCurve(std::initializer_list<Key> keys, Wrap wrap) : AnimationCurve(std::vector(keys), wrap) {}

AnimationCurve::AnimationCurve(std::vector<Key> unsorted, Wrap wrap) : wrap(wrap) {
  if (unsorted.empty()) return;
  // Keys with equal times keep their order and form a jump: from that time on the last of them
  // counts.
  std::ranges::stable_sort(unsorted, {}, &Key::time);
  keys = std::make_shared<const std::vector<Key>>(std::move(unsorted));
}

const std::vector<Key>& AnimationCurve::Keys() const {
  static const std::vector<Key> none;
  return keys ? *keys : none;
}

float AnimationCurve::Evaluate(float time) const {
  if (!keys) return 0;
  const Key &first = keys->front(), &last = keys->back();
  if (time < first.time || time > last.time) time = Wrapped(time, first.time, last.time, wrap);

  // The next key is strictly later than the time, so the division below is never by zero. At
  // exactly the last key there is none, and its value holds even in a loop.
  auto next = std::ranges::upper_bound(*keys, time, {}, &Key::time);
  if (next == keys->begin()) return first.value;
  if (next == keys->end()) return last.value;
  const Key &a = *std::prev(next), &b = *next;
  float t = (time - a.time) / (b.time - a.time);
  bool isPlain = a.outWeight == PLAIN_WEIGHT && b.inWeight == PLAIN_WEIGHT;
  return isPlain ? Hermite(a, b, t) : Weighted(a, b, t);
}
