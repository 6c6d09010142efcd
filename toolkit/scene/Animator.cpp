/*
 * Runs named animations in independent layers, each with its own current state and time. AddState
 * registers the states, Play selects one, and OnFrame advances the time and lets Show call the
 * state's function on the object. The AnimatorUtil functions look up layers by name and log what
 * is missing. Their routines poll the current state and its time once per frame, so they need no
 * callbacks from the Animator.
 */
#include "toolkit/scene/Animator.h"

#include <fmt/format.h>

#include <climits>

#include "engine/base/EngineLog.h"
#include "engine/core/World.h"
#include "foundation/Log.h"
#include "toolkit/scene/GameObjectUtil.h"

const Animator::State* Animator::Layer::Find(std::string_view stateName) const {
  auto found = std::ranges::find(states, stateName, &NamedState::name);
  return found == states.end() ? nullptr : &found->state;
}

void Animator::AddState(std::string_view layerName, std::string stateName, State state) {
  auto layer = std::ranges::find(layers, layerName, &Layer::name);
  if (layer == layers.end()) {
    // Inserting may move all layers in memory, so the iterator is replaced by the returned one.
    // New layers go to the end, which keeps the indices of the existing ones valid.
    layer = layers.emplace(layer);
    layer->name = layerName;
  }
  layer->states.push_back({std::move(stateName), std::move(state)});
}

int Animator::GetLayerIndex(std::string_view layerName) const {
  auto layer = std::ranges::find(layers, layerName, &Layer::name);
  return layer == layers.end() ? -1 : int(layer - layers.begin());
}

bool Animator::HasState(int layerIndex, std::string_view stateName) const {
  // An index outside the layers, such as the -1 of GetLayerIndex, makes `at` throw, so callers
  // must check it first.
  return layers.at(layerIndex).Find(stateName);
}

void Animator::Play(std::string_view stateName, int layerIndex, float startAt) {
  Layer& layer = layers.at(layerIndex);
  // The name is stored even if the layer has no such state; then nothing is shown and the time
  // stands still. Playing the current state again restarts it.
  layer.current = stateName;
  layer.normalizedTime = startAt;
  Show(layer);
}

void Animator::OnFrame() {
  for (Layer& layer : layers) {
    const State* state = layer.Find(layer.current);
    if (!state) continue;
    // This is determined before the time advances, so that the final pose is shown exactly once. A
    // step from 0.95 to 1.02 still shows 1; in later frames the time grows, but the object is left
    // alone.
    bool wasOver = !state->loops && layer.normalizedTime >= 1;
    // The lower limit prevents a division by zero for a state without a length.
    layer.normalizedTime += Clock::Get().DeltaTime() / std::max(state->seconds, 1e-3f);
    if (!wasOver) Show(layer);
  }
}

void Animator::Show(const Layer& layer) {
  const State* state = layer.Find(layer.current);
  if (!state || !state->apply) return;
  float t = layer.normalizedTime;
  // A looping state at 2.25 is shown at 0.25, while one that doesn't loop stays at 1.
  state->apply(Object(), state->loops ? t - std::floor(t) : std::min(t, 1.f));
}

int AnimatorUtil::GetLayerIndex(const Animator& animator, std::string_view layerName) {
  int layer = animator.GetLayerIndex(layerName);
  if (layer < 0) {
    Log::Error(fmt::format("Cannot find layer {} at {}", layerName, GameObjectUtil::GetPath(&animator.Object())));
  }
  return layer;
}

int AnimatorUtil::GetStateNameHash(const Animator& animator, int layerIndex, std::string_view stateName) {
  // The mask clears the sign bit, so a hash is never negative and can't be confused with the -1
  // for a missing state.
  if (animator.HasState(layerIndex, stateName)) return int(std::hash<std::string_view>()(stateName) & INT_MAX);
  Log::Error(fmt::format("No state {} in {} at {}", stateName, animator.GetLayerName(layerIndex),
                         GameObjectUtil::GetPath(&animator.Object())));
  return -1;
}

void AnimatorUtil::Play(Animator& animator, std::string_view layerName, std::string_view stateName, float startAt) {
  int layer = GetLayerIndex(animator, layerName);
  if (layer < 0) return EngineLog::Warning(fmt::format("{} has no layer {}", animator.Object().name, layerName));
  if (GetStateNameHash(animator, layer, stateName) < 0) {
    return EngineLog::Warning(fmt::format("{} has no state {}", animator.Object().name, stateName));
  }
  animator.SetEnabled(true);
  animator.Play(stateName, layer, startAt);
}

namespace {

int LayerOf(const Ref<Animator>& animator, const std::string& layerName) {
  return animator ? AnimatorUtil::GetLayerIndex(*animator, layerName) : -1;
}

// Whether the animator still plays the state.
bool IsPlaying(const Ref<Animator>& animator, int layer, const std::string& stateName) {
  // The layer is tested before CurrentState, which would throw for -1. The reference is tested on
  // every call, as the animator may disappear during a wait.
  return animator && layer >= 0 && animator->CurrentState(layer) == stateName;
}

}  // namespace

Routine AnimatorUtil::PlayUntilFinishedCo(Ref<Animator> animator, std::string layerName, std::string stateName,
                                          float startAt) {
  // If Play finds no such layer or state, the wait below still ends, because the state isn't the
  // current one.
  if (animator) Play(*animator, layerName, stateName, startAt);
  co_await NextFrame();
  Routine end = WaitUntilFinishedCo(animator, layerName, stateName);
  co_await std::move(end);
}

Routine AnimatorUtil::WaitUntilFinishedCo(Ref<Animator> animator, std::string layerName, std::string stateName) {
  int layer = LayerOf(animator, layerName);
  // A looping state also ends this wait after its first pass, since its time isn't wrapped.
  do {
    co_await NextFrame();
  } while (IsPlaying(animator, layer, stateName) && animator->NormalizedTime(layer) < 1);
}

Routine AnimatorUtil::PlayPreLastFrameCo(Ref<Animator> animator, std::string layerName, std::string stateName) {
  if (animator) Play(*animator, layerName, stateName);
  co_await NextFrame();
  Routine end = WaitPreLastFrameCo(animator, layerName, stateName);
  co_await std::move(end);
}

Routine AnimatorUtil::WaitPreLastFrameCo(Ref<Animator> animator, std::string layerName, std::string stateName) {
  int layer = LayerOf(animator, layerName);
  for (int steps = 1;; ++steps) {
    co_await NextFrame();
    if (!IsPlaying(animator, layer, stateName)) break;
    float played = animator->NormalizedTime(layer);
    // The average progress per frame so far serves as the estimate for the next frame. With steps
    // of 0.095, the ninth check gives 0.855 + 0.095 = 0.95 and waits on, and the tenth gives 0.95
    // + 0.095 = 1.045 and ends. The estimate relies on the wait beginning at about the same time
    // as the state.
    if (played + played / float(steps) >= 1) break;
  }
}

Routine AnimatorUtil::WaitUntilStartedCo(Ref<Animator> animator, std::string layerName, std::string stateName) {
  // The layer is looked up only once, so a missing one is logged once and not in every frame.
  int layer = LayerOf(animator, layerName);
  do {
    co_await NextFrame();
  } while (animator && layer >= 0 && animator->CurrentState(layer) != stateName);
}
