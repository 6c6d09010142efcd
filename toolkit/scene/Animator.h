#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/SceneObject.h"

// Plays named animations, one at a time in each of its layers.
//
//   animator.AddState("Base Layer", "Tile_Fly", {.seconds = 0.3f, .apply = [](SceneObject& tile, float t) { ... }});
class Animator : public Component {
 public:
  struct State {
    float seconds = 1;
    // Shows the animation at a point in its time, from 0 to 1. It is copied with the object, so it must not capture
    // anything.
    std::function<void(SceneObject&, float)> apply;
    bool loops = false;
  };

  void AddState(std::string_view layerName, std::string stateName, State state);

  // -1 when there is none.
  int GetLayerIndex(std::string_view layerName) const;
  const std::string& GetLayerName(int layerIndex) const { return layers.at(layerIndex).name; }
  bool HasState(int layerIndex, std::string_view stateName) const;
  // `startAt` is the fraction of the state's time at which it begins.
  void Play(std::string_view stateName, int layerIndex = 0, float startAt = 0);

  // Empty before the first state is played.
  const std::string& CurrentState(int layerIndex = 0) const { return layers.at(layerIndex).current; }
  // The time in the current state, relative to its length. It continues to grow beyond 1.
  float NormalizedTime(int layerIndex = 0) const { return layers.at(layerIndex).normalizedTime; }

  void OnFrame() override;

 private:
  struct NamedState {
    std::string name;
    State state;
  };
  struct Layer {
    std::string name;
    std::vector<NamedState> states;
    std::string current;
    float normalizedTime = 0;

    const State* Find(std::string_view stateName) const;
  };
  void Show(const Layer& layer);

  std::vector<Layer> layers;
};

namespace AnimatorUtil {

// If something is missing, these log an error and return -1.
int GetLayerIndex(const Animator& animator, std::string_view layerName);
// The hash of the name, the same in all layers.
int GetStateNameHash(const Animator& animator, int layerIndex, std::string_view stateName);

// If the layer or the state is missing, this is logged and nothing is played.
void Play(Animator& animator, std::string_view layerName, std::string_view stateName, float startAt = 0);

// The waiting routines first check in the next frame, so they can be started before the state. They also end if the
// animator is gone, or has no such layer, which is logged. All but WaitUntilStartedCo also end if another state is
// played.
Routine PlayUntilFinishedCo(Ref<Animator> animator, std::string layerName, std::string stateName, float startAt = 0);
Routine WaitUntilFinishedCo(Ref<Animator> animator, std::string layerName, std::string stateName);
// The next two end in the frame before the last, so that the following animation begins without a gap.
Routine PlayPreLastFrameCo(Ref<Animator> animator, std::string layerName, std::string stateName);
Routine WaitPreLastFrameCo(Ref<Animator> animator, std::string layerName, std::string stateName);
Routine WaitUntilStartedCo(Ref<Animator> animator, std::string layerName, std::string stateName);

}  // namespace AnimatorUtil
