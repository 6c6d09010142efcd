#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/SceneObject.h"

// Plays movements by their names, one at a time in each of its layers.
//
//   animator.AddState("Base Layer", "Tile_Fly", {.seconds = 0.3f, .apply = [](SceneObject& tile, float t) { ... }});
class Animator : public Component {
 public:
  struct State {
    float seconds = 1;
    // Shows the movement at a part of its time, from 0 to 1. It is copied with the object, so it captures nothing.
    std::function<void(SceneObject&, float)> apply;
    bool loops = false;
  };

  void AddState(std::string_view layerName, std::string stateName, State state);

  // -1 when there is none.
  int GetLayerIndex(std::string_view layerName) const;
  const std::string& GetLayerName(int layerIndex) const { return layers.at(layerIndex).name; }
  bool HasState(int layerIndex, std::string_view stateName) const;
  // Begins at a part of the state's time.
  void Play(std::string_view stateName, int layerIndex = 0, float startAt = 0);

  // "" before the first.
  const std::string& CurrentState(int layerIndex = 0) const { return layers.at(layerIndex).current; }
  // How often the present state has run through, with the part of this time; goes beyond 1.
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

// These log what is missing, and give -1 then.
int GetLayerIndex(const Animator& animator, std::string_view layerName);
// A number that stands for the name, the same in all layers.
int GetStateNameHash(const Animator& animator, int layerIndex, std::string_view stateName);

// A layer or a state that is missing is logged, and nothing plays.
void Play(Animator& animator, std::string_view layerName, std::string_view stateName, float startAt = 0);

// The waits look for the first time in the next frame, so they may begin before the state does. They also end when the
// animator is gone, plays something else or has no such layer, which is logged.
Routine PlayUntilFinishedCo(Ref<Animator> animator, std::string layerName, std::string stateName, float startAt = 0);
Routine WaitUntilFinishedCo(Ref<Animator> animator, std::string layerName, std::string stateName);
// Up to the frame before the last, so that what follows joins without a gap.
Routine PlayPreLastFrameCo(Ref<Animator> animator, std::string layerName, std::string stateName);
Routine WaitPreLastFrameCo(Ref<Animator> animator, std::string layerName, std::string stateName);
Routine WaitUntilStartedCo(Ref<Animator> animator, std::string layerName, std::string stateName);

}  // namespace AnimatorUtil
